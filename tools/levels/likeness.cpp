#include "likeness.h"

#include <algorithm>

namespace levels {
namespace {

// The cell that comes to lie at this place in the first to eighth way to put the board down.
int CellSeen(int way, int place) {
  int row = RowOf(place), column = ColumnOf(place);
  if (way & 1) row = 8 - row;
  if (way & 2) column = 8 - column;
  if (way & 4) std::swap(row, column);
  return row * 9 + column;
}

}  // namespace

Grid CanonicalBoard(const Grid& solution) {
  Grid smallest;
  smallest.fill(9);
  for (int way = 0; way < 8; ++way) {
    Grid seen;
    std::array<std::uint8_t, 10> names{};
    std::uint8_t last = 0;
    for (int place = 0; place < CellCount; ++place) {
      std::uint8_t& name = names[solution[CellSeen(way, place)]];
      if (!name) name = ++last;
      seen[place] = name;
    }
    smallest = std::min(smallest, seen);
  }
  return smallest;
}

}  // namespace levels
