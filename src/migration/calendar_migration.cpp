/*
 * Hands the migrated daily challenge data to the calendar and then writes the cups of the
 * completed months to the database. The calendar must have the data first, because it is asked
 * which months are complete.
 */
#include "migration/calendar_migration.h"

#include <algorithm>

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/scene/settings.h"
#include "migration/db_data_provider.h"
#include "puzzle/progress/game_helpers.h"

namespace migration {

using daily_challenge::DailyChallengeSettings;
using engine::DateTime;

void CalendarMigration::Adopt(CommonData data, const DateTime& installed) {
  const auto settings =
      engine::LoadSettings<DailyChallengeSettings>("settings/daily_challenge.json")
          .value_or(DailyChallengeSettings());
  data.InstallDateRaw = installed.ToBinaryText();
  // The calendar starts at the month given by the settings and the install date, or earlier if the
  // player has data for an earlier month.
  DateTime first = GetEarliestMonthDate(settings, installed);
  for (const auto& [key, month] : data.Months)
    first = std::min(first, *daily_challenge::DailyChallengeUtils::FromDateStringBackend(key));
  data.FirstMonthRaw = DateTime{first.Ticks}.ToBinaryText();
  daily_challenge::DailyChallengeDataController calendar(settings, _services.Data);
  calendar.SetCommonDailyChallengeDataAfterMigration(data);

  CupsDTO cups;
  for (const DateTime& month : calendar.GetCompletedMonthsDates())
    cups.push_back({puzzle::ToUnixTimestamp(month)});
  _services.Db.DoTransactionCommand([&](puzzle::DbConnection& db) {
    DbDataProvider(db).SetCups(cups);
    return true;
  });
}

DateTime CalendarMigration::GetEarliestMonthDate(const DailyChallengeSettings& settings,
                                                 const DateTime& installed) const {
  const auto firstDay = [](const DateTime& date) {
    return DateTime::FromParts(date.Year(), date.Month(), 1);
  };
  const DateTime today = daily_challenge::DailyChallengeTimeManager::Today();
  if (settings.UseStaticData)
    return std::min(DateTime::FromParts(settings.InstallDateYear, settings.InstallDateMonth, 1),
                    today);
  // Someone who installed on 15 March with two months before gets 1 January. The number is kept
  // between 0 and 1200, so a negative one can't move the start past the install month, and an
  // install date in the future gives the current month at the latest.
  const int months = MonthsBeforeInstall(settings.MonthBeforeInstallDate);
  return std::min(firstDay(firstDay(installed).AddMonths(-std::clamp(months, 0, 1200))),
                  firstDay(today));
}

}  // namespace migration
