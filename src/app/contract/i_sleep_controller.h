#pragma once
#include "engine/base/event.h"

namespace app {

// Leaves a level for the menu when the player comes back after a long time.
class ISleepController : public engine::Trackable {
 public:
  engine::Event<> OnLoadMenu;  // right before it does
};

}  // namespace app
