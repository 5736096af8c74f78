/*
 * Fills a card that compares two periods by two bars. The card works out which period is better
 * and gives it the full bar, while the other gets the ratio of the progress; each part then sets
 * its texts and stretches its bar.
 */
#include "stats/screens/detail/stats_highlight_item.h"

#include <algorithm>

namespace stats {

void StatsHighlightItemPart::SetData(const std::string& score, const std::string& name,
                                     float part) {
  _score->SetText(score);
  _name->SetText(name);
  _nameInBar->SetText(name);
  _bar->SetAnchors({0, 0}, {part, 1});
  // The anchors are relative to the bar, so a part of 0.25 needs 4 bar widths to span the whole.
  // The part must be above zero.
  _nameInBar->Owner().SetAnchors({0, 0}, {1 / part, 1});  // exactly over the other one
}

void StatsHighlightItem::SetData(const StatsParameterProvider& metric,
                                 const ExportStatsItem& current, const ExportStatsItem& previous,
                                 int days) {
  _header->SetKey("stats_highlight_title_" + std::to_string(days));
  _description->SetText(metric.GetDescription(current, previous, days));
  _icon->SetMetric(metric.ItemType);
  // The better one is the full bar, also where less is better.
  const StatsProgress progress = metric.GetProgress(current, previous);
  const bool isBetter = progress.Type == ProgressType::up;
  const auto show = [&](StatsHighlightItemPart& part, const ExportStatsItem& item, bool isFull) {
    // Zero has no length even if it is the better value. The lower bound of 0.03 then keeps a
    // sliver, and the division in the part possible.
    const float length = *metric.GetRawValue(item) == 0 ? 0 : isFull ? 1 : progress.Ratio;
    part.SetData(metric.GetTextValue(item),
                 StatsTexts::GetPeriodLocalized(item.FirstDay, item.LastDay),
                 std::max(length, 0.03f));
  };
  show(*_current, current, isBetter);
  show(*_previous, previous, !isBetter);
}

}  // namespace stats
