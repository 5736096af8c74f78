#pragma once
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/image.h"
#include "stats/collector/stats_types.h"

namespace stats {

// A metric's own picture, on a patch in the tint of its section:
//
//   <use template="stats/shared/metric_icon" id="_icon"/>
class StatsMetricIcon : public engine::Component {
 public:
  void SetMetric(StatsItemType metric);

  // Names of the palette; that of its seam has "Seam" at its end.
  static std::string PatchOf(StatsSection section);

 private:
  engine::Ref<engine::Box> _patch;
  engine::Ref<engine::Image> _picture;

 public:
  using Described = engine::Fields<&StatsMetricIcon::_patch, &StatsMetricIcon::_picture>;
};
inline const bool StatsMetricIconKnown = engine::Know<StatsMetricIcon>();

}  // namespace stats
