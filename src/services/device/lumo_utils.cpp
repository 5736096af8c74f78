/*
 * Wraps the Android plug-ins for the rate dialog, the status bar, permissions, languages and
 * diagnostics. Most questions are answered at once by a static call, but the rate dialog's states
 * and the notification permission come later as messages, which OnMessage turns into events.
 * Initialize has to run before those events can be raised, because it registers the listener. The
 * status bar's style is remembered here, so that it can be sent again when the bar returns.
 */
#include "services/device/lumo_utils.h"

#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/device/device_profile.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"
#include "services/bridge/state_message.h"

namespace services {
namespace {

// The field names are the keys of the plug-in's JSON, such as {"permission":"...","result":true};
// renaming one breaks the reading.
struct PermissionResult {
  std::string permission;
  bool result = false;
  using Described = engine::Fields<&PermissionResult::permission, &PermissionResult::result>;
};
struct PreferredLanguages {
  std::vector<Language> Languages;
  using Described = engine::Fields<&PreferredLanguages::Languages>;
};

// Result is void unless named, so calls without an answer need no template argument.
template <class Result = void, class... Arguments>
Result Call(AndroidModule module, const char* method, const Arguments&... arguments) {
  return LumoNativeAndroid::CallStatic<Result>(module, method, arguments...);
}

}  // namespace

void LumoUtils::Initialize() {
  // The exchange sets the flag and gives back its old value, so a second call leaves before it
  // could register the listener twice.
  if (std::exchange(_isInitialized, true)) return;
  LumoDispatcherAndroid::RegisterListener<&LumoUtils::OnMessage>(this);
  Call(AndroidModule::Rate, "RateInit");
}

void LumoUtils::OnMessage(const std::string& name, const std::string& data) {
  if (name == "ERDialogStateChanged") {
    RaiseState(RateDialogStateChanged, data);
  } else if (name == "EPermissionRequestResult") {
    // Data that can't be read gives an empty answer and raises nothing. Other permissions share
    // this message: a result for android.permission.CAMERA is dropped here.
    const auto answer = engine::FromJson<PermissionResult>(data);
    if (answer && answer->permission == "android.permission.POST_NOTIFICATIONS")
      RequestForNotificationsResult.Raise(answer->result);
  }
}

bool LumoUtils::ShowRateDialog(int delayMilliseconds) {
  // The plug-in takes its options as JSON text: a delay of 500 becomes {"show_delay_ms":500}.
  return Call<bool>(AndroidModule::Rate, "RateDialogShow",
                    "{\"show_delay_ms\":" + std::to_string(delayMilliseconds) + "}");
}

void LumoUtils::ShowStatusBar() {
  Call(AndroidModule::EnginePlugin, "ShowStatusBar");
  _isStatusBarShown = true;
  // The style is sent again after the bar is back. HideStatusBar leaves _statusBar alone, so a
  // style set before or during hiding is the one applied.
  ApplyStatusBar();
}
void LumoUtils::HideStatusBar() {
  Call(AndroidModule::EnginePlugin, "HideStatusBar");
  _isStatusBarShown = false;
}
void LumoUtils::SetStatusBar(ui::StatusBarStyle style) {
  _statusBar = style;
  ApplyStatusBar();
}
void LumoUtils::ApplyStatusBar() {
  // The plug-in knows only a flag, true for Light and false for Dark. Default has no value there,
  // so nothing is sent and the plug-in keeps the style it had last.
  if (_statusBar != ui::StatusBarStyle::Default)
    Call(AndroidModule::LumoUtils, "SetStatusBarStyle", _statusBar == ui::StatusBarStyle::Light);
}

void LumoUtils::SetActiveScreenToModule(const std::string& screenId, bool toLowerCase) {
  Call(AndroidModule::Ads, "SetAppScreen", toLowerCase ? core::ToLower(screenId) : screenId);
}

std::int64_t LumoUtils::SecondsFromLastAnr() const {
  return Call<std::int64_t>(AndroidModule::Ads, "GetLastAnrTimeInterval");
}
std::int64_t LumoUtils::SecondsFromLastCrash() const {
  return Call<std::int64_t>(AndroidModule::Ads, "GetLastCrashTimeInterval");
}

std::string LumoUtils::GetLocalizationCode() const {
  return Call<std::string>(AndroidModule::EngineUtils, "GetLocale");
}
// An answer that can't be read gives an empty list, so check it before taking the first language.
std::vector<Language> LumoUtils::GetDevicePreferredLanguages() const {
  return engine::FromJson<PreferredLanguages>(
             Call<std::string>(AndroidModule::LumoUtils, "GetPreferredLanguages"))
      .value_or(PreferredLanguages())
      .Languages;
}

// The plug-in answers with one text: "de-DE,en" becomes "de-DE" and "en".
std::vector<std::string> LumoUtils::GetPreferredLanguages() const {
  return core::Split(Call<std::string>(AndroidModule::LumoUtils, "GetPreferredLanguagesObsolete"),
                     ',');
}

std::pair<int, int> LumoUtils::GetScreenSizePoints() const {
  // The size comes from the engine's current device profile, not from a plug-in.
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  return {device.Width, device.Height};
}

// Returns before the player has decided. The decision comes through OnMessage as
// RequestForNotificationsResult, so Initialize and the subscription belong before this call.
void LumoUtils::RequestPermissionForNotifications() {
  Call(AndroidModule::LumoUtils, "RequestNotificationPermission");
}
std::int64_t LumoUtils::GetAvailableDiskMemoryBytes() const {
  return Call<std::int64_t>(AndroidModule::Stability, "GetAvailableDiskMemoryBytes");
}

}  // namespace services
