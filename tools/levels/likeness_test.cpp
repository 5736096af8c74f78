/*
 * Compares canonical grids: a board and its mirrored copies with renamed digits must share one,
 * while a second random board must get another.
 */
#include "likeness.h"

#include <gtest/gtest.h>

#include "random_level_for_tests.h"

namespace {

using namespace levels;

TEST(Likeness, SeesThroughTurnsMirrorsAndOtherDigits) {
  Random random{1};
  const Grid board = MakeSolvedBoard(random);
  for (int way = 1; way < 5; ++way) {
    Grid changed;
    // The shift turns 1 into 2 and 9 into 1.
    for (int cell = 0; cell < CellCount; ++cell)
      changed[cell] = board[MirrorOf(static_cast<Symmetry>(way), cell)] % 9 + 1;
    EXPECT_EQ(CanonicalBoard(changed), CanonicalBoard(board));
  }
  EXPECT_NE(CanonicalBoard(MakeSolvedBoard(random)), CanonicalBoard(board));
}

}  // namespace
