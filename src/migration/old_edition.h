#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <vector>

#include "migration/db_data_provider.h"
#include "migration/old_files.h"

namespace migration {

// A step can't do all of its work. What it has done stays, and the next ones follow.
struct MigrationException : std::runtime_error {
  using runtime_error::runtime_error;
};

// A part of an import, as it is reported.
struct MigrationStep {
  int Stage = 0;
  enum class Thread { Main, Worker } On = Thread::Worker;
  std::function<void()> Do;
  float Progress = 0;  // of the whole, when it is done
};

// What the steps of an import work with. All that they write into the save database is one
// transaction: it is there once they have all run, or not at all.
struct Import {
  ImportWatch Watch;
  std::filesystem::path OldFile, SaveFile;
  std::unique_ptr<puzzle::DbConnection> Old, SaveDb;
  std::unique_ptr<DbDataProvider> Saves;

  bool HasOwnGames = false;  // the player has played this edition before
  std::int64_t LastId = 0;   // imported rows have numbers above it
  int CompletedGames = 0;    // in the earlier edition
  bool HasImported = false;  // games that were not here yet
  bool HasProblems = false;  // some steps did not do all of their work
  bool IsStored = false;

  // A damaged database gives way to one with whatever can be read of these tables.
  void RescueOld(const char* tables);
  void OpenSaves();
  void Store();  // throws when there is nothing to be stored, because nothing could be read
};

// What differs from one earlier edition to the other.
class OldEdition {
 public:
  virtual ~OldEdition() = default;
  // From the opened database of that edition to the last row; Import::OpenSaves is one of them.
  // What they change of the player's settings is on the disk before what they write is stored.
  virtual std::vector<MigrationStep> Steps() = 0;
};

}  // namespace migration
