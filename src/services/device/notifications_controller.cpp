/*
 * Keeps the desktop's reminders in step with whether the player is there. When the session begins
 * to stop, ScheduleNotifications asks the modules once for their reminders; a return of the
 * session or of the focus cancels them all. AddNotification thins out those that lie too close
 * together, by means of the list in _scheduledNotifications. That list and the
 * _isNotificationsScheduled flag are reset together in Clear, which makes the next leave start
 * afresh.
 */
#include "services/device/notifications_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/device/folders.h"
#include "services/device/notification_icon_provider.h"

namespace services {
namespace {

// The desktop knows reminders by numbers: the same text has the same one in every run.
int NumberOf(const std::string& id) {
  // Unsigned arithmetic wraps on overflow, which is well defined. The mask drops the top bit, so
  // the number is never negative as an int.
  std::uint32_t hash = 2166136261;
  for (const unsigned char c : id) hash = (hash ^ c) * 16777619;
  return static_cast<int>(hash & 0x7FFFFFFF);
}

std::string IconFile() {
  return engine::Folders::Get().Assets / "services" /
         (NotificationIconProvider::GetNotificationIconName() + ".svg");
}

}  // namespace

void NotificationsController::SetEnabled(bool isEnabled) {
  _isEnabled = isEnabled;
  // The order of the conditions matters: switching off before the first switching on must not use
  // up _isInited. The handlers are connected once and stay connected, so the later ones check
  // _isEnabled themselves.
  if (!isEnabled || std::exchange(_isInited, true)) return;
  Clear();
  _appController.SessionStateChanged.Add<&NotificationsController::OnSessionStateChanged>(this);
  _appController.EngineFocusChanged.Add<&NotificationsController::OnFocusChanged>(this);
  engine::Notifier::Get().Clicked.Add<&NotificationsController::UpdateLaunchNotification>(this);
}

void NotificationsController::OnSessionStateChanged(LumoSessionState state) {
  if (!_isEnabled) return;
  if (state == LumoSessionState::started || state == LumoSessionState::merged) return Clear();
  if (state == LumoSessionState::may_stop) _launchNotificationId.clear();
  // One leave passes through several states, such as may_stop and then stopped; only the first
  // raises the event, until Clear resets the flag.
  if (std::exchange(_isNotificationsScheduled, true)) return;
  ScheduleNotifications.Raise();
}

// Some add reminders as soon as the player looks elsewhere; none may come while he looks.
void NotificationsController::OnFocusChanged(bool hasFocus) {
  // Only leaving forgets the launch id. Clear does not touch it, so a click that comes before the
  // focus returns is still known afterwards.
  if (!hasFocus) _launchNotificationId.clear();
  if (hasFocus && _isEnabled) Clear();
}

void NotificationsController::Clear() {
  _isNotificationsScheduled = false;
  engine::Notifier::Get().CancelAll();
  _scheduledNotifications.clear();
}

void NotificationsController::AddNotification(PriorityNotificationData data,
                                              engine::RepeatType repeatType) {
  if (!_isEnabled) return;
  const auto rival = std::ranges::find_if(_scheduledNotifications, [&](const auto& other) {
    // The distance counts in both directions and the limit itself is allowed: with 600 seconds, 9
    // minutes apart (540) is a clash and 10 minutes (600) is not.
    return std::abs(other.TargetTime.ToUtc().SecondsSince(data.TargetTime.ToUtc())) <
           _minSecondsBetween;
  });
  if (rival != _scheduledNotifications.end()) {
    // At equal priority the reminder that was added first stays.
    if (rival->Priority >= data.Priority) return;
    // Cancelling comes before erasing, because the id is read from the element that erase
    // destroys.
    CancelNotification(rival->Id);
    _scheduledNotifications.erase(rival);
  }
  engine::Notifier::Get().Schedule({.Id = NumberOf(data.Id),
                                    .Title = data.Title,
                                    .Text = data.Message,
                                    .Payload = data.Id,
                                    .When = data.TargetTime,
                                    .Repeats = repeatType,
                                    .Icon = IconFile()});
  // Moved only now, since Schedule above still reads the fields of data.
  _scheduledNotifications.push_back(std::move(data));
}

void NotificationsController::CancelNotification(const std::string& notificationId) {
  // The number is worked out again from the text, so the id must be exactly the one given to
  // AddNotification.
  if (_isEnabled) engine::Notifier::Get().Cancel(NumberOf(notificationId));
}

}  // namespace services
