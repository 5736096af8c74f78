#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// How the last level ended, kept until the next one begins: a second chance may still take a loss
// back.
struct LastGameResult {
  static constexpr const char* Key = "trends_last_game_result";

  puzzle::GameType GameType = puzzle::GameType::Default;
  puzzle::GameMode GameMode = puzzle::GameMode::Classic;
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  bool IsWin = false;

  // The player has lost a level, or left it for another one.
  static void SetLose(core::IDataProvider& dataProvider, puzzle::GameType type,
                      puzzle::GameMode mode, LevelDifficulty difficulty) {
    dataProvider.SetValue(Key, LastGameResult{type, mode, difficulty, false});
  }

  using Described = engine::Fields<&LastGameResult::GameType, &LastGameResult::GameMode,
                                   &LastGameResult::Difficulty, &LastGameResult::IsWin>;
};

}  // namespace puzzle
