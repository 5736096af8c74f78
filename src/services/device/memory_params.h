/*
 * Asks an Android class for the state of the device's memory and reads its JSON answer into a
 * plain structure.
 */
#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/json.h"
#include "services/bridge/lumo_native_android.h"

namespace services {

// The device's memory, in bytes.
struct MemoryParams {
  // These names are also the JSON keys, so they must stay as the plug-in spells them.
  std::int64_t available = 0, total = 0, threshold = 0;
  bool isLowMemory = false;
  using Described = engine::Fields<&MemoryParams::available, &MemoryParams::total,
                                   &MemoryParams::threshold, &MemoryParams::isLowMemory>;
};

struct SudokuUtils {
  // Nothing when the device does not say.
  static std::optional<MemoryParams> GetMemoryParams() {
    // There are two ways to an empty result: the call throws PluginError, or its text can't be
    // read as MemoryParams. Callers need not catch that error.
    try {
      return engine::FromJson<MemoryParams>(LumoNativeAndroid::CallClass<std::string>(
          "com.orvane.sudoku.engine.SudokuUtils", "GetMemoryParams"));
    } catch (const PluginError&) {
      return std::nullopt;
    }
  }
};

}  // namespace services
