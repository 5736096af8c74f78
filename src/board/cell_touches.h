#pragma once
#include <optional>

#include "puzzle/contract/puzzle_types.h"

namespace board {

// Tells which touches on a board are taps on a cell. Each call says which cell is tapped by it. Of
// several fingers only the one that came last counts.
//
// On most boards a cell is tapped as soon as it is pressed, and so is every further one that the
// finger slides over. A board that is too large for its screen is moved by sliding and by pinching,
// so there a tap is a short touch with one finger, and it counts when the finger is lifted.
class CellTouches {
 public:
  using Cell = std::optional<puzzle::GridPoint>;
  static constexpr float ClickTolerance = 0.4f;  // inches that a finger may move and still tap

  explicit CellTouches(bool isZoomable = false) : _isZoomable(isZoomable) {}

  // `touchCount` is how many fingers are down, this one included.
  Cell Press(Cell cell, int finger, int touchCount);
  Cell Move(Cell cell, int finger);
  Cell Release(Cell cell, int finger, float inchesFromPress);
  // Whatever is held now taps nothing more.
  void Reset() { _finger.reset(); }

 private:
  bool _isZoomable;
  std::optional<int> _finger;
  Cell _pressed;
};

}  // namespace board
