#pragma once
#include "engine/base/event.h"

namespace app {

// Knows whether the game's window is the one that the player looks at.
class IApplicationFocusObserver {
 public:
  virtual ~IApplicationFocusObserver() = default;
  virtual bool HasFocus() const = 0;
  engine::Event<bool> FocusChanged;
};

}  // namespace app
