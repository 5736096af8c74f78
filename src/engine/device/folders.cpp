#include "engine/device/folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/game_name.h"
#include "engine/base/log.h"
#include "source_folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

fs::path Home() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : fs::temp_directory_path();
}

// A folder that the desktop lets the player move; relative paths in such a variable count for
// nothing.
fs::path DesktopFolder(const char* variable, const char* usual) {
  const char* named = std::getenv(variable);
  const fs::path folder = named ? named : "";
  return folder.is_absolute() ? folder : Home() / usual;
}

// The folder with the programs has others beside it, where they are built and where they are
// installed.
fs::path BesideProgram(const std::string& folder) {
  std::error_code error;
  return fs::read_symlink("/proc/self/exe", error).parent_path().parent_path() / folder;
}

}  // namespace

Folders& Folders::Get() {
  static Folders folders = For({});
  return folders;
}

Folders Folders::For(const fs::path& data) {
  Folders folders;
  std::error_code error;
  const fs::path installed = BesideProgram("share/games/" + GameFolder);
  const bool isInstalled = fs::is_directory(installed, error);
  folders.Assets = isInstalled ? installed : fs::path(CAGEGRID_ROOT "/assets");
  folders.Content = isInstalled ? installed / "content" : BesideProgram("content");
  if (data.empty()) {
    folders.Player = DesktopFolder("XDG_DATA_HOME", ".local/share") / GameFolder;
    folders.Cache = DesktopFolder("XDG_CACHE_HOME", ".cache") / GameFolder;
  } else {
    folders.Player = fs::absolute(data);
    folders.Cache = folders.Player / "cache";
  }
  folders.Persistent = folders.Player / "data";
  return folders;
}

void Folders::MoveOldData() const {
  const auto move = [](const fs::path& from, const fs::path& to) {
    std::error_code error;
    if (!fs::exists(from, error) || fs::exists(to, error)) return;
    fs::create_directories(to.parent_path(), error);
    fs::rename(from, to, error);
    if (error) LogError("The data in " + from.string() + " stay there: " + error.message());
  };
  for (const char* name : {"save", "preferences.json"}) move(Player / name, Persistent / name);
  // Downloaded content stood beside the usual folder, and may stand beside others' elsewhere.
  const char* content = "OrvaneData";
  if (Player == For({}).Player) move(Player.parent_path() / content, Player / content);
}

}  // namespace engine
