/*
 * Keeps the calendar days of the earlier iOS edition under a key in the settings and later hands
 * them to Adopt, once. SetMigratedData has to come before MigrateFromNative, which remembers in a
 * state key that it is done.
 */
#include "migration/ios/daily_challenge_migration_ios.h"

#include <stdexcept>

#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"

namespace migration {

namespace {

constexpr const char* MigratedData = "DailyChallenge_MigratedData";

}  // namespace

void DailyChallengeMigrationIos::SetMigratedData(core::IDataProvider& data,
                                                 const CommonData& days) {
  data.SetValue(MigratedData, days);
}
bool DailyChallengeMigrationIos::HasMigratedData(const core::IDataProvider& data) {
  return data.HasKey(MigratedData);
}

void DailyChallengeMigrationIos::MigrateFromNative() {
  constexpr const char* StateKey = puzzle::PrefsConsts::DailyChallengeMigrationState;
  if (_services.Data.GetValue(StateKey, 0) == 1) return;
  puzzle::SudokuAnalytics::AdditionalMigrationStep([this] {
    if (!_services.Db.Initialized()) throw std::runtime_error("There is no place for saves");
    Migrate();
    // Written last: if Migrate throws, the state stays as it was.
    _services.Data.SetValue(StateKey, 1);
  });
}

void DailyChallengeMigrationIos::Migrate() {
  Adopt(_services.Data.GetValue<CommonData>(MigratedData), _services.App.InstallDate());
  // Deleted after Adopt has returned, so a failure there does not lose the days.
  _services.Data.Delete(MigratedData);
}

}  // namespace migration
