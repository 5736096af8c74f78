#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {
struct LevelConfig;
}

namespace board {

struct BoardLine {
  engine::Vec2 From, To;
};

struct LevelLines {
  std::vector<BoardLine> Thin, Bold;
};

// Where cells and lines stand on a board: its middle is the point (0, 0), y points up.
class BoardLayout {
 public:
  BoardLayout() = default;
  BoardLayout(puzzle::GridPoint cells, engine::Vec2 cellSize);

  engine::Vec2 Size() const;
  engine::Vec2 PlaceOf(puzzle::GridPoint cell) const;  // its middle
  std::optional<puzzle::GridPoint> CellAt(engine::Vec2 point) const;
  // Whether a cell stands in one of the board's corners, and in which: (-1, 1) is the upper left.
  engine::Vec2 CornerOf(puzzle::GridPoint cell) const;
  // Boards are shown equally large, however many cells they have, and so are their corners and
  // shadows. What is one unit long on a board of 9 cells is so long on this one.
  float Unit() const;
  float Radius() const { return 5 * Unit(); }  // of its corners

  // The lines between those neighbours for which `isWanted` holds, each as long as it can be. The
  // board's edge is none of them.
  using BetweenCells = std::function<bool(puzzle::GridPoint cell, puzzle::GridPoint neighbour)>;
  std::vector<BoardLine> Lines(const BetweenCells& isWanted) const;
  // Those of a level: bold ones around its boxes or regions, thin ones within.
  LevelLines LinesOf(const puzzle::LevelConfig& level) const;

 private:
  puzzle::GridPoint _cells;
  engine::Vec2 _cellSize;
};

}  // namespace board
