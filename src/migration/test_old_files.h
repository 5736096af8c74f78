#pragma once
// For tests: a folder with the database of an earlier edition.
#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "migration/old_edition.h"

namespace migration {

class TestOldFiles {
 public:
  // The script makes its tables.
  TestOldFiles(std::filesystem::path folder, const std::string& name, const std::string& tables)
      : Folder(std::move(folder)), File(Folder / name) {
    std::filesystem::create_directories(Folder);
    Run("PRAGMA synchronous=OFF;" + tables);
  }
  void Run(const std::string& script) const { puzzle::DbConnection(File).RunScript(script); }

  // The solution of its boards: rows shift by three, bands by one.
  static int Answer(int cell) { return (cell / 9 * 3 + cell / 27 + cell % 9) % 9 + 1; }

  const std::filesystem::path Folder, File;
};

// For fuzzers: has an edition's reader try any bytes as its database, which stays as it is.
template <class Reader, class Action>
void ReadStrangeDatabase(const std::string& bytes, const Action& read) {
  static const engine::TestFolder folder;
  static core::JsonProvider json;
  static core::PrefsDataProvider data{&json};
  engine::Folders::Get().Persistent = folder.Path;
  Import import;
  import.OldFile = folder.Path / "sudoku.db";
  engine::WriteWhole(import.OldFile, bytes);
  engine::Guard("", [&] {
    import.Old = OldFiles("", data).OpenDatabase();
    if (!Reader::IsIn(*import.Old)) return;
    import.RescueOld(Reader::Tables);
    read(import.Old);
  });
  if (engine::ReadText(import.OldFile) != bytes) __builtin_trap();
}

}  // namespace migration
