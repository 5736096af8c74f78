#pragma once
#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// What the desktop knows and can do.
struct LumoUtilsPlugin : Plugin {
  LumoUtilsPlugin();
  // The options that the program was started with, as JSON.
  static inline std::string LaunchParameters = "{}";
};
struct StabilityPlugin : Plugin {
  StabilityPlugin();
};
struct SudokuUtilsPlugin : Plugin {
  SudokuUtilsPlugin();
};

// Support has pages of its own in the game, and in the browser where there is an address for them.
struct EngineUtilsPlugin : Plugin {
  explicit EngineUtilsPlugin(const OnlineSettings& settings);
  // The link that the program was started with, also while it ran, until somebody has taken it.
  static inline std::string DeepLink;
};

// Opens the page where the game can be rated.
struct RateDialogPlugin : Plugin {
  explicit RateDialogPlugin(const OnlineSettings& settings);
};

// Shows a small game in the browser.
struct MiniGamesPlugin : Plugin {
  MiniGamesPlugin();
};

// The log has everything already, and dies with a file of its own.
struct CrashlyticsPlugin : Plugin {
  CrashlyticsPlugin();
};

}  // namespace services
