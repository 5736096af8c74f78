/*
 * Tests whether cells hang together and writes cells and houses as text, counting from 1 where the
 * code counts from 0.
 */
#include "board.h"

namespace levels {

bool AreConnected(const CellSet& cells) {
  if (cells.IsEmpty()) return false;
  CellSet reached(cells.First());
  // Each round keeps only cells not reached before, so the edge runs empty and the loop ends.
  for (CellSet edge = reached; !edge.IsEmpty();) {
    CellSet next;
    for (int cell : edge) next |= Neighbours(cell) & cells;
    edge = next - reached;
    reached |= edge;
  }
  return reached == cells;
}

std::string NameOf(int cell) {
  return "r" + std::to_string(RowOf(cell) + 1) + "c" + std::to_string(ColumnOf(cell) + 1);
}

std::string NamesOf(const CellSet& cells) {
  std::string names;
  for (int cell : cells) names += (names.empty() ? "" : ", ") + NameOf(cell);
  return names;
}

std::string NameOfHouse(int house) {
  static constexpr const char* Kinds[] = {"row ", "column ", "box "};
  return Kinds[house / 9] + std::to_string(house % 9 + 1);
}

}  // namespace levels
