/*
 * Checks the shipped boards in two independent ways, by reason and by full search, and then
 * damages them to see that FaultOf names each kind of fault.
 */
#include "puzzle.h"

#include <gtest/gtest.h>

#include "source_folder.h"

namespace {

using namespace levels;

const std::string ShippedFolder = CAGEGRID_ROOT "/content/levels";

// Reason is quick, but may be wrong; trial is not.
TEST(OtherBoards, HaveOneSolutionEach) {
  for (const Batch& batch : Batches()) {
    const std::vector<Puzzle> puzzles = ReadPuzzles(ShippedFolder, batch);
    EXPECT_EQ(puzzles.size(), PuzzlesInBatch) << batch.File;
    for (const Puzzle& puzzle : puzzles) {
      EXPECT_EQ(FaultOf(puzzle, batch), "") << batch.File;
      // Asking for two solutions is enough to tell a single one from several.
      EXPECT_EQ(TiesOf(puzzle, batch).Solve(OpenChoices(puzzle, batch), 2).size(), 1u);
    }
  }
}

TEST(OtherBoards, FaultsAreFound) {
  for (const Batch& batch : Batches()) {
    const Puzzle sound = ReadPuzzles(ShippedFolder, batch)[0];
    Puzzle puzzle = sound;
    // Both cells share a row in each of the sizes 6, 9 and 16, so on a full board the swap breaks
    // columns, not the row.
    std::swap(puzzle.Solution[20], puzzle.Solution[22]);
    EXPECT_EQ(FaultOf(puzzle, batch), "its solution breaks the rules") << batch.File;
    if (batch.Game == Rules::Kakuro) continue;  // it has no givens
    puzzle = sound;
    puzzle.Givens.assign(puzzle.Givens.size(), false);
    EXPECT_EQ(FaultOf(puzzle, batch), "it needs a guess") << batch.File;
    EXPECT_EQ(TiesOf(puzzle, batch).Solve(OpenChoices(puzzle, batch), 2).size(), 2u);
  }
}

}  // namespace
