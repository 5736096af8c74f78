#pragma once
#include <map>
#include <memory>
#include <string>

#include "core/storage/data_provider.h"
#include "puzzle/session/level_provider.h"

namespace daily_challenge {

// Remembers which level a day has got, for good.
class SudokuDcLevelLocker {
 public:
  SudokuDcLevelLocker(core::IDataProvider& dataProvider, puzzle::ILevelProvider& levelProvider);

  // The level of a day; null when it has none yet, or one that the game no longer has.
  std::unique_ptr<puzzle::LevelConfig> TryGetLockedLevel(const engine::DateTime& date) const;
  // False when it is known to have had another one.
  bool MayBeLevelOf(const engine::DateTime& date, puzzle::GameMode mode,
                    puzzle::LevelDifficulty difficulty, int id) const;
  void LockLevel(const engine::DateTime& date, const puzzle::LevelConfig& level);

 private:
  struct DcLockedLevelInfo {
    puzzle::GameMode Mode{};
    puzzle::LevelDifficulty Difficulty{};
    int Id = 0;

    using Described = engine::Fields<&DcLockedLevelInfo::Mode, &DcLockedLevelInfo::Difficulty,
                                     &DcLockedLevelInfo::Id>;
  };
  using Levels = std::map<std::string, DcLockedLevelInfo>;

  core::IDataProvider& _dataProvider;
  puzzle::ILevelProvider& _levelProvider;
  Levels _lockedLevelInfo;  // by their days, "2024-03-17T00:00:00"
};

}  // namespace daily_challenge
