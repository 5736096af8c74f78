#pragma once
#include "engine/base/event.h"

namespace app {

// Tells when the game goes out of sight, and when it comes back.
class IApplicationPauseListener {
 public:
  virtual ~IApplicationPauseListener() = default;
  engine::Event<bool> ApplicationPause;  // true: it is out of sight
};

}  // namespace app
