/*
 * Checks where the player's folders lie, with and without a named data folder, and that data from
 * the older place move without replacing newer ones.
 */
#include "engine/device/folders.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/base/files.h"
#include "engine/device/test_folder.h"

namespace {

using engine::Folders;

// For reads the environment anew at each call, while Get keeps its first answer.
TEST(Folders, FollowTheDesktopUnlessTheDataFolderIsNamed) {
  setenv("HOME", "/home/ada", 1);
  setenv("XDG_DATA_HOME", "/mnt/data", 1);
  // A relative path counts for nothing, so the cache falls back to .cache in HOME.
  setenv("XDG_CACHE_HOME", "relative", 1);
  const Folders usual = Folders::For({});
  EXPECT_EQ(usual.Player, "/mnt/data/cagegrid");
  EXPECT_EQ(usual.Persistent, "/mnt/data/cagegrid/data");
  EXPECT_EQ(usual.Cache, "/home/ada/.cache/cagegrid");

  const Folders named = Folders::For("/tmp/fresh");
  EXPECT_EQ(named.Persistent, "/tmp/fresh/data");
  EXPECT_EQ(named.Cache, "/tmp/fresh/cache");
  EXPECT_EQ(named.Assets, usual.Assets);
}

TEST(Folders, DataOfEarlierVersionsComeAlong) {
  const engine::TestFolder folder;
  const Folders folders = Folders::For(folder.Path);
  engine::WriteWhole(folder.Path / "save/db.sqlite", "levels");
  engine::WriteWhole(folder.Path / "preferences.json", "old");
  folders.MoveOldData();
  EXPECT_EQ(engine::ReadText(folders.Persistent / "save/db.sqlite"), "levels");
  EXPECT_EQ(engine::ReadText(folders.Persistent / "preferences.json"), "old");

  // The target exists by now, so MoveOldData returns before its rename, which would replace the
  // file.
  engine::WriteWhole(folder.Path / "preferences.json", "older");
  folders.MoveOldData();
  EXPECT_EQ(engine::ReadText(folders.Persistent / "preferences.json"), "old")
      << "what is new stays";
}

}  // namespace
