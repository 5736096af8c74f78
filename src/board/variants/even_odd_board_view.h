#pragma once
#include "board/classic_like_board_view.h"

namespace board {

// A classic board whose cells for even digits are marked.
class EvenOddBoardView : public ClassicLikeBoardViewBase {
 protected:
  // Within the marks.
  CellConfig WritingFor(int maxNumber) const override {
    return CellConfig::InMiddle(maxNumber, 8.6f, 8.6f);
  }
  void CreateBoard() override;
  void ApplyHighlights() override;

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool EvenOddBoardViewKnown = engine::Know<EvenOddBoardView>();

}  // namespace board
