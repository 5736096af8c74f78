#pragma once
#include <optional>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace menus {

struct StatisticsWindowSettings {
  puzzle::GameType GameType = puzzle::GameType::Default;  // DailyChallenge: the days' page
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  std::optional<puzzle::LevelDifficulty> SelectedDifficulty = {};  // else the first page
  bool IsTabBar = false;                 // it is one of the main screens, and has their tab bar
  float InitialVerticalScrollValue = 1;  // the top
  std::string From = {};
};

// Opens the game's own page of statistics in place of the present window. Not bound while there is
// none.
class IStatisticsWindow {
 public:
  virtual ~IStatisticsWindow() = default;
  virtual void Open(const StatisticsWindowSettings& settings) = 0;
};

}  // namespace menus
