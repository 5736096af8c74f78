#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/date_time.h"

namespace core {

// A date and time as the decimal number yyyyMMddHHmmss, in whatever zone it is counted.
std::int64_t ToSecondsPrecision(const engine::DateTime& time);

// The way back, of unspecified kind. Nothing for digits that make no date; the second form logs them
// and gives `otherwise`.
std::optional<engine::DateTime> TryFromSecondsPrecision(std::int64_t id);
engine::DateTime FromSecondsPrecision(std::int64_t id, const engine::DateTime& otherwise = {});

// "20261223"
std::string ToStringSafe(const engine::DateTime& date);
// The midnight with which the date's week began.
engine::DateTime GetThisWeekMondayDate(const engine::DateTime& date);

// File times: the steps of 100 nanoseconds since the year 1601 in UTC, as text. An unspecified time
// counts as UTC in the first form and as local in the second; one before 1601 is an exception.
std::string ToFileTimeUtcString(const engine::DateTime& time);
std::string ToFileTimeString(const engine::DateTime& time);

// The way back, to UTC and to local time. An empty text gives `otherwise`, and so does a number
// beyond all dates, which is logged. A text that is no number counts as 0.
engine::DateTime GetDateTimeFromFileUtc(std::string_view text,
                                        const engine::DateTime& otherwise = {});
engine::DateTime FromFileTimeString(std::string_view text, const engine::DateTime& otherwise = {});

}  // namespace core
