#include "app/player_data.h"

#include <algorithm>
#include <vector>

#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/notifier.h"
#include "engine/device/preferences.h"
#include "migration/old_files.h"
#include "puzzle/progress/game_constants.h"

namespace app {
namespace {

namespace fs = std::filesystem;

// Deletes what has one of these names, with the damaged ones that were set aside. Where a name ends
// with a line, others go on from there.
bool Delete(const fs::path& folder, const std::vector<std::string>& names) {
  std::error_code error;
  std::vector<fs::path> found;
  for (const auto& entry : fs::directory_iterator(folder, error)) {
    const std::string file = entry.path().filename();
    if (std::ranges::any_of(names, [&](const std::string& name) {
          return file == name || file.starts_with(name.ends_with('_') ? name : name + ".");
        }))
      found.push_back(entry.path());
  }
  bool isDone = true;
  for (const fs::path& path : found) {
    fs::remove_all(path, error);
    if (!error) continue;
    engine::LogError("Not deleted: " + path.string() + ": " + error.message());
    isDone = false;
  }
  return isDone;
}

}  // namespace

bool DeletePlayerData() {
  engine::Notifier::Get().CancelAll();
  auto& preferences = engine::Preferences::Get();
  const std::string imported = preferences.GetText(migration::OldFiles::DoneKey);
  preferences.DeleteAll();
  preferences.Save();  // so nothing is on its way to the disk any more

  const engine::Folders& folders = engine::Folders::Get();
  bool isDone =
      Delete(folders.Persistent,
             {"Awards", "LiveOps", "Orvane", "Stats", "crash.txt", "preferences.json", "save",
              "save_dc_", "save_st", "seasonal_save", "sudoku", "sudoku_backup", "tolm_cache"});
  using puzzle::DbConstants::EarlierSettings;
  isDone &= Delete(folders.Persistent, {std::begin(EarlierSettings), std::end(EarlierSettings)});
  // Downloads, and what earlier versions kept one folder higher.
  isDone &= Delete(folders.Player, {"OrvaneData", "preferences.json", "save"});
  isDone &= Delete(folders.Cache, {"support"});
  // What was deleted does not come back from an earlier edition's file that is still there.
  const fs::path file = folders.Persistent / puzzle::DbConstants::DbNativeName;
  std::error_code ignored;
  if (!imported.empty() && (!imported.ends_with(" " + file.string()) || fs::exists(file, ignored)))
    preferences.SetText(migration::OldFiles::DoneKey, imported);
  return isDone;
}

}  // namespace app
