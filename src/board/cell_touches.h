#pragma once
#include <optional>

#include "puzzle/contract/puzzle_types.h"

namespace board {

// Tells which touches on a board are taps on a cell. Each call says which cell is tapped by it.
//
// On most boards a cell is tapped as soon as it is pressed, and so is every further one that the
// finger slides over. A board that is too large for its screen is moved by sliding and by pinching,
// so there a tap is a short touch with one finger, and it counts when the finger is lifted.
class CellTouches {
 public:
  using Cell = std::optional<puzzle::GridPoint>;
  static constexpr float ClickTolerance = 0.4f;  // inches that a finger may move and still tap

  explicit CellTouches(bool isZoomable = false) : _isZoomable(isZoomable) {}

  Cell Press(Cell cell, int touchCount);
  Cell Move(Cell cell);
  Cell Release(Cell cell, float inchesFromPress);
  // The finger was taken away, not lifted.
  void Cancel() { CountRelease(); }
  void Reset();

 private:
  void CountRelease();

  bool _isZoomable;
  Cell _pressed;
  bool _canSelectCell = true;  // no gesture with several fingers is under way
  int _touchesCount = 0;
};

}  // namespace board
