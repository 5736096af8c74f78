#pragma once
#include "services/device/notifications_controller.h"
#include "services/session/lumo_app_controller.h"
#include "ui/localization/localization_controller.h"

namespace daily_challenge {

// Reminds a player who has left the window of each day's level, for a week.
class DailyChallengeNotificationController : public engine::Trackable {
 public:
  DailyChallengeNotificationController(services::ILumoAppController& app,
                                       services::NotificationsController& notifications,
                                       const ui::LocalizationController& texts);

 private:
  void OnNotificationRequest();

  services::NotificationsController& _notifications;
  const ui::LocalizationController& _texts;
};

}  // namespace daily_challenge
