/*
 * Runs small shell scripts, found through PATH, to check how arguments, output and failure pass
 * between the engine and another program.
 */
#include "engine/device/program.h"

#include <gtest/gtest.h>

#include "engine/device/stand_in_program.h"

namespace {

TEST(Program, GetsItsArgumentsUntouchedAndLeavesNothingBehind) {
  const engine::StandInProgram program("cagegrid-stand-in");
  ASSERT_TRUE(engine::StartProgram("cagegrid-stand-in", {"two words", "$HOME; *", ""}));
  EXPECT_EQ(program.Arguments(), "[two words][$HOME; *][]");
  EXPECT_TRUE(program.AreAllGone());
}

TEST(Program, AnswersAtLength) {
  // More than a pipe holds by default, so the output must be read before the program's end is
  // awaited.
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
