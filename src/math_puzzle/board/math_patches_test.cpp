/*
 * Checks how cells are shared out among patches, and that neighbouring patches differ in tint.
 * Both tests lay the pieces back onto the board, one entry for each cell, and look at the result.
 */
#include "math_puzzle/board/math_patches.h"

#include <gtest/gtest.h>

#include "math_puzzle/progress/math_puzzle_progress.h"

namespace math_puzzle {
namespace {

TEST(MathPatchesTest, ASharedNumberBelongsToTheLongestEquationOrToTheOneAcross) {
  const MathBoard level(*MathPuzzleGenerator::GenerateLevel("iJOJMgcAAhQE"), {0});
  const MathPatches patches(level);
  std::string seen(level.Cells().size(), ' ');
  for (const auto& piece : patches.Pieces)
    for (const int cell : piece.Cells) seen[cell] = char('a' + piece.Patch);
  // The three equations across stay whole. They cut column 6 into three pieces of d and column 0
  // into two of e: 3 + 3 + 2 = 8.
  EXPECT_EQ(seen,
            "aaaaaaa"
            "      d"
            "bbbbbbb"
            "e     d"
            "ccccccc"
            "e     d"
            "e     d");
  EXPECT_EQ(patches.Pieces.size(), 8u) << "those that read down are cut";
}

TEST(MathPatchesTest, PatchesThatTouchHaveDifferentTints) {
  const MathBoard level(*MathPuzzleProgress::GetTutorialLevel().Field(), {0});
  const MathPatches patches(level);
  std::vector<int> tints(level.Cells().size());
  for (const auto& piece : patches.Pieces)
    for (const int cell : piece.Cells) tints[cell] = patches.Tints[piece.Patch];
  // Only the two ends of a piece are compared with their neighbours, on a board 11 cells wide.
  // Cells of the same piece are passed over.
  for (const auto& piece : patches.Pieces)
    for (const int end : {piece.Cells.front(), piece.Cells.back()})
      for (const int next : {end - 1, end + 1, end - 11, end + 11})
        if (next >= 0 && next < 121 && std::ranges::count(piece.Cells, next) == 0) {
          EXPECT_NE(tints[next], tints[end]) << end << " " << next;
        }
}

}  // namespace
}  // namespace math_puzzle
