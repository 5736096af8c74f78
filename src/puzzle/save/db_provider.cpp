#include "puzzle/save/db_provider.h"

#include <fstream>

#include "engine/base/log.h"
#include "engine/device/system.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/data_path_provider.h"
#include "puzzle/progress/game_constants.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;

enum class FileState { Missing, Damaged, Sound };

bool BeginsLikeADatabase(const fs::path& file) {
  constexpr std::string_view beginning = "SQLite format 3";
  std::string bytes(beginning.size(), 0);
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error("Can't read " + file.string());
  stream.read(bytes.data(), std::ssize(bytes));
  return bytes == beginning;
}

// A file without tables is what a program leaves that was ended while it made the database.
FileState Examine(const fs::path& file) {
  if (!fs::exists(file) || fs::is_empty(file)) return FileState::Missing;
  // To open a file that is no database would delete the changes beside it.
  if (!BeginsLikeADatabase(file)) return FileState::Damaged;
  try {
    DbConnection connection(file);
    if (connection.Number("SELECT count(*) FROM sqlite_master") == 0) return FileState::Missing;
    DbRows check = connection.Select("PRAGMA quick_check(1)");
    return check.Next() && check.Text(0) == "ok" ? FileState::Sound : FileState::Damaged;
  } catch (const DbError& error) {
    if (!error.IsDamage()) throw;
    return FileState::Damaged;
  }
}

// With the latest changes, which lie beside it: somebody may still get something out of both.
void SetAsideWithChanges(const fs::path& file) {
  const auto aside = engine::SetAside(file);
  fs::path changes = file, place = aside.value_or(file);
  changes += "-wal";
  place += "-wal";
  if (aside && fs::exists(changes)) fs::rename(changes, place);
}

void ReportMissingDatabase(const fs::path& folder) {
  SudokuAnalytics::SendDbCreateFailEvent(engine::system_info::Model(),
                                         engine::system_info::AppVersion(),
                                         engine::system_info::FreeDiskBytes(folder));
}

}  // namespace

DbProvider::DbProvider(const SqliteMigrationTool& migrationTool)
    : _filePath(SaveDataPathProvider().GetFilePath(DbConstants::DbEngineName)) {
  if (!engine::Guard("DbProvider", [&] { Open(migrationTool); })) Dispose();
}

void DbProvider::Open(const SqliteMigrationTool& migrationTool) {
  const FileState state = Examine(_filePath);
  if (state == FileState::Damaged) SetAsideWithChanges(_filePath);
  if (state != FileState::Sound && !migrationTool.CreateDatabase(_filePath))
    return ReportMissingDatabase(_filePath.parent_path());

  auto connection = std::make_unique<DbConnection>(_filePath);
  connection->RunScript(
      "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
      "PRAGMA wal_autocheckpoint=0");
  migrationTool.UpdateIfNeed(*connection);
  _checkpointer = std::make_unique<DbCheckpointer>(_filePath);
  _connection = std::move(connection);
}

void DbProvider::Command(const Function& action, bool hasAnswer) {
  try {
    action(*_connection);
    _checkpointer->OnCommit();
  } catch (...) {
    engine::LogCurrentException("db command");
    if (hasAnswer) throw;
  }
}

void DbProvider::Transact(const Function& action, bool hasAnswer) {
  const auto rollBack = [&] {
    engine::LogCurrentException("db command");
    try {
      _connection->RunScript("ROLLBACK");
    } catch (const DbError&) {
      // The database has done so itself.
    }
  };
  try {
    _connection->RunScript("BEGIN IMMEDIATE");
    action(*_connection);
    _connection->RunScript("COMMIT");
    _checkpointer->OnCommit();
  } catch (const DbError& error) {
    rollBack();
    throw DbError(error.Code, error.Message,
                  std::string("Failed to execute db command: ") +
                      (hasAnswer ? "Disk is full; " : "") + error.what() + "+" + error.Message);
  } catch (...) {
    rollBack();
    if (hasAnswer) throw;
  }
}

void DbProvider::Vacuum() {
  if (Initialized()) DoCommand([](DbConnection& db) { db.RunScript("VACUUM;"); });
}

void DbProvider::Dispose() {
  _checkpointer.reset();
  _connection.reset();
}

}  // namespace puzzle
