#pragma once
#include "engine/ui/input/input.h"

namespace ui {

// What a window wants of touches by several fingers while it takes input.
enum class LumoUiMultiTouch { Ignore, Enabled, Disabled };

// Puts that in force for a while.
class MultiTouchPolicy {
 public:
  void Apply(LumoUiMultiTouch policy) {
    _wasMultiTouch = Allowed();
    if (policy != LumoUiMultiTouch::Ignore) Allowed() = policy == LumoUiMultiTouch::Enabled;
  }
  void Restore(LumoUiMultiTouch policy) {
    if (policy != LumoUiMultiTouch::Ignore) Allowed() = _wasMultiTouch;
  }

 private:
  static bool& Allowed() { return engine::Input::Get().IsMultiTouchAllowed; }
  bool _wasMultiTouch = true;
};

}  // namespace ui
