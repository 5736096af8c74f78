#pragma once
#include <memory>

#include "core/util/screen_detectors.h"

namespace core {

// What every screen asks before it lays itself out. The answers come from the device profile, which
// is the same for the whole run.
class ScreenUtils {
 public:
  using TypeOfMobileDevice = core::TypeOfMobileDevice;

  static TypeOfMobileDevice DeviceType();
  static bool IsTablet() { return DeviceType() == TypeOfMobileDevice::Tablet; }
  static bool IsLandscape();

  static float ScreenAspect();  // the long side by the short one
  static float InverseScreenAspect() { return 1 / ScreenAspect(); }
  static float MinDimension();  // the short side in pixels

  // The part of the screen that nothing covers: in pixels, and within a rectangle that fills it.
  static engine::Rect SafeArea();
  static engine::Rect ScaledSafeArea(const engine::Rect& fullScreen);

  // How many pixels a canvas unit has, when the canvas is as small as it can be with the whole
  // reference on the screen.
  static float GetScaleForExpandMode(engine::Vec2 referenceResolution);
  static constexpr engine::Vec2 PhoneReferenceResolution{375, 667};
  static constexpr engine::Vec2 TabletReferenceResolution{834, 1194};

  // Other answers to the questions above; null brings the usual ones back.
  static void SetDeviceTypeDetector(std::unique_ptr<IDeviceTypeDetector> detector);
  static void SetSafeAreaDetector(std::unique_ptr<ISafeAreaDetector> detector);
};

}  // namespace core
