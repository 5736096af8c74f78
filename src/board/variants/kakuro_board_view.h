#pragma once
#include "board/board_view_base.h"

namespace board {

// A crossword of digits: runs of cells, with their sums in the dark cells between them.
class KakuroBoardView : public BoardViewBase {
 protected:
  std::vector<Area> AreasOf(int index) const override;

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool KakuroBoardViewKnown = engine::Know<KakuroBoardView>();

}  // namespace board
