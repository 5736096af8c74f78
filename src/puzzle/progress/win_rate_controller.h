#pragma once
#include "puzzle/progress/installed_packages.h"
#include "puzzle/progress/win_rate_storage.h"

namespace puzzle {

// Tells how many players win a level.
class WinRateController {
 public:
  // Begins to install the packages; until they are there, and for levels that they leave out, the
  // mean of the difficulty is told.
  explicit WinRateController(WinRateStorageReduced storage);

  float GetWinRate(GameMode gameMode, GameType gameType, LevelDifficulty difficulty,
                   int levelId) const;  // in percent

 private:
  float GetWinRateFromJson(const std::string& fileName, int levelId, GameType gameType) const;

  WinRateStorageReduced _storage;
  InstalledPackages _packages;
};

}  // namespace puzzle
