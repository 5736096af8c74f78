#include "ui/kit/segmented_controls.h"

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
  if (seconds == 0) _sequence.Complete();
}

// All of them -----------------------------------------------------------------------------------

void SegmentedControls::Init(const std::vector<Segment>& segments, int selection) {
  _count = static_cast<int>(segments.size());
  while (static_cast<int>(_items.size()) < _count) MakeItem();
  for (std::size_t i = 0; i < _items.size(); ++i) {
    _items[i]->Owner().SetActive(i < segments.size());
    if (i >= segments.size()) continue;
    _items[i]->SetTitle(segments[i].Title);
    _items[i]->SetBadge(segments[i].Badge);
    _items[i]->Show(false, i > 0, 0);
  }
  _selectedIndex = -1;
  _selection->SetActive(false);
  SelectControl(selection, false);
}

void SegmentedControls::MakeItem() {
  const int index = static_cast<int>(_items.size());
  auto* item = _itemTemplate.Get()->Instantiate<SegmentedControlsItem>(_itemParent.Get());
  item->Clicked.Add(this, [this, index] { Clicked.Raise(index); });
  item->Resized.Add<&SegmentedControls::PlaceMarker>(this);
  _items.push_back(item);
}

void SegmentedControls::SelectControl(int index, bool animated) {
  if (!IsTab(index) || index == _selectedIndex) return;
  const float seconds = animated && _selectedIndex >= 0 ? _changeSelectionDuration : 0;
  _selectedIndex = index;
  _selection->SetActive(true);
  // There is no line beside the marker.
  for (int i = 0; i < _count; ++i)
    _items[i]->Show(i == index, i > 0 && i != index && i != index + 1, seconds);
  MoveMarker(seconds);
}

void SegmentedControls::SetControlBadge(int index, std::string_view value) {
  if (IsTab(index)) _items[index]->SetBadge(value);
}

// The marker is anchored to the part of the row that its tab takes.
void SegmentedControls::MoveMarker(float seconds) {
  const engine::Rect row = _itemParent->LocalRect();
  if (!IsTab(_selectedIndex) || row.Width <= 0) return;
  const engine::Node& tab = _items[_selectedIndex]->Owner();
  const engine::Vec2 middle = _itemParent->ToLocal(tab.ToWorld() * tab.LocalRect().Center());
  const float left = (middle.X - tab.Size().X / 2 - row.X) / row.Width;
  const engine::Vec2 ends{left, left + tab.Size().X / row.Width};

  engine::Node& marker = *_selection;
  const auto place = [&marker](engine::Vec2 ends) { marker.SetAnchors({ends.X, 0}, {ends.Y, 1}); };
  engine::KillAll(&marker);
  if (seconds == 0) return place(ends);
  const engine::Vec2 before{marker.AnchorMin().X, marker.AnchorMax().X};
  EasedSlide(engine::Tween::Value(
      &marker, [before] { return before; }, ends, seconds, place));
}

}  // namespace ui
