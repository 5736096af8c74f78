/*
 * Ends in Cancel whichever button is clicked; the one that shows mistakes turns on their automatic
 * check first.
 */
#include "game_screen/popups/wrong_solution_popup_controller.h"

#include "core/container/project_context.h"
#include "puzzle/progress/global_settings.h"

namespace game_screen {

void WrongSolutionPopupController::Open(WrongSolutionPopupControllerSettings settings) {
  _settings = std::move(settings);
}

void WrongSolutionPopupController::OnSubscribe() {
  BackBy([this] { Cancel(); }, _cancelButton, _playButton);
  _showMistakesButton->Clicked.Add(WhileSubscribed(), [this] { ShowMistakes(); });
}

void WrongSolutionPopupController::ShowMistakes() {
  core::Service<puzzle::GlobalSettings>().SetValue(puzzle::SettingsItemType::AutoCheckMistakes,
                                                   true);
  Cancel();
}

void WrongSolutionPopupController::Cancel() {
  // The callback is taken out of the settings before it runs, so a second Cancel finds it empty
  // and it runs at most once for each Open.
  if (const auto onClosed = std::exchange(_settings.OnPopupClosed, {})) onClosed();
  _manager->Back();
}

}  // namespace game_screen
