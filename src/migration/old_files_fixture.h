#pragma once
#include <gtest/gtest.h>

#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "migration/old_edition.h"

namespace migration {

// For tests: a player's folder. Its name has all that a database's address could stumble over.
class OldFilesFixture : public testing::Test {
 protected:
  OldFilesFixture() { engine::Folders::Get().Persistent = _folder.Path / "a?b#c%20 d&mode=rwc"; }
  ~OldFilesFixture() override { engine::Folders::Get() = _before; }

  std::filesystem::path Folder() const { return engine::Folders::Get().Persistent; }
  OldFiles Files() { return {"", data}; }
  // The database that lies there, of an edition with these tables.
  std::unique_ptr<puzzle::DbConnection> Open(const char* tables) {
    Import import;
    import.OldFile = Files().Database();
    import.Old = Files().OpenDatabase();
    import.RescueOld(tables);
    return std::move(import.Old);
  }

  core::JsonProvider json;
  core::PrefsDataProvider data{&json};

 private:
  engine::TestFolder _folder;
  engine::Folders _before = engine::Folders::Get();
};

}  // namespace migration
