#include "board/board_layout.h"

#include <cmath>

namespace board {

using engine::Vec2;
using puzzle::GridPoint;

BoardLayout::BoardLayout(GridPoint cells, Vec2 cellSize, GridPoint nonet)
    : _cells(cells), _nonet(nonet), _cellSize(cellSize) {}

Vec2 BoardLayout::Size() const { return _cellSize * Vec2{float(_cells.x), float(_cells.y)}; }

Vec2 BoardLayout::PlaceOf(GridPoint cell) const {
  return _cellSize * Vec2{float(cell.x) - float(_cells.x - 1) / 2,
                          float(_cells.y - 1) / 2 - float(cell.y)};
}

std::optional<GridPoint> BoardLayout::CellAt(Vec2 point) const {
  if (_cellSize.X <= 0 || _cellSize.Y <= 0) return std::nullopt;
  const Vec2 half = Size() / 2;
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

std::vector<BoardLine> BoardLayout::Lines(bool areBold) const {
  const auto isBold = [](int line, int boxSize) { return boxSize > 0 && line % boxSize == 0; };
  const Vec2 half = Size() / 2;
  std::vector<BoardLine> lines;
  for (int i = 1; i < _cells.x; ++i) {
    const float x = float(i) * _cellSize.X - half.X;
    if (isBold(i, _nonet.x) == areBold) lines.push_back({{x, half.Y}, {x, -half.Y}});
  }
  for (int i = 1; i < _cells.y; ++i) {
    const float y = half.Y - float(i) * _cellSize.Y;
    if (isBold(i, _nonet.y) == areBold) lines.push_back({{-half.X, y}, {half.X, y}});
  }
  return lines;
}

}  // namespace board
