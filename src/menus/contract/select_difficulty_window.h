#pragma once
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace engine {
class Node;
}

namespace menus {

struct SelectDifficultyWindowSettings {
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  bool IsProgressExist = false;  // there is a saved level, which can be continued ...
  bool RestartEnabled = false;   // ... or begun anew
  std::string AdsInterstitialPlacement;
  engine::Node* ButtonRt = nullptr;  // the sheet comes out of this button
  bool IsTabletAnimation = false;
};

// Opens the sheet on which a new level is chosen, over the present window. Not bound while there is
// none.
class ISelectDifficultyWindow {
 public:
  virtual ~ISelectDifficultyWindow() = default;
  virtual void Open(const SelectDifficultyWindowSettings& settings) = 0;
};

}  // namespace menus
