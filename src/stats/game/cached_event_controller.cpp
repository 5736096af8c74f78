#include "stats/game/cached_event_controller.h"

#include "stats/game/stats_events_sender.h"

namespace stats {

CachedEventController::CachedEventController(StatsManager& manager, puzzle::ISaveManager& saves,
                                             puzzle::LevelEventsProvider& levels)
    : _manager(manager), _saves(saves) {
  levels.LevelFinished.Add<&CachedEventController::CacheEvent>(this);
  levels.SecondChance.Add<&CachedEventController::OnSecondChance>(this);
}

void CachedEventController::CacheEvent(bool isWin, const puzzle::ILevelMetaInfo* meta,
                                       const puzzle::LevelConfig& config,
                                       const puzzle::LevelStatistics& statistics) {
  if (isWin) return;
  if (const auto loss = StatsEventsSender::GetEventFinish(false, meta, config, statistics))
    _saves.SaveCachedEvent(*loss);
}

void CachedEventController::SendCachedEventAndClearCache() {
  ClientEventGameFinish loss;
  if (_saves.HasCachedEvent() && _saves.LoadCachedEvent(loss)) _manager.GStatsGameFinish(loss);
  _saves.ClearCachedEvent();
}

}  // namespace stats
