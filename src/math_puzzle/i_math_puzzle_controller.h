#pragma once
#include <string>

namespace math_puzzle {

// The player's way to the math puzzle, for those who lead there. This class itself leads nowhere.
class IMathPuzzleController {
 public:
  virtual ~IMathPuzzleController() = default;

  virtual int LevelNum() const { return 0; }         // so many levels are solved
  virtual bool HasChanges() const { return false; }  // the present one was begun

  // The present level, after the advert of a placement.
  virtual void OpenWindow(const std::string& /*placement*/) {}
  // The same at once, for a player whom the program's end has interrupted.
  virtual void ReopenWindow() {}
  // A level that explains the rules, and does not count.
  virtual void OpenTutorial() {}
};

}  // namespace math_puzzle
