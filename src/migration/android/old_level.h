#pragma once
#include <memory>

#include "migration/android/db_data_provider_old_android.h"
#include "puzzle/model/level_data.h"

namespace migration {

// A game in progress of the earlier Android edition, as this one plays it.
struct OldLevel {
  std::unique_ptr<puzzle::LevelConfig> Config;
  std::unique_ptr<puzzle::LevelData> Data;

  // Nothing when it can't be played: the board makes no sense, or it was not begun and has no
  // cages. The one that was played last with notes goes on with notes.
  static std::optional<OldLevel> Of(const SudokuGameDTO& game, int noteModeGameId);
};

}  // namespace migration
