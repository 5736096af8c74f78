#include "puzzle/session/level_locker.h"

#include "engine/base/log.h"

namespace puzzle {

LevelLocker::LevelLocker(core::IDataProvider& dataProvider, ILevelProvider& levelProvider,
                         std::string saveKey)
    : _dataProvider(dataProvider), _levelProvider(levelProvider), _saveKey(std::move(saveKey)) {
  dataProvider.Read(_saveKey, _levels);
}

std::unique_ptr<LevelConfig> LevelLocker::TryGetLockedLevel(const std::string& key) const {
  const auto found = _levels.find(key);
  if (found == _levels.end()) return nullptr;
  const LockedLevelInfo& level = found->second;
  std::unique_ptr<LevelConfig> config;
  engine::Guard("finding a level again", [&] {
    config = _levelProvider.TryGetLevelData(level.Mode,
                                            {.Id = level.Id, .Difficulty = level.Difficulty});
  });
  return config;
}

void LevelLocker::LockLevel(const std::string& key, const LevelConfig& level) {
  _levels[key] = {level.Mode, level.Difficulty, level.LevelId};
  _dataProvider.SetValue(_saveKey, _levels);
}

}  // namespace puzzle
