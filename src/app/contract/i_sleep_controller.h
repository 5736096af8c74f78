#pragma once
#include "engine/base/event.h"

namespace app {

// Leaves a level for the menu when the player comes back after a long time.
class ISleepController : public engine::Trackable {
 public:
  engine::Event<> OnLoadMenu;  // right before it does

  // The way to the menu waits so long, in seconds: somebody has something to finish first.
  virtual void AddForceQuitDelayRequest(const void* /*requester*/, float /*delay*/) {}
  virtual void RemoveForceQuitDelayRequest(const void* /*requester*/) {}
};

}  // namespace app
