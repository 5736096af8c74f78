/*
 * Carries out what the board asks of its window by passing it to the bubbles, popups and tooltips
 * of the view, and to the smart hint controller.
 */
#include "game_screen/board_window.h"

#include "puzzle/analytics/sudoku_analytics.h"

namespace game_screen {

void BoardWindow::ShowInfoMessage(int x, int y, bool isConst, engine::Node& cell,
                                  InfoReason reason) {
  // The report needs the level's model and meta info, so before a level is set there is neither
  // report nor bubble.
  if (!_levelController) return;
  puzzle::SudokuAnalytics::SendBubbleShow(
      _levelController->Model(), ToGameType(_levelController->LevelMetaInfo()),
      isConst ? "Prefiled" : "Solved", engine::EnumName(reason));
  if (InfoMessageController* message = _view->InfoMessage())
    message->Show(x, y, isConst, reason == InfoReason::Erase, cell);
}

void BoardWindow::ShowAutocompleteStreak(int value, std::function<void()> onComplete) {
  AutocompletePopupController* streak = _view->AutocompletePopup();
  // Without a popup the callback runs at once, so whoever waits for it still goes on.
  if (!streak) return onComplete();
  streak->Show(_view->LevelGui().GameArea().WorldBounds().Center(), value, std::move(onComplete));
}

void BoardWindow::ShowFastModeTooltip() {
  FastModeTooltipController& tooltip = _view->LevelGui().FastModeTooltip();
  ui::TooltipManager& tooltips = _view->TooltipManager();
  // The tooltip may close after the manager is gone, hence a Ref that is checked instead of a
  // plain reference.
  tooltip.Show(_view->LevelGui().InputView().FastToggle(), [manager = engine::Ref(&tooltips)] {
    if (manager) manager->TooltipClosed();
  });
  tooltips.TooltipShowed(ui::TooltipManager::Type::FastMode, tooltip);
}

bool BoardWindow::ActivateSmartHint() {
  if (!_smartHint.ActivateHint()) return false;
  SmartHintShown.Raise();
  return true;
}

}  // namespace game_screen
