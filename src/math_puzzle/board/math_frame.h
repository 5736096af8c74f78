#pragma once
#include "engine/base/math.h"
#include "math_puzzle/board/math_board.h"

namespace math_puzzle {

// The middle of a square, where the cells of a level stand. Places are parts of its size, from the
// lower left corner.
class MathFrame {
 public:
  // Small levels have no larger cells than one of this size.
  explicit MathFrame(const MathBoard& level, int leastSize = 1);

  int Size() const { return _size; }  // in cells
  engine::Rect PlaceOf(GridPoint cell) const;

 private:
  int _size;
  engine::Vec2 _margin;
};

}  // namespace math_puzzle
