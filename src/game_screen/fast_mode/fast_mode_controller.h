#pragma once
#include <optional>

#include "board/contract/board_controller.h"
#include "board/contract/i_fast_mode_controller.h"
#include "puzzle/contract/puzzle_types.h"

namespace game_screen {

// Tells the number pad what happens on the board of the level that is played. One for each game
// scene.
class FastModeController : public board::IFastModeController {
 public:
  // Where it is stored that fast input was explained.
  static constexpr const char* PopupKey = "fast_mode_popup_showed";

  void Initialize(board::IBoardController& boardController) override;
  void Unsubscribe() override;

  int SelectedCellValue() const override;
  int SelectedCellAnswer() const override;
  void SaveSelectedCell(int number) override;
  void ShowPopupIfNeed() override;

 private:
  void OnCellChanged(puzzle::CellChangedMeta& change);
  void OnCellClick(int x, int y);
  void Tell(board::BoardUpdateType type) {
    BoardUpdated.Raise(SelectedCellValue(), SelectedCellAnswer(), type);
  }
  std::optional<int> SelectedIndex() const;

  engine::Ref<board::IBoardController> _boardController;  // none between two levels
  // The selected cell, from its change until the next tap: the tap that has changed it comes after
  // that, and says nothing new.
  std::optional<puzzle::GridPoint> _lastChangedCell;
};

}  // namespace game_screen
