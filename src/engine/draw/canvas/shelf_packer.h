#pragma once
#include <optional>
#include <vector>

namespace engine {

// Finds room for small rectangles on a large one: they stand on shelves, beside others that are
// about as high, and their room can be given back.
class ShelfPacker {
 public:
  ShelfPacker(int width, int height) : _width(width), _height(height) {}

  struct Spot {
    int X, Y;
  };
  // The upper left corner of free room, or nothing when there is none.
  std::optional<Spot> Take(int width, int height);
  void Free(Spot spot);
  // What was taken stays where it is.
  void Grow(int width, int height);

  int Width() const { return _width; }
  int Height() const { return _height; }

 private:
  struct Slot {
    int X, Width;
    bool IsFree;
  };
  struct Shelf {
    int Y, Height;
    std::vector<Slot> Slots;  // from left to right, without gaps
    bool IsEmpty() const { return Slots.size() == 1 && Slots[0].IsFree; }
  };
  static std::optional<int> TakeOn(Shelf& shelf, int width);
  int Bottom() const { return _shelves.empty() ? 0 : _shelves.back().Y + _shelves.back().Height; }

  int _width, _height;
  std::vector<Shelf> _shelves;
};

}  // namespace engine
