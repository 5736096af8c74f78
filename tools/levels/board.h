#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "cell_set.h"

namespace levels {

// The board: 81 cells counted from the top left, and 27 houses - the rows 0 to 8, the columns 9 to
// 17 and the boxes 18 to 26 - that hold each digit once.
inline constexpr int CellCount = 81;
inline constexpr int HouseCount = 27;

// A digit for every cell.
using Grid = std::array<std::uint8_t, CellCount>;

constexpr int RowOf(int cell) { return cell / 9; }
constexpr int ColumnOf(int cell) { return cell % 9; }
constexpr int BoxOf(int cell) { return RowOf(cell) / 3 * 3 + ColumnOf(cell) / 3; }

// The houses a cell lies in.
constexpr std::array<int, 3> HousesOf(int cell) {
  return {RowOf(cell), 9 + ColumnOf(cell), 18 + BoxOf(cell)};
}

struct Board {
  std::array<CellSet, HouseCount> Houses;
  std::array<std::array<std::uint8_t, 9>, HouseCount> HouseCells{};
  std::array<CellSet, CellCount> Peers;       // the 20 cells that share a house with it
  std::array<CellSet, CellCount> Neighbours;  // the two to four cells that share an edge with it

  constexpr Board() {
    std::array<int, HouseCount> filled{};
    for (int cell = 0; cell < CellCount; ++cell)
      for (int house : HousesOf(cell)) {
        Houses[house].Add(cell);
        HouseCells[house][filled[house]++] = static_cast<std::uint8_t>(cell);
      }
    for (int cell = 0; cell < CellCount; ++cell) {
      for (int house : HousesOf(cell)) Peers[cell] |= Houses[house];
      Peers[cell].Remove(cell);
      if (RowOf(cell) > 0) Neighbours[cell].Add(cell - 9);
      if (RowOf(cell) < 8) Neighbours[cell].Add(cell + 9);
      if (ColumnOf(cell) > 0) Neighbours[cell].Add(cell - 1);
      if (ColumnOf(cell) < 8) Neighbours[cell].Add(cell + 1);
    }
  }
};
inline constexpr Board TheBoard;

constexpr const CellSet& House(int house) { return TheBoard.Houses[house]; }
constexpr const CellSet& Peers(int cell) { return TheBoard.Peers[cell]; }
constexpr const CellSet& Neighbours(int cell) { return TheBoard.Neighbours[cell]; }

// Whether the cells hang together by their edges.
bool AreConnected(const CellSet& cells);

// "r1c9" for the cell at the top right, "r1c1, r1c2" for several.
std::string NameOf(int cell);
std::string NamesOf(const CellSet& cells);

// "row 1", "column 9", "box 5".
std::string NameOfHouse(int house);

}  // namespace levels
