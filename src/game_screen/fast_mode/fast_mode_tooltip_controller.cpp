/*
 * Shows the bubble level with its own node but centred on the switch, after closing one that may
 * still be open and reporting the screen.
 */
#include "game_screen/fast_mode/fast_mode_tooltip_controller.h"

#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"

namespace game_screen {

void FastModeTooltipController::Show(const engine::Node& fastToggle, Action onClosed) {
  Close();
  puzzle::SudokuAnalytics::SendScreen("fast_mode_tooltip", puzzle::WindowsId::GameWindow);
  const float x = fastToggle.WorldBounds().Center().X;
  PopupController::Show({x, Owner().WorldPosition().Y}, {}, std::move(onClosed));
}

}  // namespace game_screen
