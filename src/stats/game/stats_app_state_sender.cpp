/*
 * Decides where the player goes from the statistics: back, to another tab, or into a game. The way
 * back depends on the source that OnStartOpening stored, so that has to be called before the
 * screens open. The way to a game depends on the chosen tab and on whether the menu is the current
 * scene.
 */
#include "stats/game/stats_app_state_sender.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/app/app.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "menus/contract/i_tab_bar_tabs_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "ui/contract/i_screen.h"

namespace stats {

using core::Service;
using ui::TabBarButtonType;

void StatsAppStateSender::OnTabBarClick(TabBarButtonType tab) {
  Service<menus::ITabBarTabsProvider>().OnTabClicked(TabBarButtonType::Statistic, tab,
                                                     Service<ui::IScreen>().TopScreenId());
}

void StatsAppStateSender::OnBackEscape(ui::IWindowsManager& windows,
                                       ui::WindowTransition transition) {
  if (_source == OpenStatsSource::start_screen || _source == OpenStatsSource::dc)
    return engine::App::Get().Minimise();
  windows.Back(std::move(transition));
}

bool StatsAppStateSender::HasActiveEvent() const {
  return Service<liveops::ILiveOpsScreen>().HasLevelsToPlay();
}

void StatsAppStateSender::RequestPlayGame(StatsOverallTabType tab) {
  using enum StatsOverallTabType;
  // A level already begun goes first; the selector starts a new one only if there is none to
  // continue.
  if (tab == All || tab == Classic) {
    auto& start = Service<puzzle::StartLevelController>();
    if (!start.TryContinueLevel()) start.StartLevelFromSelector(nullptr, true);
  }
  // OpenFromStatistics stands before the scene check because it does the opening. The menu is
  // loaded only if that succeeded and another scene is current.
  if (tab == Events && Service<liveops::ILiveOpsScreen>().OpenFromStatistics() &&
      core::SceneHelper::CurrentScene != core::ProjectScenes::Menu)
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  if (tab != Dc) return;
  // In the menu a change of tab is enough. Elsewhere the calendar is asked for first and the menu
  // scene is loaded after it.
  if (core::SceneHelper::CurrentScene == core::ProjectScenes::Menu)
    return OnTabBarClick(TabBarButtonType::DailyChallenge);
  // They lie over a won level.
  Service<daily_challenge::ISudokuDcController>().OpenCalendar(
      daily_challenge::ShowCalendarPlacement::win_screen, Service<ui::IScreen>().TopScreenId());
  core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
}

}  // namespace stats
