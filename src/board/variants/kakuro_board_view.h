#pragma once
#include "board/board_view_base.h"
#include "board/variants/kakuro_cell.h"

namespace board {

// A crossword of digits: runs of cells, with their sums in the dark cells between them.
class KakuroBoardView : public BoardViewBase {
 public:
  void SelectCurrentCell() override;
  void ClearSelection(bool changeFlag) override;

 protected:
  void CreateBoard() override;
  // Around dark cells.
  bool IsBoldBetween(puzzle::GridPoint cell, puzzle::GridPoint neighbour) const override;
  engine::Color BoldLineColor() const override;
  std::vector<Area> AreasOf(int index) const override;

 private:
  KakuroCell& KakuroCellAt(int index) const { return static_cast<KakuroCell&>(*Cells()[index]); }
  bool IsDark(int index) const { return Model().GetCellAnswer(index) == 0; }
  void HighlightSums();

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool KakuroBoardViewKnown = engine::Know<KakuroBoardView>();

}  // namespace board
