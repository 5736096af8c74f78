/*
 * Wires the play button of the popup, which closes it and reports "start", and reports the popup
 * as opened from the game window.
 */
#include "game_screen/fast_mode/fast_mode_popup_controller.h"

#include "puzzle/analytics/sudoku_analytics.h"

namespace game_screen {

using puzzle::SudokuAnalytics;

void FastModePopupController::OnSubscribe() {
  BackBy();
  _playButton->Clicked.Add(WhileSubscribed(), [this] {
    _manager->Back();
    SudokuAnalytics::SendScreenAction(puzzle::WindowsId::FastModePopup, "start");
  });
  SudokuAnalytics::SendScreen(ScreenId(), puzzle::WindowsId::GameWindow);
}

}  // namespace game_screen
