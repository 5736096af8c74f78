#pragma once
#include "services/bridge/plugin.h"

namespace services {

// Random ids, made when they are first asked for and kept. Nobody hears of them: the game has no
// servers unless the player names some.
struct IdentificationPlugin : Plugin {
  IdentificationPlugin();
};

}  // namespace services
