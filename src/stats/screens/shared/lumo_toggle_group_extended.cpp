/*
 * Keeps a row of pills in step with what is chosen among them. Setup() takes the items and the
 * first choice and doesn't raise ValueChanged. After that a tap goes through Click(), which gets
 * the new choice from Toggled(), stores it, redraws the pills, scrolls, and tells the listeners
 * last. A pill's place in _toggles is also its item's place in _items and the number that
 * _selected holds.
 */
#include "stats/screens/shared/lumo_toggle_group_extended.h"

#include <algorithm>

#include "engine/ui/controls/scroll_view.h"
#include "stats/screens/shared/fill_rows.h"

namespace stats {

using engine::Paint;

void LumoToggleColor::Show(bool isOn, const std::string& color) {
  const bool isPatch = color.starts_with("patch");
  // The seam's name is made of the first six letters: "patch4" gives "patch4Seam". A colour that
  // is no patch serves as its own seam.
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
  FillRows(
      _toggles, items, [this] { return MakeToggle(); },
      [](LumoToggleColor& toggle, const Item& item) { toggle.Name(item.Key); });
  ShowSelection();
}

LumoToggleColor* LumoToggleGroupExtended::MakeToggle() {
  auto* toggle = _toggleTemplate.Get()->Instantiate<LumoToggleColor>(&Owner());
  // FillRows() adds the pill to _toggles only after this returns, so the size now is the index
  // that the pill will have: 0 for the first.
  toggle->Clicked.Add(this, [this, index = static_cast<int>(_toggles.size())] { Click(index); });
  return toggle;
}

std::vector<int> LumoToggleGroupExtended::Toggled(std::vector<int> selected, int index,
                                                  Rules rules) {
  const bool isAll = rules.WithAll && index == 0;
  if (!rules.WithMultiselect || isAll) return {index};
  // This was a tap on a chosen pill. The choice never ends up empty: {3} tapped at 3 becomes {0}
  // with WithAll, and stays {3} without.
  if (std::erase(selected, index)) {
    if (selected.empty()) selected = {rules.WithAll ? 0 : index};
    return selected;
  }
  // The first pill gives way to a single one: {0} tapped at 2 becomes {2}. The insertion below
  // keeps the order: {1, 4} tapped at 2 becomes {1, 2, 4}.
  if (rules.WithAll) std::erase(selected, 0);
  selected.insert(std::ranges::upper_bound(selected, index), index);
  return selected;
}

void LumoToggleGroupExtended::Click(int index) {
  auto selected = Toggled(_selected, index, _rules);
  if (selected == _selected) return;
  _selected = std::move(selected);
  ShowSelection();
  // A pill that was just switched off is not centred: {2, 4} tapped at 4 leaves {2}, so the row
  // moves to 2.
  Center(std::ranges::count(_selected, index) ? index : _selected[0], 0.2f);
  ValueChanged.Raise(_selected);
}

void LumoToggleGroupExtended::Center(int index, float seconds) {
  auto* view = Owner().Parent()->Get<engine::ScrollView>();
  if (!view) return;
  ScrollTo(*view, view->PositionOf(_toggles[static_cast<std::size_t>(index)]->Owner()), seconds);
}

void LumoToggleGroupExtended::ShowSelection() {
  // Goes by _items, as _toggles is longer after a list that had more: its last pills are only
  // switched off.
  for (std::size_t i = 0; i < _items.size(); ++i)
    _toggles[i]->Show(std::ranges::count(_selected, static_cast<int>(i)), _items[i].Color);
}

}  // namespace stats
