/*
 * Ties the killer config, data and model to the shared controller template and makes the class
 * known to the engine at startup.
 */
#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/killer_board_model.h"

namespace board {

class KillerBoardController
    : public ModeBoardController<puzzle::KillerLevelConfig, puzzle::KillerLevelData,
                                 puzzle::KillerBoardModel> {
 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool KillerBoardControllerKnown = engine::Know<KillerBoardController>();

}  // namespace board
