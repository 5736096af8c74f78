#pragma once
#include <map>
#include <memory>
#include <string>

#include "core/storage/data_provider.h"
#include "puzzle/session/level_provider.h"

namespace puzzle {

// Remembers which levels of a source were given away, for good, each by a key.
class LevelLocker {
 public:
  struct LockedLevelInfo {
    GameMode Mode{};
    LevelDifficulty Difficulty{};
    int Id = 0;

    using Described =
        engine::Fields<&LockedLevelInfo::Mode, &LockedLevelInfo::Difficulty, &LockedLevelInfo::Id>;
  };

  // They are stored under the save key.
  LevelLocker(core::IDataProvider& dataProvider, ILevelProvider& levelProvider,
              std::string saveKey);

  // Null when the key has none yet, or one that the game no longer has.
  std::unique_ptr<LevelConfig> TryGetLockedLevel(const std::string& key) const;
  void LockLevel(const std::string& key, const LevelConfig& level);

 protected:
  std::map<std::string, LockedLevelInfo> _levels;

 private:
  core::IDataProvider& _dataProvider;
  ILevelProvider& _levelProvider;
  const std::string _saveKey;
};

}  // namespace puzzle
