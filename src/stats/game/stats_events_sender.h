/*
 * Lets the statistics follow the game's history as one of its readers. The place reached is kept
 * by the manager, not here, so counts and place are forgotten or kept on the same side. The
 * manager is held by reference and has to outlive this object.
 */
#pragma once
#include "awards/contract/awards_adapters.h"
#include "puzzle/save/game_reader.h"
#include "stats/record/stats_manager.h"

namespace stats {

// Tells the statistics what happens in the game.
class StatsEventsSender : public engine::Trackable, public puzzle::IGameReader {
 public:
  StatsEventsSender(StatsManager& manager, awards::IAwardsAdapterEvents& events);

  const char* Name() const override { return "statistics"; }
  bool HasCounted() const override { return _manager.HasCounted(); }
  std::optional<std::int64_t> Place() const override { return _manager.HistoryPlace(); }
  // Passes the batch on as one call to the manager; isNow is widened there for a single open loss.
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;
  void Keep(std::int64_t place) override { _manager.Keep(place); }
  bool BeginAnew() override {
    _manager.ForgetGames();
    return true;
  }

  // Nothing for levels that are not counted.
  static std::optional<ClientEventGameFinish> GetEventFinish(const puzzle::GameRecord& game);

 private:
  void Tell(const puzzle::GameRecord& game);
  void OnLiveopsAwardChanged(const awards::AwardEvent& award);

  StatsManager& _manager;
};

}  // namespace stats
