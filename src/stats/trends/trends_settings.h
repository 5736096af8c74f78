#pragma once
#include <map>
#include <vector>

#include "engine/base/fields.h"
#include "stats/contract/trends.h"
#include "stats/trends/i_users_beaten_percentile_provider.h"

namespace stats {

// How a trend looks at the levels of a game type.
struct GameTypeConfig {
  puzzle::GameType GameType = puzzle::GameType::Default;
  bool UseGameModeSeparately = false;  // levels of different modes are not compared
  bool UseDifficultySeparately = false;
  std::vector<puzzle::GameMode> ExcludedGameModes;

  using Described =
      engine::Fields<&GameTypeConfig::GameType, &GameTypeConfig::UseGameModeSeparately,
                     &GameTypeConfig::UseDifficultySeparately, &GameTypeConfig::ExcludedGameModes>;
};

// Counts worth a word: those listed, and all multiples of the others.
struct Milestones {
  std::vector<int> WinsCount;
  std::vector<int> WinsMultipleBy;

  bool Contains(int count) const;

  using Described = engine::Fields<&Milestones::WinsCount, &Milestones::WinsMultipleBy>;
};

// What designers decide about trends, "settings/trends.json".
struct TrendsSettings : IUsersBeatenPercentileProvider {
  std::map<TrendType, std::vector<GameTypeConfig>> TrendProviderConfigs;
  Milestones WinGames;
  Milestones DaysStreak;
  // So many percent of the players need no more than so many seconds. This is an estimate: the
  // middle player takes 3 seconds for each open cell, and 3 for each point of effort, both those of
  // the middle level in content/levels/README.md; other players' times spread around that by a
  // logarithmic normal distribution with a sigma of 0.45. Fast and Giant, of which there are no
  // levels yet, count as half an easy level and as two hard ones. The slower half of the players is
  // not told so: the lists end in the middle.
  std::map<puzzle::LevelDifficulty, std::map<int, int>> UsersBeaten;

  static TrendsSettings Load();
  int GetPercentile(puzzle::LevelDifficulty difficulty, int seconds) const override;
  // The seconds that so many percent need; -1 where the list does not tell.
  int GetValueByPercentile(puzzle::LevelDifficulty difficulty, int percentile) const;
  void AddPercentile(puzzle::LevelDifficulty difficulty, int seconds, int percentile) {
    UsersBeaten[difficulty][percentile] = seconds;
  }

  using Described = engine::Fields<&TrendsSettings::TrendProviderConfigs, &TrendsSettings::WinGames,
                                   &TrendsSettings::DaysStreak, &TrendsSettings::UsersBeaten>;
};

}  // namespace stats
