/*
 * Finds room for rectangles in an area by stacking shelves and cutting each shelf into slots from
 * left to right. Take books a slot, and Free gives it back by the X and Y that Take returned, so
 * the caller must keep them. The slots of a shelf cover its width without gaps, which splitting
 * and joining preserve and Grow extends.
 */
#include "engine/draw/shelf_packer.h"

#include <algorithm>

namespace engine {

std::optional<int> ShelfPacker::TakeOn(Shelf& shelf, int width) {
  for (std::size_t i = 0; i < shelf.Slots.size(); ++i) {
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
  // For a height of 20, shelves of 20 to 27 will do; taller ones wait for step 3.
  for (Shelf& shelf : _shelves)
    if (shelf.Height >= height && shelf.Height <= tallest)
      if (const auto x = TakeOn(shelf, width)) return Spot{*x, shelf.Y};

  // Step 2: a new shelf above the others.
  if (Top() + height <= _height) {
    // Rounded up to a multiple of 4, so near heights can share a shelf: 13 becomes 16, or less
    // where the area ends.
    const int rounded = std::min((height + 3) / 4 * 4, _height - Top());
    _shelves.push_back({Top(), rounded, {{0, _width, true}}});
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
  if (const auto next = slot + 1; next != slots.end() && next->IsFree) {
    slot->Width += next->Width;
    slots.erase(next);
  }
  // The right neighbour went first, since erasing behind the slot leaves its iterator valid.
  if (slot != slots.begin() && (slot - 1)->IsFree) {
    (slot - 1)->Width += slot->Width;
    slots.erase(slot);
  }

  // So do empty shelves, and the uppermost is taken down: then another height may come there.
  const auto isEmpty = [](const Shelf& each) { return each.Slots.size() == 1 && each.Slots[0].IsFree; };
  for (std::size_t i = 0; i + 1 < _shelves.size();) {
    // The lower one keeps its Y and takes on the height of the one above.
    if (isEmpty(_shelves[i]) && isEmpty(_shelves[i + 1])) {
      _shelves[i].Height += _shelves[i + 1].Height;
      _shelves.erase(_shelves.begin() + i + 1);
    } else {
      ++i;
    }
  }
  while (!_shelves.empty() && isEmpty(_shelves.back())) _shelves.pop_back();
}

void ShelfPacker::Grow(int width, int height) {
  const int added = width - _width;
  if (added > 0)
    for (Shelf& shelf : _shelves) {
      // A booked last slot must keep its width, so the new room becomes a slot of its own.
      if (shelf.Slots.back().IsFree) shelf.Slots.back().Width += added;
      else shelf.Slots.push_back({_width, added, true});
    }
  _width = width;
  _height = height;
}

}  // namespace engine
