/*
 * Turns the wins of the last days into a difficulty that stands for the player's skill.
 * CountCompletedGames fills the member map from the statistics, and one of the two
 * CalculateUserLevel methods then judges the counts. The one with a key also reads and writes the
 * data provider, so that its last result outlasts a pause.
 */
#include "puzzle/progress/user_level_resolver.h"

#include <algorithm>
#include <stdexcept>

#include "core/container/project_context.h"
#include "puzzle/progress/game_profile_manager.h"

namespace puzzle {
namespace {

constexpr int LastNDays = 7;
constexpr int MinWins = 3;
constexpr double NearlyAsOften = 0.8;

// The others say nothing of the player's skill.
const std::set<LevelDifficulty> DifficultiesFilter{LevelDifficulty::Easy, LevelDifficulty::Medium,
                                                   LevelDifficulty::Hard, LevelDifficulty::Expert};

// The easiest of several.
LevelDifficulty GetMostWonDifficulty(const IStatisticsProvider::CompletedGames& data) {
  // The data must not be empty, or the end would be dereferenced; callers look at the total first.
  return std::ranges::max_element(data, {}, [](const auto& entry) { return entry.second; })->first;
}

LevelDifficulty GetMostDifficultDifficulty(const IStatisticsProvider::CompletedGames& data) {
  for (const auto difficulty : {LevelDifficulty::Expert, LevelDifficulty::Hard,
                                LevelDifficulty::Medium, LevelDifficulty::Easy}) {
    const auto entry = data.find(difficulty);
    // An entry with 0 wins is passed over, so the count returned for this difficulty is at least
    // 1.
    if (entry != data.end() && entry->second > 0) return difficulty;
  }
  throw std::logic_error("This exception cannot be thrown :-)");
}

LevelDifficulty CalculateUserLevelBase(const IStatisticsProvider::CompletedGames& data) {
  const LevelDifficulty mostWon = GetMostWonDifficulty(data);
  const LevelDifficulty hardest = GetMostDifficultDifficulty(data);
  // The divisor is the largest count, which is above 0 as soon as there is any win. With 10 Medium
  // and 8 Expert wins the ratio is 0.8 and Expert is taken; with 7 it stays Medium.
  const float ratio = static_cast<float>(data.at(hardest)) / static_cast<float>(data.at(mostWon));
  return ratio >= NearlyAsOften ? hardest : mostWon;
}

}  // namespace

UserLevelResolverBase::UserLevelResolverBase()
    : _statisticsProvider(core::ProjectContext::GetInstance<IStatisticsProvider>()) {}

const UserLevelResolverBase::CompletedGames& UserLevelResolverBase::CountCompletedGames() {
  if (_statisticsProvider)
    _statisticsProvider->GetCompletedGames(_data, LastNDays, DifficultiesFilter);
  return _data;
}

int UserLevelResolverBase::GetTotalCompletedGames(const CompletedGames& data) {
  int total = 0;
  for (const auto& [difficulty, count] : data) total += count;
  return total;
}

LevelDifficulty UserLevelResolverBase::CalculateUserLevel(const CompletedGames& data) {
  if (GetTotalCompletedGames(data) < MinWins) return LevelDifficulty::Medium;
  return CalculateUserLevelBase(data);
}

LevelDifficulty UserLevelResolverBase::CalculateUserLevel(const CompletedGames& data,
                                                          std::string_view previousKey) const {
  // This looks at the total of finished main levels, not at the last days. The default is returned
  // without being stored.
  if (core::Service<GameProfileManager>().Data().TotalFinishedMainLevels < MinWins)
    return DefaultValue();
  auto& stored = core::Service<core::IDataProvider>();
  // A single recent win is enough to be judged: one Hard win alone gives Hard.
  if (GetTotalCompletedGames(data) == 0) return stored.GetValue(previousKey, DefaultValue());
  const LevelDifficulty level = CalculateUserLevelBase(data);
  // Although the method is const, it replaces the remembered level each time there are recent
  // wins.
  stored.SetValue(previousKey, level);
  return level;
}

}  // namespace puzzle
