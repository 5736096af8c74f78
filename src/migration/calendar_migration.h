#pragma once
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "migration/module_migration.h"

namespace migration {

// Brings the days of an earlier edition into the calendar, before that is made: solved ones, those
// that were begun, and the cups of full months.
class CalendarMigration : public ModuleMigration {
 public:
  using ModuleMigration::ModuleMigration;

 protected:
  using CommonData = daily_challenge::DailyChallengeCommonData;

  void Adopt(CommonData data, const engine::DateTime& installed);
  // How many months before the game was installed the calendar begins; as many as for a new player
  // where that edition does not tell.
  virtual int MonthsBeforeInstall(int usual) const { return usual; }

 private:
  engine::DateTime GetEarliestMonthDate(const daily_challenge::DailyChallengeSettings& settings,
                                        const engine::DateTime& installed) const;
};

}  // namespace migration
