/*
 * Lets one program die with a full log, then checks what its crash file holds and how long ago
 * another program says the crash was.
 */
#include "services/local/crash_file.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/test_folder.h"

namespace services {
namespace {

// Each step takes place in a program of its own.
TEST(CrashFileDeathTest, KeepsTheLastWordsOfTheProgram) {
  const engine::TestFolder folder;
  const auto lastCrash = [&] {
    CrashFile::Watch(folder.Path);
    const std::int64_t seconds = CrashFile::SecondsFromLastCrash();
    // The exit code carries the result to the parent: 1 for no crash, 2 for one within the last
    // minute, 3 for an older one.
    std::_Exit(seconds == -1 ? 1 : seconds < 60 ? 2 : 3);
  };
  EXPECT_EXIT(lastCrash(), testing::ExitedWithCode(1), "");

  const auto die = [&] {
    CrashFile::Watch(folder.Path);
    for (int line = 0; line < 100; ++line) engine::LogInfo("line " + std::to_string(line) + ".");
    // Too long for a slot: it is cut, but must still end in a line break for "ABRT" to stand on
    // its own line.
    engine::LogError(std::string(1000, 'x'));
    std::abort();
  };
  EXPECT_EXIT(die(), testing::KilledBySignal(SIGABRT), "");
  const std::string text = engine::ReadText(folder.Path / "crash.txt").value_or("");
  EXPECT_EQ(text.find("line 60."), text.npos);
  EXPECT_LT(text.find("line 61."), text.find("line 99."));
  EXPECT_LT(text.find("line 99."), text.find("xxx\nABRT\n"));
  EXPECT_EXIT(lastCrash(), testing::ExitedWithCode(2), "");
}

}  // namespace
}  // namespace services
