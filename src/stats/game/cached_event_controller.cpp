#include "stats/game/cached_event_controller.h"

#include "stats/game/stats_events_sender.h"

namespace stats {

using Controller = CachedEventController;

Controller::CachedEventController(StatsManager& manager, puzzle::ISaveManager& saves,
                                  puzzle::LevelEventsProvider& levels)
    : _manager(manager), _saves(saves) {
  levels.LevelFinished.Add<&Controller::CacheEvent>(this);
  levels.SecondChance.Add<&Controller::OnSecondChance>(this);
}

void Controller::CacheEvent(bool isWin, const puzzle::ILevelMetaInfo* meta,
                            const puzzle::LevelConfig& config,
                            const puzzle::LevelStatistics& statistics) {
  if (isWin) return;
  if (const auto loss = StatsEventsSender::GetEventFinish(false, meta, config, statistics))
    _saves.SaveCachedEvent(*loss);
}

void Controller::SendCachedEventAndClearCache() {
  ClientEventGameFinish loss;
  if (_saves.HasCachedEvent() && _saves.LoadCachedEvent(loss)) _manager.GStatsGameFinish(loss);
  _saves.ClearCachedEvent();
}

}  // namespace stats
