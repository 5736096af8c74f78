#pragma once
#include "app/contract/i_application_pause_listener.h"
#include "services/device/lumo_utils.h"

namespace services {

// Tells the adverts which screen the player sees, and again when the game comes back into sight.
class AdModuleScreenProvider : public engine::Trackable {
 public:
  AdModuleScreenProvider(LumoUtils& utils, app::IApplicationPauseListener& pause) : _utils(utils) {
    pause.ApplicationPause.Add<&AdModuleScreenProvider::OnPause>(this);
  }

  void SetActiveScreenToModule(const std::string& windowId) {
    _windowId = windowId;
    _utils.SetActiveScreenToModule(windowId, true);
  }

 private:
  void OnPause(bool isPaused) {
    if (!isPaused && !_windowId.empty()) _utils.SetActiveScreenToModule(_windowId, true);
  }

  LumoUtils& _utils;
  std::string _windowId;
};

}  // namespace services
