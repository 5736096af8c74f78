#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class DateTimeKind { Unspecified, Utc, Local };

// A point in time as steps of 100 nanoseconds since the start of year 1, with what it is counted in.
// The default is that start.
struct DateTime {
  std::int64_t Ticks = 0;
  DateTimeKind Kind = DateTimeKind::Unspecified;

  static constexpr std::int64_t TicksPerSecond = 10'000'000;
  static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;
  static constexpr std::int64_t UnixEpoch = 719'162 * TicksPerDay;
  static constexpr std::int64_t LastTick = 3'652'059 * TicksPerDay - 1;  // the end of the year 9999

  static DateTime FromUnix(std::int64_t seconds) {
    return {UnixEpoch + seconds * TicksPerSecond, DateTimeKind::Utc};
  }
  static DateTime FromParts(int year, int month, int day, int hour = 0, int minute = 0,
                            int second = 0, DateTimeKind kind = DateTimeKind::Unspecified);
  // "2026-12-22", "2026-12-22T18:30:00", "2026-12-22 18:30", with up to seven digits of a second,
  // "Z" for UTC or an offset such as "+02:00" (then the local time of that instant).
  static std::optional<DateTime> Parse(std::string_view text);

  // The reverse of Parse: the kind decides between "Z", the local offset and nothing.
  std::string ToText() const;

  // The same as one number of 64 bits, written in decimal: the ticks, and the kind in the two
  // highest bits. A local time stands there in UTC, and is read as the local time of wherever the
  // player is.
  std::string ToBinaryText() const;
  static std::optional<DateTime> ParseBinary(std::string_view text);

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return static_cast<int>(Ticks / (3600 * TicksPerSecond) % 24); }
  int Minute() const { return static_cast<int>(Ticks / (60 * TicksPerSecond) % 60); }
  int Second() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
  // 0 is Sunday.
  int DayOfWeek() const { return static_cast<int>((Ticks / TicksPerDay + 1) % 7); }
  // The same day at midnight.
  DateTime Date() const { return {Ticks - Ticks % TicksPerDay, Kind}; }

  // An unspecified time counts as local when it becomes UTC, and as UTC when it becomes local.
  DateTime ToUtc() const;
  DateTime ToLocal() const;
  std::int64_t UnixSeconds() const { return (ToUtc().Ticks - UnixEpoch) / TicksPerSecond; }

  DateTime AddSeconds(double seconds) const;
  DateTime AddDays(double days) const { return AddSeconds(days * 86'400); }
  DateTime AddMonths(int months) const;
  double SecondsSince(const DateTime& earlier) const {
    return static_cast<double>(Ticks - earlier.Ticks) / TicksPerSecond;
  }

  // By the ticks alone, whatever the kinds are.
  friend bool operator==(const DateTime& a, const DateTime& b) { return a.Ticks == b.Ticks; }
  friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.Ticks <=> b.Ticks; }
};

}  // namespace engine
