#pragma once
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "migration/module_migration.h"

namespace migration {

// Brings the days of the earlier Android edition into the calendar: solved ones, those that were
// begun, and the cups of full months.
class DailyChallengeMigrationAndroid : public ModuleMigration {
 public:
  using ModuleMigration::ModuleMigration;
  void MigrateOldDailyData();  // before the calendar is made

 private:
  using CommonData = daily_challenge::DailyChallengeCommonData;
  void Migrate() override;
  CommonData ReadDays();
  engine::DateTime GetEarliestMonthDate(const daily_challenge::DailyChallengeSettings& settings,
                                        const engine::DateTime& installed) const;
};

}  // namespace migration
