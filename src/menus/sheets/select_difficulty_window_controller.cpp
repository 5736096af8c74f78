/*
 * Fills the difficulty sheet and turns a tap on it into a level, a restart, a math puzzle or a
 * return. Open stores the settings that the rest reads, then fills the rows. A new game and a
 * restart both go through Start, which hands the start service a callback to prepare the shared
 * CrossSceneData and then stops the sheet from taking input. The math puzzle closes the sheet
 * first and opens after a delay. Reports name the sheet, and are sent a second time as a win
 * screen event when that screen is open.
 */
#include "menus/sheets/select_difficulty_window_controller.h"

#include "board/status_bar/timer_text.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/input.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "menus/sheets/new_level.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/difficulty_name.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/save/i_statistics_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/localization/localized.h"

namespace menus {

using core::Service;
using puzzle::CrossSceneData;
using puzzle::LevelDifficulty;
using puzzle::SudokuAnalytics;

namespace {

constexpr float MathPuzzleDelay = 0.5f;  // the sheet has gone by then

}  // namespace

// What it shows -----------------------------------------------------------------------------------

void SelectDifficultyWindowController::Open(SelectDifficultyWindowSettings settings) {
  _settings = std::move(settings);
  _view->SetAnimationType(_settings.IsTabletAnimation);
  _view->TargetRect = _settings.ButtonRt;
  // The lower cancel button is kept from new users; OnSubscribe binds two other ways to cancel as
  // well.
  _view->_bottomCancel->Owner().SetActive(
      !Service<services::AppSpecificAbTestController>().IsNewUser());
  ShowDifficulties();
  ShowPresentLevel();
  ShowMathPuzzle();
}

void SelectDifficultyWindowController::ShowDifficulties() {
  // This comes first, because the loop below skips the rows that are switched off here.
  _view->SetActiveDifficulties(
      Service<puzzle::LevelProviders>().Default.GetAvailableDifficulties(_settings.GameMode));
  const auto last = Service<puzzle::ISaveManager>().GetLastDifficulty(_settings.GameMode);
  const auto& locks = Service<puzzle::UnlockDifficultyController>();
  // Rows are given a locked or unlocked state only while locking is in force at all.
  if (locks.AreLocked()) _view->SetButtonsStates(locks);
  _view->SetButtonsDifficulty();
  auto& statistics = Service<puzzle::IStatisticsProvider>();
  for (const auto& [difficulty, row] : _view->_buttons) {
    if (!row->Owner().IsActiveSelf()) continue;
    row->SetChosen(last == difficulty);
    const auto played = statistics.GetTotals(_settings.GameMode, difficulty);
    // Both the totals and a best time in them may be absent. The text is then cleared, so that a
    // time from an earlier opening does not stay.
    if (played && played->BestTime)
      row->Best().SetKey("actionsheet_best_time", board::TimerText(*played->BestTime));
    else
      row->Best().SetText("");
  }
}

void SelectDifficultyWindowController::ShowPresentLevel() {
  _view->SetActiveRestartButton(_settings.RestartEnabled);
  const auto& level = Service<CrossSceneData>();
  // Without a level there is no difficulty to name, so the button's text is left as it was.
  if (!_settings.RestartEnabled || !level.Config) return;
  const std::string name =
      ui::Localized("main_menu_newgame_" + puzzle::LowerCaseName(level.Config->Difficulty));
  // The time played is added only when there is progress and its data is at hand; otherwise the
  // difficulty stands alone.
  if (_settings.IsProgressExist && level.Data)
    _view->_restartButton->Best().SetKey("actionsheet_present_level", name,
                                         board::TimerText(level.Data->Statistics.TimePlayed));
  else
    _view->_restartButton->Best().SetText(name);
}

void SelectDifficultyWindowController::ShowMathPuzzle() {
  const auto& puzzle = Service<math_puzzle::IMathPuzzleController>();
  _view->_buttonMathPuzzle->Owner().SetActive(
      Service<services::AppSpecificAbTestController>().IsMathPuzzleActionListEnabled());
  // The number shown is one higher than the stored one: a LevelNum of 4 reads as level 5.
  _view->_buttonMathPuzzle->Best().SetKey(
      puzzle.HasChanges() ? "main_menu_continue_level" : "main_menu_level_number",
      puzzle.LevelNum() + 1);
}

// What is chosen ----------------------------------------------------------------------------------

void SelectDifficultyWindowController::OnSubscribe() {
  BackBy([this] { OnCancel(); }, _view->_outside, _view->_closeButton, _view->_bottomCancel);
  // Each handler copies its difficulty, as the loop variable is gone by the time of a tap.
  for (const auto& button : _view->_buttons)
    button.row->Clicked.Add(WhileSubscribed(),
                            [this, difficulty = button.difficulty] { OnDifficulty(difficulty); });
  _view->_restartButton->Clicked.Add(WhileSubscribed(), [this] { OnRestart(); });
  _view->_buttonMathPuzzle->Clicked.Add(WhileSubscribed(), [this] { OnOpenMathPuzzle(); });
  engine::Input::Get().KeyPressed.Add(WhileSubscribed(),
                                      [this](const engine::KeyPress& key) { _view->OnKey(key); });
}

void SelectDifficultyWindowController::OnDifficulty(LevelDifficulty difficulty) {
  Service<puzzle::UnlockDifficultyController>().SaveUnlockPopupShown(difficulty);
  // The hook is optional and runs before Start, so the next level has not been dealt yet.
  if (_settings.OnNewGame) _settings.OnNewGame(difficulty);
  Start([this, difficulty] { PrepareCrossSceneData(difficulty); });
}

void SelectDifficultyWindowController::OnRestart() {
  Report("restart", SudokuAnalytics::SendWinSelectRestart);
  if (_settings.OnRestart) _settings.OnRestart();
  Start([this] {
    auto& next = Service<CrossSceneData>();
    // Only the progress is dropped. Config stays, so the same level begins again.
    next.Data = nullptr;
    next.From = GetFrom();
  });
}

void SelectDifficultyWindowController::OnOpenMathPuzzle() {
  _manager->Back();
  const auto open = [this] {
    auto& puzzle = Service<math_puzzle::IMathPuzzleController>();
    Service<CrossSceneData>().From = ScreenId();
    using namespace services::AdsPlacements;
    // Whether it continues or starts is asked when the delay has passed, and decides which
    // advertisement placement is used.
    puzzle.OpenWindow(puzzle.HasChanges() ? MathPuzzleGameContinueInterstitial
                                          : MathPuzzleGameStartInterstitial);
  };
  engine::Tween::Call(this, MathPuzzleDelay, open).Unscaled();
}

void SelectDifficultyWindowController::OnCancel() {
  Report("cancel", SudokuAnalytics::SendWinSelectCancel);
  if (_settings.OnCancel) _settings.OnCancel();
  _manager->Back();
}

// The start ---------------------------------------------------------------------------------------

// From here on the sheet stays as it is until the level takes the screen.
void SelectDifficultyWindowController::Start(std::function<void()> beforeOpen) {
  // The callback may run after the sheet is gone. The Ref tells whether it still exists, and
  // beforeOpen, which uses the sheet through its own captured pointer, is called only then.
  Service<puzzle::StartLevelController>().StartLevelWithAds(
      _settings.AdsInterstitialPlacement,
      [self = engine::Ref(this), beforeOpen = std::move(beforeOpen)] {
        if (self) beforeOpen();
      });
  // Without its handlers the sheet can't start a second level by another tap, and the empty
  // handler below keeps the back key from closing it.
  Unsubscribe();
  _manager->OnEscape = [] {};
}

void SelectDifficultyWindowController::PrepareCrossSceneData(LevelDifficulty difficulty) {
  // The level is dealt before the choice is reported. Both happen inside the callback given to
  // Start, not at the tap.
  PrepareNewLevel(_settings.GameMode, difficulty, GetFrom());
  ReportDifficulty(difficulty);
}

// Reports -----------------------------------------------------------------------------------------

std::string SelectDifficultyWindowController::GetFrom() const {
  using namespace puzzle;
  // The first open window in this order gives the prefix, so the main menu wins over the game, and
  // the game over the win screen. With none of them open the result begins with the underscore.
  for (const std::string below :
       {WindowsId::MainMenuWindow, WindowsId::GameWindow, WindowsId::WinWindow})
    if (_manager->IsOpened(below)) return below + "_" + ScreenId();
  return "_" + ScreenId();
}

void SelectDifficultyWindowController::Report(const char* action, void (*onWinScreen)()) const {
  SudokuAnalytics::SendScreenAction(ScreenId(), action);
  if (_manager->IsOpened(puzzle::WindowsId::WinWindow)) onWinScreen();
}

void SelectDifficultyWindowController::ReportDifficulty(LevelDifficulty difficulty) const {
  switch (difficulty) {
    using enum LevelDifficulty;
    case Easy:
      return Report("easy", SudokuAnalytics::SendWinSelectEasy);
    case Medium:
      return Report("medium", SudokuAnalytics::SendWinSelectMedium);
    case Hard:
      return Report("hard", SudokuAnalytics::SendWinSelectHard);
    case Expert:
      return Report("expert", SudokuAnalytics::SendWinSelectExpert);
    case Fast:
      return Report("fast", SudokuAnalytics::SendWinSelectFast);
    case Giant:
      return Report("giant", SudokuAnalytics::SendWinSelectGiant);
    case Evil:
    case Undefined:
      return;
  }
}

}  // namespace menus
