#pragma once
#include "board/board_explanation.h"
#include "board/highlight_params.h"
#include "game_screen/smart_hint/explanation_step.h"

namespace game_screen {

// What a page of a hint looks like on the board.
struct HintPicture {
  // Without `isMoving` it stands there at once.
  HintPicture(const ExplanationStep& step, bool isMoving);

  std::vector<board::HighlightParams> Cells;  // by their index
  board::BoardExplanation::Page Page;

 private:
  using Mark = ExplanationStep::ZoneHighlight;
  void Add(const Mark& mark, int cell, bool isFramed, bool isMoving);
};

}  // namespace game_screen
