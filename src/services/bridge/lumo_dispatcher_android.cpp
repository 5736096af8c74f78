/*
 * Tells the plug-ins which function takes their replies, and passes each reply on to the
 * registered listeners. How the function is made known depends on the module version, which is
 * asked once and then remembered.
 */
#include "services/bridge/lumo_dispatcher_android.h"

#include "core/util/application_utils.h"
#include "services/bridge/lumo_native_android.h"

namespace services {

void LumoDispatcherAndroid::Initialize() {
  if (std::exchange(_isInitialized, true)) return;
  const MessageProxy proxy = &LumoDispatcherAndroid::OnMessage;
  // The newest way is tried first, since 4.12.1 would pass both tests.
  if (IsModuleAtLeast("3.16"))
    LumoNativeAndroid::CallStatic(AndroidModule::EnginePlugin, "EngineInit", "{\"logs\":False}",
                                  proxy);
  else if (IsModuleAtLeast("3.12"))
    LumoNativeAndroid::CallStatic(AndroidModule::EnginePlugin, "RegisterMessageHandler", proxy);
  else
    LumoNativeAndroid::CallClass("com.orvane.engine.AltEngineMessage", "registerMessageHandler",
                                 proxy);
}

const std::string& LumoDispatcherAndroid::ModuleVersion() {
  if (!_moduleVersion.empty()) return _moduleVersion;
  try {
    _moduleVersion = LumoNativeAndroid::GetModuleVersion(AndroidModule::EnginePlugin);
  } catch (const PluginError&) {
    // Modules without the class under its newer name get the older one for all later calls, and
    // the adverts plug-in tells the version. If that fails too, the error reaches the caller and
    // nothing is remembered.
    LumoNativeAndroid::UseOldEnginePlugin();
    _moduleVersion = LumoNativeAndroid::GetModuleVersion(AndroidModule::Ads);
  }
  return _moduleVersion;
}

bool LumoDispatcherAndroid::IsModuleAtLeast(std::string_view version) {
  // The result is above 0 only when the version asked for is the newer one, so 3.16 counts as at
  // least 3.16.
  return core::ApplicationUtils::CompareVersions(ModuleVersion(), version) < 1;
}

void LumoDispatcherAndroid::OnMessage(const std::string& methodName, const std::string& data) {
  _onMessage.Raise(methodName, data);
}

void LumoDispatcherAndroid::Clear() {
  _onMessage.Clear();
  _moduleVersion.clear();
  _isInitialized = false;
}

}  // namespace services
