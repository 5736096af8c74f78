#pragma once
#include <optional>

#include "core/storage/data_provider.h"
#include "daily_challenge/content/daily_challenge_settings.h"
#include "engine/base/date_time.h"

namespace daily_challenge {

// What is known of the player's own play. Times are DateTime's binary texts.
struct DailyChallengeCommonData {
  std::string InstallDateRaw;  // when this record was made
  std::string FirstMonthRaw;   // any time in the first month of the calendar

  using Described = engine::Fields<&DailyChallengeCommonData::InstallDateRaw,
                                   &DailyChallengeCommonData::FirstMonthRaw>;
};

// Keeps the record of the daily challenges.
class DailyChallengeDataController {
 public:
  DailyChallengeDataController(const DailyChallengeSettings& settings,
                               core::IDataProvider& provider);

  // The first month that the calendar offers. It stays for the whole run.
  const engine::DateTime& FirstMonthData();
  // From the first download on it has been told to servers, and another record changes it no more.
  bool FirstMonthDataFixed = false;

 private:
  DailyChallengeCommonData CreateCommonData() const;

  const DailyChallengeSettings& _settings;
  DailyChallengeCommonData _data;
  std::optional<engine::DateTime> _firstMonth;
};

}  // namespace daily_challenge
