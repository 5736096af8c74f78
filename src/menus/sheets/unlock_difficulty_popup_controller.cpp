/*
 * Announces an opened difficulty and starts a level of it if the player agrees. Open keeps the
 * settings, picks the text and marks each square by comparing its difficulty with the new one.
 * Play goes to the start service, which gets a callback that deals the level; the other ways out
 * report and go back.
 */
#include "menus/sheets/unlock_difficulty_popup_controller.h"

#include "menus/sheets/new_level.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/difficulty_name.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/session/start_level_controller.h"

namespace menus {

using puzzle::SudokuAnalytics;

void UnlockDifficultyPopupController::Open(UnlockDifficultySettings settings) {
  _settings = settings;
  const std::string key = "simple_popup_" + puzzle::LowerCaseName(settings.Difficulty);
  if (settings.NeededLevels == 1)
    _description->SetKey(key + "_1");
  else
    _description->SetKey(key, settings.NeededLevels);
  const bool areLocked = core::Service<puzzle::UnlockDifficultyController>().AreLocked();
  // Harder difficulties look closed only while locking is in force; otherwise they are merely
  // marked as lying ahead.
  const UnDifItemState harder = areLocked ? UnDifItemState::locked : UnDifItemState::ahead;
  for (const auto& item : _difficultyItems)
    item->SetState(item->Difficulty() < settings.Difficulty   ? UnDifItemState::unlocked
                   : item->Difficulty() > settings.Difficulty ? harder
                                                              : UnDifItemState::open);
  SudokuAnalytics::SendUnlockShow(settings.Difficulty);
}

void UnlockDifficultyPopupController::OnSubscribe() {
  BackBy([this] { Leave("back"); });
  _cancelButton->Clicked.Add(WhileSubscribed(), [this] { Leave("later"); });
  _playButton->Clicked.Add(WhileSubscribed(), [this] { OnPlayClick(); });
}

void UnlockDifficultyPopupController::OnPlayClick() {
  Report("try");
  const std::string from = std::string(puzzle::WindowsId::WinWindow) + "_" + ScreenId();
  // The callback holds copies of the difficulty and the origin and not the popup, so it works even
  // if the popup has gone by then.
  core::Service<puzzle::StartLevelController>().StartLevelWithAds(
      services::AdsPlacements::GameStartInterstitial, [difficulty = _settings.Difficulty, from] {
        PrepareNewLevel(puzzle::GameModeHelper::CurrentGameMode, difficulty, from);
      });
  // After this no second tap can start another level, and the back key does nothing while the
  // start is under way.
  Unsubscribe();
  _manager->OnEscape = [] {};
}

void UnlockDifficultyPopupController::Leave(const char* action) {
  Report(action);
  _manager->Back();
}

void UnlockDifficultyPopupController::Report(const char* action) const {
  SudokuAnalytics::SendUnlockAction(_settings.Difficulty, action);
}

}  // namespace menus
