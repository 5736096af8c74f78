#pragma once
#include "menus/win/base_win_screen.h"
#include "puzzle/progress/game_constants.h"

namespace menus {

// The end of every solved level but those of a day: praise, and the next level.
class WinScreenController : public BaseWinScreen {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::WinWindow; }
  void Open(WinScreenSettings settings) override;
  static WinScreenSettings Example();

 private:
  void SetupView() override;
  void OnNext() override;
  void OnMain() override;
  void ReportStatistics() override;

  WinScreenView::Colors ColorsOfLevel() const;
  void OpenNewGame();
  void OpenNextMathPuzzle();
  void GoToLiveOps();
  void GoToCalendarDc();
  void LeaveSecretLevel();

  bool IsMathPuzzle() const { return LevelType() == puzzle::GameType::MathPuzzle; }
  // Events and statistics know the screen by its usual name in any case.
  std::string ReportedId() const { return IsMathPuzzle() ? "math_win" : ScreenId(); }
};

}  // namespace menus
