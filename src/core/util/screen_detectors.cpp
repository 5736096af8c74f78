#include "core/util/screen_detectors.h"

#include "engine/device/device_profile.h"

namespace core {
namespace {

engine::Rect WholeScreen(const engine::DeviceProfile& device) {
  return {0, 0, static_cast<float>(device.Width), static_cast<float>(device.Height)};
}

}  // namespace

TypeOfMobileDevice DeviceTypeDetectorCommon::GetDeviceType(float aspect) const {
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  // A density of 0 makes it endlessly large, and a tablet.
  const float inches = WholeScreen(device).Size().Length() / device.DotsPerInch;
  if (aspect <= 1.5f || inches >= 7.8f) return TypeOfMobileDevice::Tablet;
  if (aspect > 1.9f) return TypeOfMobileDevice::PhoneX;
  // As a double, so that 16 by 9 is still below it.
  if (aspect > 1.778) return TypeOfMobileDevice::Phone;
  return TypeOfMobileDevice::Phone5;
}

engine::Rect SafeAreaDetectorAndroid::SafeArea() const {
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  return WholeScreen(device).Shrunk({.Top = device.SafeArea.Top});
}

engine::Rect SafeAreaDetectorEngine::SafeArea() const {
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  return WholeScreen(device).Shrunk(device.SafeArea);
}

}  // namespace core
