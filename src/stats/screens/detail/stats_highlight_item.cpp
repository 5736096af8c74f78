#include "stats/screens/detail/stats_highlight_item.h"

#include <algorithm>

namespace stats {

void StatsHighlightItemPart::SetData(const std::string& score, const std::string& name,
                                     float part) {
  _score->SetText(score);
  _name->SetText(name);
  _part = part;
  _bar->SetAnchors({0, 0}, {part, 1});
  PlaceName();
}

void StatsHighlightItemPart::PlaceName() {
  constexpr float Margin = 12, Gap = 8, Smallest = 0.75f;
  const float room = _bar->Parent()->Size().X, bar = room * _part;
  const float name = _name->PreferredSizeOf(_name->GetText()).X * Smallest;
  const bool isInBar = name + 2 * Margin <= bar;
  _name->SetPaint(isInBar ? _colorInBox : _colorOutBox);
  // One that can be read on the bar and beside it may lie over both.
  const bool isOverBoth = _colorInBox == _colorOutBox;
  _name->SetMargins({.Left = isInBar || isOverBoth ? Margin : bar + Gap,
                     .Right = isInBar && !isOverBoth ? room - bar + Margin : 0});
}

void StatsHighlightItem::SetData(const StatsParameterProvider& metric,
                                 const ExportStatsItem& current, const ExportStatsItem& previous,
                                 int days) {
  _header->SetKey("stats_highlight_title_" + std::to_string(days));
  _description->SetText(metric.GetDescription(current, previous, days));
  _icon->SetMetric(metric.ItemType);
  const double now = *metric.GetRawValue(current), before = *metric.GetRawValue(previous);
  const double larger = std::max({now, before, 1e-9});
  const auto show = [&](StatsHighlightItemPart& part, const ExportStatsItem& item, double value) {
    part.SetData(metric.GetTextValue(item),
                 StatsTexts::GetPeriodLocalized(item.FirstDay, item.LastDay),
                 std::max(static_cast<float>(value / larger), 0.03f));
  };
  show(*_current, current, now);
  show(*_previous, previous, before);
}

}  // namespace stats
