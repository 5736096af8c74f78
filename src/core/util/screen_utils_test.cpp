/*
 * Checks how ScreenUtils sorts devices and works out safe areas and canvas scales, and how
 * ApplicationUtils compares versions and sums bytes. The tests on the fixture first choose a
 * made-up device profile, then ask ScreenUtils, which answers for that profile. Profile and safe
 * area detector outlive a single test, so whatever a test changes has to be put back.
 */
#include "core/util/screen_utils.h"

#include <gtest/gtest.h>

#include "core/util/application_utils.h"
#include "engine/device/device_profile.h"

namespace {

using core::ApplicationUtils;
using core::ScreenUtils;
using core::TypeOfMobileDevice;
using engine::DeviceProfile;

class Screen : public testing::Test {
 protected:
  ~Screen() override { DeviceProfile::Choose(_before); }

  static void Choose(int width, int height, float dotsPerInch, const engine::Edges& covered = {}) {
    DeviceProfile::Choose({.Name = "test",
                           .Width = width,
                           .Height = height,
                           .DotsPerInch = dotsPerInch,
                           .SafeArea = covered});
  }

 private:
  // Filled while the fixture is built, before a test body can choose another profile.
  DeviceProfile _before = DeviceProfile::Current();
};

TEST_F(Screen, TellsDevicesByShapeAndSize) {
  const struct {
    int Width, Height;
    float DotsPerInch;
    TypeOfMobileDevice Type;
  } cases[] = {
      {1080, 1920, 440, TypeOfMobileDevice::Phone5},  // 16 by 9 is just not beyond the limit
      {750, 1334, 326, TypeOfMobileDevice::Phone},
      {1080, 2160, 440, TypeOfMobileDevice::PhoneX},
      {2160, 1080, 440, TypeOfMobileDevice::PhoneX},
      {1200, 1920, 240, TypeOfMobileDevice::Tablet},  // by its size
      {600, 900, 440, TypeOfMobileDevice::Tablet},    // by its shape
      {1080, 1920, 0, TypeOfMobileDevice::Tablet},
  };
  for (const auto& [width, height, dotsPerInch, type] : cases) {
    Choose(width, height, dotsPerInch);
    EXPECT_EQ(ScreenUtils::DeviceType(), type) << width << " by " << height;
  }
}

TEST_F(Screen, TheSafeAreaEndsBelowTheStatusBar) {
  Choose(800, 1600, 400, {.Left = 8, .Top = 100, .Right = 0, .Bottom = 60});
  // Just the top edge counts here: 1600 - 100 = 1500. Left and Bottom change nothing.
  EXPECT_EQ(ScreenUtils::SafeArea(), (engine::Rect{0, 0, 800, 1500}));
  // This canvas is half as large as the screen, so 1500 becomes 750.
  EXPECT_EQ(ScreenUtils::ScaledSafeArea({-200, -400, 400, 800}), (engine::Rect{0, 0, 400, 750}));

  ScreenUtils::SetSafeAreaDetector(std::make_unique<core::SafeAreaDetectorEngine>());
  // With this detector all edges count: 800 - 8 - 0 = 792 wide and 1600 - 100 - 60 = 1440 high,
  // with y measured from the bottom.
  EXPECT_EQ(ScreenUtils::SafeArea(), (engine::Rect{8, 60, 792, 1440}));
  // Null brings the first behaviour back. The fixture restores the profile but not the detector.
  ScreenUtils::SetSafeAreaDetector(nullptr);
  EXPECT_EQ(ScreenUtils::SafeArea(), (engine::Rect{0, 0, 800, 1500}));
}

TEST_F(Screen, TheCanvasShowsAllOfItsReference) {
  const engine::Vec2 reference = ScreenUtils::PhoneReferenceResolution;
  Choose(750, 1500, 400);
  EXPECT_FLOAT_EQ(ScreenUtils::GetScaleForExpandMode(reference), 2);
  Choose(1000, 1334, 400);
  EXPECT_FLOAT_EQ(ScreenUtils::GetScaleForExpandMode(reference), 2);
}

TEST(ApplicationUtils, ComparesVersionsPartByPart) {
  const struct {
    const char *First, *Second;
    // 1 means that the second version is higher. Parts compare as numbers, so 10 beats 8, and an
    // unreadable part is lower than a number.
    int Result;
  } cases[] = {{"5.8.0", "5.10.1", 1},
               {"1.2", "1.2.0", 0},
               {"4.17", "4.2.2", -1},
               {"", "", 0},
               {"", "1", 1},
               {"1", "", -1},
               {"abc", "1", 1},
               {"1", "abc", -1},
               {"5.8.0", "5.8.0b", -1},
               {"1.x.9", "1.y.2", 0},
               {" 1.+2", "1.2", 0},
               {"1.4294967297", "1.1", 1},
               {"1.", "1.0", 1}};
  for (const auto& [first, second, result] : cases)
    EXPECT_EQ(ApplicationUtils::CompareVersions(first, second), result) << first << ", " << second;
}

TEST(ApplicationUtils, AddsUpBytes) {
  EXPECT_EQ(ApplicationUtils::CalculateChecksum(engine::Bytes{200, 100}), 44);
  // The trophy is U+1F3C6 and counts with the bytes of its code point, not with those of UTF-8.
  EXPECT_EQ(ApplicationUtils::CalculateChecksum("a🏆"), (0x61 + 0xC6 + 0xF3 + 0x01) % 256);
}

}  // namespace
