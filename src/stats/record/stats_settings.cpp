/*
 * Loads the settings of the statistics, adds a table of the players' times for all difficulties
 * together, and finds the default difficulty.
 */
#include "stats/record/stats_settings.h"

#include <algorithm>

#include "engine/scene/settings.h"

namespace stats {

StatsSettings StatsSettings::Load() {
  auto settings =
      engine::LoadSettings<StatsSettings>("settings/stats.json").value_or(StatsSettings());
  // A player of all difficulties is compared with their middle.
  constexpr int AllDifficulties = -1;
  std::map<int, int> all;
  for (const auto& [difficulty, table] : settings.UsersBeat)
    for (const auto& [percent, seconds] : table) all[percent] += seconds;
  // Without tables the map is empty, so nothing is divided by zero. Example: 100 and 200 seconds
  // at the same percent give 150.
  for (auto& [percent, seconds] : all) seconds /= static_cast<int>(settings.UsersBeat.size());
  settings.UsersBeat[AllDifficulties] = std::move(all);
  return settings;
}

const StatsParameterDifficultFilter* StatsSettings::GetDefaultDifficulty() const {
  if (AvailableDifficulties.empty()) return nullptr;
  const auto found = std::ranges::find(AvailableDifficulties, DefaultDifficulty,
                                       &StatsParameterDifficultFilter::Key);
  // Points into AvailableDifficulties, so it holds only until that vector changes.
  return found == AvailableDifficulties.end() ? &AvailableDifficulties.front() : &*found;
}

}  // namespace stats
