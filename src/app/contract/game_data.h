#pragma once
#include <string>

#include "puzzle/contract/level_meta_info.h"

namespace app {

// Tells the next start that the game ended inside a level, and in which one.
struct GameData {
  static constexpr const char* Key = "load_game_scene";

  bool LoadGameScene = false;  // there is a level to go back to
  puzzle::GameMode Mode = puzzle::GameModeHelper::CurrentGameMode;
  bool IsDcLevel = false;
  std::string DcDate = {};  // the day's level: its date as ticks
  bool IsMathPuzzle = false;

  using Described = engine::Fields<&GameData::LoadGameScene, &GameData::Mode, &GameData::IsDcLevel,
                                   &GameData::DcDate, &GameData::IsMathPuzzle>;
};

}  // namespace app
