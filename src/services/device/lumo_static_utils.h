#pragma once
#include <string>

#include "engine/base/json.h"

namespace services {

// What can be asked of the device before anything else is there.
struct LumoStaticUtils {
  static bool IsDarkMode();       // the desktop's own windows; it may take a moment to say so
  static float GetDeviceScale();  // pixels of a canvas unit
  // The options that the program was started with: {"level": "killer:hard:12"}
  static std::string GetLaunchParametersJson();
  static engine::Json GetLaunchParametersDictionary();
};

}  // namespace services
