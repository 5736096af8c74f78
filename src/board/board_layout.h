#pragma once
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "puzzle/contract/puzzle_types.h"

namespace board {

struct BoardLine {
  engine::Vec2 From, To;
};

// Where cells and lines stand on a board: its middle is the point (0, 0), y points up.
class BoardLayout {
 public:
  BoardLayout() = default;
  // `nonet` is how many cells a box has across and down; without boxes it is none.
  BoardLayout(puzzle::GridPoint cells, engine::Vec2 cellSize, puzzle::GridPoint nonet = {});

  engine::Vec2 Size() const;
  engine::Vec2 PlaceOf(puzzle::GridPoint cell) const;  // its middle
  std::optional<puzzle::GridPoint> CellAt(engine::Vec2 point) const;
  // Whether a cell stands in one of the board's corners, and in which: (-1, 1) is the upper left.
  engine::Vec2 CornerOf(puzzle::GridPoint cell) const;

  // Between neighbours in the same box, and between boxes; upright ones from the left, then level
  // ones from the top. The board's edge is neither.
  std::vector<BoardLine> ThinLines() const { return Lines(false); }
  std::vector<BoardLine> BoldLines() const { return Lines(true); }

 private:
  std::vector<BoardLine> Lines(bool areBold) const;

  puzzle::GridPoint _cells, _nonet;
  engine::Vec2 _cellSize;
};

}  // namespace board
