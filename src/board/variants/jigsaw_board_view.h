#pragma once
#include "board/board_view_base.h"

namespace board {

// A board whose regions may have any shape.
class JigsawBoardView : public BoardViewBase {
 protected:
  // Made once for each pattern.
  LevelLines CreateLines(const BoardLayout& layout) const override;

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool JigsawBoardViewKnown = engine::Know<JigsawBoardView>();

}  // namespace board
