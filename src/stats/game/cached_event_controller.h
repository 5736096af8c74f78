#pragma once
#include "puzzle/save/game_history.h"
#include "stats/game/i_cached_event_controller.h"
#include "stats/record/stats_manager.h"

namespace stats {

// A loss waits in the history until the player has really given the level up: then it is counted,
// on the day on which it happened.
class CachedEventController : public ICachedEventController {
 public:
  // An earlier edition kept it in a file.
  CachedEventController(StatsManager& manager, puzzle::ISaveManager& saves,
                        puzzle::GameHistory& history);

  bool HasEventCached() const override { return _history.HasOpenLoss(); }
  void SendCachedEventAndClearCache() override { _history.GiveUp(); }

 private:
  puzzle::GameHistory& _history;
};

}  // namespace stats
