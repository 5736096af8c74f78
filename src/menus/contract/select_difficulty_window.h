#pragma once
#include <functional>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace engine {
class Node;
}

namespace menus {

struct SelectDifficultyWindowSettings {
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  bool IsProgressExist = false;  // a level was begun: choosing another one loses it
  bool RestartEnabled = false;   // the present level can be begun anew
  std::string AdsInterstitialPlacement = {};
  std::function<void(puzzle::LevelDifficulty)> OnNewGame = {};
  std::function<void()> OnRestart = {};
  std::function<void()> OnCancel = {};
  engine::Node* ButtonRt = nullptr;  // the button that asked for it
  bool IsTabletAnimation = false;    // on tablets it stands beside that button
};

// Opens the sheet on which a new level is chosen, over the present window. Not bound while there is
// none.
class ISelectDifficultyWindow {
 public:
  virtual ~ISelectDifficultyWindow() = default;
  virtual void Open(const SelectDifficultyWindowSettings& settings) = 0;
};

}  // namespace menus
