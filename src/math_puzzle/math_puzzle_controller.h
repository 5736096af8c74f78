#pragma once
#include <string>

namespace math_puzzle {

// The player's way through the math puzzle, for those who lead to it. This plain one stands in
// while the game has no math puzzle.
class IMathPuzzleController {
 public:
  virtual ~IMathPuzzleController() = default;
  virtual bool IsThere() const { return false; }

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
