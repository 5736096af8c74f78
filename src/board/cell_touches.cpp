/*
 * Follows the finger pressed last; without zoom Press and Move report the taps, with it only
 * Release does.
 */
#include "board/cell_touches.h"

namespace board {

CellTouches::Cell CellTouches::Press(Cell cell, int finger, int touchCount) {
  _finger = finger;
  _pressed = cell;
  if (!_isZoomable) return cell;
  // An empty _finger equals no finger, so neither release can tap.
  if (touchCount > 1) Reset();  // a pinch
  return std::nullopt;
}

CellTouches::Cell CellTouches::Move(Cell cell, int finger) {
  if (_isZoomable || finger != _finger || cell == _pressed) return std::nullopt;
  // An empty cell is kept too, so coming back onto the board taps again.
  return _pressed = cell;
}

CellTouches::Cell CellTouches::Release(Cell cell, int finger, float inchesFromPress) {
  if (finger != _finger) return std::nullopt;
  Reset();
  const bool isTap = _isZoomable && inchesFromPress <= ClickTolerance && cell == _pressed;
  return isTap ? cell : std::nullopt;
}

}  // namespace board
