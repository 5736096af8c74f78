/*
 * Converts times to and from two forms: a decimal number with two digits for each unit below the
 * year, and file times as text. Reading checks the range before a DateTime is built and otherwise
 * gives nothing, which the public functions turn into the caller's `otherwise`. File times are
 * held in UTC in between; the public functions shift to or from local time at the edges.
 */
#include "core/util/time_extensions.h"

#include <chrono>
#include <optional>
#include <stdexcept>

#include "core/util/text_extensions.h"
#include "engine/base/log.h"

namespace core {
namespace {

using engine::DateTime;
using engine::DateTimeKind;

// Ticks count from the year 1 in steps of 100 nanoseconds, as file times do from 1601. One
// subtraction or addition thus converts between them.
constexpr std::int64_t FileTimeStart = 584'388 * DateTime::TicksPerDay;  // the year 1601
constexpr std::int64_t EndOfTime = 3'652'059 * DateTime::TicksPerDay;    // the year 10000

std::string FileTimeText(const DateTime& utc) {
  if (utc.Ticks < FileTimeStart) throw std::out_of_range("A file time can't be before 1601");
  return std::to_string(utc.Ticks - FileTimeStart);
}

std::optional<DateTime> ReadFileTime(std::string_view text) {
  if (text.empty()) return std::nullopt;
  const std::int64_t ticks = ParseInteger(text).value_or(0);
  // The limit is compared before the start is added, so a huge number can't overflow the sum. A
  // text that is no number has become 0 and passes as the first moment of 1601.
  if (ticks >= 0 && ticks < EndOfTime - FileTimeStart)
    return DateTime{FileTimeStart + ticks, DateTimeKind::Utc};
  engine::LogError("DateTime parsing error! Value: " + std::string(text) +
                   " Error: not a valid file time");
  return std::nullopt;
}

}  // namespace

std::int64_t ToSecondsPrecision(const DateTime& time) {
  // The date alone, such as 20261223, still fits 32 bits; the six digits of the time need the 64
  // bits of `date`.
  const std::int64_t date = (time.Year() * 100 + time.Month()) * 100 + time.Day();
  return ((date * 100 + time.Hour()) * 100 + time.Minute()) * 100 + time.Second();
}

std::optional<DateTime> TryFromSecondsPrecision(std::int64_t id) {
  // For 20261223070000 and a unit of 1'000'000 this is 20261223 % 100, so day 23.
  const auto twoDigits = [&](std::int64_t unit) { return static_cast<int>(id / unit % 100); };
  const std::int64_t year = id / 10'000'000'000;
  const int month = twoDigits(100'000'000), day = twoDigits(1'000'000);
  const int hour = twoDigits(10'000), minute = twoDigits(100), second = twoDigits(1);
  // The year is checked before it is narrowed to int. The calendar check then turns away days such
  // as February 30.
  if (id > 0 && year >= 1 && year <= 9999 && hour < 24 && minute < 60 && second < 60 &&
      (std::chrono::year(static_cast<int>(year)) / month / day).ok())
    return DateTime::FromParts(static_cast<int>(year), month, day, hour, minute, second);
  return std::nullopt;
}

DateTime FromSecondsPrecision(std::int64_t id, const DateTime& otherwise) {
  if (const auto date = TryFromSecondsPrecision(id)) return *date;
  engine::LogInfo("[GE] Can't create DateTime from " + std::to_string(id) +
                  ": there is no such date");
  return otherwise;
}

std::string ToStringSafe(const engine::DateTime& date) {
  return std::to_string(ToSecondsPrecision(date.Date()) / 1'000'000);
}

engine::DateTime GetThisWeekMondayDate(const engine::DateTime& date) {
  // DayOfWeek counts Sunday as 0, so a Sunday goes back (0 + 6) % 7 = 6 days and a Monday none.
  return date.Date().AddDays(-((date.DayOfWeek() + 6) % 7));
}

std::string ToFileTimeUtcString(const DateTime& time) {
  return FileTimeText(time.Kind == DateTimeKind::Local ? time.ToUtc() : time);
}

std::string ToFileTimeString(const DateTime& time) { return FileTimeText(time.ToUtc()); }

DateTime GetDateTimeFromFileUtc(std::string_view text, const DateTime& otherwise) {
  return ReadFileTime(text).value_or(otherwise);
}

DateTime FromFileTimeString(std::string_view text, const DateTime& otherwise) {
  const auto time = ReadFileTime(text);
  // Only a time that was read is shifted to local; `otherwise` is returned as given.
  return time ? time->ToLocal() : otherwise;
}

}  // namespace core
