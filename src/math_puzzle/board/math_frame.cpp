/*
 * Centres a level in a square and turns grid places, whose rows count downwards, into parts of
 * that square, measured from below.
 */
#include "math_puzzle/board/math_frame.h"

namespace math_puzzle {

MathFrame::MathFrame(const MathBoard& level, int leastSize) {
  int columns = 0, rows = 0;
  for (int i = 0; i < static_cast<int>(level.Cells().size()); ++i) {
    if (level.Cells()[i].Type == MathBoard::CellType::Undefined) continue;
    columns = std::max(columns, level.CoordOf(i).x + 1);
    rows = std::max(rows, level.CoordOf(i).y + 1);
  }
  _size = std::max({columns, rows, leastSize});
  // Three columns and five rows give a size of 5 and margins of 1 and 0 cells.
  _margin = engine::Vec2{float(_size - columns), float(_size - rows)} / 2;
}

engine::Rect MathFrame::PlaceOf(GridPoint cell) const {
  // With size 5 and no margin, row 0 has its lower edge at 1 - 1/5 = 0.8.
  const float part = 1 / float(_size);
  return {(float(cell.x) + _margin.X) * part, 1 - (float(cell.y) + 1 + _margin.Y) * part, part,
          part};
}

}  // namespace math_puzzle
