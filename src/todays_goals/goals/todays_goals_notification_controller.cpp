/*
 * Each time the window loses the focus, looks at what the day still offers and schedules one
 * reminder for it, or none. The state of the goals picks the texts, the hour picks the time.
 */
#include "todays_goals/goals/todays_goals_notification_controller.h"

namespace todays_goals {

TodaysGoalsNotificationController::TodaysGoalsNotificationController(
    const TodaysGoalsUiDataProvider& goals, services::ILumoAppController& app,
    services::NotificationsController& notifications, const ui::LocalizationController& texts)
    : _goals(goals), _notifications(notifications), _texts(texts) {
  app.EngineFocusChanged.Add(this, [this](bool hasFocus) {
    if (!hasFocus) OnNotificationsRequest();
  });
}

// Not at night, and not before eleven.
void TodaysGoalsNotificationController::OnNotificationsRequest() {
  constexpr int LastHour = 21, EarlyHour = 9, MorningHour = 11;
  const engine::DateTime now = TodaysGoalsTimeController::Now();
  if (!_goals.HasSomethingToDo() || now.Hour() >= LastHour) return;
  const std::string key = _goals.IsLevelOpen() ? "um_tg_push_level" : "um_tg_push_goals";
  // Up to 9:59 the reminder is set to 11:00; from 10:00 on, an hour later is never before eleven.
  // So 9:30 gives 11:00, and 14:20 gives 15:20.
  const bool isEarly = now.Hour() <= EarlyHour;
  _notifications.AddNotification(
      {.Id = "1",
       .Title = _texts.GetValueByKey(key + "_title"),
       .Message = _texts.GetValueByKey(key + "_body"),
       .TargetTime = isEarly ? now.Date().AddSeconds(MorningHour * 3600) : now.AddSeconds(3600),
       .Priority = 2});
}

}  // namespace todays_goals
