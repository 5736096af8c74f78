#pragma once
#include "board/board_view_base.h"

namespace board {

// A board that is cut into rectangular boxes.
class ClassicLikeBoardViewBase : public BoardViewBase {
 protected:
  // In reading order.
  void AnimateRegion(const Area& box, puzzle::GridPoint) override {
    for (int i = 0; i < int(box.size()); ++i) AnimateCell(box[i], i);
  }
};

}  // namespace board
