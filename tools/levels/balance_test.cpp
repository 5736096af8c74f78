/*
 * Checks the rules from Scales against the solutions of random levels, made with 0 to 55 in steps
 * of five as the second argument.
 */
#include "balance.h"

#include <gtest/gtest.h>

#include "random_level_for_tests.h"

namespace {

using namespace levels;

TEST(Balance, HoldsForEveryBlockWhateverIsKnown) {
  Random random{1};
  for (int known = 0; known < 60; known += 5) {
    const Level level = RandomLevel(random, known);
    const Scales scales(CagesOf(level));
    for (int block = 0; block < static_cast<int>(Blocks().size()); ++block) {
      // Passing the whole solution is fine, as Weigh reads digits of the givens only; the rest
      // must still balance.
      const Balance balance = scales.Weigh(block, level.Givens, level.Solution);
      int total = 0;
      for (int cell : balance.Inside) total += level.Solution[cell];
      for (int cell : balance.Outside) total -= level.Solution[cell];
      ASSERT_EQ(total, balance.Total) << Blocks()[block].Name();
      ASSERT_TRUE((balance.Cells() & level.Givens).IsEmpty());
    }
  }
}

}  // namespace
