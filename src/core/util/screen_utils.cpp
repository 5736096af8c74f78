/*
 * Answers layout questions from the current device profile. The kind of device and the safe area
 * are left to two detectors, which are kept in function statics and can be replaced through the
 * setters. Sizes are read anew at each call, so nothing here has to be refreshed.
 */
#include "core/util/screen_utils.h"

#include <algorithm>

#include "engine/device/device_profile.h"

namespace core {
namespace {

engine::Vec2 ScreenSize() {
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  return {static_cast<float>(device.Width), static_cast<float>(device.Height)};
}

// Long side by short side.
float Aspect(engine::Vec2 size) {
  // A landscape screen of 1920 by 1080 gives 0.5625 here and is turned over to about 1.78.
  const float aspect = size.Y / size.X;
  return aspect < 1 ? 1 / aspect : aspect;
}

// Returns the pointer itself by reference, so that the setter can replace the detector.
std::unique_ptr<IDeviceTypeDetector>& TypeDetector() {
  static std::unique_ptr<IDeviceTypeDetector> detector =
      std::make_unique<DeviceTypeDetectorCommon>();
  return detector;
}

std::unique_ptr<ISafeAreaDetector>& AreaDetector() {
  static std::unique_ptr<ISafeAreaDetector> detector = std::make_unique<SafeAreaDetectorAndroid>();
  return detector;
}

}  // namespace

TypeOfMobileDevice ScreenUtils::DeviceType() {
  return TypeDetector()->GetDeviceType(ScreenAspect());
}

bool ScreenUtils::IsLandscape() { return engine::DeviceProfile::Current().IsLandscape(); }

float ScreenUtils::ScreenAspect() { return Aspect(ScreenSize()); }

float ScreenUtils::MinDimension() { return std::min(ScreenSize().X, ScreenSize().Y); }

engine::Rect ScreenUtils::SafeArea() { return AreaDetector()->SafeArea(); }

engine::Rect ScreenUtils::ScaledSafeArea(const engine::Rect& fullScreen) {
  const engine::Rect area = SafeArea();
  // Each axis has its own factor. The result counts from the corner of `fullScreen`, whose own X
  // and Y are not added.
  const float x = fullScreen.Width / ScreenSize().X, y = fullScreen.Height / ScreenSize().Y;
  return {area.X * x, area.Y * y, area.Width * x, area.Height * y};
}

float ScreenUtils::GetScaleForExpandMode(engine::Vec2 referenceResolution) {
  // For a portrait reference of 375 by 667, a screen of 1536 by 2048 is squatter, so the height
  // decides: 2048 / 667 is about 3.07, while the width would allow 4.1.
  return ScreenAspect() < Aspect(referenceResolution) ? ScreenSize().Y / referenceResolution.Y
                                                      : ScreenSize().X / referenceResolution.X;
}

void ScreenUtils::SetDeviceTypeDetector(std::unique_ptr<IDeviceTypeDetector> detector) {
  // Null is swapped for the default, so DeviceType() can use the pointer without a check.
  TypeDetector() = detector ? std::move(detector) : std::make_unique<DeviceTypeDetectorCommon>();
}

void ScreenUtils::SetSafeAreaDetector(std::unique_ptr<ISafeAreaDetector> detector) {
  AreaDetector() = detector ? std::move(detector) : std::make_unique<SafeAreaDetectorAndroid>();
}

}  // namespace core
