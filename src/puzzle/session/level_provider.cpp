/*
 * Finds levels in the storage of their mode, deals random ones around the ids that the save
 * manager excludes, and walks through a difficulty in order of ids. Every lookup by mode goes
 * through StorageOf, which throws for a mode without a storage. The random deal only reads and
 * resets the excluded ids; adding the dealt one is up to the caller.
 */
#include "puzzle/session/level_provider.h"

#include <stdexcept>

#include "engine/base/log.h"

namespace puzzle {

std::unique_ptr<LevelConfig> ILevelProvider::FindAgain(GameMode mode, LevelDifficulty difficulty,
                                                       int id) {
  // Declared outside the guarded call, so it is still null when the lookup throws, as it does for
  // a mode without a storage.
  std::unique_ptr<LevelConfig> level;
  engine::Guard("finding a level again",
                [&] { level = TryGetLevelData(mode, {.Id = id, .Difficulty = difficulty}); });
  return level;
}

ILevelStorage& Provider::StorageOf(GameMode mode) {
  const auto found = _levelStorageDict.find(mode);
  if (found != _levelStorageDict.end()) return *found->second;
  throw std::out_of_range("Game mode not found (gameMode: " + engine::EnumName(mode) + ")");
}

std::vector<LevelDifficulty> Provider::GetAvailableDifficulties(GameMode mode) {
  return StorageOf(mode).GetAvailableDifficulties();
}

std::unique_ptr<LevelConfig> Provider::TryGetLevelData(GameMode mode,
                                                       const LevelProperties& properties) {
  return StorageOf(mode).TryGetLevel(properties);
}

std::unique_ptr<LevelConfig> Provider::GetLevelData(GameMode mode,
                                                    const LevelProperties& properties) {
  auto level = TryGetLevelData(mode, properties);
  if (!level) throw std::invalid_argument("Level not found.");
  return level;
}

std::unique_ptr<LevelConfig> Provider::GetLevelData(GameMode mode, LevelDifficulty difficulty,
                                                    GameType gameType) {
  ILevelStorage& storage = StorageOf(mode);
  bool anyGot = false;
  auto level = storage.TryGetLevelFilteredOrAny(
      difficulty, _saveManager.GetExcludedLevels(mode, difficulty, gameType), anyGot);
  if (!level)
    throw std::invalid_argument("Level with difficulty \"" + engine::EnumName(difficulty) +
                                "\" not found. (type)");
  // A full disk must not keep the player from it.
  if (anyGot)
    engine::Guard("dealing anew",
                  [&] { _saveManager.ResetExcludedLevels(mode, difficulty, gameType); });
  return level;
}

int Provider::GetFirstLevelId(GameMode mode, LevelDifficulty difficulty) {
  return StorageOf(mode).GetFirstLevelId(difficulty);
}

std::unique_ptr<LevelConfig> SequentialLevelProvider::GetNextLevel(GameMode mode,
                                                                   LevelDifficulty difficulty) {
  // Read at the first call, not in the constructor; from then on the copy in memory counts.
  if (!_lastLevelsUsed) _lastLevelsUsed = _dataProvider.GetValue<Counters>(_saveKey, {});
  auto& counters = (*_lastLevelsUsed)[mode];
  const int first = _defaultProvider.GetFirstLevelId(mode, difficulty);
  const auto counter = counters.find(difficulty);

  // Beyond the last level the walk begins anew, once.
  for (const int id : {counter == counters.end() ? first : counter->second, first}) {
    // With levels 5 to 7 and a counter of 8, id 8 gives null, then 5 is dealt and the counter
    // becomes 6.
    auto level = _defaultProvider.TryGetLevelData(mode, {.Id = id, .Difficulty = difficulty});
    if (!level) continue;
    counters[difficulty] = id + 1;
    _dataProvider.SetValue(_saveKey, *_lastLevelsUsed);
    return level;
  }
  // No counter was changed or stored on this path.
  return nullptr;
}

}  // namespace puzzle
