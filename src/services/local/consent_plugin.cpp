#include "services/local/consent_plugin.h"

#include "engine/device/preferences.h"
#include "engine/device/system.h"

namespace services {
namespace {

constexpr const char* AnsweredKey = "ConsentPlugin.IsNoticeAnswered";

void Answer() { engine::Preferences::Get().SetInteger(AnsweredKey, 1); }

}  // namespace

ConsentPlugin::ConsentPlugin(const OnlineSettings& settings) {
  On("ConsentInit", [] {});
  On("SubscribeOnConsentChanges", [] { Reply("EConsent", "{\"consent\":true}"); });
  On("HasConsent", [] { return true; });
  On("IsEuRegion", [] { return false; });
  On("IsAgeRestrictedUser", [] { return false; });
  On("SendEventWithConsentParams", [](const std::string&) {});
  On("SubscribeOnDeleteUserData", [] {});
  On("DeleteUserDataFinished", [] {});

  const auto page = [&](const char* method, const char* address) {
    On(method, [url = settings.Address(address)] {
      if (!url.empty()) engine::OpenAddress(url);
    });
  };
  page("ShowPrivacySettings", "privacy_rights");
  page("ShowPrivacyPreferences", "privacy_preferences");
  page("ShowPrivacyPolicy", "privacy_policy");
  page("ShowTerms", "terms");

  On("SubscribeOnEPrivacyChange", [] {});
  On("IsEPrivacyNeedToShow", [isAsked = settings.IsSwitch("consent", "ask")] {
    return isAsked && !engine::Preferences::Get().GetInteger(AnsweredKey) ? 1 : -1;
  });
  On("EPrivacySeeMore", [url = settings.Address("privacy_policy")] {
    if (!url.empty()) engine::OpenAddress(url);
  });
  On("EPrivacySkip", [] { Answer(); });
  On("EPrivacyAccept", [] { Answer(); });
  On("EPrivacyImpression", [] {});
}

}  // namespace services
