#include "stats/screens/shared/lumo_toggle_group_extended.h"

#include <algorithm>

namespace stats {

using engine::Paint;

void LumoToggleColor::Show(bool isOn, const std::string& color) {
  const bool isPatch = color.starts_with("patch");
  const Paint seam = Paint::Named(isPatch ? color.substr(0, 6) + "Seam" : color);
  _mark->Owner().SetActive(isOn);
  _mark->SetPaint(Paint::Named(isPatch ? color : "accentSoft"));
  _mark->SetEdge(1, seam);
  _label->SetPaint(isOn ? seam : Paint::Named("inkSoft"));
}

void LumoToggleGroupExtended::Setup(const std::vector<Item>& items, int selected, Rules rules) {
  _items = items;
  _selected = {selected};
  _rules = rules;
  while (_toggles.size() < items.size()) {
    const int index = static_cast<int>(_toggles.size());
    _toggles.push_back(_toggleTemplate.Get()->Instantiate<LumoToggleColor>(&Owner()));
    _toggles.back()->Clicked.Add(this, [this, index] { Click(index); });
  }
  for (std::size_t i = 0; i < _toggles.size(); ++i) {
    _toggles[i]->Owner().SetActive(i < items.size());
    if (i < items.size()) _toggles[i]->Name(items[i].Key);
  }
  ShowSelection();
}

std::vector<int> LumoToggleGroupExtended::Toggled(std::vector<int> selected, int index,
                                                  Rules rules) {
  const bool isAll = rules.WithAll && index == 0;
  if (!rules.WithMultiselect || isAll) return {index};
  if (std::erase(selected, index)) {
    if (selected.empty()) selected = {rules.WithAll ? 0 : index};
    return selected;
  }
  if (rules.WithAll) std::erase(selected, 0);
  selected.insert(std::ranges::upper_bound(selected, index), index);
  return selected;
}

void LumoToggleGroupExtended::Click(int index) {
  auto selected = Toggled(_selected, index, _rules);
  if (selected == _selected) return;
  _selected = std::move(selected);
  ShowSelection();
  ValueChanged.Raise(_selected);
}

void LumoToggleGroupExtended::ShowSelection() {
  for (std::size_t i = 0; i < _items.size(); ++i)
    _toggles[i]->Show(std::ranges::count(_selected, static_cast<int>(i)), _items[i].Color);
}

}  // namespace stats
