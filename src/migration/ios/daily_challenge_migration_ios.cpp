#include "migration/ios/daily_challenge_migration_ios.h"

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
  constexpr int Stage = 22;  // after those of the games
  MigrateOnce(puzzle::PrefsConsts::DailyChallengeMigrationState, Stage);
}

void DailyChallengeMigrationIos::Migrate() {
  Adopt(_services.Data.GetValue<CommonData>(MigratedData), _services.App.InstallDate());
  _services.Data.Delete(MigratedData);
}

}  // namespace migration
