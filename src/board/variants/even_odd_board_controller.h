#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/classic_like_board_model.h"

namespace board {

// Offers even numbers for cells that take them, and odd ones for all others.
class EvenOddBoardController
    : public ModeBoardController<puzzle::EvenOddLevelConfig, puzzle::EvenOddLevelData,
                                 puzzle::EvenOddBoardModel> {
 protected:
  void UpdateNumberInput() override;
  void TrySetValue(int x, int y, int number, bool editsMode) override;

 private:
  bool Takes(puzzle::GridPoint cell, int number);

 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool EvenOddBoardControllerKnown = engine::Know<EvenOddBoardController>();

}  // namespace board
