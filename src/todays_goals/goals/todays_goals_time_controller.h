#pragma once
#include <cstdint>

#include "engine/base/event.h"
#include "engine/scene/template_component.h"

namespace todays_goals {

// A day, or a moment, as the player's clock shows it: seconds from the start of 1970 on that same
// clock. So a day always has 86400 of them.
using DayValue = std::uint32_t;

// The module's clock. A day and an hour go on until it has told everybody of the next one.
class TodaysGoalsTimeController : public engine::Component {
 public:
  static constexpr DayValue SecondsPerDay = 86'400;

  engine::Event<> DateChanged;  // comes before that of the hour
  engine::Event<> HourChanged;

  engine::DateTime Today() const { return _now.Date(); }
  DayValue TodayBinary() const { return ToUnixTimestamp(Today()); }
  static engine::DateTime Now() { return engine::Clock::Get().Now(); }
  static DayValue NowBinary() { return ToUnixTimestamp(Now()); }

  static DayValue ToUnixTimestamp(const engine::DateTime& time) {
    return static_cast<DayValue>((time.Ticks - engine::DateTime::UnixEpoch) /
                                 engine::DateTime::TicksPerSecond);
  }
  static engine::DateTime FromUnixTimestamp(DayValue seconds) {
    return {engine::DateTime::FromUnix(seconds).Ticks};
  }

  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  engine::DateTime _now = Now();  // when it last looked

 public:
  using Described = engine::Fields<>;
};

}  // namespace todays_goals
