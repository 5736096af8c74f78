/*
 * Asks for a week of reminders each time the window loses its focus. The constructor only starts
 * to listen; the loss of focus calls the method that works out seven times from the player's clock
 * and hands them over with their texts.
 */
#include "daily_challenge/progress/daily_challenge_notification_controller.h"

#include "core/packages/hash_value.h"
#include "daily_challenge/progress/daily_challenge_utils.h"

namespace daily_challenge {
namespace {

constexpr int NotificationsCount = 7;
// What would come earlier or later comes in the evening.
constexpr int MinHour = 10, MaxHour = 22;
constexpr int PreferredHour = 18, PreferredMinute = 58;
constexpr int Priority = 1;
constexpr const char* Title = "dc_notification_title";

}  // namespace

DailyChallengeNotificationController::DailyChallengeNotificationController(
    services::ILumoAppController& app, services::NotificationsController& notifications,
    const ui::LocalizationController& texts)
    : _notifications(notifications), _texts(texts) {
  app.EngineFocusChanged.Add(this, [this](bool hasFocus) {
    if (!hasFocus) OnNotificationRequest();
  });
}

void DailyChallengeNotificationController::OnNotificationRequest() {
  using engine::DateTime;
  for (int i = 0; i < NotificationsCount; ++i) {
    // The first comes tomorrow at this time of day, the seventh a week from now.
    DateTime time = DailyChallengeTimeManager::Now().AddDays(i + 1);
    // Hour 10 is still early enough to keep and hour 22 is already too late. The seconds stay, so
    // 9:59:20 becomes 18:58:20.
    if (time.Hour() < MinHour || time.Hour() >= MaxHour)
      time = DateTime::FromParts(time.Year(), time.Month(), time.Day(), PreferredHour,
                                 PreferredMinute, time.Second(), time.Kind);
    // The id depends on the index alone, so each loss of focus asks for the same seven ids again.
    _notifications.AddNotification(
        {.Id = std::to_string(core::HashValue::Hash(Title + std::to_string(i))),
         .Title = _texts.GetValueByKey(Title),
         .Message = _texts.GetValueByKey("dc_notification_body"),
         .TargetTime = time,
         .Priority = Priority});
  }
}

}  // namespace daily_challenge
