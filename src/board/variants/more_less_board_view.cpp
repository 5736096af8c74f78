#include "board/variants/more_less_board_view.h"

namespace board {

void MoreLessBoardView::CreateBoard() {
  ClassicLikeBoardViewBase::CreateBoard();
  _signs->Show(Config());
  _signs->Owner().SetActive(true);
}

// They tell a lot about the digits.
void MoreLessBoardView::SetPaused(bool isPaused) {
  ClassicLikeBoardViewBase::SetPaused(isPaused);
  _signs->Owner().SetActive(!isPaused);
}

void MoreLessBoardView::ApplyHighlights() {
  ClassicLikeBoardViewBase::ApplyHighlights();
  _signs->SetGrounds([this](const MoreLessSign& sign) { return GroundOf(sign); });
}

CellModifier MoreLessBoardView::GroundOf(const MoreLessSign& sign) const {
  using enum CellModifier;
  const CellModifier cell = Highlights().At(sign.Cell), next = Highlights().At(sign.Next);
  for (const CellModifier marked : {Selected, Error, SameNumber})
    if (cell == marked || next == marked) return marked;
  // A sign at the end of the selected cell's box still belongs to it.
  const int selected = Model().Index(Model().Data().SelectedCellPosition);
  const bool isInBox = Config().RegionOf(sign.Cell) == Config().RegionOf(selected);
  return cell == NearSelected && (next == NearSelected || isInBox) ? NearSelected : None;
}

}  // namespace board
