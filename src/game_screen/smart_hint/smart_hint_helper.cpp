/*
 * Answers which cells belong together and which digits a mask holds. Everything about zones rests
 * on IsCellsInSamePiece: a piece is found by asking it about all 81 cells, and a zone number is
 * first turned into one cell of that zone.
 */
#include "game_screen/smart_hint/smart_hint_helper.h"

namespace game_screen {

using puzzle::GridPoint;

bool SmartHintHelper::IsCellsInSamePiece(GridPoint cell1, GridPoint cell2, ZoneType type) {
  switch (type) {
    case ZoneType::CELL:
      return cell1 == cell2;
    case ZoneType::BOX:
      return GetBoxId(cell1) == GetBoxId(cell2);
    case ZoneType::ROW:
      return cell1.y == cell2.y;
    case ZoneType::COL:
      return cell1.x == cell2.x;
    case ZoneType::ALL:
      return true;
    case ZoneType::NONE:
      return false;
  }
  return false;
}

// The cell itself is in the list, and the indexes ascend. NONE gives an empty list, CELL one index
// and ALL the whole board.
std::vector<int> SmartHintHelper::GetPieceByCellAndType(GridPoint cell, ZoneType type) {
  std::vector<int> piece;
  for (int index = 0; index < CellCount; ++index)
    if (IsCellsInSamePiece(cell, IndexToCoord(index), type)) piece.push_back(index);
  return piece;
}

std::vector<int> SmartHintHelper::GetPieceByIdAndType(int id, ZoneType type) {
  // Box 5 begins at x = 5 % 3 * 3 = 6 and y = 5 / 3 * 3 = 3, and GetBoxId leads from there back to
  // 5.
  const GridPoint first = type == ZoneType::BOX   ? GridPoint{id % 3 * 3, id / 3 * 3}
                          : type == ZoneType::ROW ? GridPoint{0, id}
                          : type == ZoneType::COL ? GridPoint{id, 0}
                                                  : IndexToCoord(id);
  return GetPieceByCellAndType(first, type);
}

// Starts at 1, so bit 0 is ignored: the mask 0b10101 gives 2 and 4.
std::vector<int> SmartHintHelper::GetNumbersInMask(int mask) {
  std::vector<int> numbers;
  for (int digit = 1; digit <= GridSize; ++digit)
    if (HasEdit(mask, digit)) numbers.push_back(digit);
  return numbers;
}

}  // namespace game_screen
