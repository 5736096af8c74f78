#pragma once
#include <filesystem>
#include <memory>

#include "core/storage/data_provider.h"
#include "puzzle/save/db_connection.h"

namespace migration {

// Whether a stranger's database has a table of this name, with nothing in it that is computed.
bool HasTable(puzzle::DbConnection& db, const std::string& name);

// What an earlier edition of the game has left: a database, and maybe files with settings beside
// it. They lie in the player's data folder, or where "earlier_edition" in online.json says.
class OldFiles {
 public:
  OldFiles(const std::string& folder, core::IDataProvider& data);

  const std::filesystem::path& Folder() const { return _folder; }
  const std::filesystem::path& Database() const { return _database; }
  // Whether there is one that was not dealt with yet.
  bool HasDatabase() const;
  // It is only read, with the changes that lie beside it. Throws a DbError.
  std::unique_ptr<puzzle::DbConnection> OpenDatabase() const;

  // It is not looked at again, unless it changes.
  void SetDone();
  // The same by another name, which it keeps as a backup: false where the folder can't be written.
  bool BackupDb() const;

 private:
  std::string Mark() const;

  std::filesystem::path _folder, _database;
  core::IDataProvider& _data;
};

}  // namespace migration
