#include "board/variants/even_odd_board_view.h"

#include "board/variants/even_odd_cell.h"

namespace board {

void EvenOddBoardView::CreateBoard() {
  ClassicLikeBoardViewBase::CreateBoard();
  for (const int index : dynamic_cast<const puzzle::EvenOddLevelConfig&>(Config()).EvenCells)
    dynamic_cast<EvenOddCell&>(*Cells().at(index)).SetEven(true);
}

// The ground below a mark that tells of a mistake is what it would be without the digit.
void EvenOddBoardView::ApplyHighlights() {
  for (int index = 0; index < int(Cells().size()); ++index)
    if (Highlights().At(index) == CellModifier::Error)
      Cells()[index]->SetModifier(Highlights().WithoutDigits(index));
  ClassicLikeBoardViewBase::ApplyHighlights();
}

}  // namespace board
