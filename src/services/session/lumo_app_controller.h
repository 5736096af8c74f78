#pragma once
#include <memory>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "services/session/e_privacy.h"

namespace services {

// The members' names are what the plug-ins say.
enum class LumoAppState { background, foreground };
enum class LumoSessionState {
  started,
  merged,    // the player was away, but not for long: the session goes on
  may_stop,  // the player leaves
  stopped
};
enum class LumoTrackingStatus { not_determined, authorized, denied, restricted };

// Keep it until your data is gone; when the last one lets go, the removal is done.
using UserDataRemoval = std::shared_ptr<void>;

// What is known of the player's consent, of the session and of the ids. All events come on the main
// thread.
class ILumoAppControllerImpl {
 public:
  virtual ~ILumoAppControllerImpl() = default;

  engine::Event<bool> ConsentAccepted;
  engine::Event<> ConsentShown;
  engine::Event<LumoAppState> AppStateChanged;
  engine::Event<LumoSessionState> SessionStateChanged;
  engine::Event<const std::string&> KuidUpdated;
  engine::Event<> ContactSupport;
  engine::Event<UserDataRemoval> RemoveUserData;

  virtual int SessionNumber() const = 0;
  virtual engine::DateTime InstallDate() = 0;
  virtual std::string Kuid() const = 0;  // the player's
  virtual void SetKuid(const std::string& kuid) = 0;
  virtual std::string Kaid() const = 0;  // the game's on this machine
  virtual std::string InstallationId() const = 0;
  virtual std::string AdvertisingId() const = 0;

  virtual bool IsConsentAccepted() const = 0;
  virtual void Initialize() = 0;
  virtual void ShowPrivacyRights() = 0;
  virtual void ShowPrivacyPolicy() = 0;
  virtual void ShowPrivacyPreferences() = 0;
  virtual bool IsEuRegion() const = 0;
  virtual void ShowTerms() = 0;
  virtual void SendEventWithConsentParams(const std::string& eventId) = 0;
  virtual void AppSettingsPressed() = 0;
  virtual void AppSettingsAboutPressed() = 0;
  virtual LumoTrackingStatus GetTrackingStatus() const = 0;
  virtual bool IsAgeRestrictedUser() const = 0;
};

class ILumoAppController : public ILumoAppControllerImpl {
 public:
  engine::Event<bool> EngineFocusChanged;  // the window got or lost the keyboard
  virtual IEPrivacy& EPrivacy() = 0;
};

// What the game asks. Behind it stands a component that talks to the plug-ins, made by Initialize;
// before that only the events and EPrivacy may be used. There is one such controller.
class LumoAppController : public engine::Trackable, public ILumoAppController {
 public:
  LumoAppController();  // throws when there is one already
  ~LumoAppController() override;

  // The one there is, when it is a T; otherwise null.
  template <class T = LumoAppController>
  static T* GetInstance() {
    return dynamic_cast<T*>(_existingInstance);
  }

  void Initialize() override;  // once
  IEPrivacy& EPrivacy() override { return _ePrivacy; }

  int SessionNumber() const override { return _implementation->SessionNumber(); }
  engine::DateTime InstallDate() override { return _implementation->InstallDate(); }
  std::string Kuid() const override { return _implementation->Kuid(); }
  void SetKuid(const std::string& kuid) override { _implementation->SetKuid(kuid); }
  std::string Kaid() const override { return _implementation->Kaid(); }
  std::string InstallationId() const override { return _implementation->InstallationId(); }
  std::string AdvertisingId() const override { return _implementation->AdvertisingId(); }

  bool IsConsentAccepted() const override { return _implementation->IsConsentAccepted(); }
  void ShowPrivacyRights() override { _implementation->ShowPrivacyRights(); }
  void ShowPrivacyPolicy() override { _implementation->ShowPrivacyPolicy(); }
  void ShowPrivacyPreferences() override { _implementation->ShowPrivacyPreferences(); }
  bool IsEuRegion() const override { return _implementation->IsEuRegion(); }
  void ShowTerms() override { _implementation->ShowTerms(); }
  void SendEventWithConsentParams(const std::string& eventId) override {
    _implementation->SendEventWithConsentParams(eventId);
  }
  void AppSettingsPressed() override { _implementation->AppSettingsPressed(); }
  void AppSettingsAboutPressed() override { _implementation->AppSettingsAboutPressed(); }
  LumoTrackingStatus GetTrackingStatus() const override {
    return _implementation->GetTrackingStatus();
  }
  bool IsAgeRestrictedUser() const override { return _implementation->IsAgeRestrictedUser(); }

 private:
  void OnConsentAccepted(bool isAccepted) { ConsentAccepted.Raise(isAccepted); }
  void OnConsentShown() { ConsentShown.Raise(); }
  void OnAppStateChanged(LumoAppState state) { AppStateChanged.Raise(state); }
  void OnSessionStateChanged(LumoSessionState state) { SessionStateChanged.Raise(state); }
  void OnKuidUpdated(const std::string& kuid) { KuidUpdated.Raise(kuid); }
  void OnContactSupport() { ContactSupport.Raise(); }
  void OnRemoveUserData(UserDataRemoval removal) { RemoveUserData.Raise(std::move(removal)); }

  static inline LumoAppController* _existingInstance = nullptr;
  services::EPrivacy _ePrivacy;
  ILumoAppControllerImpl* _implementation = nullptr;
};

}  // namespace services
