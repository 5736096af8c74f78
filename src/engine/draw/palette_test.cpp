/*
 * Checks that a paint follows its named colour when that is set later, and that paints read from
 * text are written back the same.
 */
#include "engine/draw/palette.h"

#include <gtest/gtest.h>

#include "engine/scene/world.h"

namespace {

using namespace engine;

TEST(Palette, PaintsFollowTheTheme) {
  World world;
  const Paint paint = Paint::Named("testInk", 0.5f);
  EXPECT_EQ(paint.Get(), (Color{1, 0, 1, 0.5f}));
  EXPECT_EQ(palette::Find("testInk"), nullptr);

  // Clears any earlier request, so that the one found next comes from Set.
  world.TakeRedraw();
  palette::Set("testInk", Color::FromRgb(0x112233));
  EXPECT_TRUE(world.TakeRedraw());
  EXPECT_EQ(paint.Get(), Color::FromRgb(0x112233, 0.5f));
  EXPECT_EQ(*palette::Find("testInk"), Color::FromRgb(0x112233));
  // The same colour again must ask for no new picture.
  palette::Set("testInk", Color::FromRgb(0x112233));
  EXPECT_FALSE(world.TakeRedraw());
}

TEST(Palette, PaintsAreWrittenAsTheyAreRead) {
  for (const char* text :
       {"#FFC247", "#FFC24780", "accent", "accent 48%", "Settings_ControlColor"}) {
    const auto paint = Paint::Parse(text);
    ASSERT_TRUE(paint) << text;
    EXPECT_EQ(paint->ToText(), text);
  }
  for (const char* text : {"", "#12", "12", "accent 48", "accent x%", "two words"})
    EXPECT_FALSE(Paint::Parse(text)) << text;
}

}  // namespace
