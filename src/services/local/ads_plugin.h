#pragma once
#include "engine/scene/node.h"
#include "services/bridge/plugin.h"
#include "services/local/online_settings.h"

namespace services {

// There are no adverts: none is ever ready. Where the settings ask for them, a plain panel stands
// for each one that covers the screen, and a plain strip for a banner, so that everything around
// adverts can be tried out.
class AdsPlugin : public Plugin {
 public:
  explicit AdsPlugin(const OnlineSettings& settings);

 private:
  // False: there is none.
  bool Show(const std::string& placement, const char* reply);
  void ShowBanner(const std::string& placement, const std::string& position, int verticalOffset);
  void HideBanner();

  bool _isOn;
  engine::Ref<engine::Node> _banner;
};

// An advert for another game of ours, where there is an address for it.
struct CrossPromoPlugin : Plugin {
  explicit CrossPromoPlugin(const OnlineSettings& settings);
};

}  // namespace services
