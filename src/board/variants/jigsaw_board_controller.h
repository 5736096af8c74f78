/*
 * Joins the shared mode controller to the config, data and model types of jigsaw levels, and adds
 * no behaviour of its own.
 */
#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/jigsaw_board_model.h"

namespace board {

class JigsawBoardController
    : public ModeBoardController<puzzle::JigsawLevelConfig, puzzle::JigsawLevelData,
                                 puzzle::JigsawBoardModel> {
 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool JigsawBoardControllerKnown = engine::Know<JigsawBoardController>();

}  // namespace board
