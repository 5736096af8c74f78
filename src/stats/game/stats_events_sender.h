#pragma once
#include "awards/contract/awards_adapters.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "puzzle/session/level_events_provider.h"
#include "stats/record/stats_manager.h"

namespace stats {

// Tells the statistics what happens in the game. A lost game comes later, see
// CachedEventController.
class StatsEventsSender : public engine::Trackable {
 public:
  StatsEventsSender(StatsManager& manager, puzzle::LevelEventsProvider& levels,
                    daily_challenge::ISudokuDcController& days,
                    awards::IAwardsAdapterEvents& events);

  // Nothing for levels that are not counted.
  static std::optional<ClientEventGameFinish> GetEventFinish(
      bool isWin, const puzzle::ILevelMetaInfo* meta, const puzzle::LevelConfig& config,
      const puzzle::LevelStatistics& statistics);

 private:
  void OnStatsGameStart(const puzzle::ILevelMetaInfo* meta, const puzzle::LevelConfig& config);
  void OnStatsGameFinish(bool isWin, const puzzle::ILevelMetaInfo* meta,
                         const puzzle::LevelConfig& config,
                         const puzzle::LevelStatistics& statistics);
  void OnDcCupEarned(const engine::DateTime& month);
  void OnLiveopsAwardChanged(const awards::AwardEvent& award);

  StatsManager& _manager;
};

}  // namespace stats
