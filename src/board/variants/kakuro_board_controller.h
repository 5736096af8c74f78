#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/kakuro_board_model.h"

namespace board {

class KakuroBoardController
    : public ModeBoardController<puzzle::KakuroLevelConfig, puzzle::KakuroLevelData,
                                 puzzle::KakuroBoardModel> {
 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool KakuroBoardControllerKnown = engine::Know<KakuroBoardController>();

}  // namespace board
