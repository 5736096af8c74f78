/*
 * Answers the consent and privacy calls from the settings and from two flags in the preferences.
 * Subscribing to changes starts TellConsent, which may first tell of a deletion and then ask the
 * player; each page's callback leads back into it, until it can reply that consent is given. The
 * notice runs apart from this, with a flag of its own.
 */
#include "services/local/consent_plugin.h"

#include "core/container/project_context.h"
#include "engine/device/preferences.h"
#include "engine/device/system.h"
#include "menus/contract/i_support_pages.h"

namespace services {
namespace {

constexpr const char* GivenKey = "ConsentPlugin.IsConsentGiven";
constexpr const char* AnsweredKey = "ConsentPlugin.IsNoticeAnswered";

void Remember(const char* key) { engine::Preferences::Get().SetInteger(key, 1); }
bool IsRemembered(const char* key) { return engine::Preferences::Get().GetInteger(key) == 1; }

menus::ISupportPages& Pages() { return core::Service<menus::ISupportPages>(); }

}  // namespace

ConsentPlugin::ConsentPlugin(const OnlineSettings& settings)
    : _isAsking(settings.IsSwitch("consent", "ask")) {
  On("ConsentInit", [] {});
  On("SubscribeOnConsentChanges", [this] { TellConsent(); });
  On("HasConsent", [this] { return HasConsent(); });
  On("IsEuRegion", [this] { return _isAsking; });  // that is where one has to ask
  On("IsAgeRestrictedUser", [] { return false; });
  On("SendEventWithConsentParams", [](const std::string&) {});
  On("SubscribeOnDeleteUserData", [] {});
  On("DeleteUserDataFinished", [] {
    if (DataDeleted) DataDeleted();
  });

  // The page is looked up now and copied into the handler, which therefore does not need the
  // settings later.
  const auto open = [&](const char* method, const char* name) {
    On(method, [page = settings.Page(name)] { engine::OpenAddress(page); });
  };
  open("ShowPrivacyPreferences", "privacy_preferences");
  open("ShowPrivacyPolicy", "privacy_policy");
  open("ShowTerms", "terms");
  // Without an address the game's own page is shown, and its two callbacks come back to the game
  // as replies.
  On("ShowPrivacySettings", [page = settings.Page("privacy_rights")] {
    if (page.empty())
      Pages().ShowPrivacyRights({.DeleteData = [] { Reply("EDeleteUserData"); },
                                 .ContactSupport = [] { Reply("EContactSupport"); }});
    else
      engine::OpenAddress(page);
  });

  const int notice = settings.IsSwitch("consent", "toast")   ? 0
                     : settings.IsSwitch("consent", "popup") ? 1
                                                             : -1;
  On("SubscribeOnEPrivacyChange", [] {});
  // Looks at the flag on each call: once the notice is skipped or accepted the answer is -1,
  // whatever the settings say.
  On("IsEPrivacyNeedToShow", [notice] { return IsRemembered(AnsweredKey) ? -1 : notice; });
  open("EPrivacySeeMore", "privacy_policy");
  On("EPrivacySkip", [] { Remember(AnsweredKey); });
  On("EPrivacyAccept", [] { Remember(AnsweredKey); });
  On("EPrivacyImpression", [] {});
}

bool ConsentPlugin::HasConsent() const { return !_isAsking || IsRemembered(GivenKey); }

void ConsentPlugin::TellConsent() {
  // The flag is lowered before the page is shown, so the second pass, started by the callback,
  // goes on to consent instead of telling of the deletion again.
  if (std::exchange(IsDeletionToBeTold, false))
    return Pages().TellDataIsDeleted([this] { TellConsent(); });
  if (HasConsent()) return Reply("EConsent", R"({"consent":true})");
  // The flag has to be stored before the second pass, since HasConsent reads it there and would
  // otherwise have the player asked again.
  Pages().AskForConsent([this] {
    Remember(GivenKey);
    TellConsent();
  });
}

}  // namespace services
