/*
 * Allows one controller at a time and ties it to its Android implementation, a component on a node
 * under the persistent root. Initialize makes that node, connects its events to the handlers here
 * and starts it; further calls do nothing.
 */
#include "services/session/lumo_app_controller.h"

#include <stdexcept>

#include "engine/scene/world.h"
#include "services/session/lumo_app_controller_android.h"

namespace services {

LumoAppController::LumoAppController() {
  // An object whose constructor throws is never destroyed, so the failed one does not clear the
  // pointer to the first.
  if (_existingInstance) throw std::logic_error("there is a LumoAppController already");
  _existingInstance = this;
}

LumoAppController::~LumoAppController() { _existingInstance = nullptr; }

void LumoAppController::Initialize() {
  if (_implementation) return;
  auto& node = engine::Node::Make("LumoAppController", &engine::World::Get().Persistent().Root());
  auto& android = node.Add<LumoAppControllerAndroid>();
  _implementation = &android;

  using Me = LumoAppController;
  android.ConsentAccepted.Add<&Me::OnConsentAccepted>(this);
  android.ConsentShown.Add<&Me::OnConsentShown>(this);
  android.SessionStateChanged.Add<&Me::OnSessionStateChanged>(this);
  android.AppStateChanged.Add<&Me::OnAppStateChanged>(this);
  android.RemoveUserData.Add<&Me::OnRemoveUserData>(this);
  android.ContactSupport.Add<&Me::OnContactSupport>(this);
  android.KuidUpdated.Add<&Me::OnKuidUpdated>(this);
  android.FocusChanged = [this](bool hasFocus) { EngineFocusChanged.Raise(hasFocus); };

  // Started after all handlers are connected, so that nothing it raises while starting is lost.
  android.Initialize();
  _ePrivacy.Initialize();
}

}  // namespace services
