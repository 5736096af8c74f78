#pragma once
#include "stats/record/client_events.h"
#include "stats/record/stats_data.h"

namespace stats {

// Counts games in all the records that they belong to.
struct StatsRecords {
  static void CountStart(StatsData& data, const ClientEventGameStart& game);
  static void CountFinish(StatsData& data, const ClientEventGameFinish& game,
                          bool countsForStreaks);
};

}  // namespace stats
