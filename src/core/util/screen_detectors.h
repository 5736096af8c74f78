#pragma once
#include "engine/base/math.h"

namespace core {

// Kinds of device, as flags: designers give values to several at once.
enum class TypeOfMobileDevice { Phone = 1, Phone5 = 2, PhoneX = 4, Tablet = 8, All = 15 };

// Decides what kind of device the game runs on; `aspect` is the long side by the short one.
class IDeviceTypeDetector {
 public:
  virtual ~IDeviceTypeDetector() = default;
  virtual TypeOfMobileDevice GetDeviceType(float aspect) const = 0;
};

// By shape, and by size: what measures 7.8 inches across is a tablet.
class DeviceTypeDetectorCommon : public IDeviceTypeDetector {
 public:
  TypeOfMobileDevice GetDeviceType(float aspect) const override;
};

// Decides which part of the screen nothing covers, in pixels.
class ISafeAreaDetector {
 public:
  virtual ~ISafeAreaDetector() = default;
  virtual engine::Rect SafeArea() const = 0;
};

// All but the status bar at the top.
class SafeAreaDetectorAndroid : public ISafeAreaDetector {
 public:
  engine::Rect SafeArea() const override;
};

// All but what the device profile takes from any edge.
class SafeAreaDetectorEngine : public ISafeAreaDetector {
 public:
  engine::Rect SafeArea() const override;
};

}  // namespace core
