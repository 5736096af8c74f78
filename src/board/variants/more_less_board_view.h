#pragma once
#include "board/classic_like_board_view.h"

namespace board {

class MoreLessBoardView : public ClassicLikeBoardViewBase {
 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool MoreLessBoardViewKnown = engine::Know<MoreLessBoardView>();

}  // namespace board
