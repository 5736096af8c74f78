/*
 * Puts the controller's questions and commands to the Android plug-ins as static calls, and turns
 * the messages they send back into the controller's events. Ids, session number and consent are
 * asked afresh at each call; nothing is cached here. Initialize registers OnMessage and starts the
 * plug-ins, so events that rest on messages need it first. A request to remove the player's data
 * is answered later, through a shared handle whose last release calls the plug-in back. Methods
 * that came with later plug-ins are guarded by a version check.
 */
#include "services/session/lumo_app_controller_android.h"

#include "core/util/application_utils.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/system.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"
#include "services/bridge/state_message.h"

namespace services {
namespace {

// Their members' names are those of the plug-ins' methods and replies.
enum class Methods {
  ConsentInit,
  SubscribeOnConsentChanges,
  HasConsent,
  ShowPrivacySettings,
  ShowPrivacyPolicy,
  ShowTerms,
  SendEventWithConsentParams,
  IsAgeRestrictedUser,
  SubscribeOnDeleteUserData,
  DeleteUserDataFinished,
  ShowPrivacyPreferences,
  IsEuRegion
};
enum class LifeCycleMethods { LifecycleInit, GetCurrentSessionId };
enum class IdMethods { GetKuid, SetKuid, GetLumoAppId, GetInstallationId, GetAdvertisingId };
enum class Callbacks {
  EConsent,
  ELApplicationStateChanged,
  ELSessionStateChanged,
  EContactSupport,
  EDeleteUserData
};

// Filled from JSON by field name, so the field must keep the plug-in's spelling.
struct ConsentState {
  bool consent = false;
  using Described = engine::Fields<&ConsentState::consent>;
};

// Result has to be named where an answer is wanted; by default the call gives nothing back.
template <class Result = void, class... Arguments>
Result Consent(Methods method, const Arguments&... arguments) {
  return LumoNativeAndroid::CallStatic<Result>(AndroidModule::Consent, method, arguments...);
}
std::string Id(IdMethods method) {
  return LumoNativeAndroid::CallStatic<std::string>(AndroidModule::Id, method);
}

}  // namespace

void LumoAppControllerAndroid::Initialize() {
  if (_isInitialized) return;
  LumoAppInfo::SetModuleInitialized();
  // Registered before the first plug-in call, so that an answer given during ConsentInit already
  // finds OnMessage.
  LumoDispatcherAndroid::RegisterListener<&LumoAppControllerAndroid::OnMessage>(this);
  // Raised inside the call, so a listener that wants it must be added before Initialize.
  ConsentShown.Raise();
  Consent(Methods::ConsentInit);
  LumoNativeAndroid::CallStatic(AndroidModule::Lifecycle, LifeCycleMethods::LifecycleInit);
  Consent(Methods::SubscribeOnConsentChanges);
  if (LumoDispatcherAndroid::IsModuleAtLeast("4.2.2")) Consent(Methods::SubscribeOnDeleteUserData);
  _isInitialized = true;
}

void LumoAppControllerAndroid::OnMessage(const std::string& name, const std::string& data) {
  const auto callback = engine::EnumFrom<Callbacks>(name);
  if (callback == Callbacks::EConsent) {
    // Data that cannot be parsed raises nothing, so a broken message is not taken for a refusal.
    if (const auto state = engine::FromJson<ConsentState>(data))
      ConsentAccepted.Raise(state->consent);
  } else if (callback == Callbacks::ELApplicationStateChanged) {
    RaiseState(AppStateChanged, data);
  } else if (callback == Callbacks::ELSessionStateChanged) {
    RaiseState(SessionStateChanged, data);
  } else if (callback == Callbacks::EContactSupport) {
    ContactSupport.Raise();
  } else if (callback == Callbacks::EDeleteUserData) {
    StartRemoval();
  }
}

// The plug-in hears once that everything is gone, also when it has asked again meanwhile.
void LumoAppControllerAndroid::StartRemoval() {
  // The handle carries the number of its request. If request 1 is still held when request 2 comes,
  // _removal is 2, and letting go of 1 finds that 1 is no longer the latest and stays silent.
  const auto finish = [me = engine::Ref(this), request = ++_removal](void*) {
    // This runs as a shared_ptr's deleter, perhaps after the controller is gone, hence the test of
    // me first. No exception may leave it, as it is called from a destructor.
    if (me && me->_removal == request)
      engine::Guard("removal of user data", [] { Consent(Methods::DeleteUserDataFinished); });
  };
  // A shared_ptr made from nullptr with a deleter still runs that deleter. When no listener keeps
  // a copy, it runs within this statement and the plug-in hears at once.
  RemoveUserData.Raise(UserDataRemoval(nullptr, finish));
}

void LumoAppControllerAndroid::OnFocus(bool hasFocus) {
  // An empty std::function throws when called, and nobody need have set this one.
  if (FocusChanged) FocusChanged(hasFocus);
}

int LumoAppControllerAndroid::SessionNumber() const {
  return LumoNativeAndroid::CallStatic<int>(AndroidModule::Lifecycle,
                                            LifeCycleMethods::GetCurrentSessionId);
}

engine::DateTime LumoAppControllerAndroid::InstallDate() {
  const auto milliseconds =
      LumoNativeAndroid::CallStatic<std::int64_t>(AndroidModule::LumoUtils, "GetInstallDate");
  // -1 stands for no date. Dividing by 1000.0 rather than 1000 keeps the fraction: 1500 ms become
  // 1.5 s.
  if (milliseconds != -1) return engine::DateTime::FromUnix(0).AddSeconds(milliseconds / 1000.0);
  // Without a date from the plug-in, the age of the game's own data folder has to do.
  return engine::system_info::CreationTime(engine::Folders::Get().Persistent).ToLocal();
}

std::string LumoAppControllerAndroid::Kuid() const { return Id(IdMethods::GetKuid); }
void LumoAppControllerAndroid::SetKuid(const std::string& kuid) {
  LumoNativeAndroid::CallStatic(AndroidModule::Id, IdMethods::SetKuid, kuid);
}
std::string LumoAppControllerAndroid::Kaid() const { return Id(IdMethods::GetLumoAppId); }
std::string LumoAppControllerAndroid::InstallationId() const {
  return Id(IdMethods::GetInstallationId);
}
std::string LumoAppControllerAndroid::AdvertisingId() const {
  return Id(IdMethods::GetAdvertisingId);
}

bool LumoAppControllerAndroid::IsConsentAccepted() const {
  return Consent<bool>(Methods::HasConsent);
}
void LumoAppControllerAndroid::ShowPrivacyRights() { Consent(Methods::ShowPrivacySettings); }
void LumoAppControllerAndroid::ShowPrivacyPolicy() { Consent(Methods::ShowPrivacyPolicy); }
void LumoAppControllerAndroid::ShowTerms() { Consent(Methods::ShowTerms); }
void LumoAppControllerAndroid::SendEventWithConsentParams(const std::string& eventId) {
  Consent(Methods::SendEventWithConsentParams, eventId);
}
void LumoAppControllerAndroid::ShowPrivacyPreferences() {
  // With an older module nothing opens, and the caller is not told.
  if (LumoDispatcherAndroid::IsModuleAtLeast("4.17")) Consent(Methods::ShowPrivacyPreferences);
}
bool LumoAppControllerAndroid::IsEuRegion() const {
  // The version is tested first, so an older module is never asked for a method it may lack; the
  // answer is then false, the same as for a player outside the region.
  return LumoDispatcherAndroid::IsModuleAtLeast("4.17") && Consent<bool>(Methods::IsEuRegion);
}
bool LumoAppControllerAndroid::IsAgeRestrictedUser() const {
  return core::ApplicationUtils::CompareVersions(LumoDispatcherAndroid::ModuleVersion(), "4.2.2") ==
             0 &&
         Consent<bool>(Methods::IsAgeRestrictedUser);
}

}  // namespace services
