#include "board/variants/even_odd_board_controller.h"

namespace board {

void EvenOddBoardController::UpdateNumberInput() {
  ModeBoardController::UpdateNumberInput();
  const puzzle::GridPoint selected = Model().Data().SelectedCellPosition;
  if (selected.x < 0) return;
  for (int number = 1; number <= Model().Config().MaxNumber; ++number)
    if (!Takes(selected, number)) InputController().SetNumberAvailable(number, false);
}

// In fast input a tap on a cell for other numbers only selects it: that is no mistake.
void EvenOddBoardController::TrySetValue(int x, int y, int number, bool editsMode) {
  if (Takes({x, y}, number)) ModeBoardController::TrySetValue(x, y, number, editsMode);
}

bool EvenOddBoardController::Takes(puzzle::GridPoint cell, int number) {
  return Model().GetCellAnswer(Model().Index(cell)) % 2 == number % 2;
}

}  // namespace board
