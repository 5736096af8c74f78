#pragma once
#include <optional>

#include "board/cell_modifier.h"
#include "board/edits_view.h"

namespace board {

class BoardExplanation;

// How an explanation shows a cell. What it does not speak of stays as it is.
struct HighlightParams {
  // With Error the digit looks like a mistake, too.
  CellModifier Ground = CellModifier::None;
  int Turn = 0;              // of grounds that change one after the other; 0: at once
  std::optional<int> Digit;  // in place of what is there; 0 is none
  bool IsDigitNew = false;   // it grows into its place
  EditMarks Edits;
};

// A board on which something can be explained.
class IBoardViewHighlightable {
 public:
  virtual ~IBoardViewHighlightable() = default;
  // Until the selection is shown or cleared.
  virtual void HighlightCell(int x, int y, const HighlightParams& params) = 0;
  virtual BoardExplanation& Explanation() = 0;  // what lies over the cells
};

}  // namespace board
