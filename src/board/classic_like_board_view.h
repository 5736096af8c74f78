#pragma once
#include "board/board_view_base.h"

namespace board {

// A board that is cut into rectangular boxes.
class ClassicLikeBoardViewBase : public BoardViewBase {
 public:
  void AnimateFullBoard(puzzle::GridPoint start) override { AnimationFullField(start); }
  void StopActiveFieldAnimation();

 protected:
  bool IsBoldBetween(puzzle::GridPoint cell, puzzle::GridPoint neighbour) const override;
  std::vector<Area> AreasOf(int index) const override;
  void Animate(const puzzle::CellChangedMeta& meta) override;

  // A wash that spreads from the cell that has completed something; through a box in reading order.
  void AnimationFullField(puzzle::GridPoint start);
  void AnimationFullNonet(puzzle::GridPoint start, puzzle::GridPoint end);
  void AnimationFullVLine(puzzle::GridPoint start);
  void AnimationFullHLine(puzzle::GridPoint start);
  // One cell of such a wash, so many cells away from its beginning.
  void AnimateCell(int x, int y, int distance);

 private:
  puzzle::GridPoint NonetSize() const;                         // cells across and down
  puzzle::GridPoint NonetStart(puzzle::GridPoint cell) const;  // the first cell of its box
};

}  // namespace board
