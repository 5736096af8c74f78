/*
 * Works out the first month of the calendar, from the stored record or, when that is absent or
 * unreadable, from the clock and the settings. The constructor settles the record; FirstMonthData
 * parses it once and keeps the result.
 */
#include "daily_challenge/content/daily_challenge_data_controller.h"

#include "daily_challenge/content/daily_challenge_utils.h"
#include "engine/base/log.h"

namespace daily_challenge {

using engine::DateTime;

DailyChallengeDataController::DailyChallengeDataController(const DailyChallengeSettings& settings,
                                                           core::IDataProvider& provider)
    : _settings(settings) {
  engine::Guard("reading the daily challenges", [&] {
    _data = provider.GetValue<DailyChallengeCommonData>("DailyChallenge_Data");
  });
  if (!DateTime::ParseBinary(_data.FirstMonthRaw)) _data = CreateCommonData();
}

DailyChallengeCommonData DailyChallengeDataController::CreateCommonData() const {
  const DateTime now = DailyChallengeTimeManager::Now();
  DateTime first = now.AddMonths(-_settings.MonthBeforeInstallDate);
  // The earlier of the two dates counts, so a configured month that is still to come, say in 2030,
  // gives way to today.
  if (_settings.UseStaticData)
    first = std::min(DateTime::FromParts(_settings.InstallDateYear, _settings.InstallDateMonth, 1),
                     now.Date());
  return {now.ToBinaryText(), first.ToBinaryText()};
}

const DateTime& DailyChallengeDataController::FirstMonthData() {
  if (!_firstMonth) _firstMonth = DateTime::ParseBinary(_data.FirstMonthRaw).value_or(DateTime());
  return *_firstMonth;
}

}  // namespace daily_challenge
