#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// How the last level ended, as an earlier edition kept it until the next one began.
struct LastGameResult {
  static constexpr const char* Key = "trends_last_game_result";

  puzzle::GameType GameType = puzzle::GameType::Default;
  puzzle::GameMode GameMode = puzzle::GameMode::Classic;
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  bool IsWin = false;

  using Described = engine::Fields<&LastGameResult::GameType, &LastGameResult::GameMode,
                                   &LastGameResult::Difficulty, &LastGameResult::IsWin>;
};

}  // namespace puzzle
