/*
 * Leads between the start screen, the event screen, the loading screen and the alerts. It asks the
 * controller for the current event each time instead of keeping it. The start screen's windows may
 * be absent, and a flag remembers whether the loading screen is still open, which decides if an
 * event that becomes ready is shown.
 */
#include "liveops/game/sudoku_live_ops_ui_adapter.h"

#include "core/container/project_context.h"
#include "engine/scene/tween.h"
#include "menus/contract/i_tab_bar_tabs_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "services/support/lumo_zendesk.h"
#include "ui/kit/loading_screen.h"
#include "ui/kit/lumo_popup_controller.h"
#include "ui/themes/statusbar_extensions.h"
#include "ui/windows/client_windows.h"

namespace liveops {

using core::Service;
using puzzle::SudokuAnalytics;
using puzzle::WindowsId::LiveOpsScreen, puzzle::WindowsId::MainMenuWindow;

// The start screen -------------------------------------------------------------------------------

void SudokuLiveOpsUiAdapter::OpenStartScreen() {
  // Without a registered start screen there is nothing to go back to, and the status bar is left
  // as it is.
  if (!_startScreenWindows) return;
  ui::StatusbarExtensions::RestoreStatusbar();
  Service<menus::ITabBarTabsProvider>().OnTabClicked(ui::TabBarButtonType::Empty,
                                                     ui::TabBarButtonType::Main, LiveOpsScreen);
}

void SudokuLiveOpsUiAdapter::CloseStartScreen() {
  SudokuAnalytics::SendScreen(LiveOpsScreen, MainMenuWindow);
  SudokuAnalytics::SendScreenAction(MainMenuWindow, "lo_banner");
  if (_startScreenWindows) _startScreenWindows->CloseAll();
  const LiveOpsEvent* event = _events.CurrentEvent();
  // Only a map event turns this on; a postcard event, or none, passes false. OpenStartScreen
  // restores the bar on the way back.
  ui::StatusbarExtensions::SetLiveOpsStatusbar(event &&
                                               event->EventType() == LiveOpsEventType::map);
}

bool SudokuLiveOpsUiAdapter::OpenFromStatistics() {
  const LiveOpsEvent* event = _events.CurrentEvent();
  // The order matters: the controller is asked to open the screen only for a started event, and
  // the start screen's windows are closed only after that has worked. On false the player stays
  // where he is.
  if (!event || event->State() != LiveOpsEventState::Started ||
      !_events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner))
    return false;
  if (_startScreenWindows) _startScreenWindows->CloseAll();
  return true;
}

// While an event is on its way -------------------------------------------------------------------

void SudokuLiveOpsUiAdapter::OpenLoadingScreen() {
  // Set before the screen opens, so that the action given to it, which clears the flag, can't be
  // overwritten by a late true.
  _isLoadingScreenOpened = true;
  ui::ClientWindows::Get().Open<ui::LoadingScreen>(
      ui::Action([this] { _isLoadingScreenOpened = false; }));
}

void SudokuLiveOpsUiAdapter::ReadyToShowEvent() {
  // A player who has closed the loading screen no longer waits, so the event must not open over
  // what he does now.
  if (!_isLoadingScreenOpened) return;
  ui::ClientWindows::Get().CloseAll();
  _events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner);
}

void SudokuLiveOpsUiAdapter::OpenAlertPopup(LiveOpsAlertPopupType type) {
  constexpr float DelayAfterOpenLink = 0.2f;
  // The name serves both as the popup's own name and as part of its text keys; types other than
  // the two named ones fall to the last.
  const char* name = type == LiveOpsAlertPopupType::NoInternet    ? "no_internet_popup"
                     : type == LiveOpsAlertPopupType::NoDiskSpace ? "storage_full_popup"
                                                                  : "smth_wrong_popup";
  // NoInternet gives "um_no_internet_popup", and from it the keys "um_no_internet_popup_title" and
  // "um_no_internet_popup_text".
  const std::string key = std::string("um_") + name;
  ui::IWindowsManager& windows = ui::ClientWindows::Get();
  ui::LumoPopupData alert{
      key + "_title", key + "_text", name, {"common_ok", [&windows] { windows.Back(); }}};
  // Only this alert gets a second button, with a text key of its own. It goes back first and opens
  // the help center 0.2 seconds later, in unscaled time.
  if (type == LiveOpsAlertPopupType::SomethingWrong)
    alert.Button2Data = {key + "_button", [this, &windows] {
                           windows.Back();
                           engine::Tween::Call(this, DelayAfterOpenLink, [] {
                             Service<services::LumoZendesk>().ShowHelpCenter();
                           }).Unscaled();
                         }};
  windows.Open<ui::LumoPopupController>(std::move(alert), true);
}

// What the present event looks like --------------------------------------------------------------

std::optional<EventColors> SudokuLiveOpsUiAdapter::MainColors() const {
  const LiveOpsBundleData* look = _events.CurrentEventBundleData();
  // No bundle data means no colors, which is not the same as colors with default values; the
  // caller must check.
  if (!look) return std::nullopt;
  return EventColors{look->EventTopColor, look->EventBottomColor, look->CustomColors};
}

std::string SudokuLiveOpsUiAdapter::LocalPrefix() const {
  const LiveOpsEventConfig* event = _events.CurrentEventConfig();
  return event ? event->local_prefix : "";
}

}  // namespace liveops
