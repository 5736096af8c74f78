#pragma once
#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// There are no adverts: none is ever ready. Where the settings ask for them, a plain panel stands
// for each one that covers the screen, so that everything around adverts can be tried out.
class AdsPlugin : public Plugin {
 public:
  explicit AdsPlugin(const OnlineSettings& settings);

 private:
  // False: there is none.
  bool Show(const std::string& placement, const char* reply);
  bool _isOn;
};

struct CrossPromoPlugin : Plugin {
  CrossPromoPlugin();
};

}  // namespace services
