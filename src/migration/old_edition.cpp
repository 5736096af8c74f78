#include "migration/old_edition.h"

#include "engine/base/log.h"
#include "puzzle/save/db_rescue.h"

namespace migration {

using puzzle::DbConnection;

namespace {

bool IsWhole(DbConnection& db) {
  bool isWhole = false;
  engine::Guard("checking the earlier edition's games", [&] {
    db.RunScript("PRAGMA ignore_check_constraints=ON");
    puzzle::DbRows check = db.Select("PRAGMA quick_check(1)");
    isWhole = check.Next() && check.Text(0) == "ok";
  });
  return isWhole;
}

}  // namespace

void Import::RescueOld(const char* tables) {
  if (IsWhole(*Old)) return;
  auto rescued = std::make_unique<DbConnection>(":memory:");
  rescued->RunScript(tables);
  puzzle::CopyReadableRows(OldFile, *rescued);
  Old = std::move(rescued);
}

void Import::OpenSaves() {
  if (!std::filesystem::exists(SaveFile))
    throw MigrationDbException("there is no save database", "BEGIN");
  SaveDb = std::make_unique<DbConnection>(SaveFile);
  SaveDb->RunScript("BEGIN IMMEDIATE");
  Saves = std::make_unique<DbDataProvider>(*SaveDb, &Watch);
  HasOwnGames = Saves->HasGames();
  LastId = Saves->LastId();
}

void Import::Store() {
  if (HasProblems && !HasImported) throw MigrationException("nothing could be read");
  SaveDb->RunScript("COMMIT");
  IsStored = true;
  Saves.reset();
  SaveDb.reset();
  Old.reset();
}

}  // namespace migration
