/*
 * Answers from the settings in JSON which counts deserve a word and how a time ranks among those
 * of other players, with fixed fallbacks where nothing is listed.
 */
#include "stats/trends/trends_settings.h"

#include <algorithm>

#include "engine/scene/settings.h"

namespace stats {

bool Milestones::Contains(int count) const {
  return count > 0 && (std::ranges::find(WinsCount, count) != WinsCount.end() ||
                       std::ranges::any_of(WinsMultipleBy, [&](int step) {
                         // A step of zero must stop here, as the remainder by zero is undefined.
                         return step > 0 && count % step == 0;
                       }));
}

TrendsSettings TrendsSettings::Load() {
  return engine::LoadSettings<TrendsSettings>("settings/trends.json").value_or(TrendsSettings());
}

int TrendsSettings::GetPercentile(puzzle::LevelDifficulty difficulty, int seconds) const {
  // The map runs from low percentiles up, so the first time that suffices wins.
  if (const auto table = UsersBeaten.find(difficulty); table != UsersBeaten.end())
    for (const auto& [percentile, time] : table->second)
      if (seconds <= time) return percentile;
  return 100;
}

int TrendsSettings::GetValueByPercentile(puzzle::LevelDifficulty difficulty, int percentile) const {
  const auto table = UsersBeaten.find(difficulty);
  if (table == UsersBeaten.end()) return -1;
  const auto found = table->second.find(percentile);
  return found == table->second.end() ? -1 : found->second;
}

}  // namespace stats
