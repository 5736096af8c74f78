/*
 * Works out the geometry of a board from its number of cells and their size. `PlaceOf` and
 * `CellAt` are each other's reverse, one from cell to middle, the other from point to cell. Rows
 * count downwards while y points up, so y is turned round throughout.
 */
#include "board/board_layout.h"

#include <algorithm>
#include <cmath>

#include "board/cell_config.h"
#include "puzzle/model/level_config.h"

namespace board {

using engine::Vec2;
using puzzle::GridPoint;

BoardLayout::BoardLayout(GridPoint cells, Vec2 cellSize) : _cells(cells), _cellSize(cellSize) {}

Vec2 BoardLayout::Size() const { return _cellSize * Vec2{float(_cells.x), float(_cells.y)}; }

Vec2 BoardLayout::PlaceOf(GridPoint cell) const {
  // With nine columns of 10 units, column 0 has its middle at (0 - 4) * 10 = -40 and column 8 at
  // 40.
  return _cellSize *
         Vec2{float(cell.x) - float(_cells.x - 1) / 2, float(_cells.y - 1) / 2 - float(cell.y)};
}

std::optional<GridPoint> BoardLayout::CellAt(Vec2 point) const {
  if (_cellSize.X <= 0 || _cellSize.Y <= 0) return std::nullopt;
  const Vec2 half = Size() / 2;
  // A plain cast would turn -0.5 into 0, and a point just left of the board would hit column 0.
  const int x = int(std::floor((point.X + half.X) / _cellSize.X));
  const int y = int(std::floor((half.Y - point.Y) / _cellSize.Y));
  if (x < 0 || y < 0 || x >= _cells.x || y >= _cells.y) return std::nullopt;
  return GridPoint{x, y};
}

Vec2 BoardLayout::CornerOf(GridPoint cell) const {
  const float x = cell.x == 0 ? -1.0f : cell.x == _cells.x - 1 ? 1.0f : 0.0f;
  const float y = cell.y == 0 ? 1.0f : cell.y == _cells.y - 1 ? -1.0f : 0.0f;
  return x != 0 && y != 0 ? Vec2{x, y} : Vec2{};
}

float BoardLayout::Unit() const {
  constexpr float UsualSize = 9 * CellConfig::CellSize;
  return std::max(Size().X, Size().Y) / UsualSize;
}

std::vector<BoardLine> BoardLayout::Lines(const BetweenCells& isWanted) const {
  std::vector<BoardLine> lines;
  const auto corner = [&](int x, int y) {
    return _cellSize * Vec2{float(x) - float(_cells.x) / 2, float(_cells.y) / 2 - float(y)};
  };
  const auto add = [&](Vec2 from, Vec2 to) {
    // Both ends come from the same sum for the same corner, so they compare equal exactly. Pieces
    // join only if they arrive one after another, which is why the inner loops below run along the
    // line.
    if (!lines.empty() && lines.back().To == from)
      lines.back().To = to;
    else
      lines.push_back({from, to});
  };
  for (int x = 1; x < _cells.x; ++x)
    for (int y = 0; y < _cells.y; ++y)
      if (isWanted({x - 1, y}, {x, y})) add(corner(x, y), corner(x, y + 1));
  for (int y = 1; y < _cells.y; ++y)
    for (int x = 0; x < _cells.x; ++x)
      if (isWanted({x, y - 1}, {x, y})) add(corner(x, y), corner(x + 1, y));
  return lines;
}

LevelLines BoardLayout::LinesOf(const puzzle::LevelConfig& level) const {
  const auto regionOf = [&](GridPoint cell) {
    return level.RegionOf(cell.x + cell.y * level.Width);
  };
  const auto isBold = [&](GridPoint cell, GridPoint next) {
    return regionOf(cell) != regionOf(next);
  };
  return {Lines(std::not_fn(isBold)), Lines(isBold)};
}

}  // namespace board
