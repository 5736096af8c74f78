/*
 * Fills the goal popup from its config, reports that it is shown, and hands over to the config's
 * callback when the start button is clicked. Open sets the texts, with the time condition's key
 * left to the derived class.
 */
#include "game_screen/popups/diff_progress_popup_controller.h"

#include "core/container/project_context.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "ui/themes/i_theme_manager.h"

namespace game_screen {

using puzzle::SudokuAnalytics;

namespace {

constexpr const char* ReportedId = "start_target";

}  // namespace

void DiffProgressPopupController::Open(DiffProgressPopupConfig config) {
  _config = std::move(config);
  // A streak of 1 still gets the plain button; 2 is the first to be named.
  if (_config.Streak > 1)
    _buttonText->SetKey("goal_popup_button_start_streak", _config.Streak);
  else
    _buttonText->SetKey("start_msg_stats_button_start");
  _description->Owner().SetActive(_config.WinRate > 0);
  _description->SetKey("goal_popup_start_message", _config.WinRate);
  _timeConditionText->SetKey(TimeConditionKey(), _config.TimeLimit);
  const bool isBlack = core::Service<ui::IThemeManager>().CurrentTheme() == ui::ThemeState::Black;
  for (const auto& shadow : _additionalShadows) shadow->SetActive(isBlack);
}

void DiffProgressPopupController::OnSubscribe() {
  // Escape does nothing here, so it cannot close the popup without OnClose.
  _manager->OnEscape = [] {};
  _startButton->Clicked.Add(WhileSubscribed(), [this] { Start(); });
  SudokuAnalytics::SendScreen(ReportedId, puzzle::WindowsId::GameWindow);
}

void DiffProgressPopupController::Start() {
  SudokuAnalytics::SendScreenAction(ReportedId, "start");
  if (_config.OnClose) _config.OnClose();
  _manager->Back();
}

}  // namespace game_screen
