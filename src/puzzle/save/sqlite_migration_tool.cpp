/*
 * Makes the save database out of SQL scripts and raises older files to the current version. A new
 * database grows under another name and takes its own only when it is complete; an existing one
 * gets the patches above the number in its user_version. Scripts go through ApplyPatch as one
 * transaction each, so they must not begin or commit one themselves; only the totals can also run
 * inside a caller's.
 */
#include "puzzle/save/sqlite_migration_tool.h"

#include "engine/base/game_file.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;

// Changes that were left beside a file which is gone would be taken for those of the new one.
void SetAsideOldChanges(const fs::path& file) {
  if (fs::exists(With(file, "-wal"))) engine::SetAside(With(file, "-wal"));
  // SQLite can build this index of the -wal file anew, so it is deleted and not kept.
  fs::remove(With(file, "-shm"));
}

}  // namespace

SqliteMigrationToolSettings SqliteMigrationToolSettings::Load() {
  const auto read = [](const char* name) {
    const fs::path script = engine::Folders::Get().Assets / "sql" / name;
    const std::string text = engine::ReadText(script).value_or("");
    if (text.empty()) engine::ReportBrokenGameFile(script.string() + " is missing");
    return text;
  };
  const std::string tables = read("tables.sql");
  // The script for new files is also the patch to version 6.
  return {tables, {{6, tables}}, read("totals.sql"), read("derived.sql")};
}

bool SqliteMigrationTool::CreateDatabase(const fs::path& file, const Fill& fill) const {
  // It lies in the folder of the final file, so the rename stays within one file system.
  const fs::path fresh = With(file, ".new");
  const auto removeFresh = [&] {
    for (const char* ending : {"", "-journal"}) fs::remove(With(fresh, ending));
  };
  const bool isMade = engine::Guard("CreateDatabase", [&] {
    fs::create_directories(file.parent_path());
    // What a broken-off attempt left would otherwise be opened and built upon.
    removeFresh();
    {
      // The inner block ends the connection before the file is renamed.
      DbConnection connection(fresh);
      ApplyPatch(connection, _settings.TableCreationScript);
      if (fill) fill(connection);
    }
    // Has to come before the rename, so that the new file never stands beside the old changes.
    SetAsideOldChanges(file);
    fs::rename(fresh, file);
  });
  if (!isMade) engine::Guard("CreateDatabase", removeFresh);
  return isMade;
}

bool SqliteMigrationTool::HasStrangeParts(DbConnection& connection) const {
  // LIKE ignores case and finds the word anywhere, so a table whose definition merely contains
  // "check" counts as strange too.
  if (connection.Number("SELECT 1 FROM pragma_table_list WHERE schema = 'main' AND type <> 'table'"
                        " UNION ALL SELECT 1 FROM sqlite_master, pragma_table_xinfo(tbl_name)"
                        " WHERE hidden <> 0 OR sql LIKE '%CHECK%'"))
    return true;
  // The text is compared from the name on, since SQLite rewrites what stands before it, such as IF
  // NOT EXISTS. Indices it makes by itself have no sql. Defaults matter only with a bracket, as a
  // call has one.
  DbRows scripts = connection.Select(
      "SELECT substr(sql, instr(sql, name)) FROM sqlite_master"
      " WHERE type IN ('trigger', 'index') AND sql IS NOT NULL"
      " UNION SELECT dflt_value FROM sqlite_master, pragma_table_xinfo(tbl_name)"
      " WHERE dflt_value LIKE '%(%'");
  while (scripts.Next())
    if (_settings.TableCreationScript.find(scripts.Text(0)) == std::string::npos) return true;
  return false;
}

void SqliteMigrationTool::AddTables(DbConnection& connection) const {
  ApplyPatch(connection, _settings.TableCreationScript);
}

void SqliteMigrationTool::DeriveTables(DbConnection& connection) const {
  // Joined into one script, both parts take effect together or not at all.
  ApplyPatch(connection, _settings.TotalsScript + _settings.DerivedScript);
}

void SqliteMigrationTool::UpdateIfNeed(DbConnection& connection) const {
  // A file of version 4 goes through 5 and 6; one of version 6 or above through none.
  for (std::int64_t version = GetDbVersion(connection) + 1; version <= Version; ++version) {
    const auto patch = _settings.Patches.find(version);
    if (patch != _settings.Patches.end())
      ApplyPatch(connection, patch->second);
    else
      engine::LogWarning("Patch for db version " + std::to_string(version) +
                         " not exists! Maybe its forgotten?");
  }
}

std::int64_t SqliteMigrationTool::GetDbVersion(DbConnection& connection) {
  return connection.Number("PRAGMA user_version").value_or(0);
}

void SqliteMigrationTool::ApplyPatch(DbConnection& connection, const std::string& script) {
  // IMMEDIATE takes the write lock at once. It stands outside the try, because there is nothing to
  // roll back when it fails.
  connection.RunScript("BEGIN IMMEDIATE");
  try {
    connection.RunScript(script);
    connection.RunScript("COMMIT");
  } catch (const DbError& error) {
    engine::LogError(error.what());
    // SQLite may have rolled back by itself, and then this fails; the guard keeps that from hiding
    // the first error.
    engine::Guard("ApplyPatch", [&] { connection.RunScript("ROLLBACK"); });
    throw;
  }
}

}  // namespace puzzle
