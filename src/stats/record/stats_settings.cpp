#include "stats/record/stats_settings.h"

#include "engine/scene/settings.h"

namespace stats {

StatsSettings StatsSettings::Load() {
  auto settings =
      engine::LoadSettings<StatsSettings>("settings/stats.json").value_or(StatsSettings());
  // A player of all difficulties is compared with their middle.
  constexpr int AllDifficulties = -1;
  const auto byDifficulty = settings.UsersBeat;
  for (const auto& [difficulty, table] : byDifficulty)
    for (const auto& [percent, seconds] : table)
      settings.UsersBeat[AllDifficulties][percent] +=
          seconds / static_cast<int>(byDifficulty.size());
  return settings;
}

}  // namespace stats
