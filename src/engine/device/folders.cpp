#include "engine/device/folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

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

// Programs stand in a folder beside the content, both where they are built and where they are installed.
fs::path BesideProgram(const char* folder) {
  std::error_code error;
  return fs::read_symlink("/proc/self/exe", error).parent_path().parent_path() / folder;
}

// The source tree's own folder while the game is being developed, the installed one otherwise.
fs::path FindAssets() {
  std::error_code error;
  const fs::path source = fs::path(CAGEGRID_ROOT) / "assets";
  return fs::is_directory(source, error) ? source : BesideProgram("share/cagegrid");
}

fs::path FindContent() {
  std::error_code error;
  const fs::path built = BesideProgram("content");
  return fs::is_directory(built, error) ? built : BesideProgram("share/cagegrid/content");
}

}  // namespace

Folders& Folders::Get() {
  static Folders folders = For({});
  return folders;
}

Folders Folders::For(const fs::path& data) {
  Folders folders;
  folders.Assets = FindAssets();
  folders.Content = FindContent();
  if (data.empty()) {
    folders.Player = DesktopFolder("XDG_DATA_HOME", ".local/share") / "cagegrid";
    folders.Cache = DesktopFolder("XDG_CACHE_HOME", ".cache") / "cagegrid";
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
