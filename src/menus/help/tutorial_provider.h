#pragma once
#include "menus/contract/tutorial_provider.h"

namespace menus {

// Keeps which rules the player has been shown. There is a tutorial for killer levels.
class TutorialProvider : public ITutorialProvider {
 public:
  bool IsThere(puzzle::GameMode gameMode) const override {
    return gameMode == puzzle::GameMode::Killer;
  }
  bool IsTutorialComplete(puzzle::GameMode gameMode) const override;
  void SetTutorialCompleteState(puzzle::GameMode gameMode, bool isComplete) override;
  void Open(const TutorialWindowSettings& settings) override;
};

}  // namespace menus
