#pragma once
#include "migration/ios/db_data_provider_old_ios.h"
#include "puzzle/progress/unlock_difficulty_controller.h"

namespace migration {

// Difficulties that were open in the earlier iOS edition stay open, though most of its games were
// played on other boards. How many were won there waits among the settings until somebody counts.
struct DifficultyMigrationIos {
  static void SetMigratedData(core::IDataProvider& data, const SettingsDTO& old);
  static void Migrate(core::IDataProvider& data, puzzle::UnlockDifficultyController& difficulties);
};

}  // namespace migration
