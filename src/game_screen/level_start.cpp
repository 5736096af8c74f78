/*
 * Leads from the closed curtain to the first move, along one of several ways. On a board that has
 * a tutorial not yet complete the rules open, and play begins once the curtain has gone. Otherwise
 * OnCurtainUp chooses between starting at once, the goal popup and the win rate message. Each way
 * leads to the window's BeginPlay, directly or from a popup's callback, unless the level or this
 * object has gone in the meantime.
 */
#include "game_screen/level_start.h"

#include "game_screen/game_window_controller.h"
#include "game_screen/popups/diff_progress_popup_controller.h"
#include "menus/contract/tutorial_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/win_rate_controller.h"
#include "services/config/config_controller.h"
#include "ui/themes/global_fade.h"

namespace game_screen {

using core::Service;
using puzzle::GameType;
using puzzle::LevelDifficulty;

void LevelStart::Begin() {
  // Cleared first, as it must stay false until the curtain is up, on either way.
  _isDone = false;
  const puzzle::GameMode mode = _window.Settings().LevelConfig->Mode;
  const auto& tutorials = Service<menus::ITutorialProvider>();
  if (tutorials.IsThere(mode) && !tutorials.IsTutorialComplete(mode)) return ShowRules();
  ui::GlobalFade::Instance()->Hide([self = engine::Ref(this)] {
    if (self) self->OnCurtainUp();
  });
}

void LevelStart::ShowRules() {
  const puzzle::GameMode mode = _window.Settings().LevelConfig->Mode;
  auto& tutorials = Service<menus::ITutorialProvider>();
  tutorials.Open({.RefererWindowId = _window.ScreenId(), .GameMode = mode});
  // Counts as complete once opened, not once read, so the next Begin on this mode goes the other
  // way.
  tutorials.SetTutorialCompleteState(mode, true);
  constexpr float SecondsToOpen = 0.3f;
  engine::Tween::Call(this, SecondsToOpen, [this] {
    ui::GlobalFade::Instance()->Hide([self = engine::Ref(this)] {
      // The level can go while the curtain moves; then nothing starts.
      if (!self || !self->_window.LevelController()) return;
      self->_isDone = true;
      self->_window.BeginPlay();
      self->_window.ShowBanner();
    });
  }).Unscaled();
}

void LevelStart::OnCurtainUp() {
  if (!_window.LevelController()) return;
  _isDone = true;
  _window.View().Owner().Get<engine::TouchReceiver>()->TellOpened();
  if (!HasWord()) {
    _window.BeginPlay();
    return _window.ShowBanner();
  }
  // A rate of 0 means unknown: the goal popup then hides its line about it, and SayHowManyWin
  // begins play without a message.
  const puzzle::LevelConfig& config = *_window.Settings().LevelConfig;
  // Of the other boards nobody knows how many win.
  const float winRate = config.Mode != puzzle::GameModeHelper::CurrentGameMode
                            ? 0
                            : Service<puzzle::WinRateController>().GetWinRate(
                                  config.Mode, ToGameType(_window.Settings().LevelMetaInfo.get()),
                                  config.Difficulty, config.LevelId);
  // The goal takes the place of the message, and the banner waits until its popup closes.
  if (Service<puzzle::DiffProgressController>().NeedShowStarsInLevel()) return ShowGoal(winRate);
  _window.ShowBanner();
  SayHowManyWin(winRate);
}

// Levels that are continued have none, nor those that are about time or size, nor secret ones.
bool LevelStart::HasWord() const {
  const GameWindowSettings& level = _window.Settings();
  const GameType type = ToGameType(level.LevelMetaInfo.get());
  const LevelDifficulty difficulty = level.LevelConfig->Difficulty;
  const bool isSpecial =
      difficulty == LevelDifficulty::Fast || difficulty == LevelDifficulty::Giant;
  // A Giant level is without a word in the daily challenge or on a Killer board; on another board
  // outside the challenge it still has to pass the tests below.
  if (isSpecial &&
      (type == GameType::DailyChallenge || level.LevelConfig->Mode == puzzle::GameMode::Killer))
    return false;
  // The setting counts as 1 where it is not configured. Any other value also keeps the goal away,
  // since OnCurtainUp asks here before it looks at either.
  return !level.LevelData && type != GameType::SecretLevel &&
         Service<services::IConfigController>().GetConfigValue(puzzle::ExtendedParams::StartMessage,
                                                               1) == 1;
}

void LevelStart::SayHowManyWin(float winRate) {
  StartMessagePopupController* message = _window.View().StartMessagePopup();
  // With no message to wait for, play must begin here, as no callback will do it.
  if (!message || winRate <= 0 ||
      !Service<puzzle::GlobalSettings>().GetValue(puzzle::SettingsItemType::StartMessage))
    return _window.BeginPlay();
  // The first callback marks the level and reports the message; the second begins play.
  message->Show(
      _window.View().LevelGui().GameArea().WorldBounds().Center(), winRate,
      [self = engine::Ref(this), winRate] {
        puzzle::LevelControllerBase* level = self ? self->_window.LevelController() : nullptr;
        if (!level) return;
        level->IsStartMessageShown = true;
        puzzle::SudokuAnalytics::SendStartMessage(level->Model(),
                                                  ToGameType(level->LevelMetaInfo()), winRate);
      },
      [self = engine::Ref(this)] {
        if (self) self->_window.BeginPlay();
      });
}

void LevelStart::ShowGoal(float winRate) {
  const auto& progress = Service<puzzle::DiffProgressController>();
  const puzzle::LevelConfig& config = *_window.Settings().LevelConfig;
  DiffProgressPopupConfig goal{.TimeLimit = progress.GetTimeLimitForLevel(config),
                               .WinRate = winRate,
                               .Streak = progress.Streak(),
                               .OnClose = [self = engine::Ref(this)] {
                                 if (!self) return;
                                 self->_window.ShowBanner();
                                 self->_window.BeginPlay();
                               }};
  // Type 1 opens the first popup, every other value the second.
  if (progress.TypeOfPopup() == 1)
    _window.Windows().Open<DiffProgressPopupController_v1>(std::move(goal), true);
  else
    _window.Windows().Open<DiffProgressPopupController_v2>(std::move(goal), true);
}

}  // namespace game_screen
