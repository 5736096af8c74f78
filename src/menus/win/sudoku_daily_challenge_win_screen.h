#pragma once
#include "daily_challenge/contract/dc_level_info.h"
#include "menus/win/base_win_screen.h"

namespace menus {

// The end of a day's solved level: its quilt is added to the month.
class SudokuDailyChallengeWinScreen : public BaseWinScreen {
 public:
  std::string ScreenId() const override { return "dc_win_screen"; }
  void Open(WinScreenSettings settings) override;
  static WinScreenSettings Example();

 private:
  void SetupView() override;
  void OnNext() override;
  void ReportStatistics() override;
  const daily_challenge::DcLevelInfo& Day() const;
};

}  // namespace menus
