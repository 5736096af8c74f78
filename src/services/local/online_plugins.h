#pragma once
#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// The remote configuration, out of the settings.
struct ConfigPlugin : Plugin {
  explicit ConfigPlugin(const OnlineSettings& settings) {
    const engine::Json message(engine::Json::Object{{"config", {settings.Remote.ToText()}}});
    On("ConfigInit", [text = message.ToText()] { Reply("EConfigReceived", text); });
  }
};

// The player's groups, out of the settings.
struct AbTestPlugin : Plugin {
  explicit AbTestPlugin(const OnlineSettings& settings) {
    On("AbTestInit",
       [groups = engine::ToJson(settings.Groups)] { Reply("EABTestUpdated", groups); });
    On("GetAbTestGroup", [](const std::string&) { return std::string(); });
  }
};

}  // namespace services
