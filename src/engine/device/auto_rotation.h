#pragma once
#include <utility>

#include "engine/base/event.h"

namespace engine {

// Whether the picture turns with the device, as far as the device can. The game may hold it as it
// is for a while.
class AutoRotation {
 public:
  static bool IsOn() { return _isOn; }
  static void SetOn(bool isOn) {
    if (std::exchange(_isOn, isOn) != isOn) Changed.Raise();
  }
  static inline Event<> Changed;

 private:
  static inline bool _isOn = true;
};

}  // namespace engine
