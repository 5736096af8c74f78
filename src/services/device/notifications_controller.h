#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/device/notifier.h"
#include "services/session/lumo_app_controller.h"

namespace services {

// A reminder. Of two that would come at nearly the same time, the one with the higher priority
// does.
struct PriorityNotificationData {
  std::string Id;
  std::string Title;
  std::string Message;
  engine::DateTime TargetTime;
  int Priority = 0;
};

// Reminds the player of the game while it is away: modules say of what when the player leaves, and
// with his return all of it is forgotten.
class NotificationsController : public engine::Trackable {
 public:
  // Time to call AddNotification.
  engine::Event<> ScheduleNotifications;

  NotificationsController(ILumoAppController& appController, int minSecondsBetween)
      : _appController(appController), _minSecondsBetween(minSecondsBetween) {}

  // Off at first; then nothing is scheduled.
  void SetEnabled(bool isEnabled);
  bool IsEnabled() const { return _isEnabled; }

  void AddNotification(PriorityNotificationData data,
                       engine::RepeatType repeatType = engine::RepeatType::None);
  void CancelNotification(const std::string& notificationId);
  // The number of the reminder by which the player has come back, until he leaves again; else
  // empty.
  const std::string& GetLaunchNotificationId() const { return _launchNotificationId; }

 private:
  void OnSessionStateChanged(LumoSessionState state);
  void OnFocusChanged(bool hasFocus);
  void UpdateLaunchNotification(int id) { _launchNotificationId = std::to_string(id); }
  void Clear();

  ILumoAppController& _appController;
  int _minSecondsBetween;
  std::vector<PriorityNotificationData> _scheduledNotifications;
  std::string _launchNotificationId;
  bool _isNotificationsScheduled = false;
  bool _isInited = false;
  bool _isEnabled = false;
};

}  // namespace services
