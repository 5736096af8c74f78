/*
 * Turns the wish to play a day into a running level. A saved level comes first, then the one
 * locked to that day, then a new one that is locked at once. If there are saved moves, a sheet
 * asks whether to continue or begin anew, except when the player came by the banner. StartGame
 * then leaves everything for the next scene in CrossSceneData and starts the level; if no level is
 * found, PreparingFailed is raised instead.
 */
#include "daily_challenge/module/sudoku_dc_app_state_sender.h"

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "menus/contract/continue_sheet.h"
#include "menus/contract/i_tab_bar_tabs_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/kit/lumo_popup_controller.h"

namespace daily_challenge {

using puzzle::SudokuAnalytics;

namespace {

// Logs and goes on, so a call that does not belong to this game does not stop it.
void ReportUnexpected(const std::string& call) {
  engine::LogError("The game has no remote daily content, but was asked to " + call);
}

}  // namespace

SudokuDcAppStateSender::SudokuDcAppStateSender(const Services& services)
    : _services(services),
      _levels(services.Data, services.Levels.DailyChallenge,
              "dailyChallengeLevelProviderLevelsUsed"),
      _locker(services.Data, services.Levels.DailyChallenge) {}

std::string SudokuDcAppStateSender::UserLevel() const {
  return core::ToLower(engine::EnumName(_difficulties.UserLevel()));
}

std::vector<ui::TabBarButtonType> SudokuDcAppStateSender::GetTabBarButtons() const {
  return core::Service<menus::ITabBarTabsProvider>().GetTabs();
}

void SudokuDcAppStateSender::OnBackEscape() { engine::App::Get().Minimise(); }

void SudokuDcAppStateSender::RequestLevelStartError(
    const Date&, const ui::LumoPopupData& popup, const std::shared_ptr<const core::IFallbackData>&,
    ui::IWindowsManager& windows) {
  // The day and the fallback data play no part here; the popup is shown as it was handed in.
  ui::LumoPopupController::OpenWithHelp(windows, popup);
}
void SudokuDcAppStateSender::ShowLoadingScreen(std::function<void()>) {
  ReportUnexpected("show a download");
}
void SudokuDcAppStateSender::CloseLoadingScreen() { ReportUnexpected("hide a download"); }

bool SudokuDcAppStateSender::WouldCompleteMonth(const Date& date) const {
  return core::Service<DailyChallengeDataController>().WouldCompleteMonth(date);
}

// Which level a day has --------------------------------------------------------------------------

void SudokuDcAppStateSender::RequestLevelStart(const Date& date, float progress,
                                               PlayClickSource source, bool) {
  const bool isBanner = source == PlayClickSource::banner;
  if (!isBanner) SudokuAnalytics::SendScreenAction(CalendarScreen, puzzle::ScreenAction::play);
  const auto info = std::make_shared<DcLevelInfo>();
  info->Date = date;
  info->ProgressOnStart = progress;
  info->Source = source;

  // Three cases follow: nothing saved, a saved level without data, and a saved level with data.
  auto saved = _services.Saves.LoadDcLevelProgress(date);
  // The screen event is left to the sheet's actions, since its flags depend on what the player
  // chooses there.
  if (saved && saved->Data && !isBanner) return Ask(std::move(*saved), info);
  SudokuAnalytics::SendDailyScreen(date, false, false);
  const bool isNeverPlayed = saved && !saved->Data;
  // The banner counts as the main menu unless a level is stored without data. So a banner click
  // gives the main menu with saved data or with nothing saved, but the calendar with a bare level.
  const char* screen =
      isBanner && !isNeverPlayed ? puzzle::WindowsId::MainMenuWindow : CalendarScreen;
  // Data may be null here, and then the saved level begins from its start. With data, this is the
  // banner going on without a question.
  if (saved) return StartGame(std::move(saved->Level), std::move(saved->Data), info, screen);
  if (auto level = LevelOf(date)) return StartGame(std::move(level), nullptr, info, screen);
  _services.Start.PreparingFailed.Raise();
}

// A difficulty may have no levels, or damaged ones; then it is an easier one.
std::unique_ptr<puzzle::LevelConfig> SudokuDcAppStateSender::LevelOf(const Date& date) {
  // A day that was given a level keeps it, even if the player's difficulty has changed since.
  if (auto locked = _locker.TryGetLockedLevel(date)) return locked;
  using puzzle::LevelDifficulty;
  // Counts down through the enum's values, so easier difficulties must have lower ones. Starting
  // two above Easy, it makes at most three tries.
  for (int difficulty = static_cast<int>(_difficulties.GetNextDifficulty());
       difficulty >= static_cast<int>(LevelDifficulty::Easy); --difficulty) {
    std::unique_ptr<puzzle::LevelConfig> level;
    // A failure inside the guard leaves the level null, and the loop goes on to the next easier
    // difficulty.
    engine::Guard("finding a level for a day", [&] {
      level = _levels.GetNextLevel(puzzle::GameModeHelper::CurrentGameMode,
                                   LevelDifficulty{difficulty});
    });
    if (!level) continue;
    // Locked before it is handed out, so the next request for this day finds the same level.
    _locker.LockLevel(date, *level);
    return level;
  }
  return nullptr;
}

// Both actions of the sheet hold the level, so it is moved from the saved progress into shared
// ownership first.
void SudokuDcAppStateSender::Ask(puzzle::LevelProgress saved, const Info& info) {
  const std::shared_ptr<const puzzle::LevelConfig> level = std::move(saved.Level);
  const std::shared_ptr<puzzle::LevelData> data = std::move(saved.Data);
  // Paired with the false raised in ClosedAction; listeners can take the time between the two as
  // the sheet being open.
  AppPopupStateChanged.Raise(true);
  core::Service<menus::IContinueSheet>().Open(
      {.NewGameAction =
           [this, level, info] {
             // The flags tell the new game from the continued one: true and false here, false and
             // true below. The null data is what makes the same level begin anew.
             SudokuAnalytics::SendDailyScreen(info->Date, true, false);
             StartGame(level, nullptr, info, CalendarScreen);
           },
       .ContinueAction =
           [this, level, data, info] {
             SudokuAnalytics::SendDailyScreen(info->Date, false, true);
             StartGame(level, data, info, CalendarScreen);
           },
       .ClosedAction = [this] { AppPopupStateChanged.Raise(false); }});
}

void SudokuDcAppStateSender::StartGame(std::shared_ptr<const puzzle::LevelConfig> config,
                                       std::shared_ptr<puzzle::LevelData> data, const Info& info,
                                       const std::string& screen) {
  // Has to happen before the config is moved away below. From here on LevelId answers with this
  // level.
  _levelId = SudokuAnalytics::GetGameId(*config, puzzle::GameType::DailyChallenge);
  // Looks at the data to tell continue from play, so it must stay ahead of the move into
  // CrossSceneData.
  if (info->Source == PlayClickSource::banner)
    SudokuAnalytics::SendScreenAction(
        puzzle::WindowsId::MainMenuWindow,
        data ? "continue" : engine::EnumName(puzzle::ScreenAction::play));
  // Filled completely before the start is requested, as the level that follows takes its config,
  // data and origin from here.
  auto& next = _services.CrossSceneData;
  next.StartingGameWindowId = screen;
  next.SetLevelMetaInfo(info);
  next.Config = std::move(config);
  next.Data = std::move(data);
  next.GameStartedFromCalendar = info->Source == PlayClickSource::calendar;
  next.From = CalendarScreen;
  next.IsPause = false;
  // The calendar is not closed at this point but by the callback handed along, which needs the
  // sender to be alive still.
  _services.Start.StartLevelWithAds(services::AdsPlacements::GameStartInterstitial,
                                    [this] { CloseDailyUI.Raise(); });
}

}  // namespace daily_challenge
