#pragma once
#include "daily_challenge/contract/dc_level_info.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"

namespace daily_challenge {

// What the calendar, the banner and the result screens ask of the whole that they belong to.
class IDailyChallengeController {
 public:
  virtual ~IDailyChallengeController() = default;

  engine::Event<> OnDateChanged;  // another day has begun
  // The levels of a month have come, with the number of the month and the year.
  engine::Event<int, int> OnResourceBecameAvailable;

  // On the newest month that has something to solve, or on the one that was seen last.
  virtual void OpenCalendar(ShowCalendarPlacement placement, bool resetSelectedMonth) = 0;
  virtual void OpenCalendar(ShowCalendarPlacement placement, const engine::DateTime& openMonth) = 0;
  // Over the present window, with the page of that index.
  virtual void OpenTutorial(int page) = 0;

  // Asks the game for the level of a day.
  virtual void RequestLevelStart(const engine::DateTime& day, PlayClickSource source) = 0;

  // While something flies across the screen, the screen is not turned.
  virtual void DisableAutorotation() = 0;
  virtual void EnableAutorotation() = 0;
};

}  // namespace daily_challenge
