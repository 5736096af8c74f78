/*
 * Offers killer levels by id through TryGetLevelData alone, while both GetLevelData overloads give
 * null, so a test can run past the last level.
 */
#pragma once
// For tests: a source of levels without packages.
#include <stdexcept>

#include "puzzle/session/level_provider.h"

namespace puzzle {

// It has the levels 1 to 9.
struct NineLevels : ILevelProvider {
  std::vector<LevelDifficulty> GetAvailableDifficulties(GameMode) override { return {}; }
  std::unique_ptr<LevelConfig> TryGetLevelData(GameMode mode,
                                               const LevelProperties& properties) override {
    if (mode != GameMode::Killer) throw std::out_of_range("mode");
    // Id and Difficulty must both be set, as they are dereferenced. Id 9 still gives a level, 10
    // gives null, and another mode has thrown before that.
    if (*properties.Id > 9) return nullptr;
    auto level = std::make_unique<KillerLevelConfig>();
    level->Mode = mode;
    level->Difficulty = *properties.Difficulty;
    level->LevelId = *properties.Id;
    return level;
  }
  std::unique_ptr<LevelConfig> GetLevelData(GameMode, const LevelProperties&) override {
    return nullptr;
  }
  std::unique_ptr<LevelConfig> GetLevelData(GameMode, LevelDifficulty, GameType) override {
    return nullptr;
  }
  int GetFirstLevelId(GameMode, LevelDifficulty) override { return 1; }
};

}  // namespace puzzle
