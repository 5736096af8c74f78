/*
 * Carries requests about links, small games and other apps to the Android plug-ins, and raises an
 * event when a small game reports back. Requests are direct static calls, while reports arrive
 * through LumoDispatcherAndroid at OnMessage. Where a plug-in fails to look for or open an app,
 * the error stays here and becomes false or a visit to the store.
 */
#include "services/device/external_utils.h"

#include "engine/device/system.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

constexpr const char* MiniGamesClass = "com.orvane.minigames.MiniGamesPlugin";

// The plug-in reads this text as it stands, without quotes.
std::string Scheme(const std::string& url) { return "{\"scheme\":" + url + "}"; }

}  // namespace

ExternalUtilsController::ExternalUtilsController() {
  // The listener is registered before the plug-in starts, so a message sent during MiniGamesInit
  // already finds it.
  LumoDispatcherAndroid::RegisterListener<&ExternalUtilsController::OnMessage>(this);
  LumoNativeAndroid::CallClass(MiniGamesClass, "MiniGamesInit");
}

void ExternalUtilsController::OnMessage(const std::string& message, const std::string& data) {
  if (message == "EMiniGameCallback") MiniGameCallbackAndroid.Raise(message, data);
}

std::string ExternalUtilsController::GetDeepLinkUrl() {
  return LumoNativeAndroid::CallStatic<std::string>(AndroidModule::EngineUtils, "GetDeepLink");
}

void ExternalUtilsController::MiniGameShow(const std::string& url, const std::string& alertTitle,
                                           const std::string& alertMessage,
                                           const std::string& alertAction) {
  LumoNativeAndroid::CallClass(MiniGamesClass, "MiniGameShow", url, alertTitle, alertMessage,
                               alertAction);
}

// False has two meanings: the app is not there, or the plug-in could not answer.
bool ExternalUtilsController::IsApplicationInstalled(const std::string& url) {
  try {
    return LumoNativeAndroid::CallStatic<bool>(AndroidModule::EngineUtils, "IsAppInstalled",
                                               Scheme(url));
  } catch (const PluginError&) {
    return false;
  }
}

void ExternalUtilsController::OpenApp(const std::string& url, const std::string& storeUrl) {
  // A successful call returns from inside the try block. An empty url or a PluginError falls
  // through to the store, where an empty storeUrl ends the matter without opening anything.
  try {
    if (!url.empty())
      return LumoNativeAndroid::CallStatic(AndroidModule::EngineUtils, "OpenApp", Scheme(url));
  } catch (const PluginError&) {
    // It is not installed: the store has it.
  }
  OpenAppInStore(storeUrl);
}

void ExternalUtilsController::OpenAppInStore(const std::string& url) {
  if (!url.empty()) engine::OpenAddress(url);
}

}  // namespace services
