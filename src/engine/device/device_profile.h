#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

// The device that the window stands for: never read from the monitor, and the same for the whole
// run. Only how it is held may change.
struct DeviceProfile {
  std::string_view Name;  // "phone", "tablet", "tablet-portrait"
  int Width = 0;          // pixels of the device's own screen
  int Height = 0;
  float DotsPerInch = 0;
  // How many of those pixels one canvas unit covers. A desktop of ordinary density shows one unit
  // as one pixel of its own, so there the window is this many times smaller than Width and Height.
  float PixelsPerUnit = 1;
  Edges SafeArea = {};  // pixels that notches and bars take from each edge
  bool Turns = false;   // whether its picture turns with it: a phone's stays upright

  bool IsLandscape() const { return Width > Height; }
  DeviceProfile Turned() const;
  std::string Resolution() const { return std::to_string(Width) + "x" + std::to_string(Height); }

  // The tablet until another one is chosen.
  static const DeviceProfile& Current();
  static void Choose(const DeviceProfile& profile);
  // One of the three by name; nothing for any other name.
  static std::optional<DeviceProfile> Named(std::string_view name);
};

}  // namespace engine
