#pragma once
#include <optional>

#include "core/util/time_extensions.h"
#include "engine/base/clock.h"

namespace liveops {

// The one clock of events: local time. Records keep it as the number yyyyMMddHHmmss; 0 is none.
struct LiveOpsTimeManager {
  static engine::DateTime Now() { return engine::Clock::Get().Now(); }

  static std::int64_t ToLiveOpsLong(const engine::DateTime& date) {
    return core::ToSecondsPrecision(date);
  }
  // The present moment when the number is no date, as 0 is none.
  static engine::DateTime FromLiveopsLong(std::int64_t number) {
    return TryFromLiveopsLong(number).value_or(Now());
  }
  static std::optional<engine::DateTime> TryFromLiveopsLong(std::int64_t number) {
    auto date = core::TryFromSecondsPrecision(number);
    if (date) date->Kind = engine::DateTimeKind::Local;
    return date;
  }

  // Whole seconds from then until now.
  static int GetTime1s(const engine::DateTime& start) {
    return static_cast<int>(Now().SecondsSince(start));
  }
};

}  // namespace liveops
