#pragma once
#include "board/classic_like_board_view.h"

namespace board {

class EvenOddBoardView : public ClassicLikeBoardViewBase {
 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool EvenOddBoardViewKnown = engine::Know<EvenOddBoardView>();

}  // namespace board
