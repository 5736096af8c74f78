#include "migration/old_files.h"

#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/system.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/sqlite_migration_tool.h"

namespace migration {

namespace fs = std::filesystem;
using puzzle::DbConnection, puzzle::With;

namespace {

constexpr const char* DoneKey = "MigratedFile";

}  // namespace

bool HasTable(DbConnection& db, const std::string& name) {
  return db
      .Number(
          "SELECT 1 FROM pragma_table_list WHERE schema = 'main' AND name = ?1 AND"
          " type = 'table' AND NOT EXISTS (SELECT 1 FROM pragma_table_xinfo(?1)"
          " WHERE hidden <> 0)",
          name)
      .has_value();
}

// A relative path counts from the data folder.
OldFiles::OldFiles(const std::string& folder, core::IDataProvider& data)
    : _folder(engine::Folders::Get().Persistent / folder),
      _database(_folder / puzzle::DbConstants::DbNativeName),
      _data(data) {}

bool OldFiles::HasDatabase() const {
  std::error_code error;
  return fs::is_regular_file(_database, error) && _data.GetValue<std::string>(DoneKey) != Mark();
}

// By what the very file is known again. A later version of the game may be able to read more.
std::string OldFiles::Mark() const {
  std::error_code error;
  const auto time = fs::last_write_time(_database, error).time_since_epoch().count();
  return engine::system_info::AppVersion() + " " + std::to_string(fs::file_size(_database, error)) +
         " " + std::to_string(time) + " " + _database.string();
}

void OldFiles::SetDone() { _data.SetValue(DoneKey, Mark()); }

// Where nothing can be written beside it, the latest changes are out of reach.
std::unique_ptr<DbConnection> OldFiles::OpenDatabase() const {
  const auto open = [&](DbConnection::Access access) {
    auto database = std::make_unique<DbConnection>(_database, access);
    database->RunScript("PRAGMA cell_size_check=ON");
    database->Number("SELECT count(*) FROM sqlite_master");  // now it is looked at
    return database;
  };
  try {
    return open(DbConnection::Access::Reading);
  } catch (const puzzle::DbError& error) {
    if (error.Trouble() == puzzle::DbTrouble::Damaged) throw;
    return open(DbConnection::Access::ReadOnly);
  }
}

// First the changes that lie beside it: whatever comes between, they are never taken for those of
// another database.
bool OldFiles::BackupDb() const {
  const fs::path backup = _folder / puzzle::DbConstants::BackupDbName;
  const auto files = {"-shm", "-journal", "-wal", ""};
  return engine::Guard("keeping the earlier edition's games", [&] {
    if (fs::exists(backup))
      for (const char* ending : files) fs::remove(With(backup, ending));
    for (const char* ending : files)
      if (fs::exists(With(_database, ending)))
        fs::rename(With(_database, ending), With(backup, ending));
  });
}

}  // namespace migration
