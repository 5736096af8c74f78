#pragma once
#include "board/board_view_base.h"

namespace board {

// A board that is cut into rectangular boxes.
class ClassicLikeBoardViewBase : public BoardViewBase {
 protected:
  bool IsBoldBetween(puzzle::GridPoint cell, puzzle::GridPoint neighbour) const override;
  std::vector<Area> AreasOf(int index) const override;
  // In reading order.
  void AnimateRegion(const Area& box, puzzle::GridPoint start) override;

 private:
  puzzle::GridPoint NonetSize() const;                         // cells across and down
  puzzle::GridPoint NonetStart(puzzle::GridPoint cell) const;  // the first cell of its box
};

}  // namespace board
