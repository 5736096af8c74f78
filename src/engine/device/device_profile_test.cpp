/*
 * Checks the fixed profiles against the canvas size and the diagonal of the device each one stands
 * for, and that the tablet is current before anything is chosen.
 */
#include "engine/device/device_profile.h"

#include <gtest/gtest.h>

namespace {

using engine::DeviceProfile;

TEST(DeviceProfile, EachIsAsLargeAsTheDeviceItStandsFor) {
  struct {
    const char* Name;
    float Width, Height;  // canvas units
    float Diagonal;       // inches
  } const cases[] = {
      {"phone", 375, 812, 5.8f}, {"tablet", 1024, 768, 9.7f}, {"tablet-portrait", 768, 1024, 9.7f}};
  for (const auto& [name, width, height, diagonal] : cases) {
    const auto profile = DeviceProfile::Named(name);
    ASSERT_TRUE(profile) << name;
    EXPECT_EQ(profile->Width / profile->PixelsPerUnit, width) << name;
    EXPECT_EQ(profile->Height / profile->PixelsPerUnit, height) << name;
    // For the phone, the diagonal of 750 by 1624 pixels is about 1789, and 1789 / 310 is 5.77
    // inches.
    EXPECT_NEAR(std::hypot(profile->Width, profile->Height) / profile->DotsPerInch, diagonal, 0.05);
  }
  EXPECT_FALSE(DeviceProfile::Named("watch"));
  EXPECT_EQ(DeviceProfile::Current().Name, "tablet");
}

}  // namespace
