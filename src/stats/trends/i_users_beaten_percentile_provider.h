#pragma once
#include "puzzle/contract/puzzle_types.h"

namespace stats {

// Estimates where a play time stands among those of all players.
class IUsersBeatenPercentileProvider {
 public:
  virtual ~IUsersBeatenPercentileProvider() = default;
  // How many percent are at least as fast; 100 where nothing is known.
  virtual int GetPercentile(puzzle::LevelDifficulty, int /*seconds*/) const { return 100; }
};

}  // namespace stats
