#pragma once
#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace daily_challenge {

// What the game hears of the daily challenges.
class ISudokuDcController : public engine::Trackable {
 public:
  engine::Event<const engine::DateTime&> MonthCompleted;  // with a day of that month
};

}  // namespace daily_challenge
