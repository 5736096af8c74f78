/*
 * Turns the marks of one explanation step into a look for each cell and a page with its open
 * cells, frame and choices. The constructor spreads each mark over the cells of its zone, and Add
 * writes it into them one by one. Order counts: a later mark replaces an earlier ground, turn or
 * digit, while notes add up.
 */
#include "game_screen/hint_view/hint_picture.h"

#include <algorithm>

#include "game_screen/smart_hint/smart_hint_helper.h"

namespace game_screen {

using board::CellModifier;
using enum ExplanationStep::HighlightType;
using enum SolutionColors;

namespace {

// Each looks like something that the player knows from playing.
CellModifier GroundFor(SolutionColors color) {
  switch (color) {
    case ColTarget:
      return CellModifier::Selected;
    case ColWt:
      return CellModifier::SameNumber;
    case ColAlt:
      return CellModifier::NearSelected;
    case ColMistake:
      return CellModifier::Error;
    default:
      return CellModifier::None;
  }
}

// Hands out the field itself, so that the caller can add bits to it.
int& NotesFor(SolutionColors color, board::EditMarks& marks) {
  switch (color) {
    case ColNoteGood:
      return marks.Reasons;
    case ColNoteAdd:
      return marks.Added;
    case ColNoteBad:
      return marks.Removed;
    default:
      return marks.Bold;
  }
}

}  // namespace

HintPicture::HintPicture(const ExplanationStep& step, bool isMoving)
    : Cells(SmartHintHelper::CellCount) {
  Page.IsOpen.resize(SmartHintHelper::CellCount);
  // Found out before the loop, as an area may stand in the list ahead of the border that changes
  // its look.
  const bool isFramed = std::ranges::count(step.Highlights, Border, &Mark::Type) > 0;
  for (const Mark& mark : step.Highlights) {
    const std::vector<int> cells = SmartHintHelper::GetPieceByCellAndType(mark.Coord, mark.Zone);
    for (const int cell : cells) Add(mark, cell, isFramed, isMoving);
    // The frame runs from the zone's first cell to its last, as from {0, 0} to {2, 2} for the
    // first box. A second border would replace it.
    if (mark.Type == Border)
      Page.Binding = {SmartHintHelper::IndexToCoord(cells.front()),
                      SmartHintHelper::IndexToCoord(cells.back()), isMoving && mark.Param > 0};
    if (step.Type == HintSolution::free_cell) Page.Choices.push_back(mark.Coord);
  }
}

void HintPicture::Add(const Mark& mark, int cell, bool isFramed, bool isMoving) {
  board::HighlightParams& look = Cells[cell];
  switch (mark.Type) {
    case Area:
    case Border:
      Page.IsOpen[cell] = true;
      if (!isFramed || mark.Zone != ZoneType::CELL) return;
      look.Ground = CellModifier::Selected;
      look.Turn = isMoving ? mark.Param : 0;
      return;
    case NumberColor:
    case CellColor:
      look.Ground = GroundFor(mark.Color);
      look.Turn = isMoving ? mark.Param : 0;
      return;
    case Number:
      look.Digit = mark.Param;
      look.IsDigitNew = isMoving && mark.Param > 0;
      return;
    case Note:
    case NoteWt:
    case NoteWtOnlyDigit:
      // A note is a bit: 1 << 3 and 1 << 5 from two marks of one colour leave both 3 and 5 set.
      NotesFor(mark.Color, look.Edits) |= mark.Param;
      if (isMoving && mark.Param2 != 1 && mark.Color != ColNoteBad) look.Edits.Coming |= mark.Param;
      return;
  }
}

}  // namespace game_screen
