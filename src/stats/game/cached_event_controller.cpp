/*
 * At construction, hands a loss left in the old cache to the statistics and clears the cache even
 * if loading fails, so the next start does not find it again.
 */
#include "stats/game/cached_event_controller.h"

#include "stats/contract/client_event_game_finish.h"

namespace stats {

CachedEventController::CachedEventController(StatsManager& manager, puzzle::ISaveManager& saves,
                                             puzzle::GameHistory& history)
    : _history(history) {
  if (!saves.HasCachedEvent()) return;
  if (ClientEventGameFinish loss; saves.LoadCachedEvent(loss)) manager.GStatsGameFinish(loss);
  saves.ClearCachedEvent();
}

}  // namespace stats
