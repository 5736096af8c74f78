/*
 * Builds steps by hand, without a board, and compares whole sentences: for a digit written, for a
 * digit struck from two cells, and for a balance whose sides have to be swapped.
 */
#include "explanation.h"

#include <gtest/gtest.h>

namespace {

using namespace levels;

TEST(Explanation, TellsReasonAndResult) {
  CellSet pair(0);
  pair.Add(1);

  Step onlyPlace;
  onlyPlace.How = Technique::OnlyPlace;
  // Nine rows and nine columns come first, so the boxes start at 18 and 20 is box 3.
  onlyPlace.House = 20;
  onlyPlace.Write(8, 5);
  EXPECT_EQ(Explain(onlyPlace), "In box 3 only r1c9 can hold 5: r1c9 is 5.");

  Step combination;
  combination.How = Technique::CageCombination;
  combination.Sum = {pair, {}, 4};
  combination.About = Only(1) | Only(3);
  combination.Struck = {{0, Only(2)}, {1, Only(2)}};
  EXPECT_EQ(Explain(combination), "For r1c1 + r1c2 = 4 there are only 1 3: no 2 in r1c1, r1c2.");

  Step sum;
  sum.How = Technique::HouseSumOfMany;
  sum.Block = 0;
  // Says r9c9 - (r1c1 + r1c2) = -3.
  sum.Sum = {CellSet(80), pair, -3};
  sum.Struck = {{80, Only(9)}};
  EXPECT_EQ(Explain(sum),
            "The digits of row 1 make 45, and the cages there leave r1c1 + r1c2 = r9c9 + 3: "
            "no 9 in r9c9.");
}

}  // namespace
