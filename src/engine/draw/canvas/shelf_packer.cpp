/*
 * Hands out room on a page that is divided into shelves from top to bottom, each divided into
 * slots from left to right. Take looks for a shelf of fitting height, then makes a new one, and
 * only then accepts a shelf that is too high. Free finds the slot by the exact corner that Take
 * returned, and merges free slots and empty shelves, so that the next Take finds larger pieces.
 */
#include "engine/draw/canvas/shelf_packer.h"

#include <algorithm>

namespace engine {

std::optional<int> ShelfPacker::TakeOn(Shelf& shelf, int width) {
  for (std::size_t i = 0; i < shelf.Slots.size(); ++i) {
    // A copy, because the slot is overwritten and the insertion may move the others.
    const Slot slot = shelf.Slots[i];
    if (!slot.IsFree || slot.Width < width) continue;
    shelf.Slots[i] = {slot.X, width, false};
    if (slot.Width > width)
      shelf.Slots.insert(shelf.Slots.begin() + i + 1, {slot.X + width, slot.Width - width, true});
    return slot.X;
  }
  return std::nullopt;
}

std::optional<ShelfPacker::Spot> ShelfPacker::Take(int width, int height) {
  if (width > _width || height > _height) return std::nullopt;

  // Step 1: a shelf that wastes little height.
  const int tallest = height + height / 4 + 2;
  // For a height of 10, shelves from 10 to 14 will do.
  for (Shelf& shelf : _shelves)
    if (shelf.Height >= height && shelf.Height <= tallest)
      if (const auto x = TakeOn(shelf, width)) return Spot{*x, shelf.Y};

  // Step 2: a new shelf, in the room of old ones that are empty or behind the others.
  const int wanted = (height + 3) / 4 * 4;
  for (std::size_t i = 0; i < _shelves.size(); ++i) {
    const int rest = _shelves[i].Height - wanted;
    // A height of 10 wants 12, so an empty shelf of 20 is split into 12 and 8.
    if (!_shelves[i].IsEmpty() || rest < 0) continue;
    _shelves[i].Height = wanted;
    const int y = _shelves[i].Y;
    if (rest > 0)
      _shelves.insert(_shelves.begin() + i + 1, {y + wanted, rest, {{0, _width, true}}});
    // An empty shelf is one free slot over the full width, so this cannot fail.
    return Spot{*TakeOn(_shelves[i], width), y};
  }
  if (Bottom() + height <= _height) {
    // The last shelf may be cut short by the page's edge, but never below the height asked for.
    _shelves.push_back({Bottom(), std::min(wanted, _height - Bottom()), {{0, _width, true}}});
    return Spot{*TakeOn(_shelves.back(), width), _shelves.back().Y};
  }

  // Step 3: any that is high enough.
  for (Shelf& shelf : _shelves)
    if (shelf.Height >= height)
      if (const auto x = TakeOn(shelf, width)) return Spot{*x, shelf.Y};
  return std::nullopt;
}

void ShelfPacker::Free(Spot spot) {
  const auto shelf = std::ranges::find(_shelves, spot.Y, &Shelf::Y);
  if (shelf == _shelves.end()) return;
  auto& slots = shelf->Slots;
  auto slot = std::ranges::find(slots, spot.X, &Slot::X);
  if (slot == slots.end()) return;

  // Free neighbours become one.
  slot->IsFree = true;
  // The right neighbour goes first: erasing it leaves the iterator to this slot valid.
  if (const auto next = slot + 1; next != slots.end() && next->IsFree) {
    slot->Width += next->Width;
    slots.erase(next);
  }
  if (slot != slots.begin() && (slot - 1)->IsFree) {
    (slot - 1)->Width += slot->Width;
    slots.erase(slot);
  }

  // So do empty shelves, and the last is taken away: then shelves of another height may come there.
  for (std::size_t i = 0; i + 1 < _shelves.size();) {
    // After a merge the index stays, so that a third empty shelf joins too.
    if (_shelves[i].IsEmpty() && _shelves[i + 1].IsEmpty()) {
      _shelves[i].Height += _shelves[i + 1].Height;
      _shelves.erase(_shelves.begin() + i + 1);
    } else {
      ++i;
    }
  }
  while (!_shelves.empty() && _shelves.back().IsEmpty()) _shelves.pop_back();
}

void ShelfPacker::Grow(int width, int height) {
  const int added = width - _width;
  if (added > 0)
    for (Shelf& shelf : _shelves) {
      // Slots must go on covering the full width: from 100 to 150, a taken last slot gets a free
      // one of 50 at 100.
      if (shelf.Slots.back().IsFree)
        shelf.Slots.back().Width += added;
      else
        shelf.Slots.push_back({_width, added, true});
    }
  _width = width;
  _height = height;
}

}  // namespace engine
