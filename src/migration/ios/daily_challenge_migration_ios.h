#pragma once
#include "migration/calendar_migration.h"

namespace migration {

// The days of the earlier iOS edition. They wait among the settings until there is a calendar.
class DailyChallengeMigrationIos : public CalendarMigration {
 public:
  using CalendarMigration::CalendarMigration;
  static void SetMigratedData(core::IDataProvider& data, const CommonData& days);
  static bool HasMigratedData(const core::IDataProvider& data);
  void MigrateFromNative();

 private:
  void Migrate() override;
};

}  // namespace migration
