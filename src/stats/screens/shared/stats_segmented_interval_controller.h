#pragma once
#include "stats/collector/stats_types.h"
#include "ui/kit/segmented_controls.h"

namespace stats {

// Lets the player choose a period. It stands beside the control that shows them:
//
//   <use template="stats/shared/periods" id="_periods"/>
class StatsSegmentedIntervalController : public engine::Component {
 public:
  engine::Event<StatsTimeFilter> Changed;  // by the player

  StatsTimeFilter Current() const { return _current; }
  // Also for texts in another language.
  void Rebuild(StatsTimeFilter current);

  void OnCreate() override;

 private:
  void OnClick(int index);

  engine::Ref<ui::SegmentedControls> _control;
  StatsTimeFilter _current = StatsTimeFilter::Last7;

 public:
  using Described = engine::Fields<>;
};
inline const bool StatsSegmentedIntervalControllerKnown =
    engine::Know<StatsSegmentedIntervalController>();

}  // namespace stats
