#pragma once
#include "services/session/lumo_app_controller.h"

namespace puzzle {

class GlobalSettings;

// Tells at the start of every session what the device and the player's settings are like.
class SessionAnalytics : public engine::Trackable {
 public:
  SessionAnalytics(services::ILumoAppController& appController, const GlobalSettings& settings);

 private:
  void OnSessionStateChanged(services::LumoSessionState state);
  const GlobalSettings& _globalSettings;
};

}  // namespace puzzle
