#include "engine/device/folders.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

using engine::Folders;

TEST(Folders, FollowTheDesktopUnlessTheDataFolderIsNamed) {
  setenv("HOME", "/home/ada", 1);
  setenv("XDG_DATA_HOME", "/mnt/data", 1);
  setenv("XDG_CACHE_HOME", "relative", 1);
  const Folders usual = Folders::For({});
  EXPECT_EQ(usual.Persistent, "/mnt/data/cagegrid");
  EXPECT_EQ(usual.Cache, "/home/ada/.cache/cagegrid");

  const Folders named = Folders::For("/tmp/fresh");
  EXPECT_EQ(named.Persistent, "/tmp/fresh");
  EXPECT_EQ(named.Cache, "/tmp/fresh/cache");
  EXPECT_EQ(named.Assets, usual.Assets);
}

}  // namespace
