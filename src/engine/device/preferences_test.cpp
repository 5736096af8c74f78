/*
 * Checks the store against real files in a folder of each test's own. Most tests save with one
 * object and read with a fresh one, so that an answer comes from the disk and not from memory.
 * They cover the kinds of values, damaged files, links, a disk that refuses, values held back and
 * writing on a thread. The last one holds the shared clock and has to release it at its end.
 */
#include "engine/device/preferences.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/device/test_folder.h"

namespace {

using engine::Preferences;
namespace fs = std::filesystem;

class PreferencesTest : public testing::Test {
 protected:
  const engine::TestFolder _folder;
  const fs::path _file = _folder.Path / "deep" / "preferences.json";
};

TEST_F(PreferencesTest, EveryKindComesBackAsItself) {
  Preferences written(_file);
  written.SetText("name", "Ada \"37\"\n\xC3\xA9");
  // Its digits without the sign are one too large for the type, so reading them first and negating
  // afterwards would overflow.
  written.SetInteger("coins", INT64_MIN);
  // A real number without a fraction: if it came back as a whole one, GetReal would answer -1
  // below.
  written.SetReal("volume", 3);
  written.SetReal("tiny", 1e-300);
  written.SetText("gone", "x");
  written.Delete("gone");
  ASSERT_TRUE(written.Save());

  const Preferences read(_file);
  EXPECT_EQ(read.GetText("name"), "Ada \"37\"\n\xC3\xA9");
  EXPECT_EQ(read.GetInteger("coins"), INT64_MIN);
  EXPECT_EQ(read.GetReal("volume", -1), 3);
  EXPECT_EQ(read.GetReal("tiny"), 1e-300);
  EXPECT_FALSE(read.Has("gone"));

  EXPECT_EQ(read.GetInteger("volume", 7), 7) << "a real number is no whole one";
  EXPECT_EQ(read.GetReal("coins", 7), 7);
  EXPECT_EQ(read.GetText("coins", "none"), "none");
}

TEST_F(PreferencesTest, DamagedFilesAreSetAside) {
  // One is cut off, one is sound JSON but no object, and one is empty.
  for (const char* damaged : {"{\"coins\": 3", "[1, 2]", ""}) {
    // Removes what the last round set aside, or the next damaged file would get a numbered name.
    fs::remove_all(_file.parent_path());
    ASSERT_TRUE(engine::WriteWhole(_file, damaged));
    Preferences preferences(_file);
    EXPECT_FALSE(preferences.Has("coins"));
    preferences.SetInteger("coins", 4);
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(engine::ReadText(_file.string() + ".damaged"), damaged);
    EXPECT_EQ(Preferences(_file).GetInteger("coins"), 4);
  }
}

TEST_F(PreferencesTest, LinksStayAndLeadToTheFile) {
  const fs::path synchronised = _folder.Path / "synchronised";
  const fs::path real = synchronised / "own.json";
  fs::create_directories(_file.parent_path());
  fs::create_symlink("link", _file);
  // The path leads over two links. Each target is relative, and counts from the folder of its
  // link.
  fs::create_symlink("../synchronised/own.json", _file.parent_path() / "link");
  const auto save = [&](int coins) {
    Preferences preferences(_file);
    preferences.SetInteger("coins", coins);
    EXPECT_TRUE(preferences.Save());
    EXPECT_TRUE(fs::is_symlink(_file));
    EXPECT_EQ(Preferences(real).GetInteger("coins"), coins);
  };
  // Even the folder at the end of the links is missing, and saving has to create it.
  save(1);  // where nothing lies yet
  save(2);
  ASSERT_TRUE(engine::WriteWhole(real, "damaged"));
  // The damaged file is set aside beside the real one, not beside the link.
  save(3);
  EXPECT_EQ(engine::ReadText(real.string() + ".damaged"), "damaged");

  // The disk comes back while the game runs.
  fs::rename(synchronised, _folder.Path / "away");
  // The links lead nowhere at this moment, so the store takes itself for new.
  Preferences preferences(_file);
  preferences.SetInteger("coins", 4);
  fs::rename(_folder.Path / "away", synchronised);
  // Now a file with 3 coins is there. It is set aside under the second name, as the first is
  // taken, before 4 is written.
  EXPECT_TRUE(preferences.Save());
  // The store is no longer new, so this save replaces its own file and sets nothing aside.
  preferences.SetInteger("coins", 5);
  EXPECT_TRUE(preferences.Save());
  EXPECT_EQ(Preferences(real.string() + ".damaged-2").GetInteger("coins"), 3);
  EXPECT_EQ(Preferences(real).GetInteger("coins"), 5);

  // A link to itself leads nowhere.
  fs::remove(_file);
  // Looking for the file ends in an error here, which counts as no file.
  fs::create_symlink(_file.filename(), _file);
  Preferences looped(_file);
  looped.SetInteger("coins", 6);
  EXPECT_TRUE(looped.Save());
  EXPECT_EQ(Preferences(_file).GetInteger("coins"), 6);
}

TEST_F(PreferencesTest, StayInMemoryUntilTheDiskTakesThem) {
  // A file where the folder should be refuses even the administrator.
  ASSERT_TRUE(engine::WriteWhole(_file.parent_path(), "in the way"));
  Preferences preferences(_file);
  preferences.SetInteger("coins", 4);
  EXPECT_FALSE(preferences.Save());
  EXPECT_EQ(preferences.GetInteger("coins"), 4);

  fs::remove(_file.parent_path());
  // No value is set again: the refused save has left the change pending.
  EXPECT_TRUE(preferences.Save());
  EXPECT_EQ(Preferences(_file).GetInteger("coins"), 4);
}

TEST_F(PreferencesTest, WhatIsHeldBackIsWrittenWhenItIsReleased) {
  Preferences written(_file);
  written.SetInteger("coins", 3);
  written.SetInteger("open level", 7);
  written.HoldBack([&] {
    written.SetInteger("coins", 4);
    written.SetInteger("cups", 1);
    written.Delete("open level");
  });
  // This is outside the function, but the key is still held back, so the file keeps 3.
  written.SetInteger("coins", 5);
  written.SetInteger("sound", 1);
  const auto saved = [&] {
    EXPECT_TRUE(written.Save());
    const Preferences read(_file);
    std::string text;
    for (const char* key : {"coins", "cups", "open level", "sound"})
      text += std::to_string(read.GetInteger(key)) + " ";
    return text;
  };
  // Coins and the open level are as before, cups are missing and so read as 0, and sound was never
  // held back.
  EXPECT_EQ(saved(), "3 0 7 1 ");
  written.Release();
  // Now the deleted level is the one that reads as 0.
  EXPECT_EQ(saved(), "5 1 0 1 ");
}

TEST_F(PreferencesTest, ChangesAreWrittenBehindTheProgram) {
  engine::Clock& clock = engine::Clock::Get();
  // Play time moves only by Advance from here on, so the delays need no real waiting.
  clock.Hold(engine::DateTime::FromParts(2026, 1, 1));
  Preferences preferences(_file);
  const auto passTime = [&](double seconds) {
    clock.Advance(seconds);
    preferences.Update();
  };
  const auto isOnDisk = [&](int coins) {
    // The clock stands still, but the writing thread needs real time: up to five seconds.
    for (int i = 0; i < 500; ++i) {
      if (Preferences(_file).GetInteger("coins") == coins) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return false;
  };
  preferences.SetInteger("coins", 1);
  // The first Update after a change only sets the due time, one second ahead.
  passTime(0);
  passTime(0.9);
  EXPECT_FALSE(fs::exists(_file));
  // 1.1 seconds have passed in all.
  passTime(0.2);
  EXPECT_TRUE(isOnDisk(1));

  preferences.SetInteger("coins", 2);
  passTime(0);
  preferences.Update(true);
  EXPECT_TRUE(isOnDisk(2)) << "the player leaves the window";

  // What the disk refuses is tried again.
  fs::remove_all(_file.parent_path());
  ASSERT_TRUE(engine::WriteWhole(_file.parent_path(), "in the way"));
  preferences.SetInteger("coins", 3);
  preferences.Update(true);
  // Waits for a write still under way, then tries once more itself; both meet the file in the way.
  EXPECT_FALSE(preferences.Save());
  fs::remove(_file.parent_path());
  // Sets the new time, 30 seconds ahead after a refusal; the 60 seconds that follow pass it.
  passTime(0);
  passTime(60);
  EXPECT_TRUE(isOnDisk(3));
  clock.Release();
}

}  // namespace
