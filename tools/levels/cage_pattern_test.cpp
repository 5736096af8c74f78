/*
 * Builds cage patterns on random solved boards, tries to move every cell to each neighbour's cage,
 * and checks that the cages are still valid and mirrored.
 */
#include "cage_pattern.h"

#include <gtest/gtest.h>

#include "random_level_for_tests.h"

namespace {

using namespace levels;

TEST(CagePattern, StaysSoundAndSymmetricalThroughMoves) {
  Random random{1};
  for (int round = 0; round < 100; ++round) {
    // Twenty rounds for each of the five symmetries.
    const auto symmetry = static_cast<Symmetry>(round % 5);
    Level level;
    level.Solution = MakeSolvedBoard(random);
    CagePattern pattern(level.Solution, {{2, 3, 4, 5}, 3}, symmetry, random);
    int moved = 0;
    for (int cell = 0; cell < CellCount; ++cell)
      for (int neighbour : Neighbours(cell)) moved += pattern.Move(cell, neighbour);
    EXPECT_GT(moved, 0);

    level.Cages = Renumber(pattern.Cages());
    ASSERT_EQ(FaultOf(level), "");
    // Symmetry shows in the borders: two neighbours share a cage exactly when their mirror cells
    // do, whatever the cages' numbers.
    for (int cell = 0; cell < CellCount; ++cell)
      for (int neighbour : Neighbours(cell))
        ASSERT_EQ(
            level.Cages[cell] == level.Cages[neighbour],
            level.Cages[MirrorOf(symmetry, cell)] == level.Cages[MirrorOf(symmetry, neighbour)]);
  }
}

}  // namespace
