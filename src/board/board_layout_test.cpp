#include "board/board_layout.h"

#include <gtest/gtest.h>

namespace board {
namespace {

// The lines between the regions of a board, as "from>to" in corners of cells from the upper left.
std::string LinesBetween(const std::vector<std::string>& regions) {
  const int width = int(regions[0].size()), height = int(regions.size());
  const BoardLayout layout({width, height}, {10, 10});
  std::string all;
  for (const BoardLine& line : layout.Lines([&](puzzle::GridPoint one, puzzle::GridPoint other) {
         return regions[one.y][one.x] != regions[other.y][other.x];
       })) {
    const auto corner = [&](engine::Vec2 point) {
      return engine::Vec2{point.X / 10 + float(width) / 2, float(height) / 2 - point.Y / 10}
          .ToText();
    };
    all += corner(line.From) + '>' + corner(line.To) + "  ";
  }
  return all;
}

TEST(BoardLayoutTest, LinesRunAsLongAsTheyCan) {
  EXPECT_EQ(LinesBetween({"AABB", "AABB", "CCDD", "CCDD"}), "2 0>2 4  0 2>4 2  ");
  EXPECT_EQ(LinesBetween({"AAB", "ABB", "ACB"}), "1 1>1 3  2 0>2 1  2 2>2 3  1 1>2 1  1 2>2 2  ");
  EXPECT_EQ(LinesBetween({"AA", "AA"}), "");
}

}  // namespace
}  // namespace board
