#pragma once
#include "puzzle/contract/puzzle_types.h"

namespace app {

// Counts the levels that a player has won, ever.
class IGameProfileManager {
 public:
  virtual ~IGameProfileManager() = default;
  virtual int TotalFinishedLevels() const = 0;      // of every kind
  virtual int TotalFinishedMainLevels() const = 0;  // ordinary ones
  virtual void CountFinishedLevel(puzzle::GameType) {}
};

}  // namespace app
