/*
 * Converts a DateTime between its ticks, calendar dates, text, a 64-bit number and the local time
 * of the machine. Calendar questions go through std::chrono, which counts days from 1970, so
 * EpochDay is taken off or added at each crossing. Parse eats its text from the front with
 * TakeNumber and Take and gives up at the first piece that does not fit. Local time rests on
 * LocalOffset, which wants an instant in UTC, and this is why the way from local to UTC takes more
 * work than the way back.
 */
#include "engine/base/date_time.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace engine {
namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

// The days from the start of year 1 to the start of 1970.
constexpr std::int64_t EpochDay = DateTime::UnixEpoch / DateTime::TicksPerDay;

year_month_day CalendarDay(const DateTime& time) {
  return sys_days(days(time.Ticks / DateTime::TicksPerDay - EpochDay));
}

// Seconds that local clocks are ahead of UTC at an instant.
std::int64_t LocalOffset(std::int64_t unixSeconds) {
  const std::time_t time = unixSeconds;
  std::tm local{};
  // Writes into a variable of the caller, where localtime would share one buffer between threads.
  localtime_r(&time, &local);
  return local.tm_gmtoff;
}

// Reads `digits` digits; nothing when there are fewer.
std::optional<int> TakeNumber(std::string_view& text, int digits) {
  int value = 0;
  for (int i = 0; i < digits; ++i) {
    // Digits read before a failure are already gone from the text, so a caller cannot go back and
    // try another form.
    if (text.empty() || text[0] < '0' || text[0] > '9') return std::nullopt;
    value = value * 10 + (text[0] - '0');
    text.remove_prefix(1);
  }
  return value;
}

// Takes the character away only if it fits, so that several can be tried in turn, such as 'T' and
// then a blank.
bool Take(std::string_view& text, char expected) {
  if (!text.starts_with(expected)) return false;
  text.remove_prefix(1);
  return true;
}

}  // namespace

DateTime DateTime::FromParts(int year, int month, int day, int hour, int minute, int second,
                             DateTimeKind kind) {
  // The day is not checked here: 31 February would count on into March. Parse therefore tests the
  // date before it calls this.
  const sys_days date = std::chrono::year(year) / month / day;
  const std::int64_t seconds = hour * 3600 + minute * 60 + second;
  return {(date.time_since_epoch().count() + EpochDay) * TicksPerDay + seconds * TicksPerSecond,
          kind};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  // Step 1: the date.
  const auto year = TakeNumber(text, 4);
  if (!year || !Take(text, '-')) return std::nullopt;
  const auto month = TakeNumber(text, 2);
  if (!month || !Take(text, '-')) return std::nullopt;
  const auto day = TakeNumber(text, 2);
  // The calendar of std::chrono has a year 0, but its ticks would be negative.
  if (!day || *year < 1) return std::nullopt;
  const year_month_day date(std::chrono::year(*year) / *month / *day);
  if (!date.ok()) return std::nullopt;
  DateTime result = FromParts(*year, *month, *day);
  if (text.empty()) return result;

  // Step 2: the time of day.
  if (!Take(text, 'T') && !Take(text, ' ')) return std::nullopt;
  const auto hour = TakeNumber(text, 2);
  if (!hour || !Take(text, ':')) return std::nullopt;
  const auto minute = TakeNumber(text, 2);
  if (!minute) return std::nullopt;
  int second = 0;
  if (Take(text, ':')) {
    const auto digits = TakeNumber(text, 2);
    if (!digits) return std::nullopt;
    second = *digits;
  }
  if (*hour > 23 || *minute > 59 || second > 59) return std::nullopt;
  result.Ticks += (*hour * 3600 + *minute * 60 + second) * TicksPerSecond;
  if (Take(text, '.')) {
    // The first digit counts 1,000,000 ticks and each further one a tenth of that: ".25" adds
    // 2,000,000 + 500,000. Behind the seventh digit the step is 0, so more digits are read but add
    // nothing.
    for (std::int64_t step = TicksPerSecond / 10; !text.empty(); step /= 10) {
      if (text[0] < '0' || text[0] > '9') break;
      result.Ticks += (text[0] - '0') * step;
      text.remove_prefix(1);
    }
  }

  // Step 3: what it is counted in.
  if (text.empty()) return result;
  if (text == "Z") {
    result.Kind = DateTimeKind::Utc;
    return result;
  }
  const int sign = Take(text, '+') ? 1 : Take(text, '-') ? -1 : 0;
  const auto offsetHours = TakeNumber(text, 2);
  if (sign == 0 || !offsetHours || !Take(text, ':')) return std::nullopt;
  const auto offsetMinutes = TakeNumber(text, 2);
  if (!offsetMinutes || !text.empty()) return std::nullopt;
  // Clocks with a positive offset are ahead of UTC, so it is taken off: 18:30+02:00 is 16:30 UTC,
  // which then becomes the local time of this machine.
  result.Ticks -= sign * (*offsetHours * 3600 + *offsetMinutes * 60) * TicksPerSecond;
  result.Kind = DateTimeKind::Utc;
  return result.ToLocal();
}

std::string DateTime::ToText() const {
  char buffer[48];
  int length = std::snprintf(buffer, sizeof buffer, "%04d-%02d-%02dT%02d:%02d:%02d", Year(),
                             Month(), Day(), Hour(), Minute(), Second());
  std::string text(buffer, length);
  // 2,500,000 ticks are written as ".2500000" and cut to ".25". The fraction is not zero here, so
  // at least one digit stays behind the point.
  if (const std::int64_t fraction = Ticks % TicksPerSecond) {
    length = std::snprintf(buffer, sizeof buffer, ".%07d", static_cast<int>(fraction));
    text.append(buffer, length);
    text.erase(text.find_last_not_of('0') + 1);
  }
  if (Kind == DateTimeKind::Utc) text += 'Z';
  if (Kind == DateTimeKind::Local) {
    // What the local ticks are ahead of UTC is the offset. The sign is written by itself and both
    // parts without one: -330 minutes become "-05:30".
    const int minutes = static_cast<int>((Ticks - ToUtc().Ticks) / TicksPerSecond / 60);
    length = std::snprintf(buffer, sizeof buffer, "%c%02d:%02d", minutes < 0 ? '-' : '+',
                           std::abs(minutes) / 60, std::abs(minutes) % 60);
    text.append(buffer, length);
  }
  return text;
}

std::string DateTime::ToBinaryText() const {
  const std::int64_t ticks = Kind == DateTimeKind::Local ? ToUtc().Ticks : Ticks;
  // LastTick is below 2^62, so valid ticks leave the two highest bits free for the kind. Negative
  // ticks would fill these bits and are raised to 0. A local time sets the highest bit, so its
  // number is written with a minus.
  const auto bits = static_cast<std::uint64_t>(std::max<std::int64_t>(ticks, 0)) |
                    static_cast<std::uint64_t>(Kind) << 62;
  return std::to_string(static_cast<std::int64_t>(bits));
}

std::optional<DateTime> DateTime::ParseBinary(std::string_view text) {
  std::int64_t number = 0;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || stop != end) return std::nullopt;
  const auto bits = static_cast<std::uint64_t>(number);
  // The reverse of ToBinaryText: the mask clears the two highest bits, and the shift leaves
  // nothing but them, as a kind from 0 to 3.
  const DateTime time{static_cast<std::int64_t>(bits & ~(std::uint64_t{3} << 62)),
                      static_cast<DateTimeKind>(bits >> 62)};
  if (time.Ticks > LastTick) return std::nullopt;
  // Both of the two highest bits stand for a local time, too: one in the hour that is doubled when
  // the clocks go back.
  if (time.Kind < DateTimeKind::Local) return time;
  return DateTime{time.Ticks, DateTimeKind::Utc}.ToLocal();
}

int DateTime::Year() const { return static_cast<int>(CalendarDay(*this).year()); }
// A month of std::chrono converts to unsigned but not to int, hence the two casts; the day below
// is the same.
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).day()));
}

DateTime DateTime::ToUtc() const {
  if (Kind == DateTimeKind::Utc) return *this;
  // The offset depends on the instant, which depends on the offset: the second look is exact but
  // for the hour that is skipped or doubled when the clocks change.
  const std::int64_t seconds = (Ticks - UnixEpoch) / TicksPerSecond;
  // Say clocks go from one to two hours ahead at 01:00 UTC. For 01:30 local the first look takes
  // the time as UTC and finds two hours; the second looks at 23:30 UTC of the day before and finds
  // one, so the result is 00:30 UTC.
  const std::int64_t offset = LocalOffset(seconds - LocalOffset(seconds));
  return {Ticks - offset * TicksPerSecond, DateTimeKind::Utc};
}

DateTime DateTime::ToLocal() const {
  if (Kind == DateTimeKind::Local) return *this;
  const std::int64_t seconds = (Ticks - UnixEpoch) / TicksPerSecond;
  return {Ticks + LocalOffset(seconds) * TicksPerSecond, DateTimeKind::Local};
}

DateTime DateTime::AddSeconds(double seconds) const {
  // Rounded to the nearest tick, since a fraction such as 0.1 has no exact double.
  return {Ticks + std::llround(seconds * TicksPerSecond), Kind};
}

DateTime DateTime::AddMonths(int months) const {
  const year_month_day date = CalendarDay(*this);
  year_month_day moved = date + std::chrono::months(months);
  // Adding months keeps the number of the day, which the new month may not have: 31 January and
  // one month is 31 February, and becomes the 28th or 29th.
  if (!moved.ok()) moved = moved.year() / moved.month() / std::chrono::last;
  const std::int64_t day = sys_days(moved).time_since_epoch().count() + EpochDay;
  // The time of day and the kind are carried over unchanged. A local time thus keeps its hour even
  // when the offset differs in the new month.
  return {day * TicksPerDay + Ticks % TicksPerDay, Kind};
}

}  // namespace engine
