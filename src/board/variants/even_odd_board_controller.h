/*
 * Joins the shared mode controller to the config, data and model types of even-odd levels, and
 * describes the class to the engine as a BoardControllerBase.
 */
#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/classic_like_board_model.h"

namespace board {

class EvenOddBoardController
    : public ModeBoardController<puzzle::EvenOddLevelConfig, puzzle::EvenOddLevelData,
                                 puzzle::EvenOddBoardModel> {
 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool EvenOddBoardControllerKnown = engine::Know<EvenOddBoardController>();

}  // namespace board
