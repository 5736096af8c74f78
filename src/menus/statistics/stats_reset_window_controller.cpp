/*
 * Asks for a yes or no and hands it to the caller's action; it resets nothing itself.
 */
#include "menus/statistics/stats_reset_window_controller.h"

#include "puzzle/progress/difficulty_name.h"

namespace menus {

void StatsResetWindowController::Open(StatsResetWindowSettings settings) {
  _settings = std::move(settings);
  // For the daily challenge the difficulty is not read, so it may stay Undefined.
  _descriptionText->SetKey(_settings.GameType == puzzle::GameType::DailyChallenge
                               ? "stat_dc"
                               : puzzle::LowerCaseName(_settings.Difficulty) +
                                     "_statistics_will_be_lost");
}

void StatsResetWindowController::OnSubscribe() {
  BackBy([this] { CloseWithResult(false); }, _cancelButton);
  _acceptButton->Clicked.Add(WhileSubscribed(), [this] { CloseWithResult(true); });
}

void StatsResetWindowController::CloseWithResult(bool isAccepted) {
  // The action runs before the window goes back, and is emptied first so that it answers only
  // once.
  if (const auto close = std::exchange(_settings.CloseAction, {})) close(isAccepted);
  _manager->Back();
}

}  // namespace menus
