/*
 * Checks that painting only the changed areas still gives the right picture. Show records a
 * picture, asks for the areas that differ, empties and repaints just those, and returns their size
 * in pixels. Bitmap and fingerprints live on between calls, so each picture is compared with the
 * one shown before it.
 */
#include "engine/draw/canvas/picture_changes.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/test_picture.h"

namespace {

using namespace engine;

// Paints pictures one after the other, each only where it differs from the one before.
struct Canvas {
  explicit Canvas(int size) : Picture(size, size) {}

  // Returns how many pixels were painted.
  int Show(const std::function<void(Painter&)>& draw) {
    Begin(painter);
    draw(painter);
    painter.Finish();
    int painted = 0;
    const std::vector<PixelArea> areas = changes.Since(painter, Picture);
    for (const PixelArea& area : areas) {
      // Areas do not overlap, so no pixel is counted twice.
      painted += area.Width * area.Height;
      // Emptied first, so that nothing of the picture before is left under the new one.
      for (int y = area.Y; y < area.Bottom(); ++y)
        std::fill_n(&Picture.At(area.X, y), area.Width, Pixel());
    }
    DrawInMemory(painter, Picture, areas);
    return painted;
  }

  Bitmap Picture;

 private:
  void Begin(Painter& started) const {
    started.GetAtlas()->BeginPicture();
    started.Begin({float(Picture.Width), float(Picture.Height)}, 1);
  }
  Painter painter;
  PictureChanges changes;
};

TEST(PictureChanges, AreFoundWhateverChanges) {
  Canvas canvas(200);
  const auto squares = [](Vec2 red, Vec2 green, Color color, bool isGreenFirst) {
    return [=](Painter& painter) {
      if (isGreenFirst) painter.Fill({green.X, green.Y, 20, 20}, Green);
      painter.Fill({red.X, red.Y, 20, 20}, color);
      if (!isGreenFirst) painter.Fill({green.X, green.Y, 20, 20}, Green);
    };
  };
  EXPECT_EQ(canvas.Show(squares({40, 40}, {50, 50}, Red, false)), 200 * 200);
  EXPECT_EQ(canvas.Show(squares({40, 40}, {50, 50}, Red, false)), 0);
  // Each case differs from the one before it in a single respect, so their sequence matters.
  const struct {
    const char* What;
    std::function<void(Painter&)> Draw;
    Pixel Seen;  // where both overlap
  } cases[] = {
      {"order", squares({40, 40}, {50, 50}, Red, true), Pixel::Of(Red)},
      {"colour", squares({40, 40}, {50, 50}, White, true), Pixel::Of(White)},
      {"place", squares({39, 40}, {50, 50}, White, true), Pixel::Of(White)},
      {"gone", squares({-50, 40}, {50, 50}, White, true), Pixel::Of(Green)},
  };
  for (const auto& each : cases) {
    const int painted = canvas.Show(each.Draw);
    EXPECT_GT(painted, 0) << each.What;
    // Both squares together span about 31 by 30 pixels, well below the limit of 4000 even when
    // rounded out to whole tiles.
    EXPECT_LT(painted, 200 * 200 / 10) << each.What;
    // The point 55, 55 lies where the squares overlap, from 50 to 60. Rows of the bitmap count
    // from the top, hence the subtraction.
    EXPECT_EQ(canvas.Picture.At(55, 200 - 55), each.Seen) << each.What;
  }
}

// So many large pictures fill the atlas, so the next ones take their places in it.
TEST(PictureChanges, AreFoundWhereOtherPicturesTakeTheOldOnesPlaces) {
  constexpr int Side = Atlas::LargestShared, Count = 16;
  const auto fill = [](std::uint8_t gray) {
    std::vector<Sprite> sprites;
    for (int i = 0; i < Count; ++i)
      sprites.push_back(Sprite::FromPixels(Side, Side, std::vector(Side * Side * 4, gray), 1));
    // Captured by value, so the sprites live as long as the function that draws them.
    return [=](Painter& painter) {
      for (const Sprite& sprite : sprites) painter.Picture(sprite, {0, 0, 600, 600});
    };
  };
  // All three pictures put their sprites in the same place at the same size, so only pages and
  // texture places can tell them apart.
  Canvas canvas(20);
  canvas.Show(fill(255));
  canvas.Show(fill(0));
  EXPECT_EQ(canvas.Picture.At(10, 10).R, 0);
  EXPECT_GT(canvas.Show(fill(255)), 0);
  EXPECT_EQ(canvas.Picture.At(10, 10).R, 255);
}

}  // namespace
