/*
 * Searches the collections of a mode, difficulty by difficulty, and reads all of them from
 * settings files when the provider is built. A search goes in the stored order and ends at the
 * first collection that yields a level. Collections are told their difficulty before they are
 * asked for a level of it.
 */
#include "puzzle/session/level_storage.h"

#include <stdexcept>

#include "engine/scene/settings.h"

namespace puzzle {

template <class Collection>
std::vector<LevelDifficulty> BoardStorage<Collection>::GetAvailableDifficulties() const {
  std::vector<LevelDifficulty> difficulties;
  for (const auto& [difficulty, collections] : _boards) difficulties.push_back(difficulty);
  return difficulties;
}

template <class Collection>
std::unique_ptr<LevelConfig> BoardStorage<Collection>::TryGetLevel(
    const LevelProperties& properties) {
  // Jigsaw collections keep levels of certain factors only.
  constexpr bool isJigsaw = std::is_same_v<Collection, BoardCollectionJigsaw>;
  // Without a difficulty in the request all of them are searched, in the stored order.
  for (auto& [difficulty, collections] : _boards) {
    if (properties.Difficulty && *properties.Difficulty != difficulty) continue;
    for (Collection& collection : collections) {
      // Decided at compile time, so the other collection types need no HoldsFactor.
      if constexpr (isJigsaw)
        if (properties.DifficultyFactor && !collection.HoldsFactor(*properties.DifficultyFactor))
          continue;
      if (properties.Difficulty) collection.SetDifficulty(difficulty);
      if (auto level = collection.TryGetLevel(properties)) return level;
    }
  }
  return nullptr;
}

template <class Collection>
std::unique_ptr<LevelConfig> BoardStorage<Collection>::TryGetLevelFilteredOrAny(
    LevelDifficulty difficulty, const std::vector<int>& exclude, bool& anyGot) {
  anyGot = false;
  auto* collections = _boards.Find(difficulty);
  if (!collections) return nullptr;
  for (Collection& collection : *collections) {
    collection.SetDifficulty(difficulty);
    if (auto level = collection.TryGetLevelFilteredOrAny(exclude, anyGot)) return level;
  }
  // A collection may have set the flag and still returned null; without a level it must be false.
  anyGot = false;
  return nullptr;
}

template <class Collection>
int BoardStorage<Collection>::GetFirstLevelId(LevelDifficulty difficulty) const {
  const auto* collections = _boards.Find(difficulty);
  // Only the first collection counts here, whatever ids the later ones start with.
  return collections && !collections->empty() ? collections->front().GetStartIndex() : -1;
}

// The member templates are defined in this source file, so each collection type in use must be
// instantiated here, or linking fails.
template class BoardStorage<BoardCollectionClassic>;
template class BoardStorage<BoardCollectionKiller>;
template class BoardStorage<BoardCollectionJigsaw>;
template class BoardStorage<BoardCollectionMoreLess>;
template class BoardStorage<BoardCollectionKakuro>;
template class BoardStorage<BoardCollectionEvenOdd>;

BoardStorageProvider::BoardStorageProvider() {
  const auto load = []<class Levels>(Levels& levels, const char* file) {
    // Throwing leaves the constructor, so no provider exists with only some of its lists loaded.
    if (!engine::LoadSettings(file, &levels, engine::TypeOf<Levels>()))
      throw std::runtime_error(std::string("the game's own list of levels can't be read: ") + file);
  };
  load(_boardKillerStorage, "settings/killer_levels.json");
  load(_boardKillerDcStorage, "settings/killer_daily_levels.json");
  load(_boardKillerSecretStorage, "settings/killer_secret_levels.json");
  // One file fills the storages of all five other modes.
  load(_others, "settings/other_levels.json");
}

}  // namespace puzzle
