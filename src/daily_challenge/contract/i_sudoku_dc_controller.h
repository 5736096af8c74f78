#pragma once
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace daily_challenge {

// From where the calendar is opened.
enum class ShowCalendarPlacement { banner, start_screen, game_screen, win_screen, awards };

// What the game hears of the daily challenges, and asks of them. This class itself has no calendar.
class ISudokuDcController : public engine::Trackable {
 public:
  engine::Event<const engine::DateTime&> MonthCompleted;  // with a day of that month

  virtual bool HasCalendar() const { return false; }
  // With the id of the screen that the player comes from.
  virtual void OpenCalendar(ShowCalendarPlacement, const std::string& /*from*/) {}
};

}  // namespace daily_challenge
