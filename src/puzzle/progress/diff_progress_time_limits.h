#pragma once
#include <map>
#include <optional>
#include <vector>

#include "puzzle/contract/puzzle_types.h"
#include "puzzle/progress/installed_packages.h"

namespace puzzle {

// How many minutes a level may take for its star.
class DiffProgressTimeLimitManager {
 public:
  // Begins to install the packages with the limits of each level.
  DiffProgressTimeLimitManager();

  // The difficulty's own limit where the level has none. Ids beyond the list begin it anew.
  int GetTime(int levelId, LevelDifficulty difficulty);
  static int GetDefaultTime(LevelDifficulty difficulty);

 private:
  const std::vector<int>& ListOf(LevelDifficulty difficulty);

  InstalledPackages _packages;
  std::map<LevelDifficulty, std::vector<int>> _cache;
};

}  // namespace puzzle
