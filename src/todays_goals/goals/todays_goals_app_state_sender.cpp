/*
 * Turns a goal's request for a secret level into a puzzle and starts it. The level's id and the
 * pack's name form a key; the locker remembers which puzzle belongs to it, and a key that is new
 * takes the next one of the sequence. The puzzle goes into the cross-scene data, which must be
 * filled before the start controller is called. Later reports carry the id of the last request.
 */
#include "todays_goals/goals/todays_goals_app_state_sender.h"

#include <filesystem>

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/base/log.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "todays_goals/contract/secret_level_info.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "ui/contract/i_screen.h"
#include "ui/kit/lumo_popup_controller.h"

namespace todays_goals {

using core::Service;

TodaysGoalsAppStateSender::TodaysGoalsAppStateSender(const Services& services)
    : _services(services),
      _levels(services.Data, services.Levels.Secret, puzzle::PrefsConsts::SecretLevelUsedKey),
      _locker(services.Data, services.Levels.Secret, "TgSecretLocker") {}

// Two goals depend on what is open: with 3 days there, a goal of 5 tg_dc_lvls is refused. Other
// ids pass.
bool TodaysGoalsAppStateSender::IsGoalAvailable(const std::string& id, int value) const {
  const auto is = [&](TodaysGoalsEvents event) { return id == engine::EnumName(event); };
  if (is(TodaysGoalsEvents::tg_dc_lvls))
    return Service<daily_challenge::ISudokuDcController>().GetAvailableDays() >= value;
  return !is(TodaysGoalsEvents::tg_liveops_lvls) || _services.CountOfEventLevels() >= value;
}

void TodaysGoalsAppStateSender::RequestLevelStartError(TodaysGoalsPopupData popup) {
  ui::LumoPopupController::OpenWithHelp(Service<ui::IWindowsManager>(), std::move(popup));
}

// A level's id in its pack always opens the same puzzle.
void TodaysGoalsAppStateSender::RequestLevelStart(const std::string& levelId,
                                                  const std::string& packId) {
  const auto number = core::ParseInteger(levelId);
  if (!number) return engine::LogError("[RunLevelError] RequestLevelStart: '" + levelId + "'");
  _levelId = levelId;
  // Id 12 of some/3.qpk has the key 12_3, so the same id in another pack has a puzzle of its own.
  puzzle::LevelProgress level =
      LevelOf(std::to_string(*number) + "_" + std::filesystem::path(packId).stem().string());
  if (!level.Level) return _services.Start.PreparingFailed.Raise();

  puzzle::CrossSceneData& next = _services.CrossSceneData;
  const bool isStartScreen =
      Service<ui::IScreen>().TopScreenId() == puzzle::WindowsId::MainMenuWindow;
  next.Config = std::move(level.Level);
  next.Data = std::move(level.Data);
  // The player comes back to where he was before it.
  const puzzle::GameType before = next.FirstLevelType;
  next.SetLevelMetaInfo(std::make_shared<SecretLevelInfo>());
  next.FirstLevelType = before;
  next.From = isStartScreen ? "start" : "st_win";
  next.IsPause = false;
  _services.Start.StartLevelWithAds(services::AdsPlacements::GameStartInterstitial);
}

puzzle::LevelProgress TodaysGoalsAppStateSender::LevelOf(const std::string& key) {
  puzzle::LevelProgress level;
  level.Level = _locker.TryGetLockedLevel(key);
  if (level.Level) {
    auto saved = _services.Saves.LoadSecretLevelProgress(*level.Level);
    // Without a save, the locked puzzle is returned bare and starts afresh.
    return saved ? std::move(*saved) : std::move(level);
  }
  engine::Guard("finding a secret level", [&] {
    level.Level = _levels.GetNextLevel(puzzle::GameModeHelper::CurrentGameMode,
                                       puzzle::LevelDifficulty::Easy);
  });
  // Locked at once, so that the next request with this key does not use up another puzzle. Where
  // none was found, the caller raises PreparingFailed.
  if (level.Level) _locker.LockLevel(key, *level.Level);
  return level;
}

}  // namespace todays_goals
