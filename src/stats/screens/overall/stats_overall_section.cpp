/*
 * Fills a section of the page and its items with figures made elsewhere, and passes a tap on an
 * item on as the figure it shows. The same code serves plain cards and patches of the quilt; a
 * patch also gets its colours here. An item can tell whether its badge fits beside the value, but
 * the quilt decides, for a whole row at once.
 */
#include "stats/screens/overall/stats_overall_section.h"

#include "engine/ui/layout/layout.h"
#include "engine/ui/layout/line_group.h"
#include "stats/screens/overall/stats_patch.h"
#include "stats/screens/shared/fill_rows.h"

namespace stats {

void StatsOverallItem::Setup(const StatsOverallFigure& figure) {
  const auto& metric = StatsParameterProvider::Of(figure.Metric);
  _title->SetText(metric.GetTitle());
  _description->SetText(figure.Description);
  _value->SetText(figure.Value);
  if (_icon) _icon->SetMetric(figure.Metric);
  // Without a detail page the item takes no taps and shows no arrow to the right.
  SetInteractable(metric.HasDetailedScreen);
  _next->Owner().SetActive(metric.HasDetailedScreen);
  _badge->Owner().SetActive(figure.HasArrow());
  if (figure.HasArrow())
    _badge->SetProgress(figure.Progress.Text, figure.Progress.Type == ProgressType::up);
}

void StatsOverallItem::SetSoftInk(const engine::Paint& paint) {
  _description->SetPaint(paint);
  _next->SetPaint(paint);
}

// Asks for the full wished width of the value but just the least width of the badge. It goes by
// the texts and badge of the last Setup; a hidden badge fits anywhere.
bool StatsOverallItem::FitsBeside(float width) const {
  if (!_badge->Owner().IsActiveSelf()) return true;
  const auto wish = [](const engine::Component& part) {
    return engine::Layout::WishOf(part.Owner(), engine::Axis::Horizontal);
  };
  const float room = width + _figure->Parent()->SizeDelta().X;  // without the margins
  const float gap = _figure->Get<engine::HorizontalGroup>()->Spacing();
  return wish(*_value).Preferred + gap + wish(*_badge).Min <= room;
}

// Both groups sit on the same node and would place the same children, so one is switched off as
// the other is switched on.
void StatsOverallItem::SetBadgeBelow(bool isBelow) {
  _figure->Get<engine::HorizontalGroup>()->SetEnabled(!isBelow);
  _figure->Get<engine::VerticalGroup>()->SetEnabled(isBelow);
  _figure->Get<engine::LayoutElement>()->SetEnabled(isBelow);
}

void StatsOverallSection::Setup(const StatsOverallFigures& figures) {
  // Kept as a copy, because the click handlers look up their figure in it later.
  _figures = figures;
  _name->SetKey("stats_section_title_" + std::string(engine::EnumName(figures.Section)));
  FillRows(
      _items, figures.Items, [this] { return MakeItem(); },
      [](StatsOverallItem& item, const StatsOverallFigure& figure) { item.Setup(figure); });
  auto* patch = Owner().Get<StatsPatch>();
  // A plain card has no patch and keeps the colours of its template.
  if (!patch) return;
  const std::string tint = StatsMetricIcon::PatchOf(figures.Section);
  const auto seam = engine::Paint::Named(tint + "Seam");
  patch->Dress(engine::Paint::Named(tint), seam);
  _name->SetPaint(seam);
  for (auto* item : _items) item->SetSoftInk(seam);
}

StatsOverallItem* StatsOverallSection::MakeItem() {
  auto* item = _itemTemplate.Get()->Instantiate<StatsOverallItem>(_list.Get());
  // The size is read before the new item joins _items, so it is the item's own index. The figure
  // is looked up at the tap, so an item that was filled again reports what it shows now.
  item->Clicked.Add(this,
                    [this, index = _items.size()] { Clicked.Raise(_figures.Items.at(index)); });
  return item;
}

}  // namespace stats
