#pragma once
#include <optional>

#include "liveops/events/live_ops_common_progress.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// What an earlier edition of the game knew of events. Nothing happens where there is a newer
// record.
struct LiveOpsMigration {
  LiveOpsCommonProgress Common;
  // Of the event that was there.
  std::optional<LiveOpsEventProgress> Event;
  std::optional<LiveOpsPostcardLevelsProgress> Postcards;
  std::optional<MapProgress> Map;

  // Before the controller begins.
  void MigrateToLumoLiveOps(core::IDataProvider& data,
                            ILiveOpsProgressCollection& collection) const;
};

}  // namespace liveops
