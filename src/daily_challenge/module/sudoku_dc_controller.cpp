/*
 * Places the calendar among the game's screens. Opening goes to the module, then marks the
 * calendar as active and reports the screen. Leaving comes back as events of the sender: a tab
 * click leads to the start screen, loading the menu first if need be, and CloseDailyUI clears the
 * mark and restores the status bar. That event is raised both for a tab change and for a level
 * that starts, so the clearing is written once.
 */
#include "daily_challenge/module/sudoku_dc_controller.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "menus/contract/i_tab_bar_tabs_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/device/lumo_utils.h"
#include "ui/themes/statusbar_extensions.h"

namespace daily_challenge {

using core::Service;
using puzzle::ScreenAction;
using puzzle::SudokuAnalytics;
using ui::TabBarButtonType;

SudokuDcController::SudokuDcController(DailyChallengeController& module,
                                       SudokuDcAppStateSender& sender)
    : _module(module), _sender(sender) {
  sender.MonthCompleted.Add(this, [this](const auto& day) { MonthCompleted.Raise(day); });
  sender.NavBarClick.Add<&SudokuDcController::OnNavBarClick>(this);
  sender.CloseProjectUi.Add<&SudokuDcController::OnCloseProjectUi>(this);
  sender.CloseDailyUI.Add<&SudokuDcController::OnCloseDailyUI>(this);
  // Needs nothing of the controller; it is named as the subscriber, but the lambda captures
  // nothing.
  sender.StatusBarChanged.Add(this, [](ui::StatusBarStyle style, bool isShown) {
    auto& device = Service<services::LumoUtils>();
    // A hidden bar needs no style, so the style is left alone. Otherwise the bar is shown first
    // and styled after.
    if (!isShown) return device.HideStatusBar();
    device.ShowStatusBar();
    device.SetStatusBar(style);
  });
}

// Coming -----------------------------------------------------------------------------------------

void SudokuDcController::OpenCalendar(ShowCalendarPlacement placement, const std::string& from) {
  // The true asks the module to reset the selected month, so an earlier choice does not carry
  // over.
  _module.OpenCalendar(placement, true);
  OnCalendarOpened(from);
}

void SudokuDcController::OpenCalendarFromWin(const engine::Rect& quilt, const std::string& from) {
  _module.OpenCalendar(quilt, ShowCalendarPlacement::win_screen);
  OnCalendarOpened(from);
  // Comes after the opening, so the calendar already lies over the win screen while the menu loads
  // beneath. The module's windows hang under the persistent root and stay through the change.
  core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
}

void SudokuDcController::OnCalendarOpened(const std::string& from) {
  _isCalendarActive = true;
  SudokuAnalytics::SendScreen(CalendarScreen, from);
}

void SudokuDcController::OnCloseProjectUi() {
  // There is no start screen while a level is played; then there is nothing to close, and just the
  // screen for ads is switched.
  if (_startScreenWindows) _startScreenWindows->CloseAll();
  Service<services::AdModuleScreenProvider>().SetActiveScreenToModule(CalendarScreen);
}

void SudokuDcController::OnWinScreen(const engine::DateTime& day,
                                     const std::vector<std::string>& widgets) {
  DailyChallengeAnalytics::DailyChallengeWinScreen(widgets, _sender.LevelId(), day);
}

// Going ------------------------------------------------------------------------------------------

// The other tabs hang on the start screen, and the calendar may have come over a level.
void SudokuDcController::OnNavBarClick(TabBarButtonType tab) {
  // With the start screen there, the tab can change at once. Otherwise the menu is loaded, and the
  // change waits in the callback until it can be made.
  if (_startScreenWindows) return GoTo(tab);
  Service<puzzle::CrossSceneData>().From = CalendarScreen;
  core::SceneHelper::LoadScene(core::ProjectScenes::Menu, [this, tab] { GoTo(tab); });
}

void SudokuDcController::GoTo(TabBarButtonType tab) {
  // The calendar leads to these two tabs; a click on another one, its own included, sends no event
  // and closes nothing.
  if (tab != TabBarButtonType::Main && tab != TabBarButtonType::Statistic) return;
  const bool isMain = tab == TabBarButtonType::Main;
  SudokuAnalytics::SendScreenAction(CalendarScreen,
                                    isMain ? ScreenAction::main_tab : ScreenAction::statistics_tab);
  if (!isMain) SudokuAnalytics::SendEnterStatisticsTab();
  // Reaches OnCloseDailyUI below through the subscription, so the calendar is marked as closed
  // before the tab provider is told of the change.
  _sender.CloseDailyUI.Raise();
  Service<menus::ITabBarTabsProvider>().OnTabClicked(TabBarButtonType::DailyChallenge, tab,
                                                     CalendarScreen);
}

void SudokuDcController::OnCloseDailyUI() {
  _isCalendarActive = false;
  ui::StatusbarExtensions::RestoreStatusbar();
}

}  // namespace daily_challenge
