#pragma once
#include "puzzle/progress/user_profile_manager.h"
#include "puzzle/save/game_reader.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "todays_goals/goals/todays_goals_levels_provider.h"

namespace todays_goals {

// Tells the goals what happens in the game. Won levels of all kinds come from the history of the
// games: so none is forgotten, even where the program has ended right behind it.
class GameEvents : public engine::Trackable, public puzzle::IGameReader {
 public:
  GameEvents(IGame& game, TodaysGoalsLevelsProvider& levels, puzzle::UserProfileManager& player);

  const char* Name() const override { return "todays_goals"; }
  bool HasCounted() const override { return true; }  // games before the first goals are none
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;

 private:
  void Tell(TodaysGoalsEvents event, int count);

  IGame& _game;
  TodaysGoalsLevelsProvider& _levels;
};

}  // namespace todays_goals
