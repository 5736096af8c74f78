/*
 * Reads the schedule for the rating question out of the configuration, with the defaults of the
 * struct for whatever is missing, and brings the list of wins and the number of levels into the
 * form that the logic relies on.
 */
#include "services/rate/rate_us_config.h"

#include <algorithm>

#include "core/util/text_extensions.h"

namespace services {
namespace {

// "3, 10, 25"; nothing when a part of it is no number.
std::vector<int> Numbers(const std::string& text) {
  std::vector<int> numbers;
  for (const std::string& part : core::Split(text, ',')) {
    const auto number = core::ParseInteger(part);
    // A number that changes in the cast does not fit an int; it spoils the whole list, just like a
    // part that is no number.
    if (!number || *number != static_cast<int>(*number)) return {};
    numbers.push_back(static_cast<int>(*number));
  }
  return numbers;
}

}  // namespace

RateUsConfig RateUsConfig::Read(const IConfigController& config) {
  RateUsConfig read;
  read.IsEnabled = config.GetConfigValue("rate_us_enabled", 1) > 0;
  if (auto wins = Numbers(config.GetConfigValue("rate_us_impression", std::string()));
      !wins.empty())
    read.Impressions = std::move(wins);
  // The logic steps through the list by index, so "10, 3" has to become 3, 10.
  std::ranges::sort(read.Impressions);
  const auto take = [&](const char* key, auto& value) {
    // The field still holds its default here, which is handed over as the fallback.
    value = config.GetConfigValue(key, value);
  };
  take("rate_us_interval", read.Interval);
  take("rate_us_prev_level_counted", read.PrevLevelCounted);
  constexpr int MostLevels = 1000;
  // The list of lost games has two entries more than this, and its first two are read without a
  // check, so it must not be negative: -5 becomes 0.
  read.PrevLevelCounted = std::clamp(read.PrevLevelCounted, 0, MostLevels);
  take("rate_us_actual_level_error", read.ActualLevelError);
  take("rate_us_prev_level_error", read.PrevLevelError);
  take("rate_us_days_after_rate", read.DaysAfterRate);
  take("rate_us_days_after_crash", read.DaysAfterCrash);
  take("rate_us_days_after_anr", read.DaysAfterAnr);
  take("rate_us_custom_ui", read.CustomUiForAndroid);
  return read;
}

}  // namespace services
