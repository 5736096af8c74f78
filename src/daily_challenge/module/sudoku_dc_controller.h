/*
 * Declares the link between the calendar module and the game's screens. It keeps two things:
 * whether the calendar is open, and the start screen's windows while there are any.
 */
#pragma once
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "daily_challenge/module/daily_challenge_controller.h"
#include "daily_challenge/module/sudoku_dc_app_state_sender.h"

namespace daily_challenge {

// The calendar's place among the game's screens: from where it is opened, and where it leads.
class SudokuDcController : public ISudokuDcController {
 public:
  SudokuDcController(DailyChallengeController& module, SudokuDcAppStateSender& sender);

  bool HasCalendar() const override { return true; }
  bool IsCalendarActive() const override { return _isCalendarActive; }
  void OpenCalendar(ShowCalendarPlacement placement, const std::string& from) override;
  void OpenCalendarFromWin(const engine::Rect& quilt, const std::string& from) override;
  void OnWinScreen(const engine::DateTime& day, const std::vector<std::string>& widgets) override;
  // Not owned. Null means that no start screen is there, so whoever sets the windows has to set
  // null before they are destroyed.
  void SetStartScreenWindows(ui::IWindowsManager* windows) override {
    _startScreenWindows = windows;
  }
  int GetAvailableDays() const override { return _module.GetAvailableDays(); }

 private:
  void OnCalendarOpened(const std::string& from);
  void OnNavBarClick(ui::TabBarButtonType tab);
  // Expects the start screen to be loaded; OnNavBarClick sees to that.
  void GoTo(ui::TabBarButtonType tab);
  void OnCloseProjectUi();
  void OnCloseDailyUI();

  DailyChallengeController& _module;
  SudokuDcAppStateSender& _sender;
  ui::IWindowsManager* _startScreenWindows = nullptr;
  // Set after each opening through this class and cleared by CloseDailyUI. It does not ask the
  // windows themselves.
  bool _isCalendarActive = false;
};

}  // namespace daily_challenge
