#pragma once
#include "migration/calendar_migration.h"

namespace migration {

// The days of the earlier Android edition, whose levels are in the save database by now.
class DailyChallengeMigrationAndroid : public CalendarMigration {
 public:
  using CalendarMigration::CalendarMigration;
  void MigrateOldDailyData();

 private:
  void Migrate() override;
  int MonthsBeforeInstall(int usual) const override;
  CommonData ReadDays();
};

}  // namespace migration
