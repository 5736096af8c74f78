#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/content/pack_folder.h"
#include "engine/base/clock.h"

namespace daily_challenge {

// The module's clock is the player's own.
struct DailyChallengeTimeManager {
  static engine::DateTime Now() { return engine::Clock::Get().Now(); }
  static engine::DateTime Today() { return Now().Date(); }
  // How many months the first date lies behind the other; less than 0 before it.
  static int MonthDifference(const engine::DateTime& date1, const engine::DateTime& date2) {
    return (date1.Year() - date2.Year()) * 12 + date1.Month() - date2.Month();
  }
  // Whole seconds since then.
  static int GetTime1s(const engine::DateTime& startTime) {
    return static_cast<int>(Now().SecondsSince(startTime));
  }
};

struct DailyChallengeUtils {
  // The progress of two levels is the same when it differs by no more.
  static constexpr float Epsilon = 1e-6f;
  static bool IsSolved(float progress) { return progress > 1 - Epsilon; }
  static int DaysInMonth(const engine::DateTime& date);

  // A month by its key, as it stands in catalogues, records and names of files: "3_2024".
  static std::string ToDateStringBackend(const engine::DateTime& date);
  // The first day of that month. Nothing but digits may stand around the line.
  static std::optional<engine::DateTime> FromDateStringBackend(std::string_view text);

  // A version of a pack as part of a file's name.
  static std::string ToDateTimeStringNormalized(std::string version) {
    return core::PackFolder::ForFileName(std::move(version));
  }
};

}  // namespace daily_challenge
