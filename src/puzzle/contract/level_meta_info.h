#pragma once
#include <vector>

#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// What kind of level is played. Modules add their own kinds with what they need to know of it.
struct ILevelMetaInfo {
  virtual ~ILevelMetaInfo() = default;
  virtual puzzle::GameType GameType() const = 0;
};

// An ordinary level.
struct DefaultLevelMetaInfo : ILevelMetaInfo {
  puzzle::GameType GameType() const override { return puzzle::GameType::Default; }
};

// No kind at all counts as an ordinary level.
inline GameType ToGameType(const ILevelMetaInfo* meta) {
  return meta ? meta->GameType() : GameType::Default;
}

// Announced to everybody when a level was won.
struct LevelResolvedData {
  int Score = 0;
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  puzzle::GameType GameType = puzzle::GameType::Default;
};

// The rules that this game is about.
struct GameModeHelper {
  static constexpr GameMode CurrentGameMode = GameMode::Killer;
  // Other rules that are offered beside them: none so far.
  static const std::vector<GameMode>& AdditionalGameModes() {
    static const std::vector<GameMode> modes;
    return modes;
  }
};

}  // namespace puzzle
