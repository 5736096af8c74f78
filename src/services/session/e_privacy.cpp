/*
 * Carries the consent plug-in's word on the privacy notice to the game, and the player's clicks
 * back to the plug-in. The state can be asked for directly or, after Initialize, heard as an
 * event; both ways turn the plug-in's number into a state by the same rule.
 */
#include "services/session/e_privacy.h"

#include <utility>

#include "engine/base/json.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

struct EPrivacyPendingChange {
  // Neither 0 nor 1, so a number that was not filled in means None.
  int needToShow = -1;
  using Described = engine::Fields<&EPrivacyPendingChange::needToShow>;
};

EPrivacyState StateOf(int needToShow) {
  return needToShow == 0   ? EPrivacyState::Notification
         : needToShow == 1 ? EPrivacyState::Popup
                           : EPrivacyState::None;
}

void CallConsent(const char* method) {
  LumoNativeAndroid::CallStatic(AndroidModule::Consent, method);
}

}  // namespace

void EPrivacy::Initialize() {
  // A second call must not register the listener again, or each change would be raised twice.
  if (std::exchange(_isInitialized, true)) return;
  // Comes before the subscription, so that a message sent in answer to it finds its listener.
  LumoDispatcherAndroid::RegisterListener<&EPrivacy::OnMessage>(this);
  CallConsent("SubscribeOnEPrivacyChange");
}

void EPrivacy::OnMessage(const std::string& name, const std::string& data) {
  if (name != "EPrivacyPendingChange") return;
  // Data that cannot be read raises nothing, rather than a false None.
  if (const auto change = engine::FromJson<EPrivacyPendingChange>(data))
    PrivacyPendingChange.Raise(StateOf(change->needToShow));
}

EPrivacyState EPrivacy::IsEPrivacyNeedToShow() const {
  return StateOf(
      LumoNativeAndroid::CallStatic<int>(AndroidModule::Consent, "IsEPrivacyNeedToShow"));
}
void EPrivacy::SeeMoreClick() { CallConsent("EPrivacySeeMore"); }
void EPrivacy::SkipClick() { CallConsent("EPrivacySkip"); }
void EPrivacy::AcceptClick() { CallConsent("EPrivacyAccept"); }
void EPrivacy::Impression() { CallConsent("EPrivacyImpression"); }

}  // namespace services
