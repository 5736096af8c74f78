#pragma once
#include "engine/testing/driver.h"
#include "services/local/analytics_plugin.h"

namespace app {

// What the driver understands of this very game.
inline const bool GameCommandsKnown = [] {
  engine::Driver::AddCommand({"events", "events", 0, 0,
                              [](engine::Driver&, const engine::Driver::Words&) {
                                std::string lines;
                                for (const std::string& event :
                                     services::AnalyticsPlugin::TakeEvents())
                                  lines += event + "\n";
                                return lines;
                              },
                              "what the game has reported since it was last asked, a line each"});
  return true;
}();

}  // namespace app
