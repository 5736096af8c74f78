#pragma once
#include "liveops/events/live_ops_common_progress.h"
#include "migration/android/pref_utils.h"
#include "migration/module_migration.h"

namespace migration {

// Brings over which events the player of the earlier Android edition has seen, and how far he was
// with the last one. Who has seen events here already keeps those.
class LiveOpsMigrationAndroid : public ModuleMigration {
 public:
  using ModuleMigration::ModuleMigration;
  void MigrateOldLiveOpsData();  // before the events begin

 private:
  void Migrate() override;
  liveops::LiveOpsCommonProgress ReadCommon(const PrefUtils& old) const;
};

}  // namespace migration
