/*
 * Keeps a row of tabs, their texts and separators, and a marker under the chosen one. Init reuses
 * the tabs made before and adds what is lacking; a tap is just reported by index, and
 * SelectControl does the choosing. ShowTabs sets the looks and whether the marker is seen,
 * MoveMarker where it lies. The marker's place is measured from the tabs as laid out, so a tab
 * that changes its size has it placed again.
 */
#include "ui/kit/segmented_controls.h"

#include "engine/ui/graphics/box.h"
#include "ui/localization/localized.h"

namespace ui {
namespace {

engine::Tween EasedSlide(engine::Tween tween) {
  return tween.Ease(engine::Ease::InOutQuart).Unscaled();
}

}  // namespace

// A tab -----------------------------------------------------------------------------------------

void SegmentedControlsItem::SetTitle(std::string_view title) {
  _selectedText->SetText(title);
  _deselectedText->SetText(title);
}

void SegmentedControlsItem::SetBadge(std::string_view value) {
  _badge->SetText(value);
  _badge->Owner().SetActive(!value.empty());
}

void SegmentedControlsItem::SetColors(const SegmentedControlsColorSetup& colors) {
  const auto set = [](engine::Graphic* graphic, const std::optional<engine::Paint>& paint) {
    // A template may lack the graphic and a setup may lack the colour; either way the look stays
    // as it was.
    if (graphic && paint) graphic->SetPaint(*paint);
  };
  set(_separator.Get(), colors.SeparatorColor);
  set(_selectedText.Get(), colors.TextSelectedColor);
  set(_deselectedText.Get(), colors.TextDeselectedColor);
  set(_badge->Owner().Get<engine::Box>(), colors.BadgeColor);
  set(_badge.Get(), colors.BadgeTextColor);
}

void SegmentedControlsItem::Show(bool isSelected, bool isSeparated, float seconds) {
  const auto fade = [seconds](engine::Graphic& graphic, bool isSeen) {
    return EasedSlide(FadeTo(graphic, isSeen ? 1 : 0, seconds));
  };
  _sequence.Kill();
  _sequence = engine::Sequence(this)
                  .Append(fade(*_selectedText, isSelected))
                  .Join(fade(*_deselectedText, !isSelected))
                  .Join(fade(*_separator, isSeparated))
                  .Unscaled();
  // Without a duration the end is reached within this call, so nobody sees the old look for a
  // frame.
  if (seconds == 0) _sequence.Complete();
}

// All of them -----------------------------------------------------------------------------------

void SegmentedControls::Init(const std::vector<Segment>& segments, int selection) {
  _count = static_cast<int>(segments.size());
  while (static_cast<int>(_items.size()) < _count) MakeItem();
  for (std::size_t i = 0; i < _items.size(); ++i) {
    // Tabs left over from a longer row are hidden and kept for a later Init.
    _items[i]->Owner().SetActive(i < segments.size());
    if (i >= segments.size()) continue;
    _items[i]->SetTitle(segments[i].Title);
    _items[i]->SetBadge(segments[i].Badge);
  }
  _selectedIndex = IsTab(selection) ? selection : -1;
  ShowTabs(0);
  PlaceMarker();
}

void SegmentedControls::MakeItem() {
  // Tabs are added at the end and not removed, so the index caught by the click handler stays
  // right for the tab's whole life.
  const int index = static_cast<int>(_items.size());
  auto* item = _itemTemplate.Get()->Instantiate<SegmentedControlsItem>(_itemParent.Get());
  item->SetColors(_colorSetup);
  item->Clicked.Add(this, [this, index] { Clicked.Raise(index); });
  item->Resized.Add<&SegmentedControls::PlaceMarker>(this);
  _items.push_back(item);
}

void SegmentedControls::SelectControl(int index, bool animated) {
  if (!IsTab(index) || index == _selectedIndex) return;
  // Has to be asked before ShowTabs, which may switch the marker on. A marker that was hidden has
  // no place to slide from and jumps.
  const float seconds = animated && _selection->IsActiveSelf() ? _changeSelectionDuration : 0;
  _selectedIndex = index;
  ShowTabs(seconds);
  MoveMarker(seconds);
}

// There is a line between any two, but none beside the marker.
void SegmentedControls::ShowTabs(float seconds) {
  // The last tab seen so far. With four tabs and tab 1 chosen, 0 has nothing before it, 1 is
  // chosen and 2 follows the chosen one, so only 3 gets a line. Hidden tabs are passed over and
  // leave no line behind.
  int before = -1;
  for (int i = 0; i < _count; ++i) {
    if (!_items[i]->Owner().IsActiveSelf()) continue;
    const bool isSelected = i == _selectedIndex;
    _items[i]->Show(isSelected, before >= 0 && before != _selectedIndex && !isSelected, seconds);
    before = i;
  }
  _selection->SetActive(_selectedIndex >= 0 && _items[_selectedIndex]->Owner().IsActiveSelf());
}

void SegmentedControls::SetControlsItemState(int index, bool isOn) {
  if (!IsTab(index)) return;
  _items[index]->Owner().SetActive(isOn);
  ShowTabs(0);
}

void SegmentedControls::SetControlBadge(int index, std::string_view value) {
  if (IsTab(index)) _items[index]->SetBadge(value);
}

void SegmentedControls::SetControlsItemCount(int index, int count) {
  SetControlBadge(index, count == 0 ? "" : Localized(count));
}

// The marker is anchored to the part of the row that its tab takes.
void SegmentedControls::MoveMarker(float seconds) {
  const engine::Rect row = _itemParent->LocalRect();
  // A row without a width would mean dividing by zero.
  if (!IsTab(_selectedIndex) || row.Width <= 0) return;
  const engine::Node& tab = _items[_selectedIndex]->Owner();
  const engine::Vec2 middle = _itemParent->ToLocal(tab.ToWorld() * tab.LocalRect().Center());
  // In a row from -150 with a width of 300, a tab 100 wide around 100 starts at (100 - 50 + 150) /
  // 300 = 0.67 and ends at 1. As fractions, these fit the row at another width too.
  const float left = (middle.X - tab.Size().X / 2 - row.X) / row.Width;
  const engine::Vec2 ends{left, left + tab.Size().X / row.Width};

  engine::Node& marker = *_selection;
  const auto place = [&marker](engine::Vec2 ends) { marker.SetAnchors({ends.X, 0}, {ends.Y, 1}); };
  engine::KillAll(&marker);
  if (seconds == 0) return place(ends);
  // Read after the old slide is killed, so a new choice on the way goes on from where the marker
  // is.
  const engine::Vec2 before{marker.AnchorMin().X, marker.AnchorMax().X};
  EasedSlide(engine::Tween::Value(
      &marker, [before] { return before; }, ends, seconds, place));
}

}  // namespace ui
