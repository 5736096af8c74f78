#include "engine/device/only_copy.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/device/test_folder.h"

namespace {

// What another program is told that asks for the folder.
bool CanAnotherHave(const std::filesystem::path& folder) {
  const pid_t other = fork();
  if (other == 0) _exit(engine::IsOnlyCopy(folder) ? 1 : 0);
  int status = 0;
  waitpid(other, &status, 0);
  return WEXITSTATUS(status) == 1;
}

TEST(OnlyCopy, TheFirstHasTheFolderUntilItEndsAndHearsOfOthers) {
  const engine::TestFolder folder;
  const auto data = folder.Path / "data";
  EXPECT_TRUE(CanAnotherHave(data));
  EXPECT_TRUE(engine::IsOnlyCopy(data)) << "the one before has ended";
  EXPECT_FALSE(engine::WasCalled());
  EXPECT_FALSE(CanAnotherHave(data));
  bool wasCalled = false;  // by a thread, and so perhaps a moment later
  for (int i = 0; i < 5000 && !wasCalled; ++i, usleep(1000)) wasCalled = engine::WasCalled();
  EXPECT_TRUE(wasCalled);
  EXPECT_FALSE(engine::WasCalled());
  EXPECT_TRUE(CanAnotherHave(folder.Path / "another player"));
}

}  // namespace
