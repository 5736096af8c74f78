// The ways that end with better notes.
#include <algorithm>
#include <bit>

#include "game_screen/smart_hint/smart_hint_provider.h"

namespace game_screen {

using Solution = std::optional<SmartHintSolution>;
using Helper = SmartHintHelper;

namespace {

// Digit d is bit d, so {2, 5} is 36 and counts as 2.
int CountOf(int digits) { return std::popcount(static_cast<unsigned>(digits)); }

std::vector<puzzle::GridPoint> PlacesOf(const std::vector<int>& cells) {
  std::vector<puzzle::GridPoint> places;
  for (const int cell : cells) places.push_back(Helper::IndexToCoord(cell));
  return places;
}

}  // namespace

// Empties the wrong cells in _cells itself, so later calls on this provider see them as open.
Solution SmartHintProvider::IncorrectNumbers() {
  Zone wrong;
  for (int index = 0; index < Helper::CellCount; ++index)
    if (_cells[index] != 0 && _cells[index] != AnswerOf(index)) {
      wrong.push_back(index);
      _cells[index] = 0;  // it says nothing of what is possible elsewhere
    }
  if (wrong.empty()) return std::nullopt;
  SmartHintSolution solution{.Type = HintSolution::incorrect_numbers,
                             .InterestingCells = PlacesOf(wrong)};
  // Waits until all wrong digits are gone, as one that still stood would shut its digit out of the
  // notes of other cells.
  for (const int cell : wrong) solution.CorrectedEdits.push_back({cell, GetAllowedNotes(cell)});
  return solution;
}

Solution SmartHintProvider::Notes() {
  SmartHintSolution solution{.Type = HintSolution::notes, .Zone = ZoneType::ALL};
  for (int index = 0; index < Helper::CellCount; ++index) {
    if (_cells[index] != 0) continue;
    const int edits = EditsOf(index), possible = GetAllowedNotes(index);
    // With notes {1, 2} where {2, 5} are possible, 5 is missing and 1 is wrong. Notes {5} there
    // are fine when the answer is 5, though 2 is missing.
    const int missing = possible & ~edits, wrong = edits & ~possible;
    // With the answer and nothing wrong they are fine: the player has thought about the others.
    const bool isFine = wrong == 0 && !Helper::HasEdit(missing, AnswerOf(index));
    if (isFine) continue;
    // The four lists grow together: an index means the same cell in each, and HintExplainer::Notes
    // counts on that.
    solution.InterestingCells.push_back(Helper::IndexToCoord(index));
    solution.CorrectedEdits.push_back({index, possible});
    solution.MissingEdits.push_back(missing);
    solution.WrongEdits.push_back(wrong);
  }
  if (solution.InterestingCells.empty()) return std::nullopt;
  return solution;
}

// Some cells that have as many digits between them keep these from all others of the zone.
Solution SmartHintProvider::ObviousPairs() {
  return ZoneSearchGeneral([this](ZoneType type, const Zone& zone) -> Solution {
    const Zone cells = CellsWithFew(2, zone);
    for (auto a = cells.begin(); a != cells.end(); ++a)
      for (auto b = a + 1; b < cells.end(); ++b)
        if (Solution found = ShareDigits({*a, *b}, type, zone)) return found;
    return std::nullopt;
  });
}

Solution SmartHintProvider::ObviousTriples() {
  return ZoneSearchGeneral([this](ZoneType type, const Zone& zone) -> Solution {
    const Zone cells = CellsWithFew(3, zone);
    for (auto a = cells.begin(); a != cells.end(); ++a)
      for (auto b = a + 1; b < cells.end(); ++b)
        for (auto c = b + 1; c < cells.end(); ++c)
          if (Solution found = ShareDigits({*a, *b, *c}, type, zone)) return found;
    return std::nullopt;
  });
}

// Keeps the cells that may belong to a group of `most`: with 3, {1, 2} and {1, 2, 3} stay, but {5}
// and {1, 2, 3, 4} go.
SmartHintProvider::Zone SmartHintProvider::CellsWithFew(int most, const Zone& zone) const {
  Zone cells;
  std::ranges::copy_if(zone, std::back_inserter(cells), [&](int cell) {
    const int count = CountOf(EditsOf(cell));
    return count >= 2 && count <= most;
  });
  return cells;
}

Solution SmartHintProvider::ShareDigits(const Zone& cells, ZoneType type, const Zone& zone) const {
  SmartHintSolution solution = AboutCells(
      cells.size() == 2 ? HintSolution::obvious_pairs : HintSolution::obvious_triples, type, cells);
  // severalTimes gathers the digits met in more than one cell. {1, 2}, {2, 3}, {1, 3} end with {1,
  // 2, 3} in both and pass. {1, 2}, {1, 2}, {1, 3} fail, as 3 is met once.
  int all = 0, severalTimes = 0;
  for (const int edits : solution.AllEdits) {
    severalTimes |= all & edits;
    all |= edits;
  }
  if (CountOf(all) != std::ssize(cells) || severalTimes != all) return std::nullopt;
  for (const int other : CellsWith(all, zone, cells)) RemoveEdits(all, other, solution);
  // A group that changes no note is no help, so the caller tries the next one.
  if (solution.CorrectedEdits.empty()) return std::nullopt;
  // A set of digits here, unlike in PointingPairs, where Num is the digit itself.
  solution.Num = all;
  solution.InterestingNumbers = Helper::GetNumbersInMask(all);
  return solution;
}

// Two digits that have only the same two cells leave no room there for others.
Solution SmartHintProvider::HiddenPairs() {
  return ZoneSearchGeneral([this](ZoneType type, const Zone& zone) -> Solution {
    for (int first = 1; first <= Helper::GridSize; ++first) {
      const Zone cells = CellsWith(1 << first, zone);
      if (cells.size() != 2) continue;
      for (int second = first + 1; second <= Helper::GridSize; ++second) {
        // Both digits need the very same two cells; second starts above first so that a pair isn't
        // tried twice.
        if (CellsWith(1 << second, zone) != cells) continue;
        SmartHintSolution solution = AboutCells(HintSolution::hidden_pairs, type, cells);
        solution.Num = 1 << first | 1 << second;
        solution.InterestingNumbers = {first, second};
        // Notes {1, 2, 5} and {1, 2, 7} with the pair {1, 2} lose 5 and 7. The extra bits of ~Num
        // do no harm, since RemoveEdits masks them with the cell's notes.
        for (const int cell : CellsWith(~solution.Num, cells))
          RemoveEdits(~solution.Num, cell, solution);
        if (!solution.CorrectedEdits.empty()) return solution;
      }
    }
    return std::nullopt;
  });
}

// A digit that has only two cells in its box, both in one line, stands nowhere else in that line.
Solution SmartHintProvider::PointingPairs() {
  return PieceIterator(ZoneType::BOX, [this](ZoneType, const Zone& box) -> Solution {
    for (int digit = 1; digit <= Helper::GridSize; ++digit) {
      const Zone cells = CellsWith(1 << digit, box);
      if (cells.size() != 2) continue;
      const puzzle::GridPoint first = Helper::IndexToCoord(cells[0]);
      const puzzle::GridPoint second = Helper::IndexToCoord(cells[1]);
      if (first.x != second.x && first.y != second.y) continue;
      const ZoneType line = first.y == second.y ? ZoneType::ROW : ZoneType::COL;
      // The zone is the line that loses notes, not the box where the pair was found; HintExplainer
      // gets back to the box through Cell.
      SmartHintSolution solution = AboutCells(HintSolution::pointing_pairs, line, cells);
      solution.Num = digit;
      solution.InterestingNumbers = {digit};
      for (const int other : CellsWith(1 << digit, Helper::GetPieceByCellAndType(first, line), box))
        RemoveEdits(1 << digit, other, solution);
      if (!solution.CorrectedEdits.empty()) return solution;
    }
    return std::nullopt;
  });
}

// Needs at least one cell, as the first becomes the anchor from which zones are marked. AllEdits
// follows the order of the cells.
SmartHintSolution SmartHintProvider::AboutCells(HintSolution type, ZoneType zone,
                                                const Zone& cells) const {
  SmartHintSolution solution{.Type = type, .Zone = zone, .Cell = Helper::IndexToCoord(cells[0])};
  solution.InterestingCells = PlacesOf(cells);
  for (const int cell : cells) solution.AllEdits.push_back(EditsOf(cell));
  return solution;
}

// Writes the change into the solution and leaves the player's notes alone. {1, 4, 7} without {1,
// 4} gives {7} corrected and {1, 4} wrong. The cell must have one of the digits, or the callers
// would take an unchanged cell for progress.
void SmartHintProvider::RemoveEdits(int digits, int cell, SmartHintSolution& solution) const {
  solution.CorrectedEdits.push_back({cell, EditsOf(cell) & ~digits});
  solution.WrongEdits.push_back(EditsOf(cell) & digits);
}

}  // namespace game_screen
