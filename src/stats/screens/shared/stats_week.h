#pragma once
#include "engine/ui/graphics/text.h"

namespace stats {

// Columns for the last days that nothing is in yet. Each has the first letter of its day.
class StatsWeek : public engine::Component {
 public:
  void OnCreate() override;
  void OnEnable() override { ShowDays(); }

 private:
  void ShowDays();

  std::vector<engine::Ref<engine::Text>> _days;

 public:
  using Described = engine::Fields<&StatsWeek::_days>;
};
inline const bool StatsWeekKnown = engine::Know<StatsWeek>();

}  // namespace stats
