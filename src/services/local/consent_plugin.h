#pragma once
#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// Nothing is collected, so consent is given from the start. Where the settings say that it is asked
// for, the notice on privacy is due until the player has answered it. Pages open in the browser.
class ConsentPlugin : public Plugin {
 public:
  explicit ConsentPlugin(const OnlineSettings& settings);
};

}  // namespace services
