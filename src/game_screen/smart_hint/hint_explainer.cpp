/*
 * Turns a found step into a list of pages, all of them built while the constructor runs. It picks
 * one method by the step's type; that method calls Say to begin a page and then the Mark methods,
 * which add to the page begun last. Highlights lie over those before them, so the order of the
 * Mark calls matters. The title's key is built from the type's name, so a renamed enumerator needs
 * a renamed text. A type without an entry in the table gets no pages.
 */
#include "game_screen/smart_hint/hint_explainer.h"

#include "game_screen/smart_hint/hint_texts.h"
#include "game_screen/smart_hint/smart_hint_helper.h"

namespace game_screen {

using puzzle::GridPoint;

HintExplainer::HintExplainer(const SmartHintSolution& solution)
    : _found(solution), _prefix("smarthints_" + engine::EnumName(solution.Type)) {
  using enum HintSolution;
  constexpr std::pair<HintSolution, void (HintExplainer::*)()> Explanations[] = {
      {last_free_cell, &HintExplainer::LastFreeCell},
      {last_remaining_cell, &HintExplainer::LastRemainingCell},
      {last_possible_number, &HintExplainer::LastPossibleNumber},
      {incorrect_numbers, &HintExplainer::IncorrectNumbers},
      {notes, &HintExplainer::Notes},
      {obvious_singles, &HintExplainer::ObviousSingles},
      {obvious_pairs, &HintExplainer::PairsAndTriples},
      {obvious_triples, &HintExplainer::PairsAndTriples},
      {hidden_singles, &HintExplainer::HiddenSingles},
      {hidden_pairs, &HintExplainer::PairsAndTriples},
      {pointing_pairs, &HintExplainer::PairsAndTriples},
      {free_cell, &HintExplainer::FreeCell},
  };
  for (const auto& [type, explain] : Explanations)
    if (type == solution.Type) (this->*explain)();
}

// Pages -----------------------------------------------------------------------------------------

void HintExplainer::Say(const std::string& key, ZoneType modifier) {
  // Num may be a set of digits, as for pairs; such steps fill InterestingNumbers, so the text gets
  // the digits one by one.
  const bool isOne = _found.InterestingNumbers.empty();
  Say(key, modifier, isOne ? std::vector{_found.Num} : _found.InterestingNumbers);
}

void HintExplainer::Say(const std::string& key, ZoneType modifier,
                        const std::vector<int>& numbers) {
  // The page starts with no highlights; a Mark call before the first Say would have no page to
  // write to.
  _steps.push_back(
      {_found.Type, Tr(_prefix + "_title", ZoneType::NONE, {}), Tr(key, modifier, numbers), {}});
}

void HintExplainer::MarkZone(HighlightType type, ZoneType zone, int param) {
  _steps.back().Highlights.push_back({type, zone, _found.Cell, None, param});
}

void HintExplainer::Mark(HighlightType type, GridPoint cell, SolutionColors color, int param,
                         int param2) {
  _steps.back().Highlights.push_back({type, ZoneType::CELL, cell, color, param, param2});
}

void HintExplainer::MarkFrame(ZoneType zone, int param) {
  MarkZone(Area, zone, param);
  MarkZone(Border, zone, param);
}

void HintExplainer::MarkSolution() { Mark(Number, _found.Cell, ColSolution, _found.Num); }

void HintExplainer::MarkAreas() {
  for (const GridPoint cell : _found.InterestingCells) Mark(Area, cell, None);
}

void HintExplainer::MarkTargets(int param) {
  for (const GridPoint cell : _found.InterestingCells) {
    Mark(CellColor, cell, ColTarget, param);
    Mark(NumberColor, cell, ColWt, param);
  }
}

// The steps that end with a digit ---------------------------------------------------------------

void HintExplainer::LastFreeCell() {
  Say(_prefix + "_step1", _found.Zone);
  MarkFrame(_found.Zone, 1);

  Say(_prefix + "_step2");
  MarkZone(Area, ZoneType::CELL, 1);
  MarkZone(Border, _found.Zone);
  MarkSolution();
}

// The targets come last, to lie over the rows, columns and boxes that cross them.
void HintExplainer::MarkReasons(int zoneParam, int cellParam) {
  const auto mark = [&](ZoneType zone, const std::vector<GridPoint>& cells) {
    for (const GridPoint cell : cells) {
      _steps.back().Highlights.push_back({Area, zone, cell, None, zoneParam});
      _steps.back().Highlights.push_back({CellColor, zone, cell, ColAlt, zoneParam});
    }
  };
  mark(ZoneType::ROW, _found.InterestingRows);
  mark(ZoneType::COL, _found.InterestingCols);
  mark(ZoneType::BOX, _found.InterestingBoxes);
  MarkTargets(cellParam);
}

void HintExplainer::LastRemainingCell() {
  Say(_prefix + "_step1");
  MarkReasons(3, 2);  // first the digits

  Say(_prefix + "_step2", _found.Zone);
  MarkReasons(0, 0);
  MarkZone(Border, _found.Zone, 1);
  MarkZone(Area, ZoneType::CELL, 1);

  Say(_prefix + "_step3");
  MarkReasons(0, 0);
  MarkZone(Border, _found.Zone);
  MarkZone(Area, ZoneType::CELL);
  MarkSolution();
}

void HintExplainer::LastPossibleNumber() {
  const auto markZones = [this](int param) {
    for (const ZoneType zone : {ZoneType::BOX, ZoneType::COL, ZoneType::ROW})
      MarkZone(Area, zone, param);
    MarkZone(Border, ZoneType::CELL, param);
  };
  Say(_prefix + "_step1");
  markZones(1);

  // With 5 to place, the text gets 1, 2, 3, 4, 6, 7, 8 and 9 instead of the step's own number.
  const int others = SmartHintHelper::AllDigits & ~(1 << _found.Num);
  Say(_prefix + "_step2", ZoneType::NONE, SmartHintHelper::GetNumbersInMask(others));
  markZones(0);
  MarkTargets(1);

  Say(_prefix + "_step3");
  markZones(0);
  MarkSolution();
  MarkTargets(0);
}

void HintExplainer::ObviousSingles() {
  Say(_prefix + "_step1");
  MarkFrame(ZoneType::CELL, 1);

  Say(_prefix + "_step2");
  MarkFrame(ZoneType::CELL, 0);
  MarkSolution();
}

void HintExplainer::HiddenSingles() {
  Say(_prefix + "_step1", _found.Zone);
  MarkFrame(_found.Zone, 1);

  Say(_prefix + "_step2");
  MarkZone(Area, ZoneType::CELL, 1);
  MarkZone(Border, _found.Zone);
  // A note is drawn from a set, so 5 goes in as 1 << 5, while MarkSolution passes the digit
  // itself.
  Mark(NoteWt, _found.Cell, ColNoteGood, 1 << _found.Num, 2);

  Say(_prefix + "_step3");
  MarkZone(Area, ZoneType::CELL);
  MarkZone(Border, _found.Zone);
  MarkSolution();
}

void HintExplainer::FreeCell() {
  Say(_prefix + "_step");
  MarkAreas();
}

// The steps that end with better notes ----------------------------------------------------------

void HintExplainer::IncorrectNumbers() {
  Say(_prefix + "_step1");
  MarkAreas();
  for (const GridPoint cell : _found.InterestingCells) Mark(NumberColor, cell, ColMistake);

  Say(_prefix + "_step2");
  MarkAreas();
  for (const CellEdits& edits : _found.CorrectedEdits) {
    const GridPoint cell = SmartHintHelper::IndexToCoord(edits.Cell);
    // Hides the wrong digit, as its 0 stands for none; the new notes then take its place.
    Mark(Number, cell, None);
    Mark(Note, cell, ColNoteAdd, edits.Edits);
  }
}

void HintExplainer::Notes() {
  Say(_prefix + "_step1");
  MarkAreas();

  Say(_prefix + "_step2");
  MarkAreas();
  // MissingEdits and WrongEdits must be as long as InterestingCells, since i reads all three; the
  // provider fills them together.
  for (std::size_t i = 0; i < _found.InterestingCells.size(); ++i) {
    Mark(Note, _found.InterestingCells[i], ColNoteAdd, _found.MissingEdits[i]);
    Mark(NoteWt, _found.InterestingCells[i], ColNoteBad, _found.WrongEdits[i]);
  }
}

// Some cells have to share some digits, so others have no place there, or these none elsewhere.
void HintExplainer::PairsAndTriples() {
  const bool isPointing = _found.Type == HintSolution::pointing_pairs;
  const std::size_t cells = _found.Type == HintSolution::obvious_triples ? 3 : 2;
  // Checked before the first page, so a step that lacks something gets no pages at all rather than
  // some of them. A pointing pair has two cells for one number; the others have as many numbers as
  // cells.
  if (_found.InterestingCells.size() != cells || _found.AllEdits.size() != cells ||
      _found.InterestingNumbers.size() != (isPointing ? 1 : cells) ||
      _found.WrongEdits.size() != _found.CorrectedEdits.size())
    return;

  const ZoneType zone = isPointing ? ZoneType::BOX : _found.Zone;
  Say("smarthints_common_cells", zone);
  MarkFrame(zone, 1);
  for (const GridPoint cell : _found.InterestingCells) Mark(CellColor, cell, ColTarget, 1);
  for (std::size_t i = 0; i < cells; ++i)
    Mark(NoteWtOnlyDigit, _found.InterestingCells[i], None, _found.AllEdits[i]);

  Say(_prefix + "_step2", isPointing ? _found.Zone : ZoneType::NONE);
  MarkSharedNotes(false);

  const bool isHidden = _found.Type == HintSolution::hidden_pairs;
  // A hidden pair clears its own two cells, so no zone is named; the other kinds clear cells
  // elsewhere in _found.Zone.
  Say(_prefix + "_step3", isHidden ? ZoneType::NONE : _found.Zone);
  MarkSharedNotes(true);
  for (std::size_t i = 0; i < _found.WrongEdits.size(); ++i)
    Mark(NoteWt, SmartHintHelper::IndexToCoord(_found.CorrectedEdits[i].Cell), ColNoteBad,
         _found.WrongEdits[i]);
}

void HintExplainer::MarkSharedNotes(bool isLast) {
  // A pointing pair is found in a box, and speaks of a line.
  const bool isPointing = _found.Type == HintSolution::pointing_pairs;
  // The line grows on the second page and stands still on the last.
  if (isPointing) MarkZone(Area, _found.Zone, !isLast);
  MarkFrame(isPointing ? ZoneType::BOX : _found.Zone, 0);
  for (const GridPoint cell : _found.InterestingCells) Mark(CellColor, cell, ColTarget);

  // A pointing pair has the digit in Num, so 7 becomes 128; for the others Num is a set already,
  // such as 36 for {2, 5}.
  const int shared = isPointing ? 1 << _found.Num : _found.Num;
  for (std::size_t i = 0; i < _found.InterestingCells.size(); ++i) {
    const GridPoint cell = _found.InterestingCells[i];
    // A hidden pair {2, 5} with notes {2, 5, 8} has 8 left over. On the last page it isn't drawn
    // here, as PairsAndTriples marks it as a note that goes; a pointing pair keeps its other
    // notes, so they stay in view.
    const int others = _found.AllEdits[i] & ~shared;
    if (isPointing || !isLast) Mark(NoteWtOnlyDigit, cell, None, others, isPointing);
    // The shared notes fade in on the second page and stand there from the start on the last.
    Mark(NoteWt, cell, ColNoteGood, _found.AllEdits[i] & shared, isLast ? 1 : 2);
  }
}

}  // namespace game_screen
