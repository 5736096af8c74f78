#include "todays_goals/goals/todays_goals_time_controller.h"

#include <algorithm>

namespace todays_goals {

void TodaysGoalsTimeController::OnUpdate() {
  const engine::DateTime before = std::exchange(_now, Now());
  if (before.Date() != _now.Date()) DateChanged.Raise();
  if (before.Hour() != _now.Hour()) HourChanged.Raise();
}

// At the next full hour; and now and then, as the clock may be changed.
double TodaysGoalsTimeController::SecondsUntilDue() const {
  constexpr double Often = 600, Hour = 3600;
  const engine::DateTime now = Now();
  return std::min(Often, Hour - now.Minute() * 60 - now.Second());
}

}  // namespace todays_goals
