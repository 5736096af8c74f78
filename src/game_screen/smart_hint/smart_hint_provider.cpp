/*
 * Runs the search for a step and writes its notes. `Prepare` copies the digits of the board and
 * drops the map of possible digits; `FindSolution` then calls the ways through member pointers
 * until one succeeds. Digits are read from that copy, but notes and answers from the board itself,
 * so a changed digit needs another `Prepare` while changed notes do not.
 */
#include "game_screen/smart_hint/smart_hint_provider.h"

#include <algorithm>

namespace game_screen {

using Solution = std::optional<SmartHintSolution>;

bool SmartHintProvider::Knows(const puzzle::LevelConfig& config) {
  // Null for a config of another family, so it is tested before the box sizes are read.
  const auto* boxes = dynamic_cast<const puzzle::ClassicLikeLevelConfig*>(&config);
  return boxes && config.Mode != puzzle::GameMode::Killer &&
         config.Width == SmartHintHelper::GridSize && config.Height == SmartHintHelper::GridSize &&
         boxes->NonetWidth == 3 && boxes->NonetHeight == 3;
}

SmartHintProvider& SmartHintProvider::Prepare(puzzle::IBoardModel& level) {
  _data = &level;
  _cells.clear();
  for (int index = 0; index < SmartHintHelper::CellCount; ++index)
    _cells.push_back(level.GetCell(index));
  // An empty map is the sign that it must be made. Left as it was, it would tell what was possible
  // on the board before.
  _possibleNotesMap.clear();
  return *this;
}

// Searching -------------------------------------------------------------------------------------

Solution SmartHintProvider::FindSolution(const std::vector<HintSolution>& activeSolutions) {
  using enum HintSolution;
  // The order of this table decides nothing. `NONE` has no entry, so asking for it finds nothing.
  constexpr std::pair<HintSolution, Solution (SmartHintProvider::*)()> Finders[] = {
      {last_free_cell, &SmartHintProvider::LastFreeCell},
      {last_remaining_cell, &SmartHintProvider::LastRemainingCell},
      {last_possible_number, &SmartHintProvider::LastPossibleNumber},
      {incorrect_numbers, &SmartHintProvider::IncorrectNumbers},
      {notes, &SmartHintProvider::Notes},
      {obvious_singles, &SmartHintProvider::ObviousSingles},
      {obvious_pairs, &SmartHintProvider::ObviousPairs},
      {obvious_triples, &SmartHintProvider::ObviousTriples},
      {hidden_singles, &SmartHintProvider::HiddenSingles},
      {hidden_pairs, &SmartHintProvider::HiddenPairs},
      {pointing_pairs, &SmartHintProvider::PointingPairs},
      {free_cell, &SmartHintProvider::FreeCell},
  };
  // The caller's list is the outer loop, so its order is the priority: with {notes,
  // last_free_cell} the notes are tried first.
  for (const HintSolution wanted : activeSolutions)
    for (const auto& [type, find] : Finders)
      if (type == wanted)
        if (Solution found = (this->*find)()) return found;
  return std::nullopt;
}

bool SmartHintProvider::CanTryDefaultSolution(const SmartHintSolution& currentSolution,
                                              const std::vector<HintSolution>& activeSolutions) {
  // A step that is a free cell already has nothing else to offer.
  return currentSolution.Type != HintSolution::free_cell &&
         std::ranges::find(activeSolutions, HintSolution::free_cell) != activeSolutions.end();
}

Solution SmartHintProvider::ZoneSearchGeneral(const RemainingCellIteration& func) {
  // What shows both in a box and in a line is reported for the box, and a column goes before a
  // row.
  for (const ZoneType type : {ZoneType::BOX, ZoneType::COL, ZoneType::ROW})
    if (Solution found = PieceIterator(type, func)) return found;
  return std::nullopt;
}

Solution SmartHintProvider::PieceIterator(ZoneType searchType, const RemainingCellIteration& func) {
  // Of several zones that would do, the one with the lowest id wins.
  for (int id = 0; id < SmartHintHelper::GridSize; ++id)
    if (Solution found = func(searchType, SmartHintHelper::GetPieceByIdAndType(id, searchType)))
      return found;
  return std::nullopt;
}

// Starts each empty cell with all digits and strikes out those standing in its box, column and
// row: with 1, 2 and 3 around it, 4 to 9 remain. An empty neighbour only clears bit 0, which is no
// digit. Filled cells keep 0. The map is made from `_cells` at the first call and later changes to
// them don't reach it until it is emptied.
const std::vector<int>& SmartHintProvider::GetPossibleNotesMap() {
  if (!_possibleNotesMap.empty()) return _possibleNotesMap;
  _possibleNotesMap.assign(_cells.size(), 0);
  for (int index = 0; index < std::ssize(_cells); ++index) {
    if (_cells[index] != 0) continue;
    int& digits = _possibleNotesMap[index] = SmartHintHelper::AllDigits;
    for (const ZoneType type : {ZoneType::BOX, ZoneType::COL, ZoneType::ROW})
      for (const int cell :
           SmartHintHelper::GetPieceByCellAndType(SmartHintHelper::IndexToCoord(index), type))
        digits &= ~(1 << _cells[cell]);
  }
  return _possibleNotesMap;
}

// An even-odd board takes no others.
int SmartHintProvider::GetAllowedNotes(int index) {
  constexpr int Even = 0b01'0101'0100;
  const int digits = GetPossibleNotesMap()[index];
  if (_data->Config().Mode != puzzle::GameMode::EvenOdd) return digits;
  // The answer's parity picks the half: of the possible 1, 2, 4 and 7 an answer of 4 leaves 2 and
  // 4, an answer of 7 leaves 1 and 7.
  return AnswerOf(index) % 2 == 0 ? digits & Even : digits & ~Even;
}

// Writing ---------------------------------------------------------------------------------------

void SmartHintProvider::SetEdits(const CellEdits& edits) const {
  _data->SetEditsBits(SmartHintHelper::IndexToCoord(edits.Cell), edits.Edits, true);
}

void SmartHintProvider::SetCorrectedEdits(const std::vector<CellEdits>& correctedEdits) const {
  // An entry that lacks the answer is dropped whole, not mended: notes {2} for a cell whose answer
  // is 1 change nothing there.
  for (const CellEdits& edits : correctedEdits)
    if (_cells[edits.Cell] == 0 && SmartHintHelper::HasEdit(edits.Edits, AnswerOf(edits.Cell)))
      SetEdits(edits);
}

// Has no test for an empty cell, because these cells hold digits; `SetCorrectedEdits` would pass
// over them.
void SmartHintProvider::ApplyIncorrectNumbers(const std::vector<CellEdits>& data) const {
  for (const CellEdits& edits : data) SetEdits(edits);
}

void SmartHintProvider::SetAllRightEdits() {
  // Cells whose notes are right already are not written to.
  for (int index = 0; index < std::ssize(_cells); ++index)
    if (_cells[index] == 0 && EditsOf(index) != GetAllowedNotes(index))
      SetEdits({index, GetAllowedNotes(index)});
}

SmartHintProvider::Zone SmartHintProvider::CellsWith(int digits, const Zone& cells,
                                                     const Zone& except) const {
  Zone found;
  // One shared digit is enough: notes 1 and 4 match the digits 1 and 2. A cell without notes never
  // matches. The found cells keep the order of `cells`.
  for (const int cell : cells)
    if ((EditsOf(cell) & digits) && std::ranges::find(except, cell) == except.end())
      found.push_back(cell);
  return found;
}

}  // namespace game_screen
