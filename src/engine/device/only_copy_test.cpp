/*
 * Forked children play the other copies of the program, while the test process itself becomes the
 * first one. Each child's exit code carries its answer back, and its errand arrives through a
 * signal and a file.
 */
#include "engine/device/only_copy.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/device/test_folder.h"

namespace {

// What another program is told that asks for the folder.
bool CanAnotherHave(const std::filesystem::path& folder, const char* errand = "") {
  // The lock belongs to one process and is not inherited, so the child asks as a stranger would.
  const pid_t other = fork();
  // _exit skips the destructors and exit handlers copied from the test.
  if (other == 0) _exit(engine::IsOnlyCopy(folder, errand) ? 1 : 0);
  int status = 0;
  waitpid(other, &status, 0);
  return WEXITSTATUS(status) == 1;
}

TEST(OnlyCopy, TheFirstHasTheFolderUntilItEndsAndHearsOfOthers) {
  const engine::TestFolder folder;
  const auto data = folder.Path / "data";
  EXPECT_TRUE(CanAnotherHave(data));
  EXPECT_TRUE(engine::IsOnlyCopy(data)) << "the one before has ended";
  EXPECT_EQ(engine::TakeErrand(), std::nullopt);
  for (const char* errand : {"a link", ""}) {
    EXPECT_FALSE(CanAnotherHave(data, errand));
    std::optional<std::string> taken;  // from a thread, and so perhaps a moment later
    for (int i = 0; i < 5000 && !taken; ++i, usleep(1000)) taken = engine::TakeErrand();
    EXPECT_EQ(taken, errand);
    EXPECT_EQ(engine::TakeErrand(), std::nullopt);
  }
  EXPECT_TRUE(CanAnotherHave(folder.Path / "another player"));
}

}  // namespace
