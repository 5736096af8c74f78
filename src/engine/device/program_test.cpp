#include "engine/device/program.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cerrno>

#include "engine/device/stand_in_program.h"

namespace {

// True once no child is left, neither running nor waiting for its end to be noticed.
bool HasNoChildren() {
  siginfo_t child;
  return waitid(P_ALL, 0, &child, WEXITED | WNOHANG | WNOWAIT) < 0 && errno == ECHILD;
}

TEST(Program, GetsItsArgumentsUntouchedAndLeavesNothingBehind) {
  const engine::StandInProgram program("cagegrid-stand-in");
  ASSERT_TRUE(engine::StartProgram("cagegrid-stand-in", {"two words", "$HOME; *", ""}));
  EXPECT_EQ(program.Arguments(), "[two words][$HOME; *][]");
  for (int wait = 0; wait < 5000 && !HasNoChildren(); ++wait)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(HasNoChildren());
}

TEST(Program, AnswersAtLength) {
  const std::string answer(100'000, 'x');
  const engine::StandInProgram program("cagegrid-stand-in", answer);
  EXPECT_EQ(engine::OutputOf("cagegrid-stand-in", {}), answer + "\n");
}

TEST(Program, SaysWhenThereIsNone) {
  EXPECT_FALSE(engine::StartProgram("cagegrid-nowhere", {}));
  EXPECT_EQ(engine::OutputOf("cagegrid-nowhere", {}), std::nullopt);
  EXPECT_EQ(engine::OutputOf("false", {}), std::nullopt) << "it failed";
}

}  // namespace
