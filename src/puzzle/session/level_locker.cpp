/*
 * Maps a key to a level's mode, difficulty and id; every lock writes the whole map to the store,
 * and a lookup asks the level provider for the level itself.
 */
#include "puzzle/session/level_locker.h"

namespace puzzle {

LevelLocker::LevelLocker(core::IDataProvider& dataProvider, ILevelProvider& levelProvider,
                         std::string saveKey)
    : _dataProvider(dataProvider), _levelProvider(levelProvider), _saveKey(std::move(saveKey)) {
  dataProvider.Read(_saveKey, _levels);
}

std::unique_ptr<LevelConfig> LevelLocker::TryGetLockedLevel(const std::string& key) const {
  const auto found = _levels.find(key);
  if (found == _levels.end()) return nullptr;
  const auto& [mode, difficulty, id] = found->second;
  return _levelProvider.FindAgain(mode, difficulty, id);
}

void LevelLocker::LockLevel(const std::string& key, const LevelConfig& level) {
  // A key locked again loses its earlier level.
  _levels[key] = {level.Mode, level.Difficulty, level.LevelId};
  _dataProvider.SetValue(_saveKey, _levels);
}

}  // namespace puzzle
