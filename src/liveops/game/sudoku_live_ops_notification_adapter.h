/*
 * Asks the events for their reminders when the app loses focus and hands the answers to the
 * notifications controller. The two halves meet only through the request: the constructor's
 * handler raises NotificationsRequest, and whoever answers it calls AddNotification.
 */
#pragma once
#include "liveops/events/live_ops_contracts.h"
#include "services/device/notifications_controller.h"

namespace liveops {

// Events remind the player of themselves when he leaves.
class SudokuLiveOpsNotificationAdapter : public engine::Trackable,
                                         public ILiveOpsNotificationAdapter {
 public:
  SudokuLiveOpsNotificationAdapter(services::ILumoAppController& app,
                                   services::NotificationsController& notifications)
      : _notifications(notifications) {
    app.EngineFocusChanged.Add(this, [this](bool hasFocus) {
      // Gaining focus raises nothing.
      if (!hasFocus) NotificationsRequest.Raise();
    });
  }

  void AddNotification(const std::vector<NotificationData>& notifications) override {
    constexpr int Priority = 3;
    // The number of a notification becomes its text id, 12 being "12", and they share one
    // priority. An empty list adds nothing.
    for (const NotificationData& notification : notifications)
      _notifications.AddNotification({.Id = std::to_string(notification.Id),
                                      .Title = notification.Title,
                                      .Message = notification.Text,
                                      .TargetTime = notification.TimeToShow,
                                      .Priority = Priority});
  }

 private:
  services::NotificationsController& _notifications;
};

}  // namespace liveops
