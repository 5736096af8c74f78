#pragma once
#include "puzzle/session/level_locker.h"

namespace daily_challenge {

// Remembers which level a day has got, for good.
class SudokuDcLevelLocker : puzzle::LevelLocker {
 public:
  SudokuDcLevelLocker(core::IDataProvider& dataProvider, puzzle::ILevelProvider& levelProvider);

  // The level of a day; null when it has none yet, or one that the game no longer has.
  std::unique_ptr<puzzle::LevelConfig> TryGetLockedLevel(const engine::DateTime& date) const;
  // False when it is known to have had another one.
  bool MayBeLevelOf(const engine::DateTime& date, puzzle::GameMode mode,
                    puzzle::LevelDifficulty difficulty, int id) const;
  void LockLevel(const engine::DateTime& date, const puzzle::LevelConfig& level);

  // Levels that the days had in an earlier edition, for who is made from now on. Days that have one
  // keep it.
  using DcLockedLevelInfo = LockedLevelInfo;
  static void SetMigrated(core::IDataProvider& dataProvider,
                          const std::map<engine::DateTime, DcLockedLevelInfo>& levels);
};

}  // namespace daily_challenge
