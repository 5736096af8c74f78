#pragma once
#include <functional>
#include <memory>
#include <string>

#include "menus/contract/win_screen.h"
#include "puzzle/model/level_data.h"

namespace game_screen {

class IGameWindow;

// A lost level, and what it takes to go on with it.
struct GameOverSettings {
  std::shared_ptr<const puzzle::ILevelMetaInfo> LevelMetaInfo;
  std::function<void()> OnSecondChance;         // the loss is taken back
  std::function<void()> OnRewardedPopupClosed;  // then the player has the board before him again
};

// What the game window is opened with.
struct GameWindowSettings {
  std::shared_ptr<const puzzle::ILevelMetaInfo> LevelMetaInfo;
  std::shared_ptr<const puzzle::LevelConfig> LevelConfig;
  std::shared_ptr<puzzle::LevelData> LevelData;  // null: a new level
  bool IsPause = false;                          // it was left paused
  std::function<void(IGameWindow&)> OnOpen;      // first of all
  std::string From;                              // the screen it was opened from
  // `closeBoard` makes room for the win screen, and says where the board's cells were.
  std::function<void(menus::WinScreenSettings, std::function<engine::Rect()> closeBoard)> OnWin;
  std::function<void(GameOverSettings)> OnLose;
};

}  // namespace game_screen
