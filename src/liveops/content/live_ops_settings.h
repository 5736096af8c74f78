#pragma once
#include <string>

#include "engine/base/fields.h"
#include "liveops/content/live_ops_sound_manager.h"

namespace liveops {

// "settings/liveops.json", with the address "live_ops" of online.json. Times are seconds.
struct LiveOpsSettings {
  static constexpr const char* Version = "2.4.8";  // of the module

  int AppId = 100100;               // by which the service knows the game
  std::string Url;                  // of the service; empty where there is none
  int RequestTimeoutConfigs = 15;   // for the events, and for the list of hosts
  int RequestTimeoutContent = 180;  // for a package
  LiveOpsSoundSettings Sounds;

  using Described =
      engine::Fields<&LiveOpsSettings::AppId, &LiveOpsSettings::RequestTimeoutConfigs,
                     &LiveOpsSettings::RequestTimeoutContent, &LiveOpsSettings::Sounds>;
};

}  // namespace liveops
