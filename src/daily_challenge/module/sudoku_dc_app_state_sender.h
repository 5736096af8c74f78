/*
 * Carries calls between the daily challenge module and the game in both directions. What the
 * module says, such as a completed month or a tab click, is raised as an event for the game's
 * side, where SudokuDcController and the awards adapter listen. What the game reports of a level
 * is raised as an event in turn. Starting a level is the one request with real work behind it, and
 * it uses the difficulty resolver, the level provider and the locker kept here.
 */
#pragma once
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "daily_challenge/progress/sudoku_dc_level_locker.h"
#include "puzzle/progress/level_difficulty_resolver.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/session/start_level_controller.h"
#include "services/session/lumo_app_controller.h"

namespace daily_challenge {

constexpr const char* CalendarScreen = "dc_calendar";  // in events, and where a level was begun

// Between the daily challenges and the game: finds the level of a day and starts it, and reports
// how it goes.
class SudokuDcAppStateSender : public engine::Trackable,
                               public IDailyChallengeAppStateSender,
                               public ISudokuDcAppStateSender {
 public:
  // Copied into the sender, but its members are references, so all that they refer to must outlive
  // it.
  struct Services {
    const services::ILumoAppController& App;
    core::IDataProvider& Data;
    puzzle::ISaveManager& Saves;
    puzzle::LevelProviders& Levels;
    puzzle::CrossSceneData& CrossSceneData;
    puzzle::StartLevelController& Start;
  };
  explicit SudokuDcAppStateSender(const Services& services);

  // Raised by the overrides below. Whoever needs them subscribes to the concrete sender, as the
  // constructors of SudokuDcController and the awards adapter do.
  engine::Event<> CloseProjectUi;
  engine::Event<ui::TabBarButtonType> NavBarClick;
  engine::Event<const Date&> MonthCompleted;             // with a day of that month
  engine::Event<const Date&, int> MonthProgressChanged;  // and its completed days
  engine::Event<ui::StatusBarStyle, bool> StatusBarChanged;

  // What the module asks.
  int SessionNumber() const override { return _services.App.SessionNumber(); }
  std::string UserLevel() const override;
  // Empty until a level is started or the game sets an id; afterwards it is the latest one, also
  // once that level has ended.
  std::string LevelId() const override { return _levelId; }
  void RequestLevelStart(const Date& date, float progress, PlayClickSource source,
                         bool isLocal) override;
  void RequestLevelStartError(const Date&, const ui::LumoPopupData& popup,
                              const std::shared_ptr<const core::IFallbackData>&,
                              ui::IWindowsManager& windows) override;
  // Levels come with the game, so nothing should ever wait for a download.
  void ShowLoadingScreen(std::function<void()> onClosed) override;
  void CloseLoadingScreen() override;
  // The day is passed on as it comes, so listeners must not take it for the first of the month.
  void OnMonthProgressChanged(const Date& day, int completedDays) override {
    MonthProgressChanged.Raise(day, completedDays);
  }
  void OnCompletedMonth(const Date& day) override { MonthCompleted.Raise(day); }
  void CloseProjectUI() override { CloseProjectUi.Raise(); }
  void SetStatusBarState(ui::StatusBarStyle style, bool isShown) override {
    StatusBarChanged.Raise(style, isShown);
  }
  std::vector<ui::TabBarButtonType> GetTabBarButtons() const override;
  void OnTabBarClick(ui::TabBarButtonType tab) override { NavBarClick.Raise(tab); }
  void OnBackEscape() override;

  // What the game reports.
  void SetGameId(const std::string& gameId) override { _levelId = gameId; }
  // Looked up in the container at each call, because the sender is not given the progress when it
  // is built.
  bool WouldCompleteMonth(const Date& date) const override;
  // Whether a level is that of a day, as far as anybody knows.
  bool MayBeLevelOf(const Date& date, puzzle::GameMode mode, puzzle::LevelDifficulty difficulty,
                    int id) const {
    // The sender knows the locked levels, so Install hands this test to the progress, which checks
    // records of the history with it.
    return _locker.MayBeLevelOf(date, mode, difficulty, id);
  }
  // This and the next three pass the day and the progress on unchanged. The events are raised at
  // once, within the game's own call.
  void OnLevelStarted(const Date& date, float progress, PlayClickSource source) override {
    LevelStarted.Raise(date, progress, source);
  }
  void OnLevelProgressChanged(const Date& date, float progress) override {
    LevelProgressChanged.Raise(date, progress);
  }
  void OnLevelCompleted(const Date& date, float progress) override {
    LevelComplete.Raise(date, progress);
  }
  void OnLevelFailed(const Date& date, float progress) override {
    LevelFailed.Raise(date, progress);
  }

 private:
  using Info = std::shared_ptr<DcLevelInfo>;
  // For a level with saved data only: both the level and the data are moved out of the progress.
  void Ask(puzzle::LevelProgress saved, const Info& info);
  // Null data means a new game, anything else continues one. The config must not be null, since
  // its id is taken first.
  void StartGame(std::shared_ptr<const puzzle::LevelConfig> config,
                 std::shared_ptr<puzzle::LevelData> data, const Info& info,
                 const std::string& screen);
  // Null if no difficulty from the player's next one down to Easy yields a level.
  std::unique_ptr<puzzle::LevelConfig> LevelOf(const Date& date);

  Services _services;
  // Mutable so that UserLevel, which is const, can ask it.
  mutable puzzle::StandardLevelDifficultyResolver _difficulties;
  puzzle::SequentialLevelProvider _levels;
  // Remembers which level a day was given. It is asked before the provider above, so that opening
  // a day twice does not use up two levels.
  SudokuDcLevelLocker _locker;
  // Written by StartGame and by SetGameId, and read for analytics on the win screen.
  std::string _levelId;
};

}  // namespace daily_challenge
