#include "migration/imports.h"

#include "core/container/project_context.h"
#include "migration/android/daily_challenge_migration_android.h"
#include "migration/android/live_ops_migration_android.h"
#include "migration/ios/daily_challenge_migration_ios.h"
#include "migration/ios/difficulty_migration_ios.h"
#include "migration/migration_manager.h"

namespace migration {

using core::Service;

namespace {

template <class Migration>
Migration Make() {
  return Migration(Service<MigrationManager>().Folder(),
                   {Service<core::IDataProvider>(), Service<services::ILumoAppController>(),
                    Service<puzzle::DbProvider>()});
}

}  // namespace

void ImportDifficulties() {
  DifficultyMigrationIos::Migrate(Service<core::IDataProvider>(),
                                  Service<puzzle::UnlockDifficultyController>());
}

void ImportDays() {
  if (DailyChallengeMigrationIos::HasMigratedData(Service<core::IDataProvider>()))
    Make<DailyChallengeMigrationIos>().MigrateFromNative();
  else
    Make<DailyChallengeMigrationAndroid>().MigrateOldDailyData();
}

void ImportEvents() { Make<LiveOpsMigrationAndroid>().MigrateOldLiveOpsData(); }

}  // namespace migration
