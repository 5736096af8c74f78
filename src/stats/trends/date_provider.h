#pragma once
#include "engine/base/clock.h"

namespace stats {

// The days that trends count by. Tests may move them.
class DateProvider {
 public:
  virtual ~DateProvider() = default;

  // A day of the calendar is the same day wherever the player travels, so it has no time zone.
  virtual engine::DateTime Today() const {
    return {engine::Clock::Get().Now().Date().Ticks, engine::DateTimeKind::Unspecified};
  }
  engine::DateTime Yesterday() const { return Today().AddDays(-1); }
  engine::DateTime Now() const {
    engine::DateTime now = engine::Clock::Get().Now();
    now.Ticks += Today().Ticks - now.Date().Ticks;
    return now;
  }
};
inline const DateProvider RealDates;

}  // namespace stats
