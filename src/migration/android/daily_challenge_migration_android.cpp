/*
 * Carries daily challenge progress from an earlier Android edition's preferences and database into
 * the calendar. ReadDays gathers begun and solved days, and Migrate adds the tutorial flag, the
 * install date and the first month. The calendar must take in this data before it can name the
 * completed months, from which the cups are made and saved. Saved boards that cannot be read are
 * noted in _issue and do not stop the others.
 */
#include "migration/android/daily_challenge_migration_android.h"

#include <algorithm>
#include <cstdlib>

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/base/log.h"
#include "engine/scene/settings.h"
#include "migration/android/pref_utils.h"
#include "migration/db_data_provider.h"
#include "migration/migration_extensions.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/level_blob.h"

namespace migration {

using daily_challenge::DailyChallengeSettings;
using engine::DateTime;
using Extensions = MigrationExtensions;

namespace {

// The day that began with a midnight; nothing when that was one elsewhere. Where clocks are put
// forward at midnight, a day begins an hour late.
std::optional<DateTime> DayBegunAt(std::int64_t midnight) {
  constexpr std::int64_t Hour = 3600;
  if (!IsTime(midnight)) return std::nullopt;
  // Twelve hours on, the date is the right one even if the stamp lies an hour to either side of
  // midnight. The day's own midnight is then compared with the stamp: a difference of 3600 seconds
  // is accepted, one of 7200 is not.
  const DateTime noon = puzzle::TimestampToDateTime(midnight + 12 * Hour, false);
  const DateTime day{noon.Date().Ticks};
  return std::abs(puzzle::ToUnixTimestamp(day) - midnight) <= Hour ? std::optional(day)
                                                                   : std::nullopt;
}

}  // namespace

void DailyChallengeMigrationAndroid::MigrateOldDailyData() {
  MigrateOnce(puzzle::PrefsConsts::DailyChallengeMigrationState, 14);
}

void DailyChallengeMigrationAndroid::Migrate() {
  CommonData data = ReadDays();
  // The old flag says that the welcome is still to be shown, so it is turned round. If it is
  // missing, the tutorial counts as not shown.
  data.IsTutorialShown = !PrefUtils(_folder, PrefUtils::PreferencesFileName)
                              .GetBoolean("SHOW_WELCOME_TO_DC_POPUP", true);
  // The first opening kept by the old edition goes before the install date that the app reports.
  const DateTime installed = PrefUtils::EngineTime(_services.Data, _folder, "DC_FIRST_OPEN")
                                 .value_or(_services.App.InstallDate());
  data.InstallDateRaw = installed.ToBinaryText();
  const auto settings =
      engine::LoadSettings<DailyChallengeSettings>("settings/daily_challenge.json")
          .value_or(DailyChallengeSettings());
  DateTime first = GetEarliestMonthDate(settings, installed);
  // A day with progress may lie before the computed start, so the start moves back to the earliest
  // month found. The keys have to be readable as dates, since the result is used unchecked.
  for (const auto& [key, month] : data.Months)
    first = std::min(first, *daily_challenge::DailyChallengeUtils::FromDateStringBackend(key));
  data.FirstMonthRaw = DateTime{first.Ticks}.ToBinaryText();
  daily_challenge::DailyChallengeDataController calendar(settings, _services.Data);
  calendar.SetCommonDailyChallengeDataAfterMigration(data);

  CupsDTO cups;
  // Reads what the line above has stored, so the order of the two matters. Each completed month
  // gives one cup.
  for (const DateTime& month : calendar.GetCompletedMonthsDates())
    cups.push_back({puzzle::ToUnixTimestamp(month)});
  _services.Db.DoTransactionCommand([&](puzzle::DbConnection& db) {
    DbDataProvider(db).SetCups(cups);
    return true;
  });
}

DailyChallengeMigrationAndroid::CommonData DailyChallengeMigrationAndroid::ReadDays() {
  CommonData data;
  _services.Db.DoCommand([&](puzzle::DbConnection& db) {
    DbDataProvider saves(db);
    for (const SavedProgressDTO& board : saves.GetDcSavedProgresees()) {
      const auto day = DayBegunAt(board.date);
      // A stamp that is no midnight here, or a save without a board, is left out.
      if (!day || board.data.empty()) continue;
      // The guard is set around one board at a time, so that one that fails to load costs only its
      // own day.
      const bool isSound = engine::Guard("a saved day", [&] {
        Extensions::FillDcFromLevelData(data, *day, *puzzle::DeserializeLevelConfig(board.config),
                                        *puzzle::DeserializeLevelData(board.data));
      });
      if (!isSound) _issue = "LevelConfig == null";
    }
    // Solved levels come after the begun ones and are entered with a full share of 1.
    for (const DCCompletedLevelDTO& level : saves.GetDcCompletedLevels())
      if (const auto day = DayBegunAt(level.date_unix))
        Extensions::FillDcFromLevelProgress(data, *day, 1);
    return true;
  });
  return data;
}

DateTime DailyChallengeMigrationAndroid::GetEarliestMonthDate(
    const DailyChallengeSettings& settings, const DateTime& installed) const {
  const auto firstDay = [](const DateTime& date) {
    return DateTime::FromParts(date.Year(), date.Month(), 1);
  };
  const DateTime today = daily_challenge::DailyChallengeTimeManager::Today();
  // With static data the month comes from the settings, but never later than today, so a start in
  // the future is not possible.
  if (settings.UseStaticData)
    return std::min(DateTime::FromParts(settings.InstallDateYear, settings.InstallDateMonth, 1),
                    today);
  constexpr const char* key = "DC_MOUNTS_OFFSET";
  // The value in the current data goes first, then the old preference, then the default of the
  // settings.
  const int months = _services.Data.GetValue(
      key,
      PrefUtils(_folder, PrefUtils::EngineFileName).GetInt(key, settings.MonthBeforeInstallDate));
  // The first of the month is taken before going back, so that a short month cannot upset the sum:
  // 17 March with an offset of 2 gives 1 January. Negative offsets count as 0 and large ones end
  // at 1200 months.
  return std::min(firstDay(firstDay(installed).AddMonths(-std::clamp(months, 0, 1200))),
                  firstDay(today));
}

}  // namespace migration
