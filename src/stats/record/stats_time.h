#pragma once
#include <cstdint>

#include "engine/base/clock.h"

namespace stats {

// Days and times as the records keep them: seconds since 1970 of the time that the player's clock
// shows, as if that were UTC. So a day stays the same wherever he travels.
struct StatsTime {
  static std::uint32_t ToUnixTimestamp(const engine::DateTime& time) {
    return static_cast<std::uint32_t>((time.Ticks - engine::DateTime::UnixEpoch) /
                                      engine::DateTime::TicksPerSecond);
  }
  static std::uint32_t ToUnixTimestampDate(const engine::DateTime& time) {
    return ToUnixTimestamp(time.Date());
  }
  static engine::DateTime Now() { return engine::Clock::Get().Now(); }
  static engine::DateTime Today() { return Now().Date(); }
  static std::uint32_t UtcNow() { return ToUnixTimestamp(engine::Clock::Get().UtcNow()); }
};

}  // namespace stats
