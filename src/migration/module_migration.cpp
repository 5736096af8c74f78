/*
 * Runs a module's import unless its stored state is 1, and writes that 1 only after a run without
 * failure; a start and an end event frame each try.
 */
#include "migration/module_migration.h"

#include "engine/base/log.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace migration {

void ModuleMigration::MigrateOnce(const char* stateKey, int stage) {
  if (_services.Data.GetValue(stateKey, 0) == 1) return;
  puzzle::SudokuAnalytics::SendMigrationStartEvent(stage);
  const bool isDone =
      _services.Db.Initialized() && engine::Guard("a module's import", [this] { Migrate(); });
  if (isDone) _services.Data.SetValue(stateKey, 1);
  puzzle::SudokuAnalytics::SendMigrationEndEvent(stage, isDone, _issue);
}

}  // namespace migration
