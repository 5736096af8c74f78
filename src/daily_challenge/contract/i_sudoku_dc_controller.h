#pragma once
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/base/math.h"

namespace ui {
class IWindowsManager;
}

namespace daily_challenge {

// From where the calendar is opened.
enum class ShowCalendarPlacement { banner, start_screen, game_screen, win_screen, awards };

// What the game hears of the daily challenges, and asks of them. This class itself has no calendar.
class ISudokuDcController : public engine::Trackable {
 public:
  engine::Event<const engine::DateTime&> MonthCompleted;  // with a day of that month

  virtual bool HasCalendar() const { return false; }
  virtual bool IsCalendarActive() const { return false; }  // it lies over the start screen
  virtual int GetAvailableDays() const { return 0; }       // that are yet to be solved
  // With the id of the screen that the player comes from.
  virtual void OpenCalendar(ShowCalendarPlacement, const std::string& /*from*/) {}
  // After the win of a day's level, whose quilt the player sees at this place of the screen: from
  // there it flies to its day. The calendar comes over the win screen, and brings the start
  // screen's scene below itself.
  virtual void OpenCalendarFromWin(const engine::Rect& /*quilt*/, const std::string& /*from*/) {}
  // The win of a day's level is shown, with these widgets; it may be another day by now.
  virtual void OnWinScreen(const engine::DateTime& /*day*/,
                           const std::vector<std::string>& /*widgets*/) {}
  // The windows that it lies over, as long as the start screen's scene is there; then null.
  virtual void SetStartScreenWindows(ui::IWindowsManager*) {}
};

}  // namespace daily_challenge
