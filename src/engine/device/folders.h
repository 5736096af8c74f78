#pragma once
#include <filesystem>

namespace engine {

// Where things lie. Paths are plain; folders are made when something is first written there.
class Folders {
 public:
  static Folders& Get();

  // All that is the player's: XDG_DATA_HOME/cagegrid, or what --data named. Removing it is a fresh
  // start.
  std::filesystem::path Player;

  // The data in it. What belongs beside them stands in Player, too.
  std::filesystem::path Persistent;

  // What comes with the game and is only read: templates, settings, strings.
  std::filesystem::path Assets;

  // The same, made by the build from the content folder: packed levels, sounds.
  std::filesystem::path Content;

  // What can be made anew at any time.
  std::filesystem::path Cache;

  // The folders for a player's data folder; empty means the usual one.
  static Folders For(const std::filesystem::path& data);

  // Earlier versions kept the data one folder higher: moves what is there to where it is now.
  void MoveOldData() const;
};

}  // namespace engine
