#include "puzzle/save/db_provider.h"

#include <fstream>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/system.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/data_path_provider.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/db_rescue.h"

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
FileState Examine(const fs::path& file, const SqliteMigrationTool& tool, int patience) {
  if (!fs::exists(file) || fs::is_empty(file)) return FileState::Missing;
  // To open a file that is no database would delete the changes beside it.
  if (!BeginsLikeADatabase(file)) return FileState::Damaged;
  try {
    DbConnection connection(file);
    connection.SetPatience(patience);
    if (connection.Number("SELECT count(*) FROM sqlite_master") == 0) return FileState::Missing;
    if (tool.HasStrangeParts(connection)) return FileState::Damaged;
    DbRows check = connection.Select("PRAGMA quick_check(1)");
    return check.Next() && check.Text(0) == "ok" ? FileState::Sound : FileState::Damaged;
  } catch (const DbError& error) {
    if (error.Trouble() != DbTrouble::Damaged) throw;
    return FileState::Damaged;
  }
}

// With the latest changes, which lie beside it: somebody may still get something out of both.
void SetAsideWithChanges(const fs::path& file) {
  const auto aside = fs::exists(file) ? engine::SetAside(file) : std::nullopt;
  const fs::path changes = With(file, "-wal");
  if (!fs::exists(changes)) return;
  if (aside)
    fs::rename(changes, With(*aside, "-wal"));
  else
    engine::SetAside(changes);
}

void ReportMissingDatabase(const fs::path& folder) {
  SudokuAnalytics::SendDbCreateFailEvent(engine::system_info::Model(),
                                         engine::system_info::AppVersion(),
                                         engine::system_info::FreeDiskBytes(folder));
}

}  // namespace

// Opening ----------------------------------------------------------------------------------------

DbProvider::DbProvider(SqliteMigrationTool migrationTool)
    : _migrationTool(std::move(migrationTool)),
      _filePath(engine::PlaceOf(SaveDataPathProvider().GetFilePath(DbConstants::DbEngineName))) {
  Open();
  if (!Initialized()) ReportMissingDatabase(_filePath.parent_path());
}

void DbProvider::Open() {
  _openedAt = engine::Clock::Get().PlaySeconds();
  Dispose();
  DbTrouble trouble = DbTrouble::None;
  try {
    OpenToWrite();
    return SetTrouble(DbTrouble::None);
  } catch (const DbError& error) {
    engine::LogCurrentException("DbProvider");
    trouble = error.Trouble();
  } catch (const std::exception&) {
    engine::LogCurrentException("DbProvider");
  }
  Dispose();
  if (trouble == DbTrouble::None) trouble = DbTrouble::NotWritable;
  // What another program is writing can't be read in this way.
  std::error_code ignored;
  if (trouble != DbTrouble::InUse && fs::exists(_filePath, ignored))
    engine::Guard("DbProvider", [&] {
      auto connection = std::make_unique<DbConnection>(_filePath, DbConnection::Access::ReadOnly);
      if (!_migrationTool.HasStrangeParts(*connection)) _connection = std::move(connection);
    });
  SetTrouble(trouble);
}

// What was read out of a damaged file takes its place as a whole: if the game ends in between, this
// goes on at the next start.
void DbProvider::TakeRescued() {
  const fs::path rescued = With(_filePath, ".rescued");
  if (!fs::exists(rescued)) return;
  SetAsideWithChanges(_filePath);
  fs::rename(rescued, _filePath);
  _isRescued = true;
}

void DbProvider::OpenToWrite() {
  TakeRescued();
  const FileState state = Examine(_filePath, _migrationTool, Patience());
  const auto rescue = [&](DbConnection& fresh) {
    if (BeginsLikeADatabase(_filePath)) CopyReadableRows(_filePath, fresh);
  };
  bool isThere = true;
  if (state == FileState::Missing) isThere = _migrationTool.CreateDatabase(_filePath);
  if (state == FileState::Damaged)
    isThere = _migrationTool.CreateDatabase(With(_filePath, ".rescued"), rescue);
  if (!isThere) throw std::runtime_error("There is no place for saves");
  TakeRescued();

  auto connection = std::make_unique<DbConnection>(_filePath);
  connection->RunScript(
      "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
      "PRAGMA wal_autocheckpoint=0; PRAGMA journal_size_limit=1048576");
  _migrationTool.UpdateIfNeed(*connection);
  if (!connection->Number("SELECT 1 FROM sqlite_master WHERE name = 'imported_games'"))
    _migrationTool.AddTables(*connection);
  // Somebody has played before there were these tables, or only a part of them could be rescued.
  const bool isBehind = connection->Number("SELECT 1 FROM started_levels LIMIT 1") &&
                        !connection->Number("SELECT 1 FROM level_totals LIMIT 1");
  if (_isRescued || isBehind) _migrationTool.DeriveTables(*connection);
  _checkpointer = std::make_unique<DbCheckpointer>(_filePath);
  _connection = std::move(connection);
}

void DbProvider::TryAgain() {
  if (_isInTransaction) return;
  const bool isOpen = _checkpointer && _trouble != DbTrouble::Damaged;
  if (!isOpen && engine::Clock::Get().PlaySeconds() >= _openedAt + 10) Open();
}

void DbProvider::LookAgain() {
  TryAgain();
  if (!_checkpointer || _trouble == DbTrouble::None) return;
  // So little may still fit where a level does not.
  if (engine::system_info::IsDiskFull(_filePath.parent_path())) return;
  try {
    DoTransactionCommand([](DbConnection& db) {
      db.RunScript("PRAGMA user_version=" + std::to_string(*db.Number("PRAGMA user_version")));
    });
  } catch (const DbError&) {
    // It is logged, and the trouble known.
  }
}

void DbProvider::SetTrouble(DbTrouble trouble) {
  if (trouble == DbTrouble::NotWritable && engine::system_info::IsDiskFull(_filePath.parent_path()))
    trouble = DbTrouble::DiskFull;
  if (std::exchange(_trouble, trouble) == trouble) return;
  if (_connection) _connection->SetPatience(Patience());
  TroubleChanged.Raise();
}

// Statements -------------------------------------------------------------------------------------

void DbProvider::Command(const Function& action, bool hasAnswer) {
  try {
    action(*_connection);
    if (_checkpointer) _checkpointer->OnCommit(IsUrgent);
  } catch (...) {
    engine::LogCurrentException("db command");
    if (hasAnswer) throw;
  }
}

void DbProvider::RollBack() {
  _isInTransaction = false;
  engine::LogCurrentException("db command");
  try {
    _connection->RunScript("ROLLBACK");
  } catch (const DbError&) {
    // The database has done so itself.
  }
}

void DbProvider::Transact(const Function& action, bool hasAnswer) {
  if (_isInTransaction) return action(*_connection);
  try {
    _connection->RunScript("BEGIN IMMEDIATE");
    _isInTransaction = true;
    action(*_connection);
    _connection->RunScript("COMMIT");
    _isInTransaction = false;
    if (!_checkpointer) return;  // only something that changes nothing comes to an end here
    _checkpointer->OnCommit(IsUrgent);
    SetTrouble(DbTrouble::None);
  } catch (const DbError& error) {
    RollBack();
    if (error.Trouble() != DbTrouble::None) SetTrouble(error.Trouble());
    throw DbError(error.Code, error.Message,
                  std::string("Failed to execute db command: ") +
                      (hasAnswer ? "Disk is full; " : "") + error.what() + "+" + error.Message);
  } catch (...) {
    RollBack();
    if (hasAnswer) throw;
  }
}

void DbProvider::Read(const Function& action) {
  if (_isInTransaction) return action(*_connection);
  try {
    _connection->RunScript("BEGIN");
    action(*_connection);
    _connection->RunScript("COMMIT");
  } catch (const DbError& error) {
    RollBack();
    if (error.Trouble() == DbTrouble::Damaged) SetTrouble(DbTrouble::Damaged);
  } catch (...) {
    RollBack();
  }
}

// It writes the whole file anew, so it waits until a tenth of that would be saved.
void DbProvider::Vacuum() {
  if (!_checkpointer) return;
  DoCommand([](DbConnection& db) {
    const auto unused = *db.Number("PRAGMA freelist_count");
    if (unused > 0 && unused * 10 >= *db.Number("PRAGMA page_count")) db.RunScript("VACUUM;");
  });
}

void DbProvider::Dispose() {
  _checkpointer.reset();
  _connection.reset();
}

}  // namespace puzzle
