#pragma once
#include "services/bridge/plugin.h"

namespace services {

// Takes the address for all replies, and says which plug-ins these are.
struct EnginePlugin : Plugin {
  EnginePlugin() {
    On("GetModuleVersion", [] { return std::string("4.17"); });
    On("EngineInit", [](const std::string&, const MessageProxy& proxy) { SetProxy(proxy); });
    // The system's status bar, which a window does not have.
    On("ShowStatusBar", [] {});
    On("HideStatusBar", [] {});
  }
};

}  // namespace services
