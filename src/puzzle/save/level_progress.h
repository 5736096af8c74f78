#pragma once
#include <memory>
#include <string>

#include "puzzle/model/level_data.h"

namespace puzzle {

// A saved level as it is loaded.
struct LevelProgress {
  GameMode Mode = GameMode::Classic;
  LevelDifficulty Difficulty = LevelDifficulty::Easy;
  int Id = 0;
  std::unique_ptr<LevelData> Data;  // nothing for a day's level that was never played
  std::unique_ptr<LevelConfig> Level;
  std::string Version;  // of the game that saved it first

  static constexpr std::string_view StoredName = "Sudoku.Game.Data.LevelProgress";
  using Described =
      engine::Fields<&LevelProgress::Mode, &LevelProgress::Difficulty, &LevelProgress::Id,
                     &LevelProgress::Data, &LevelProgress::Level, &LevelProgress::Version>;
};

}  // namespace puzzle
