/*
 * Answers where a file or folder lies, moving it from the old data folder to its new place on the
 * way. GetPath looks at both places and calls MoveWithCompanions when just the old one is filled.
 * Whatever goes wrong with the move is logged, and the caller gets the old path, where the data
 * still is.
 */
#include "puzzle/progress/data_path_provider.h"

#include "core/util/application_utils.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;

void LogError(const fs::path& path, const std::string& error) {
  SudokuAnalytics::SendSDMigrationFailed(path.string() + ": " + error);
}

// A database's latest changes lie in two files beside it, which must go wherever it goes: first
// they, so that it never stands anywhere without them. Of the two, only the second can't be lost.
void MoveWithCompanions(const fs::path& from, const fs::path& to) {
  const auto move = [](fs::path source, fs::path target) {
    for (const char* ending : {"-shm", "-wal"}) {
      fs::path companion = source, place = target;
      companion += ending;
      place += ending;
      if (fs::exists(companion)) fs::rename(companion, place);
    }
  };
  // The name may hold subfolders that the new place doesn't have yet, and a rename doesn't create
  // them.
  if (to.has_parent_path()) fs::create_directories(to.parent_path());
  move(from, to);
  std::error_code error;
  // Takes an error code instead of throwing, so that the companions can be brought back to the
  // database before the failure is passed on to GetPath.
  fs::rename(from, to, error);
  if (!error) return;
  move(to, from);
  throw fs::filesystem_error("rename", from, to, error);
}

}  // namespace

fs::path DataPathProvider::GetFilePath(const std::string& file) const {
  return GetPath(file, Sort::File);
}
fs::path DataPathProvider::GetDirectoryPath(const std::string& folder) const {
  return GetPath(folder, Sort::Folder);
}

fs::path DataPathProvider::GetPath(const std::string& path, Sort sort) const {
  const auto exists = [&](const fs::path& place) {
    // With an error code, a place that can't be examined counts as empty instead of throwing.
    std::error_code error;
    return sort == Sort::File ? fs::is_regular_file(place, error) : fs::is_directory(place, error);
  };
  const fs::path old = engine::Folders::Get().Persistent / path;
  const fs::path present = _target / path;
  // The new path is returned even if nothing is there, so it also serves for a file yet to be
  // created.
  if (!exists(old)) return present;
  // Neither copy is overwritten: the old one stays in use, and this is reported again at the next
  // request.
  if (exists(present)) {
    LogError(path, "Target exist at two places.");
    return old;
  }
  try {
    MoveWithCompanions(old, present);
    return present;
  } catch (const fs::filesystem_error& error) {
    LogError(path, error.code().message());
    return old;
  }
}

DataPathProvider SaveDataPathProvider() {
  return DataPathProvider(core::ApplicationUtils::SaveDirectory());
}
DataPathProvider ResourcesDataPathProvider() {
  return DataPathProvider(core::ApplicationUtils::GameResources());
}

}  // namespace puzzle
