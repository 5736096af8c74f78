#pragma once
#include "liveops/events/live_ops_sync.h"
#include "migration/ios/db_data_provider_old_ios.h"

namespace migration {

// The events of the earlier iOS edition, which called them seasons. The first one was for new
// players.
struct OldSeasons {
  std::vector<SeasonalAwardDTO> Awards;
  SettingsDTO Settings;  // how far the player is with the present one

  // What this game knows of events after that. It also settles the awards of the first event: the
  // best one may still be owed, and all of them go when it is not over.
  liveops::LiveOpsMigration ToEvents(const engine::DateTime& installed);

 private:
  std::optional<liveops::LiveOpsEventState> EndFirst(liveops::LiveOpsEventState byAwards);
};

}  // namespace migration
