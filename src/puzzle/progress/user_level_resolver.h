#pragma once
#include <string_view>

#include "puzzle/save/i_statistics_provider.h"

namespace puzzle {

// Estimates how good the player is, as a difficulty, from the levels won during the last days.
class UserLevelResolverBase {
 protected:
  using CompletedGames = IStatisticsProvider::CompletedGames;
  UserLevelResolverBase();  // finds the statistics in the container

  // The wins of the last days. While there is no database they stay as they were.
  const CompletedGames& CountCompletedGames();

  // The difficulty that was won most; or the hardest one, when that was won nearly as often. Below
  // three wins Medium.
  static LevelDifficulty CalculateUserLevel(const CompletedGames& data);
  // The same from the first win on, remembered under a key: after days without a game the player is
  // as good as before. New players have the default.
  LevelDifficulty CalculateUserLevel(const CompletedGames& data,
                                     std::string_view previousKey) const;
  virtual LevelDifficulty DefaultValue() const { return LevelDifficulty::Medium; }
  static int GetTotalCompletedGames(const CompletedGames& data);

 private:
  IStatisticsProvider* _statisticsProvider;
  CompletedGames _data;
};

}  // namespace puzzle
