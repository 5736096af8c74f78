#pragma once
#include "math_puzzle/i_math_puzzle_controller.h"
#include "math_puzzle/progress/math_puzzle_progress.h"
#include "math_puzzle/window/after_interstitial.h"

namespace math_puzzle {

struct MathPuzzleWindowSettings;

// Leads to the window of the math puzzle, with the level that is the player's.
class MathPuzzleController : public IMathPuzzleController {
 public:
  explicit MathPuzzleController(MathPuzzleProgress& progress) : _progress(progress) {}

  int LevelNum() const override { return _progress.LevelNum(); }
  bool HasChanges() const override;
  void OpenWindow(const std::string& placement) override;
  void ReopenWindow() override;
  void OpenTutorial() override;

 private:
  void OpenLevel();
  static void Open(MathPuzzleWindowSettings settings);

  MathPuzzleProgress& _progress;
  AfterInterstitial _afterInterstitial;
};

}  // namespace math_puzzle
