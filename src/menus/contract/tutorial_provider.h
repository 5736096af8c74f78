#pragma once
#include <functional>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace menus {

struct TutorialWindowSettings {
  std::string RefererWindowId;  // the window that opens it
  puzzle::GameMode GameMode = puzzle::GameMode::Killer;
  std::function<void()> OnComplete = {};  // it was read to its end, or left
  std::function<void()> OnWindowClosed = {};
  std::function<void(const std::string& from)> SendAnalyticsEvent = {};  // the player is back again
  int PageIndex = 0;
};

// Knows which rules the player has been shown, and shows them, over the present window. This class
// itself has no tutorials: there is nothing left to learn.
class ITutorialProvider {
 public:
  virtual ~ITutorialProvider() = default;
  virtual bool IsThere(puzzle::GameMode) const { return false; }
  virtual bool IsTutorialComplete(puzzle::GameMode) const { return true; }
  virtual void SetTutorialCompleteState(puzzle::GameMode, bool /*isComplete*/) {}
  virtual void Open(const TutorialWindowSettings&) {}
};

}  // namespace menus
