#pragma once
#include "services/local/online_settings.h"

namespace services {

// All plug-ins that the game brings along, known as long as this lives. Make it before anything
// asks for one.
class LocalPlugins {
 public:
  explicit LocalPlugins(OnlineSettings settings = OnlineSettings::Load());
  ~LocalPlugins();
  LocalPlugins(const LocalPlugins&) = delete;
  LocalPlugins& operator=(const LocalPlugins&) = delete;

  const OnlineSettings& Settings() const { return _settings; }

 private:
  OnlineSettings _settings;
};

}  // namespace services
