#include "ui/controls/recycling_list.h"

#include <algorithm>

#include "engine/scene/world.h"

namespace ui {

void RecyclingList::UpdateScroll(IScrollerDataProvider& provider) {
  Release();
  _scrollerDataProvider = &provider;
  engine::World::Get().LayOutNow();
  _tops = {0};
  for (int i = 0; i < provider.GetCount(); ++i)
    _tops.push_back(_tops.back() + provider.GetHeight(i));
  Content().SetHeight(_tops.back() + endSpace);
  SetContentPosition(ContentPosition() + WayBack());
  Fill();
}

void RecyclingList::Release() {
  StopMovement();
  HideAllBut(0, 0);
  _scrollerDataProvider = nullptr;
}

void RecyclingList::Refill() {
  for (const auto& [index, row] : _objects) _scrollerDataProvider->FillItem(*row.Item, index);
}

engine::Node* RecyclingList::RowOf(int index) const {
  const auto found = _objects.find(index);
  return found == _objects.end() ? nullptr : found->second.Item;
}

float RecyclingList::PlaceOf(int index) const {
  const int last = static_cast<int>(_tops.size()) - 1;
  const float end = std::max(Content().Size().Y - Viewport().Size().Y, 0.0f);
  return std::min(_tops[std::clamp(index, 0, last)], end);
}

void RecyclingList::MoveTo(float place) {
  StopMovement();
  SetContentPosition({ContentPosition().X, place});
  if (_scrollerDataProvider) Fill();
}

void RecyclingList::Carry(const Carried& entry) {
  _carried = entry;
  if (!_scrollerDataProvider) return;
  Fill();
  for (const auto& [index, row] : _objects) Put(*row.Item, index);
}

// Each of those that make room goes to its neighbour's place.
float RecyclingList::TopOf(int index) const {
  const auto& [from, to, part] = _carried;
  const float top = _tops[index];
  if (index >= to && index < from) return engine::Lerp(top, _tops[index + 1], part);
  if (index > from && index <= to) return engine::Lerp(top, _tops[index - 1], part);
  return top;
}

void RecyclingList::OnLateUpdate() {
  ScrollView::OnLateUpdate();
  if (!_scrollerDataProvider) return;
  if (Viewport().Size().X == _viewSize.X)
    Fill();
  else
    UpdateScroll(*_scrollerDataProvider);  // heights may follow from the width
}

double RecyclingList::SecondsUntilDue() const {
  const bool isResized = _scrollerDataProvider && Viewport().Size() != _viewSize;
  return isResized ? 0 : ScrollView::SecondsUntilDue();
}

void RecyclingList::Fill() {
  _viewSize = Viewport().Size();
  const float start = ContentPosition().Y - AdditionalOffset;
  const float end = ContentPosition().Y + _viewSize.Y + AdditionalOffset;
  // From the first row that ends below the start to the last one that begins above the end.
  const auto top = std::upper_bound(_tops.begin() + 1, _tops.end(), start) - 1;
  const auto bottom = std::lower_bound(top, _tops.end() - 1, end);
  const int topIndex = static_cast<int>(top - _tops.begin());
  const int endIndex = static_cast<int>(bottom - _tops.begin());

  HideAllBut(topIndex, endIndex);
  for (int i = topIndex; i < endIndex; ++i)
    if (!_objects.contains(i) && i != _carried.From) Show(i);
}

void RecyclingList::Show(int index) {
  const engine::Template* kind = _scrollerDataProvider->GetItemReference(index);
  std::vector<engine::Node*>& pool = _pools[kind];
  if (pool.empty()) pool.push_back(kind->Instantiate(&Content()));
  engine::Node& row = *pool.back();
  pool.pop_back();
  const auto place = _objects.insert_or_assign(index, Row{&row, kind}).first;
  Put(row, index);
  // Drawn in the order of the entries.
  row.SetSiblingIndex(static_cast<int>(std::distance(_objects.begin(), place)));
  row.SetActive(true);
  _scrollerDataProvider->FillItem(row, index);
}

void RecyclingList::Put(engine::Node& row, int index) const {
  row.SetInset(engine::Node::Edge::Top, TopOf(index), _tops[index + 1] - _tops[index]);
}

void RecyclingList::HideAllBut(int topIndex, int endIndex) {
  std::erase_if(_objects, [&](const auto& object) {
    const auto& [index, row] = object;
    if (index >= topIndex && index < endIndex && index != _carried.From) return false;
    row.Item->SetActive(false);
    row.Item->MoveLast();
    _pools[row.Kind].push_back(row.Item);
    return true;
  });
}

}  // namespace ui
