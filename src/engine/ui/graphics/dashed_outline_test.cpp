/*
 * Draws dashed outlines into small pictures and reads the opacity of single pixels, to check the
 * dashes on the corners, the symmetry, and where a partial line begins and which way it runs.
 */
#include "engine/ui/graphics/dashed_outline.h"

#include <gtest/gtest.h>

#include "engine/draw/test_picture.h"

namespace {

using namespace engine;

TEST(DashedOutline, HasADashOnEveryCornerAndIsTheSameFromAllSides) {
  const struct {
    int Width, Height;
    float Radius;
    int CornerX, CornerY;  // a pixel that the middle of a corner covers
  } cases[] = {{60, 42, 0, 1, 1}, {61, 42, 0, 1, 1}, {60, 42, 12, 4, 4}, {50, 50, 25, 8, 8}};
  for (const auto& [width, height, radius, x, y] : cases) {
    const Rect rect{0, 0, static_cast<float>(width), static_cast<float>(height)};
    const Bitmap picture = Drawn(width, height, [&](Painter& painter) {
      DashedOutline{radius, 2, 5, 4}.Draw(painter, rect, {1, 0, 0, 1});
    });
    EXPECT_GT(picture.At(x, y).A, 128) << radius;
    int differing = 0;
    for (int row = 0; row < height; ++row)
      for (int column = 0; column < width; ++column)
        for (const Pixel& other :
             {picture.At(width - 1 - column, row), picture.At(column, height - 1 - row)})
          if (std::abs(other.A - picture.At(column, row).A) > 24) ++differing;
    EXPECT_EQ(differing, 0) << width << " " << radius;
  }
}

TEST(DashedOutline, APartOfItBeginsInTheUpperLeftCorner) {
  const auto isDrawn = [](float part, int x, int y) {
    const Bitmap picture = Drawn(60, 60, [&](Painter& painter) {
      DashedOutline{0, 2, 5, 4, part}.Draw(painter, {0, 0, 60, 60}, {1, 0, 0, 1});
    });
    return picture.At(x, y).A > 128;
  };
  constexpr int Last = 58;
  // With a part of 0 even the first dash, on the corner itself, is left out.
  EXPECT_FALSE(isDrawn(0, 1, 1));
  // On a square each side is a quarter of the way: 0.4 is past the upper right corner at 0.25, but
  // short of the lower right one at 0.5. Below, 0.9 is past the lower left one at 0.75.
  EXPECT_TRUE(isDrawn(0.4f, 1, 1) && isDrawn(0.4f, Last, 1));
  EXPECT_FALSE(isDrawn(0.4f, Last, Last) || isDrawn(0.4f, 1, Last));
  EXPECT_TRUE(isDrawn(0.9f, Last, Last) && isDrawn(0.9f, 1, Last));
}

}  // namespace
