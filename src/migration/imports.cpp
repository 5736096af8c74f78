/*
 * Builds the Android migrations of the calendar and of the events from the registered services and
 * runs them.
 */
#include "migration/imports.h"

#include "core/container/project_context.h"
#include "migration/android/daily_challenge_migration_android.h"
#include "migration/android/live_ops_migration_android.h"
#include "migration/migration_manager.h"

namespace migration {

using core::Service;

namespace {

// The services are looked up at each call, so they must be registered before an import starts. The
// migration lives just for that call.
template <class Migration>
Migration Make() {
  return Migration(Service<MigrationManager>().Folder(),
                   {Service<core::IDataProvider>(), Service<services::ILumoAppController>(),
                    Service<puzzle::DbProvider>()});
}

}  // namespace

void ImportDays() { Make<DailyChallengeMigrationAndroid>().MigrateOldDailyData(); }

void ImportEvents() { Make<LiveOpsMigrationAndroid>().MigrateOldLiveOpsData(); }

}  // namespace migration
