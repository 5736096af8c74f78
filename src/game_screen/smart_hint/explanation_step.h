#pragma once
#include <string>
#include <vector>

#include "game_screen/smart_hint/smart_hint_solution.h"

namespace game_screen {

// What a colour of an explanation says. The view knows what each looks like.
enum class SolutionColors {
  None,
  ColTarget,    // cells that decide the step
  ColWt,        // the digits in them
  ColAlt,       // rows, columns and boxes that a digit is kept out of
  ColSolution,  // the digit to place
  ColMistake,   // wrong digits
  ColNoteAdd,   // notes that come
  ColNoteBad,   // notes that go
  ColNoteGood,  // notes that prove the step
};

// One of the one to three pages that explain a hint: words, and what is seen on the board.
struct ExplanationStep {
  // What `Param` says is behind each. Sets of digits have bit d for digit d.
  enum class HighlightType {
    Area,             // the ground of a zone; 1: it grows into its place
    Border,           // a frame around it; 1: it closes in
    Number,           // a digit in a cell: this one, or with 0 none, and the cell's notes are seen
    NumberColor,      // the colour of a cell's digit; from 1 on its place in a row of changes
    CellColor,        // the colour of the ground of cells; the same
    Note,             // notes on patches; the set of them
    NoteWt,           // the same in the colour of digits on a patch
    NoteWtOnlyDigit,  // the same without patches
  };

  struct ZoneHighlight {
    HighlightType Type = HighlightType::Area;
    ZoneType Zone = ZoneType::CELL;
    puzzle::GridPoint Coord;  // any cell of the zone
    SolutionColors Color = SolutionColors::None;
    int Param = 0;
    int Param2 = 0;  // 1: notes stand there at once. NoteWt: 0 pulses, 2 fades in
  };

  HintSolution Type = HintSolution::NONE;  // how the step was found
  std::string TextCaption;
  std::string TextMessage;
  std::vector<ZoneHighlight> Highlights;  // each over those before it
};

}  // namespace game_screen
