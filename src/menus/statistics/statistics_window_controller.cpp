/*
 * Runs the statistics window, with a page and a tab for each difficulty and, if there is a
 * calendar, one for the days. MakePage fills _difficulties, _views and _tabButtons together, so
 * one index, the number of the page, serves all three; Undefined stands for the days. Open sets
 * the first page without animation, and later turns arrive through OnPageChanged. A new period or
 * a reset counts all pages again with RefreshAll. OnInit has to come before Open, which needs at
 * least one page.
 */
#include "menus/statistics/statistics_window_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/app/app.h"
#include "menus/start/tab_bar_tabs_provider.h"
#include "menus/statistics/stats_filter_window_controller.h"
#include "menus/statistics/stats_reset_window_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/difficulty_name.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/session/level_provider.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "ui/kit/lumo_transition.h"
#include "ui/sound/playback_controller.h"

namespace menus {

using core::Service;
using puzzle::GameType;
using puzzle::LevelDifficulty;
using puzzle::SudokuAnalytics;
using ui::TabBarButtonType;

// The chosen tab takes no clicks, so its page cannot be asked for again from there.
void StatisticsTab::SetChosen(bool isChosen) {
  SetInteractable(!isChosen);
  _mark->SetActive(isChosen);
  _label->SetPaint(engine::Paint::Named(isChosen ? "Statistics_DifficultyTabActive"
                                                 : "Statistics_DifficultyTabInactive"));
}

// Pages -------------------------------------------------------------------------------------------

void StatisticsWindowController::OnInit() {
  for (const LevelDifficulty difficulty :
       Service<puzzle::LevelProviders>().Default.GetAvailableDifficulties(_settings.GameMode))
    MakePage(difficulty);
  // Last, so that the days come after all difficulties and do not shift their page numbers.
  if (Service<daily_challenge::ISudokuDcController>().HasCalendar())
    MakePage(LevelDifficulty::Undefined);
  // The gradients depend on where the row of tabs stands, and the player can scroll it by hand.
  _tabs->Changed.Add(this, [this](engine::Vec2) { ShowEdges(); });
  _filterButton->Owner().SetActive(
      Service<services::AppSpecificAbTestController>().NeedShowFilter());
}

void StatisticsWindowController::MakePage(LevelDifficulty difficulty) {
  const bool isDay = difficulty == LevelDifficulty::Undefined;
  // Taken before the lists grow, so it is the index of the entry added next: 0 for the first page.
  const int page = static_cast<int>(_difficulties.size());
  _difficulties.push_back(difficulty);
  _views.push_back((isDay ? dayPage : difficultyPage)
                       .Get()
                       ->Instantiate<StatisticsContentView>(&_pages->Content()));
  // The handler is not told its page: OnReset goes by the page that is shown, which is where the
  // button was clicked.
  _views.back()->ResetButton().Clicked.Add(this, [this] { OnReset(); });
  _tabButtons.push_back(tabTemplate.Get()->Instantiate<StatisticsTab>(&_tabs->Content()));
  _tabButtons.back()->Name(isDay ? "tab_bar_daily"
                                 : "main_menu_newgame_" + puzzle::LowerCaseName(difficulty));
  // This only turns the page; the tabs are marked when the pager reports the change.
  _tabButtons.back()->Clicked.Add(this, [this, page] { _pages->SetPage(page, true); });
}

// Gathers all that a page shows for one difficulty, or for the days if it is Undefined.
StatisticsPageData StatisticsWindowController::Count(LevelDifficulty difficulty) const {
  using Date = puzzle::IStatisticsProvider::Date;
  auto& games = Service<puzzle::IStatisticsProvider>();
  const auto mode = _settings.GameMode;
  const bool isDay = difficulty == LevelDifficulty::Undefined;
  const auto count = [&](const Date& from, const Date& to) {
    return isDay ? games.GetDcStatistics(mode, from, to)
                 : games.GetStatistics(mode, difficulty, from, to);
  };
  const PeriodDates dates = GetDates(_period);
  // An empty date leaves that end open. On 1 March, Today counts from 1 March on, and the period
  // before from 28 February (in a common year) up to 1 March. All time has no beginning, hence
  // nothing before it, and its panels show no change.
  return {.Current = count(dates.Current, {}),
          .Previous = dates.Current ? count(dates.Previous, dates.Current) : std::nullopt,
          .CanReset = isDay ? games.IsDcStatisticsExists(mode)
                            : games.IsStatisticsExists(mode, difficulty)};
}

// The hidden pages too, as a drag brings them into view without counting them again.
void StatisticsWindowController::RefreshAll() {
  for (std::size_t page = 0; page < _views.size(); ++page)
    _views[page]->Show(Count(_difficulties[page]));
}

// Follows the page that is shown; the type in _settings only says which page to open on.
GameType StatisticsWindowController::GameType() const {
  return Difficulty() == LevelDifficulty::Undefined ? GameType::DailyChallenge : GameType::Default;
}

// Opening -----------------------------------------------------------------------------------------

void StatisticsWindowController::Open(StatisticsWindowSettings settings) {
  _settings = std::move(settings);
  // Each opening starts from all time, whatever was chosen before, and the dot of the filter goes
  // with it.
  _period = StatisticsPeriod::AllTime;
  _filterDot->SetActive(false);
  // Either the close button or the tab bar is there, never both.
  _closeButton->Owner().SetActive(!_settings.IsTabBar);
  _tabBar->Owner().SetActive(_settings.IsTabBar);
  // The pages give up the height of the tab bar while it is shown, and take it back otherwise.
  _pages->Owner().SetOffsets({0, _settings.IsTabBar ? _tabBar->Owner().Size().Y : 0},
                             _pages->Owner().OffsetMax());

  // The days win over a chosen difficulty; with neither, it is the first page.
  const LevelDifficulty wanted = _settings.GameType == GameType::DailyChallenge
                                     ? LevelDifficulty::Undefined
                                     : _settings.SelectedDifficulty.value_or(_difficulties.front());
  // What has no page, such as the days without a calendar, falls back to page 0.
  const auto found = std::ranges::find(_difficulties, wanted);
  const int page =
      found == _difficulties.end() ? 0 : static_cast<int>(found - _difficulties.begin());
  RefreshAll();
  _pages->SetPage(page, false);
  // Done directly, as OnPageChanged would animate the tabs, scroll the page to its top and send an
  // event for a change the player did not make.
  ShowTab(page, false);
  ShowEdges();
  _views[page]->SetScroll(_settings.InitialVerticalScrollValue);
  SudokuAnalytics::SendScreen(ScreenId(), _settings.From);
}

void StatisticsWindowController::ShowTab(int page, bool animate) {
  // All of them, so that the tab chosen before loses its mark.
  for (std::size_t i = 0; i < _tabButtons.size(); ++i)
    _tabButtons[i]->SetChosen(static_cast<int>(i) == page);
  // In the middle of the row, as far as it goes.
  const engine::Vec2 place = _tabs->PositionOf(_tabButtons[page]->Owner());
  if (animate)
    engine::ScrollTo(*_tabs, place, 0.4f).Ease(engine::Ease::OutCubic);
  else
    _tabs->SetNormalizedPosition(place);
}

// Shows a gradient on each side where more tabs are hidden. The margin of 0.01 keeps it from
// staying on when the row stops just short of its end; in the middle both are shown.
void StatisticsWindowController::ShowEdges() {
  const bool isLonger = _tabs->Content().Size().X > _tabs->Viewport().Size().X;
  const float place = _tabs->NormalizedPosition().X;
  _leftGradient->SetActive(isLonger && place >= 0.01f);
  _rightGradient->SetActive(isLonger && place <= 0.99f);
}

// What the player does ----------------------------------------------------------------------------

void StatisticsWindowController::OnSubscribe() {
  // As a main screen it has nothing to go back to, so escape minimises the app; otherwise escape
  // and the close button share OnClose.
  if (_settings.IsTabBar)
    _manager->OnEscape = [] { engine::App::Get().Minimise(); };
  else
    BackBy([this] { OnClose(); }, _closeButton);
  _pages->PageChanged.Add(WhileSubscribed(), [this](int page) { OnPageChanged(page); });
  _pages->Swiped.Add(WhileSubscribed(),
                     [](int) { ui::PlaybackController::Get().PlaySound(ui::SoundType::Button); });
  _filterButton->Clicked.Add(WhileSubscribed(), [this] { OnFilter(); });
  // Asked for here and not in OnInit, because the services that decide on the tabs may have
  // changed since.
  _tabBar->SetButtons(Service<TabBarTabsProvider>().GetTabs(), TabBarButtonType::Statistic);
  _tabBar->SoundRequested.Add(WhileSubscribed(), [] {
    ui::PlaybackController::Get().PlaySound(ui::SoundType::DailyChallengeClick);
  });
  _tabBar->Clicked.Add(WhileSubscribed(), [this](TabBarButtonType type) { OnTabBar(type); });
}

void StatisticsWindowController::OnPageChanged(int page) {
  ShowTab(page, true);
  // A page starts at its top, even if it was left further down.
  _views[page]->SetScroll(1);
  // The days have no difficulty to report, so they have an event of their own.
  if (Difficulty() == LevelDifficulty::Undefined)
    SudokuAnalytics::SendStatisticsChangeDcDifficulty(_period);
  else
    SudokuAnalytics::SendStatisticsChangeDifficulty(GameType(), Difficulty(), _period);
}

void StatisticsWindowController::OnTabBar(TabBarButtonType type) {
  if (type == TabBarButtonType::Statistic) return;
  // Before the window is left, so that its handlers are gone by the time another screen opens or
  // this one closes.
  Unsubscribe();
  // OnTabClicked raises MainTabChanged itself; the way to the calendar does not go through it and
  // has to raise the signal below.
  if (type == TabBarButtonType::Main)
    return Service<TabBarTabsProvider>().OnTabClicked(TabBarButtonType::Statistic, type,
                                                      ScreenId());
  Service<ui::GlobalSignals>().MainTabChanged.Invoke(type);
  // Set before Close, because AfterHide reads it, possibly before Close returns.
  _openCalendarRequested = true;
  _manager->Close<StatisticsWindowController>(false);
}

void StatisticsWindowController::AfterHide() {
  // Read and cleared in one step: a later hiding for another reason must not open the calendar. It
  // opens only now, when this window is out of its way.
  if (std::exchange(_openCalendarRequested, false))
    Service<daily_challenge::ISudokuDcController>().OpenCalendar(
        daily_challenge::ShowCalendarPlacement::start_screen, ScreenId());
}

void StatisticsWindowController::OnClose() {
  using enum ui::LumoTransitionType;
  using enum ui::LumoTransitionDirection;
  // The way back runs from down to up, the reverse of how StatisticsWindow::Open brought the
  // window in.
  _manager->Back(std::make_shared<ui::LumoTransition>(Back, DownToUp, 0.4f));
  SudokuAnalytics::SendScreen(puzzle::WindowsId::WinWindow, ScreenId());
}

// The choice comes back through ClosedAction; until then the period and the pages stay as they
// are.
void StatisticsWindowController::OnFilter() {
  _manager->Open<StatsFilterWindowController>(
      StatsFilterWindowSettings{.Period = _period,
                                .ClosedAction = [this](auto period) { OnPeriodSelected(period); },
                                .ButtonRt = &_filterButton->Owner()},
      true);
}

void StatisticsWindowController::OnPeriodSelected(std::optional<StatisticsPeriod> period) {
  // No period means that nothing was chosen, so there is no counting and no event.
  if (!period) return;
  _period = *period;
  // The dot reminds the player that the figures cover only a part of the time.
  _filterDot->SetActive(_period != StatisticsPeriod::AllTime);
  RefreshAll();
  SudokuAnalytics::SendStatisticsChangeTimePeriod(GameType(), Difficulty(), _period);
}

// Only asks; nothing is cleared before OnResetAnswered gets a yes.
void StatisticsWindowController::OnReset() {
  _manager->Open<StatsResetWindowController>(
      StatsResetWindowSettings{.GameType = GameType(),
                               .Difficulty = Difficulty(),
                               .CloseAction = [this](bool isYes) { OnResetAnswered(isYes); }},
      true);
  SudokuAnalytics::SendStatisticsResetRequested(GameType(), Difficulty());
}

void StatisticsWindowController::OnResetAnswered(bool isAccepted) {
  if (!isAccepted) return SudokuAnalytics::SendStatisticsResetCancelled(GameType(), Difficulty());
  auto& games = Service<puzzle::IStatisticsProvider>();
  // No dates are passed, so the clearing does not stop at the chosen period: with Today selected,
  // older games go as well. Only the shown difficulty, or the days, is affected.
  if (Difficulty() == LevelDifficulty::Undefined)
    games.ClearDcStatistics(_settings.GameMode);
  else
    games.ClearStatistics(_settings.GameMode, Difficulty());
  // After the clearing, so that the panels empty and the reset button learns from CanReset that
  // nothing is left.
  RefreshAll();
  SudokuAnalytics::SendStatisticsResetConfirmed(GameType(), Difficulty());
}

// Opened from the tab bar, the window gets no transition of its own; from elsewhere it comes in
// from above.
void StatisticsWindow::Open(const StatisticsWindowSettings& settings) {
  auto& windows = Service<ui::IWindowsManager>();
  if (settings.IsTabBar) {
    windows.Open<StatisticsWindowController>(settings);
    return;
  }
  using enum ui::LumoTransitionType;
  using enum ui::LumoTransitionDirection;
  windows.Open<StatisticsWindowController>(
      settings, std::make_shared<ui::LumoTransition>(Forward, UpToDown, 0.5f));
}

}  // namespace menus
