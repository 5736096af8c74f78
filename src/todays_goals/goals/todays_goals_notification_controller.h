#pragma once
#include "services/device/notifications_controller.h"
#include "todays_goals/goals/todays_goals_ui_data_provider.h"
#include "ui/localization/localization_controller.h"

namespace todays_goals {

// Reminds a player who has left the window of what the day still has for him: its goals, or the
// secret level.
class TodaysGoalsNotificationController : public engine::Trackable {
 public:
  TodaysGoalsNotificationController(const TodaysGoalsUiDataProvider& goals,
                                    services::ILumoAppController& app,
                                    services::NotificationsController& notifications,
                                    const ui::LocalizationController& texts);

 private:
  void OnNotificationsRequest();

  const TodaysGoalsUiDataProvider& _goals;
  services::NotificationsController& _notifications;
  const ui::LocalizationController& _texts;
};

}  // namespace todays_goals
