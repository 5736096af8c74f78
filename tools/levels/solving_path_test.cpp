#include "solving_path.h"

#include <gtest/gtest.h>

#include "prover.h"
#include "random_level_for_tests.h"

namespace {

using namespace levels;

bool IsTrueFor(const Step& step, const Grid& solution) {
  if (step.WrittenCell >= 0 && solution[step.WrittenCell] != step.WrittenDigit) return false;
  for (const auto& strike : step.Struck)
    if (strike.Which & Only(solution[strike.Cell])) return false;
  return true;
}

// A conclusion that only happens to fit one solution would be a guess: on levels with two of them
// each step has to leave both alone.
TEST(SolvingPath, NoTechniqueGuesses) {
  Random random{1};
  std::array<int, TechniqueCount> uses{};
  int levelsWithTwo = 0;
  for (int round = 0; round < 2000; ++round) {
    const Level level = RandomLevel(random, round % 12);
    Level second = level;
    second.Solution = FindOtherSolution(level).value_or(level.Solution);
    // A second solution that repeats a digit in a cage is one that people rule out.
    const bool hasTwo = second.Solution != level.Solution && FaultOf(second).empty();
    levelsWithTwo += hasTwo;
    for (const Step& step : SolveByReason(level).Steps) {
      ++uses[static_cast<int>(step.How)];
      const char* name = InfoOf(step.How).Name;
      ASSERT_TRUE(IsTrueFor(step, level.Solution)) << name << "\n" << ToText(level);
      ASSERT_TRUE(!hasTwo || IsTrueFor(step, second.Solution)) << name << "\n" << ToText(level);
    }
  }
  EXPECT_GT(levelsWithTwo, 100);
  for (int technique = 0; technique < TechniqueCount; ++technique)
    EXPECT_GT(uses[technique], 0) << InfoOf(static_cast<Technique>(technique)).Name;
}

}  // namespace
