#include "game_screen/popups/wrong_solution_popup_controller.h"

#include "core/container/project_context.h"
#include "puzzle/progress/global_settings.h"

namespace game_screen {

using Popup = WrongSolutionPopupController;

void Popup::Open(WrongSolutionPopupControllerSettings settings) { _settings = std::move(settings); }

void Popup::OnSubscribe() {
  BackBy([this] { Cancel(); }, _cancelButton);
  _showMistakesButton->Clicked.Add(WhileSubscribed(), [this] { ShowMistakes(); });
}

void Popup::ShowMistakes() {
  core::Service<puzzle::GlobalSettings>().SetValue(puzzle::SettingsItemType::AutoCheckMistakes,
                                                   true);
  Cancel();
}

void Popup::Cancel() {
  if (const auto onClosed = std::exchange(_settings.OnPopupClosed, {})) onClosed();
  _manager->Back();
}

}  // namespace game_screen
