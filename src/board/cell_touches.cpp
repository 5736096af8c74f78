#include "board/cell_touches.h"

#include <utility>

namespace board {

using Cell = CellTouches::Cell;

Cell CellTouches::Press(Cell cell, int touchCount) {
  _pressed = cell;
  if (!_isZoomable) return cell;
  _touchesCount = touchCount;
  if (touchCount > 1) _canSelectCell = false;
  return std::nullopt;
}

Cell CellTouches::Move(Cell cell) {
  if (_isZoomable || cell == _pressed) return std::nullopt;
  return _pressed = cell;
}

Cell CellTouches::Release(Cell cell, float inchesFromPress) {
  if (!_isZoomable) return std::nullopt;
  CountRelease();
  if (!_canSelectCell) return std::nullopt;
  if (inchesFromPress > ClickTolerance) {
    _canSelectCell = false;
    return std::nullopt;
  }
  return cell == _pressed ? cell : std::nullopt;
}

void CellTouches::CountRelease() {
  if (_touchesCount < 2) Reset();
  else --_touchesCount;
}

void CellTouches::Reset() {
  _touchesCount = 0;
  _canSelectCell = true;
}

}  // namespace board
