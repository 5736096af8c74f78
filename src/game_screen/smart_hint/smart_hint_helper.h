#pragma once
#include "game_screen/smart_hint/smart_hint_solution.h"

namespace game_screen {

// The parts of a board of 9 by 9 cells with boxes of 3 by 3, and sets of digits.
struct SmartHintHelper {
  static constexpr int GridSize = 9;
  static constexpr int CellCount = GridSize * GridSize;
  static constexpr int AllDigits = 0b11'1111'1110;

  static puzzle::GridPoint IndexToCoord(int index) { return {index % GridSize, index / GridSize}; }
  static int CoordToIndex(puzzle::GridPoint cell) { return cell.y * GridSize + cell.x; }
  static int GetBoxId(puzzle::GridPoint cell) { return cell.y / 3 * 3 + cell.x / 3; }
  static bool IsCellsInSamePiece(puzzle::GridPoint cell1, puzzle::GridPoint cell2, ZoneType type);

  // The indexes of the cells of a zone, from the upper left; by its number, or by a cell in it.
  static std::vector<int> GetPieceByIdAndType(int id, ZoneType type);
  static std::vector<int> GetPieceByCellAndType(puzzle::GridPoint cell, ZoneType type);

  static bool HasEdit(int mask, int digit) { return mask >> digit & 1; }
  static std::vector<int> GetNumbersInMask(int mask);  // in ascending order
};

}  // namespace game_screen
