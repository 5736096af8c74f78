#pragma once
#include "engine/ui/graphics/text.h"
#include "stats/answers/stats_parameter_provider.h"
#include "stats/screens/shared/stats_metric_icon.h"

namespace stats {

// A period and its value, as a bar.
class StatsHighlightItemPart : public engine::Component {
 public:
  void SetData(const std::string& score, const std::string& name, float part);
  void OnSizeChanged() override { PlaceName(); }

 private:
  void PlaceName();

  engine::Ref<engine::Text> _score, _name;
  engine::Ref<engine::Node> _bar;
  engine::Paint _colorInBox, _colorOutBox;  // of the name, in the bar or beside it
  float _part = 1;

 public:
  using Described =
      engine::Fields<&StatsHighlightItemPart::_score, &StatsHighlightItemPart::_name,
                     &StatsHighlightItemPart::_bar, &StatsHighlightItemPart::_colorInBox,
                     &StatsHighlightItemPart::_colorOutBox>;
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
