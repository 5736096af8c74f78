#pragma once
#include "board/mode_board_controller.h"
#include "puzzle/model/kakuro_board_model.h"

namespace board {

class KakuroBoardController
    : public ModeBoardController<puzzle::KakuroLevelConfig, puzzle::KakuroLevelData,
                                 puzzle::KakuroBoardModel> {
 public:
  void Initialize(std::shared_ptr<puzzle::PlayedLevel> level,
                  puzzle::ILevelDataBuilder& builder) override;

 protected:
  void OnHintPressed(bool areHintsAvailable) override;
  // A number may stand in any number of runs, so none is ever used up.
  void UpdateNumberInput() override { OfferNumbers({}); }

 private:
  void UpdateKakuroCombinations();

 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool KakuroBoardControllerKnown = engine::Know<KakuroBoardController>();

}  // namespace board
