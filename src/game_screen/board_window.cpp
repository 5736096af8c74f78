#include "game_screen/board_window.h"

#include "puzzle/analytics/sudoku_analytics.h"

namespace game_screen {

void BoardWindow::ShowInfoMessage(int, int, bool isConst, engine::Node&, InfoReason reason) {
  if (!_levelController) return;
  puzzle::SudokuAnalytics::SendBubbleShow(
      _levelController->Model(), ToGameType(_levelController->LevelMetaInfo()),
      isConst ? "Prefiled" : "Solved", engine::EnumName(reason));
}

void BoardWindow::ShowFastModeTooltip() {
  FastModeTooltipController& tooltip = _view->LevelGui().FastModeTooltip();
  ui::TooltipManager& tooltips = _view->TooltipManager();
  tooltip.Show(_view->LevelGui().InputView().FastToggle(), [manager = engine::Ref(&tooltips)] {
    if (manager) manager->TooltipClosed();
  });
  tooltips.TooltipShowed(ui::TooltipManager::Type::FastMode, tooltip);
}

}  // namespace game_screen
