#pragma once
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/session/level_locker.h"
#include "puzzle/session/start_level_controller.h"
#include "todays_goals/goals/i_game.h"

namespace todays_goals {

// Between the goals and the game: finds the puzzle of a secret level and starts it, and reports how
// it goes.
class TodaysGoalsAppStateSender : public IGame {
 public:
  struct Services {
    core::IDataProvider& Data;
    puzzle::ISaveManager& Saves;
    puzzle::LevelProviders& Levels;
    puzzle::CrossSceneData& CrossSceneData;
    puzzle::StartLevelController& Start;
    const puzzle::GameProfileManager& Games;
    // The open levels of the present event; below 0 where there is none.
    std::function<int()> CountOfEventLevels;
  };
  explicit TodaysGoalsAppStateSender(const Services& services);

  // What the module asks.
  int LevelsComplete() const override { return _services.Games.Data().TotalFinishedLevels; }
  void RequestLevelStart(const std::string& levelId, const std::string& packId) override;
  void RequestLevelStartError(TodaysGoalsPopupData popup) override;
  bool IsGoalAvailable(const std::string& id, int value) const override;
  std::vector<std::string> GetClientGoalsForDebugMenu() const override;

  // What the game reports.
  void OnLevelStarted(const std::string& difficulty) override {
    LevelStarted.Raise(_levelId, difficulty);
  }
  void OnLevelProgressChanged(float progress) override {
    LevelProgressChanged.Raise(_levelId, progress);
  }
  void OnLevelCompleted(int seconds, const std::string& difficulty) override {
    LevelCompleted.Raise(_levelId, seconds, difficulty);
  }

 private:
  // What is saved of a level, or a new one; without a level when there is none.
  puzzle::LevelProgress LevelOf(const std::string& key);

  Services _services;
  puzzle::SequentialLevelProvider _levels;
  puzzle::LevelLocker _locker;
  std::string _levelId;  // of the one that was asked for last
};

}  // namespace todays_goals
