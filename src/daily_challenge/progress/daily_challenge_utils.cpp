/*
 * Turns months into keys such as "3_2024" and back, refusing text that names no month, and finds
 * how long a month is.
 */
#include "daily_challenge/progress/daily_challenge_utils.h"

#include <charconv>

namespace daily_challenge {
namespace {

// -1 for anything but digits.
int ReadDigits(std::string_view text) {
  int number = -1;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, number);
  // from_chars takes a minus and stops at the first character that is no digit, so both are
  // checked here. A plus, a space or an empty text already fails.
  return read.ec == std::errc() && read.ptr == end && !text.starts_with('-') ? number : -1;
}

}  // namespace

int DailyChallengeUtils::DaysInMonth(const engine::DateTime& date) {
  const auto first = engine::DateTime::FromParts(date.Year(), date.Month(), 1);
  // From 1 February 2024 to 1 March and one day back gives 29.
  return first.AddMonths(1).AddDays(-1).Day();
}

std::string DailyChallengeUtils::ToDateStringBackend(const engine::DateTime& date) {
  return std::to_string(date.Month()) + "_" + std::to_string(date.Year());
}

std::optional<engine::DateTime> DailyChallengeUtils::FromDateStringBackend(std::string_view text) {
  const auto line = text.find('_');
  if (line == text.npos) return std::nullopt;
  const int month = ReadDigits(text.substr(0, line)), year = ReadDigits(text.substr(line + 1));
  // The -1 of a failed read falls out here too.
  if (month < 1 || month > 12 || year < 1 || year > 9999) return std::nullopt;
  return engine::DateTime::FromParts(year, month, 1);
}

}  // namespace daily_challenge
