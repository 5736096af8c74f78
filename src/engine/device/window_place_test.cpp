/*
 * Checks both halves of remembering a window's place: choosing one at the start from kept JSON and
 * the screens, and following the window afterwards. The start is tried with a table of screens and
 * one of kept places, whose expected numbers follow from the limits in ForStart. The follower is
 * fed timed reports, a new one for each sequence, as its result depends on all that it has seen
 * before.
 */
#include "engine/device/window_place.h"

#include <gtest/gtest.h>

#include "engine/base/json.h"

namespace {

using engine::Rect;
using engine::Vec2;
using engine::WindowPlace;

constexpr Vec2 Tablet{1024, 768}, Phone{375, 812};
constexpr Rect Desktop{0, 30, 1920, 1050}, Second{1920, 0, 2560, 1440};

TEST(WindowPlace, TheFirstOneComesFromTheDesktop) {
  // The height is 0.8 of the screen's, but at least the device's own, and then at most 0.92 of the
  // screen's height and 0.96 of its width. So 900 gives 768 rather than 720, 740 gives 680, and a
  // width of 1080 allows 1036.8, which makes 777 high.
  const struct {
    const char* What;
    Rect Screen;
    Vec2 Units;
    float Height;
  } cases[] = {{"much of it", Desktop, Tablet, 840},
               {"4K", {0, 0, 3840, 2160}, Tablet, 1728},
               {"room for letters of full size only so", {0, 0, 1280, 900}, Tablet, 768},
               {"a small one", {0, 0, 1366, 740}, Tablet, 680},
               {"upright: as wide as it can be", {0, 0, 1080, 1920}, Tablet, 777},
               {"a phone", Desktop, Phone, 840}};
  for (const auto& [what, screen, units, height] : cases) {
    SCOPED_TRACE(what);
    const auto place = WindowPlace::ForStart("", {screen, Second}, units);
    EXPECT_NEAR(float(place.Height), height, 1);
    // Sizes are cut to whole numbers, and the expected height is cut as well, so the width gets
    // more leeway: 907.7 becomes 907, against 906.7 from a height of 680.
    EXPECT_NEAR(float(place.Width), height * units.X / units.Y, 2);
    EXPECT_NEAR(float(place.X) + float(place.Width) / 2, screen.Center().X, 1);
    EXPECT_NEAR(float(place.Y) + float(place.Height) / 2, screen.Center().Y, 1);
    EXPECT_FALSE(place.Fills());
  }
}

TEST(WindowPlace, TheLastOneCountsWhileThereIsAScreenForIt) {
  const auto first = WindowPlace::ForStart("", {Desktop}, Tablet);
  const WindowPlace centred{460, 205, 1000, 700};
  // A kept place needs a screen that it fits on, with 100 points of its width in view and its
  // upper edge at least 100 above the screen's lower end. From -800, a width of 1000 leaves 200 in
  // view; from 1900 only 20 are left. A size that still fits the first screen is kept and centred,
  // otherwise all is chosen anew.
  const struct {
    const char* What;
    WindowPlace Kept;
    std::vector<Rect> Screens;
    WindowPlace Expected;
  } cases[] = {
      {"as it was", {100, 30, 1000, 700}, {Desktop}, {100, 30, 1000, 700}},
      {"partly outside", {-800, 500, 1000, 700}, {Desktop}, {-800, 500, 1000, 700}},
      {"on the second one", {2500, 0, 1600, 1300}, {Desktop, Second}, {2500, 0, 1600, 1300}},
      {"which is gone", {2500, 0, 1000, 700}, {Desktop}, centred},
      {"and it was larger", {2500, 0, 1600, 1300}, {Desktop}, first},
      {"nothing to take hold of: below", {100, 1040, 1000, 700}, {Desktop}, centred},
      {"above", {100, -300, 1000, 700}, {Desktop}, centred},
      {"at the side", {1900, 100, 1000, 700}, {Desktop}, centred},
      {"no size", {100, 100, 0, -5}, {Desktop}, first},
      {"absurd", {2147483647, 100, 2147483647, 700}, {Desktop}, first}};
  for (const auto& [what, kept, screens, expected] : cases) {
    EXPECT_EQ(WindowPlace::ForStart(ToJson(kept), screens, Tablet), expected) << what;
    // The flags outlast a new place, since ForStart replaces only the four numbers.
    WindowPlace maximised = kept, wanted = expected;
    maximised.IsMaximised = wanted.IsMaximised = true;
    EXPECT_EQ(WindowPlace::ForStart(ToJson(maximised), screens, Tablet), wanted) << what;
  }
  for (const char* damaged : {"{\"X\":1", "[]", "{\"Width\":\"wide\"}", "{\"Width\":1e99}", "null"})
    EXPECT_EQ(WindowPlace::ForStart(damaged, {Desktop}, Tablet), first) << damaged;
}

TEST(WindowPlace, WhatFillsTheScreenIsNotTheSizeToComeBackTo) {
  const WindowPlace start{100, 100, 800, 600}, moved{300, 200, 900, 700}, all{0, 30, 1920, 1050};
  WindowPlace maximised = all, full{0, 0, 1920, 1080};
  maximised.IsMaximised = full.IsFullScreen = true;
  const auto after = [&](std::vector<std::pair<double, WindowPlace>> seen) {
    engine::WindowFollower follower(start);
    for (const auto& [seconds, place] : seen) follower.Follow(place, seconds);
    return follower.Place();
  };
  WindowPlace expected = moved;
  EXPECT_EQ(after({{1, moved}}), expected);
  expected.IsMaximised = true;
  EXPECT_EQ(after({{1, moved}, {2, maximised}}), expected);
  // At 2 the large size is taken for an ordinary one and `moved` is set aside. The flag comes 0.01
  // later, within the half second, so `moved` is brought back.
  EXPECT_EQ(after({{1, moved}, {2, all}, {2.01, maximised}}), expected) << "the size comes first";
  EXPECT_EQ(after({{1, moved}, {2, all}, {2.01, maximised}, {2.02, maximised}}), expected);
  expected.IsFullScreen = true;
  EXPECT_EQ(after({{1, moved}, {2, maximised}, {3, full}}), expected) << "it was maximised before";
  // A report that does not fill the screen replaces the flags too, so both are gone at the end.
  EXPECT_EQ(after({{1, moved}, {2, maximised}, {3, full}, {4, full}, {5, all}, {5.1, moved}}),
            moved);
}

TEST(WindowPlace, WhereTheDesktopDoesNotTellItTheLastOneIsKept) {
  engine::WindowFollower follower({100, 80, 800, 600}, false);
  follower.Follow({0, 0, 900, 700}, 1);
  // Only the corner is held; the size still follows the window.
  EXPECT_EQ(follower.Place(), (WindowPlace{100, 80, 900, 700}));
}

}  // namespace
