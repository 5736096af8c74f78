#pragma once
#include "board/board_view_base.h"
#include "board/variants/kakuro_cell.h"

namespace board {

// A crossword of digits: runs of cells, with their sums in the dark cells between them.
class KakuroBoardView : public BoardViewBase {
 protected:
  void CreateBoard() override;
  engine::Color BoldLineColor() const override;
  std::vector<Area> AreasOf(int index) const override;
  void ApplyHighlights() override;

 private:
  KakuroCell& KakuroCellAt(int index) const { return static_cast<KakuroCell&>(*Cells()[index]); }

 public:
  using Described = engine::Extends<BoardViewBase>;
};
inline const bool KakuroBoardViewKnown = engine::Know<KakuroBoardView>();

}  // namespace board
