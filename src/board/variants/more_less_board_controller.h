/*
 * Joins the shared mode controller to the config, data and model types of more-less levels, and
 * adds no behaviour of its own.
 */
#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/classic_like_board_model.h"

namespace board {

class MoreLessBoardController
    : public ModeBoardController<puzzle::MoreLessLevelConfig, puzzle::MoreLessLevelData,
                                 puzzle::MoreLessBoardModel> {
 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool MoreLessBoardControllerKnown = engine::Know<MoreLessBoardController>();

}  // namespace board
