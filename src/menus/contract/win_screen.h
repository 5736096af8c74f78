#pragma once
#include <functional>
#include <memory>

#include "puzzle/contract/level_meta_info.h"

namespace menus {

// A level that was won.
struct WinScreenSettings {
  std::shared_ptr<const puzzle::ILevelMetaInfo> LevelMetaInfo;  // null: an ordinary one
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  std::function<void()> OnFinishAppear = {};  // once the player sees the screen
};

// Opens the screen that praises the player, in place of the game's window. The board is gone by
// then. This class itself has no such screen: a win leads to the start screen.
class IWinScreen {
 public:
  virtual ~IWinScreen() = default;
  virtual bool IsThere() const { return false; }
  virtual void Open(const WinScreenSettings&) {}
};

}  // namespace menus
