/*
 * Decides which tabs the bar has and what a click on one of them opens. GetTabs asks the services
 * anew at each call. OnTabClicked announces the new tab and passes on to one of the Open methods:
 * the menu comes as a scene or a window, the calendar once a window has closed, and the statistics
 * from the stats module or the game's own window.
 */
#include "menus/start/tab_bar_tabs_provider.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "menus/start/main_menu_window_controller.h"
#include "menus/statistics/statistics_window.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "stats/game/i_stats_wrapper.h"

namespace menus {

using core::ProjectContext;
using daily_challenge::ISudokuDcController;
using puzzle::SudokuAnalytics;
using ui::TabBarButtonType;

std::vector<TabBarButtonType> TabBarTabsProvider::GetTabs() const {
  std::vector<TabBarButtonType> tabs{TabBarButtonType::Main};
  if (core::Service<ISudokuDcController>().HasCalendar())
    tabs.push_back(TabBarButtonType::DailyChallenge);
  const auto& stats = core::Service<stats::IStatsWrapper>();
  // With the module on, the tab depends on its not being silent; with it off, on the game's own
  // window being bound, as GetInstance is then not null.
  if (stats.IsStatsModuleEnabled() ? !stats.IsSilent()
                                   : ProjectContext::GetInstance<IStatisticsWindow>() != nullptr)
    tabs.push_back(TabBarButtonType::Statistic);
  return tabs;
}

void TabBarTabsProvider::OnTabClicked(TabBarButtonType currentTab, TabBarButtonType clickedTab,
                                      const std::string& from) {
  // A click on the present tab raises no signal and opens nothing.
  if (clickedTab == currentTab) return;
  core::Service<ui::GlobalSignals>().MainTabChanged.Invoke(clickedTab);
  if (clickedTab == TabBarButtonType::Main) OpenMenu(from);
  if (clickedTab == TabBarButtonType::DailyChallenge) OpenDc(from);
  if (clickedTab == TabBarButtonType::Statistic) OpenStatistics(currentTab, from);
}

void TabBarTabsProvider::OpenMenu(const std::string& from) {
  using core::ProjectScenes;
  const engine::Scene* scene = engine::World::Get().ActiveScene();
  // From another scene the menu scene is loaded instead of opening the window, and `from` is not
  // passed on.
  if (!scene || scene->Name() != engine::EnumName(ProjectScenes::Menu))
    return core::SceneHelper::LoadScene(ProjectScenes::Menu);
  core::Service<ui::IWindowsManager>().Open<MainMenuWindowController>(
      MainMenuWindowSettings{.From = from});
}

void TabBarTabsProvider::OpenDc(const std::string& from) {
  auto& windows = core::Service<ui::IWindowsManager>();
  // Once; the calendar may close windows too.
  const auto token = std::make_shared<engine::Event<ui::IWindowController*>::Token>();
  *token = windows.WindowClosed.Add(this, [&windows, token, from](ui::IWindowController*) {
    windows.WindowClosed.Remove(*token);
    core::Service<ISudokuDcController>().OpenCalendar(
        daily_challenge::ShowCalendarPlacement::start_screen, from);
  });
  // Only after the handler has been added, since this is the closing it waits for.
  windows.CloseTopmost(false);
}

void TabBarTabsProvider::OpenStatistics(TabBarButtonType tab, const std::string& from) {
  auto& stats = core::Service<stats::IStatsWrapper>();
  // The module is told only the source, the calendar or the start screen. The two events below
  // belong to the game's own window alone.
  if (stats.IsStatsModuleEnabled())
    return stats.OpenStatsScreen(tab == TabBarButtonType::DailyChallenge
                                     ? stats::OpenStatsSource::dc
                                     : stats::OpenStatsSource::start_screen);
  SudokuAnalytics::SendScreenAction(from, puzzle::ScreenAction::statistics_tab);
  SudokuAnalytics::SendEnterStatisticsTab();
  core::Service<IStatisticsWindow>().Open({.IsTabBar = true, .From = from});
}

}  // namespace menus
