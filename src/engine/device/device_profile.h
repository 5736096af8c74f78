#pragma once
#include <optional>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

// The device that the window stands for: fixed for the run, never read from the monitor.
struct DeviceProfile {
  std::string_view Name;  // "phone", "tablet", "tablet-portrait"
  int Width = 0;          // pixels
  int Height = 0;
  float DotsPerInch = 0;
  float PixelsPerUnit = 1;  // how large the window's pixels are drawn on a desktop of density 1
  Edges SafeArea;           // pixels that notches and bars take from each edge

  bool IsLandscape() const { return Width > Height; }

  static const DeviceProfile& Current();
  static void Choose(const DeviceProfile& profile);
  // One of the three by name; nothing for any other name.
  static std::optional<DeviceProfile> Named(std::string_view name);
};

}  // namespace engine
