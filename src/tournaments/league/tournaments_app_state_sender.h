#pragma once
#include "puzzle/progress/level_difficulty_resolver.h"
#include "puzzle/save/game_reader.h"
#include "puzzle/session/level_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "tournaments/league/tournaments_contracts.h"

namespace tournaments {

// Whoever has played little gets a Medium level.
class TournamentsLevelDifficultyResolver : public puzzle::StandardLevelDifficultyResolver {
 protected:
  bool HasEnoughGames(const CompletedGames& data) const override {
    constexpr int MinGamesAmount = 3;
    return GetTotalCompletedGames(data) >= MinGamesAmount;
  }
  puzzle::LevelDifficulty BasicDifficulty() const override {
    return puzzle::LevelDifficulty::Medium;
  }
};

// Between the tournaments and the game: tells them of won levels, and starts one for them. Levels
// come from the history of the games, so none is forgotten, even where the program has ended right
// behind it.
class TournamentsAppStateSender : public engine::Trackable,
                                  public ITournamentsAppStateSender,
                                  public puzzle::IGameReader {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const services::ILumoAppController& App;
    puzzle::LevelProviders& Levels;
    puzzle::CrossSceneData& CrossSceneData;
    puzzle::StartLevelController& Start;
  };
  explicit TournamentsAppStateSender(const Services& services) : _services(services) {}

  // What the module asks.
  tournaments::AuthUserInfo AuthUserInfo() const override { return {"", _services.App.Kuid()}; }
  void PlayLevelRequested() override;

  // What the history tells.
  const char* Name() const override { return "tournaments"; }
  bool HasCounted() const override { return true; }  // games before the first tournament are none
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;
  void Keep(std::int64_t place) override;

 private:
  void PrepareNewLevel();

  Services _services;
  TournamentsLevelDifficultyResolver _difficulties;
  std::vector<puzzle::GameRecord> _won;  // what is not kept yet
};

}  // namespace tournaments
