/*
 * Declares the component that stands between the game and the Android plug-ins. Questions go out
 * as plug-in calls, while consent, state and support events come in through OnMessage. Window
 * focus takes another way: the engine calls OnFocus, which hands it to FocusChanged.
 */
#pragma once
#include <functional>

#include "engine/scene/component.h"
#include "services/session/lumo_app_controller.h"

namespace services {

// Asks the plug-ins, and hears what they say of consent, window and session.
class LumoAppControllerAndroid : public engine::Component, public ILumoAppControllerImpl {
 public:
  // Holds a single handler, so setting it again replaces the former one. It may stay empty.
  std::function<void(bool)> FocusChanged;

  void Initialize() override;

  int SessionNumber() const override;
  engine::DateTime InstallDate() override;
  std::string Kuid() const override;
  void SetKuid(const std::string& kuid) override;
  std::string Kaid() const override;
  std::string InstallationId() const override;
  std::string AdvertisingId() const override;

  bool IsConsentAccepted() const override;
  void ShowPrivacyRights() override;
  void ShowPrivacyPolicy() override;
  void ShowPrivacyPreferences() override;
  bool IsEuRegion() const override;
  void ShowTerms() override;
  void SendEventWithConsentParams(const std::string& eventId) override;
  void AppSettingsPressed() override {}
  void AppSettingsAboutPressed() override {}
  // A constant answer: no plug-in is asked, so waiting for it to change would never end.
  LumoTrackingStatus GetTrackingStatus() const override {
    return LumoTrackingStatus::not_determined;
  }
  bool IsAgeRestrictedUser() const override;

  void OnFocus(bool hasFocus) override;

 private:
  void OnMessage(const std::string& name, const std::string& data);
  void StartRemoval();

  // Set at the end of Initialize; from then on further calls return at once.
  bool _isInitialized = false;
  int _removal = 0;  // counts the requests to remove the player's data
};

}  // namespace services
