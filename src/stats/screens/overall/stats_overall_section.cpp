#include "stats/screens/overall/stats_overall_section.h"

#include "stats/screens/overall/stats_patch.h"

namespace stats {

void StatsOverallItem::Setup(const StatsOverallFigure& figure) {
  const auto& metric = StatsParameterProvider::Of(figure.Metric);
  _title->SetText(metric.GetTitle());
  _description->SetText(figure.Description);
  _value->SetText(figure.Value);
  if (_icon) _icon->SetMetric(figure.Metric);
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

void StatsOverallSection::Setup(const StatsOverallFigures& figures) {
  _figures = figures;
  _name->SetKey("stats_section_title_" + std::string(engine::EnumName(figures.Section)));
  while (_items.size() < figures.Items.size()) MakeItem();
  for (std::size_t i = 0; i < _items.size(); ++i) {
    _items[i]->Owner().SetActive(i < figures.Items.size());
    if (i < figures.Items.size()) _items[i]->Setup(figures.Items[i]);
  }
  auto* patch = Owner().Get<StatsPatch>();
  if (!patch) return;
  const std::string tint = StatsMetricIcon::PatchOf(figures.Section);
  const auto seam = engine::Paint::Named(tint + "Seam");
  patch->Dress(engine::Paint::Named(tint), seam);
  _name->SetPaint(seam);
  for (auto* item : _items) item->SetSoftInk(seam);
}

void StatsOverallSection::MakeItem() {
  const std::size_t index = _items.size();
  _items.push_back(_itemTemplate.Get()->Instantiate<StatsOverallItem>(_list.Get()));
  _items.back()->Clicked.Add(this, [this, index] { Clicked.Raise(_figures.Items.at(index)); });
}

}  // namespace stats
