#pragma once
#include "engine/ui/graphics/text.h"
#include "stats/answers/stats_parameter_provider.h"
#include "stats/screens/shared/stats_metric_icon.h"

namespace stats {

// A period and its value, as a bar. The name of the period lies over the bar and what is beside it,
// in a colour for each.
class StatsHighlightItemPart : public engine::Component {
 public:
  void SetData(const std::string& score, const std::string& name, float part);

 private:
  engine::Ref<engine::Text> _score, _name, _nameInBar;
  engine::Ref<engine::Node> _bar;

 public:
  using Described =
      engine::Fields<&StatsHighlightItemPart::_score, &StatsHighlightItemPart::_name,
                     &StatsHighlightItemPart::_nameInBar, &StatsHighlightItemPart::_bar>;
};
inline const bool StatsHighlightItemPartKnown = engine::Know<StatsHighlightItemPart>();

// A card that sets the last days against as many before them.
class StatsHighlightItem : public engine::Component {
 public:
  void SetData(const StatsParameterProvider& metric, const ExportStatsItem& current,
               const ExportStatsItem& previous, int days);

 private:
  engine::Ref<engine::Text> _header, _description;
  engine::Ref<StatsMetricIcon> _icon;
  engine::Ref<StatsHighlightItemPart> _current, _previous;

 public:
  using Described = engine::Fields<&StatsHighlightItem::_header, &StatsHighlightItem::_description,
                                   &StatsHighlightItem::_icon, &StatsHighlightItem::_current,
                                   &StatsHighlightItem::_previous>;
};
inline const bool StatsHighlightItemKnown = engine::Know<StatsHighlightItem>();

}  // namespace stats
