/*
 * Carries a level from its last move to the window that tells of a win or a loss. A win waits for
 * cells that fill themselves, then stops the board and passes a summary to `OnWin`. A loss is
 * recorded once and passed to `OnLose` with callbacks for a second chance, which either puts the
 * level in the window back into play or changes the one that was left. Both handlers are optional,
 * and the steps before them happen regardless.
 */
#include "game_screen/level_outcome.h"

#include "app/contract/i_sleep_controller.h"
#include "core/container/project_context.h"
#include "game_screen/game_window_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/support/i_rate_us_controller.h"

namespace game_screen {

using core::Service;
using puzzle::GameType;
using services::RateEventType;

// Won ---------------------------------------------------------------------------------------------

// Cells that fill themselves are watched to the last one.
void LevelOutcome::Win() {
  _window.LevelController()->Model().AddConditionedBoardStateListener(
      puzzle::BoardState::AutocompleteAnimation, false, [self = engine::Ref(this)] {
        if (self) self->CompleteLevel();
      });
}

void LevelOutcome::CompleteLevel() {
  // The level may have been left during the wait.
  if (!_window.LevelController()) return;
  _isWon = true;
  _window.Interrupt();
  board::IBoardController& board = _window.LevelController()->BoardController();
  board.SetInteractive(false);
  board.View().ClearSelection(true);
  Service<services::IRateUsController>().RegisterEvent(RateEventType::Success);
  if (!_window.Settings().OnWin) return;
  _window.Settings().OnWin(Praise(), [window = engine::Ref(&_window)] {
    // Measured before the board is closed, while it still has a place on the screen.
    const engine::Rect place = window->BoardPlace();
    window->CloseBoard();
    return place;
  });
}

menus::WinScreenSettings LevelOutcome::Praise() const {
  const puzzle::PlayedLevel& level = *_window.LevelController()->Level();
  const puzzle::LevelStatistics& statistics = level.Data->Statistics;
  const GameType type = ToGameType(level.Meta.get());
  menus::WinScreenSettings win{.LevelMetaInfo = level.Meta,
                               .GameMode = level.Config->Mode,
                               .Difficulty = level.Config->Difficulty,
                               .Time = statistics.TimePlayed,
                               .Board = level.Config};
  // One flag per cell, in the order of the cells. With a MaxNumber of 9, a cell that holds 10 is
  // marked as locked and one that holds 9 is not.
  for (const int digit : level.Data->Cells) win.IsLocked.push_back(digit > level.Config->MaxNumber);
  // These levels get neither a trend nor a score; their time is the time played.
  if (type == GameType::LiveOps) return win;

  // What was special about it. For that, a secret level is an ordinary one.
  const GameType kind = type == GameType::DailyChallenge ? type : GameType::Default;
  auto& trends = Service<stats::ITrendsProviderComposite>();
  // There may be no trend. One that is found is also stored as the last selected, under the same
  // kind, mode and difficulty it was looked up with.
  win.Trend = trends.TryGetCurrentTrend(kind, win.GameMode, win.Difficulty);
  if (win.Trend)
    trends.SetLastSelectedTrend(kind, win.GameMode, win.Difficulty, win.Trend->TrendType);
  // A daily challenge replaces the time played by Time1S and carries no score; the others keep the
  // time and add the score.
  if (type == GameType::DailyChallenge)
    win.Time = float(statistics.Time1S());
  else
    win.Score = statistics.Score;
  return win;
}

// Lost --------------------------------------------------------------------------------------------

void LevelOutcome::Lose() {
  _window.Interrupt();
  // Only the first call goes on to record the loss and tell of it. TakeLossBack clears the flag,
  // so a later loss of the same level counts again.
  if (std::exchange(_isLost, true)) return;
  // Shared, because the callbacks below may run after the window has let go of the level.
  const std::shared_ptr<puzzle::PlayedLevel> level = _window.LevelController()->Level();
  Service<services::IRateUsController>().RegisterEvent(RateEventType::Failure);
  puzzle::SudokuAnalytics::SendLoseGame(*level->Model, ToGameType(level->Meta.get()));
  constexpr float SecondsToFinish = 0.02f;
  // Stays in force until TakeLossBack removes it; `_window` is the key for both calls.
  Service<app::ISleepController>().AddForceQuitDelayRequest(&_window, SecondsToFinish);
  if (!_window.Settings().OnLose) return;
  const engine::Ref self(this);
  _window.Settings().OnLose({.LevelMetaInfo = level->Meta,
                             .OnSecondChance =
                                 [self, level] {
                                   // The player may have left it meanwhile: then it waits for him
                                   // where it is saved.
                                   if (self && self->_window.LevelController())
                                     self->TakeLossBack(*level);
                                   else
                                     puzzle::LevelControllerBase::SecondChance(
                                         level, Service<puzzle::ISaveManager>());
                                 },
                             .OnRewardedPopupClosed =
                                 [self] {
                                   if (self) self->_window.GoOn();
                                 }});
}

void LevelOutcome::TakeLossBack(puzzle::PlayedLevel& lost) {
  Service<app::ISleepController>().RemoveForceQuitDelayRequest(&_window);
  _isLost = false;
  puzzle::SudokuAnalytics::SendSecondChanceTap(*lost.Model, ToGameType(lost.Meta.get()));
  _window.LevelController()->SecondChance();
  puzzle::LevelStatistics& statistics = lost.Data->Statistics;
  // Levels the two times: after 300 seconds of play the last action also stands at 300, so no gap
  // lies between them when play resumes.
  statistics.LastActionTime = statistics.TimePlayed;
  // Read after SecondChance, so the bar shows the count that the level goes on with.
  _window.InGameBar().Mistakes = statistics.Mistakes;
}

}  // namespace game_screen
