#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "puzzle/contract/level_meta_info.h"
#include "stats/contract/trends.h"

namespace puzzle {
struct LevelConfig;
}
namespace math_puzzle {
class MathBoard;
}

namespace menus {

// A level that was won, and what the player is told of it.
struct WinScreenSettings {
  std::shared_ptr<const puzzle::ILevelMetaInfo> LevelMetaInfo;  // null: an ordinary one
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  int Score = -1;   // below 0: there is none
  float Time = -1;  // seconds; below 0: it does not count
  std::optional<stats::TrendDataModel> Trend = {};

  // The solved board, and where its cells were on the screen, from whose lower left corner the
  // canvas counts: the win screen lets it go on from there. No cell was selected any more.
  std::shared_ptr<const puzzle::LevelConfig> Board = {};
  std::shared_ptr<const math_puzzle::MathBoard> MathBoard = {};  // or one of these
  engine::Rect BoardPlace = {};
  std::vector<bool> IsLocked = {};  // its cells that hints or the board itself have filled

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
