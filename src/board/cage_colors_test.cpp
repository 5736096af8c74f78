#include "board/cage_colors.h"

#include <gtest/gtest.h>

namespace board {
namespace {

using Neighbours = std::vector<std::vector<int>>;

std::vector<int> Paint(const Neighbours& neighbours, const CageColorChoice& choice) {
  const auto colors =
      PaintGroups(int(neighbours.size()), choice, [&](int group) { return neighbours[group]; });
  return {colors.begin(), colors.end()};
}

TEST(CageColorsTest, NeighboursDifferAndColorsAreUsedEvenly) {
  // A row of five: the third may be like the first, but 3 is not used yet.
  EXPECT_EQ(Paint({{1}, {0, 2}, {1, 3}, {2, 4}, {3}}, {{1, 2, 3}, {}, 9}),
            (std::vector{1, 2, 3, 1, 2}));
}

TEST(CageColorsTest, FurtherColorsStepInWhenNeighboursHaveTheFirst) {
  // Everybody touches everybody.
  const Neighbours five{{1, 2, 3, 4}, {0, 2, 3, 4}, {0, 1, 3, 4}, {0, 1, 2, 4}, {0, 1, 2, 3}};
  EXPECT_EQ(Paint(five, {{1, 2}, {5, 4}, 9}), (std::vector{1, 2, 5, 4, 9}));
}

}  // namespace
}  // namespace board
