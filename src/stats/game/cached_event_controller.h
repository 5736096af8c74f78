#pragma once
#include "puzzle/save/i_save_manager.h"
#include "puzzle/session/level_events_provider.h"
#include "stats/game/i_cached_event_controller.h"
#include "stats/record/stats_manager.h"

namespace stats {

// A loss is on the disk until the player has really given the level up: then it is counted, on the
// day on which it happened.
class CachedEventController : public engine::Trackable, public ICachedEventController {
 public:
  CachedEventController(StatsManager& manager, puzzle::ISaveManager& saves,
                        puzzle::LevelEventsProvider& levels);

  bool HasEventCached() const override { return _saves.HasCachedEvent(); }
  void SendCachedEventAndClearCache() override;

 private:
  void CacheEvent(bool isWin, const puzzle::ILevelMetaInfo* meta, const puzzle::LevelConfig& config,
                  const puzzle::LevelStatistics& statistics);
  void OnSecondChance(const puzzle::ILevelMetaInfo*) { _saves.ClearCachedEvent(); }

  StatsManager& _manager;
  puzzle::ISaveManager& _saves;
};

}  // namespace stats
