// The ways that end with a digit.
#include <algorithm>

#include "game_screen/smart_hint/smart_hint_provider.h"

namespace game_screen {

using Solution = std::optional<SmartHintSolution>;
using Helper = SmartHintHelper;
using puzzle::GridPoint;

// Two conditions must meet: the answer is the only possible digit of the cell, and the cell's box,
// column or row has a single gap. The first cell by index that meets both is returned.
Solution SmartHintProvider::LastFreeCell() {
  const std::vector<int>& possible = GetPossibleNotesMap();
  for (int index = 0; index < Helper::CellCount; ++index) {
    // Bit n of a mask stands for digit n. With the answer 5 the mask must be exactly 1 << 5 = 32;
    // one more possible digit, say 2, makes it 36 and the cell is passed over.
    if (possible[index] != 1 << AnswerOf(index)) continue;
    const GridPoint cell = Helper::IndexToCoord(index);
    // The order matters when several zones of the cell have one gap: the box is named before the
    // column, and the column before the row.
    for (const ZoneType type : {ZoneType::BOX, ZoneType::COL, ZoneType::ROW}) {
      const Zone zone = Helper::GetPieceByCellAndType(cell, type);
      if (std::ranges::count(zone, 0, [this](int other) { return _cells[other]; }) == 1)
        return SmartHintSolution{.Type = HintSolution::last_free_cell,
                                 .Zone = type,
                                 .Num = AnswerOf(index),
                                 .Cell = cell};
    }
  }
  return std::nullopt;
}

// Turns the question round: not which digit fits a cell, but which cell of a zone can still take a
// digit. It works on the possible notes, and CollectReasons then finds the digits that rule out
// the other cells.
Solution SmartHintProvider::LastRemainingCell() {
  const std::vector<int>& possible = GetPossibleNotesMap();
  return ZoneSearchGeneral([&](ZoneType type, const Zone& zone) -> Solution {
    for (int digit = 1; digit <= Helper::GridSize; ++digit) {
      const auto mayHold = [&](int cell) { return Helper::HasEdit(possible[cell], digit); };
      const auto cell = std::ranges::find_if(zone, mayHold);
      // The count is asked before `*cell` is read. Only a count of 1 proves that find_if did not
      // stop at the end of the zone.
      if (std::ranges::count_if(zone, mayHold) != 1 || AnswerOf(*cell) != digit) continue;
      SmartHintSolution solution{.Type = HintSolution::last_remaining_cell,
                                 .Zone = type,
                                 .Num = digit,
                                 .Cell = Helper::IndexToCoord(*cell)};
      CollectReasons(zone, solution);
      // Without a digit elsewhere to point at there is nothing to explain, so this zone gives no
      // solution, and its higher digits are not tried either.
      if (solution.InterestingCells.empty()) return std::nullopt;
      return solution;
    }
    return std::nullopt;
  });
}

// The same digits elsewhere, by the box, column or row with which each keeps this one out of an
// empty cell of the zone. A digit that explains no further cell is left out.
void SmartHintProvider::CollectReasons(const Zone& zone, SmartHintSolution& solution) const {
  // The empty cells that still wait for a reason. Boxes and columns take cells out of it as they
  // explain them, so the order of the passes below decides which digits are named.
  Zone open;
  std::ranges::copy_if(zone, std::back_inserter(open), [this](int cell) { return !_cells[cell]; });
  // Tries one digit on the board as a reason: it looks for the first open cell in the same box,
  // column or row. If there is one, the digit goes into the list for that type and into
  // InterestingCells, which holds all reasons together.
  const auto explains = [&](GridPoint digit, ZoneType type, std::vector<GridPoint>& reasons) {
    const auto cell = std::ranges::find_if(open, [&](int other) {
      return Helper::IsCellsInSamePiece(Helper::IndexToCoord(other), digit, type);
    });
    if (cell == open.end()) return false;
    // A cell explained by a box or column is used up, so a second digit in that same column is not
    // named for it again. A row uses up nothing: a later digit can still be named for the same
    // cell.
    if (type != ZoneType::ROW) open.erase(cell);  // a column is named whatever the rows explain
    reasons.push_back(digit);
    solution.InterestingCells.push_back(digit);
    return true;
  };

  // The digits that no box explains. They wait until the whole board has been tried by boxes, so
  // that a box reason wins over a column or row wherever the digits stand.
  std::vector<GridPoint> others;
  for (int index = 0; index < Helper::CellCount; ++index) {
    const GridPoint cell = Helper::IndexToCoord(index);
    if (_cells[index] == solution.Num && !explains(cell, ZoneType::BOX, solution.InterestingBoxes))
      others.push_back(cell);
  }
  // A row is tried only when the column fails, so a digit lands in one of the three lists at most.
  for (const GridPoint cell : others)
    if (!explains(cell, ZoneType::COL, solution.InterestingCols))
      explains(cell, ZoneType::ROW, solution.InterestingRows);
}

// Like LastFreeCell, but without asking for a zone with a single gap. The reason is spread over
// the row, column and box together, so the zone is ALL and the cells to show come from
// GetCellsInRowColBox.
Solution SmartHintProvider::LastPossibleNumber() {
  const std::vector<int>& possible = GetPossibleNotesMap();
  for (int index = 0; index < Helper::CellCount; ++index)
    if (possible[index] == 1 << AnswerOf(index)) {
      const GridPoint cell = Helper::IndexToCoord(index);
      return SmartHintSolution{.Type = HintSolution::last_possible_number,
                               .Zone = ZoneType::ALL,
                               .Num = AnswerOf(index),
                               .Cell = cell,
                               .InterestingCells = GetCellsInRowColBox(cell)};
    }
  return std::nullopt;
}

// One cell for each digit that stands in the row, column or box of a cell.
std::vector<GridPoint> SmartHintProvider::GetCellsInRowColBox(GridPoint mainCell) const {
  std::vector<GridPoint> cells;
  int digits = 1;  // 0 is none
  for (int index = 0; index < Helper::CellCount; ++index) {
    const GridPoint cell = Helper::IndexToCoord(index);
    const bool isNear = Helper::IsCellsInSamePiece(cell, mainCell, ZoneType::BOX) ||
                        cell.x == mainCell.x || cell.y == mainCell.y;
    // One test drops both empty cells and repeated digits, because bit 0 is set from the start.
    // After a 5 the mask is 1 | 32 = 33, and the next 5 nearby is skipped.
    if (!isNear || Helper::HasEdit(digits, _cells[index])) continue;
    digits |= 1 << _cells[index];
    cells.push_back(cell);
  }
  return cells;
}

// Goes by EditsOf, not by the possible notes: the mask there must hold the answer and nothing
// else. A lone note that is not the answer gives no hint.
Solution SmartHintProvider::ObviousSingles() {
  for (int index = 0; index < Helper::CellCount; ++index)
    if (EditsOf(index) == 1 << AnswerOf(index))
      return SmartHintSolution{.Type = HintSolution::obvious_singles,
                               .Zone = ZoneType::CELL,
                               .Num = AnswerOf(index),
                               .Cell = Helper::IndexToCoord(index)};
  return std::nullopt;
}

Solution SmartHintProvider::HiddenSingles() {
  return ZoneSearchGeneral([this](ZoneType type, const Zone& zone) -> Solution {
    for (int digit = 1; digit <= Helper::GridSize; ++digit) {
      const Zone cells = CellsWith(1 << digit, zone);
      // None or several cells lead nowhere. The check also makes front() below valid.
      if (cells.size() != 1) continue;
      // Not the digit that led there: notes may be wrong.
      return SmartHintSolution{.Type = HintSolution::hidden_singles,
                               .Zone = type,
                               .Num = AnswerOf(cells.front()),
                               .Cell = Helper::IndexToCoord(cells.front())};
    }
    return std::nullopt;
  });
}

// Leaves Cell and Num unset and only lists the empty cells: the player taps one of them, and the
// controller then fills in both. A full board gives nothing.
Solution SmartHintProvider::FreeCell() {
  SmartHintSolution solution{.Type = HintSolution::free_cell, .Zone = ZoneType::ALL};
  for (int index = 0; index < Helper::CellCount; ++index)
    if (_cells[index] == 0) solution.InterestingCells.push_back(Helper::IndexToCoord(index));
  if (solution.InterestingCells.empty()) return std::nullopt;
  return solution;
}

}  // namespace game_screen
