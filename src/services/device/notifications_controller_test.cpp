/*
 * Drives NotificationsController by raising session and focus events by hand and then reads what
 * the engine's Notifier holds. The fixture plays the part of a module: it answers
 * ScheduleNotifications by adding whatever stands in wishes. A test therefore fills wishes first,
 * enables the controller and then lets the player leave or return.
 */
#include "services/device/notifications_controller.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/device/notifier.h"
#include "services/device/notification_icon_provider.h"

namespace services {
namespace {

struct NotificationsTest : testing::Test, engine::Trackable {
  NotificationsTest() { controller.ScheduleNotifications.Add<&NotificationsTest::Schedule>(this); }
  // The Notifier is shared by the whole program, so reminders left here would show up in the next
  // test.
  ~NotificationsTest() override { engine::Notifier::Get().CancelAll(); }

  void Schedule() {
    // The id serves as the title too, so that Scheduled can join the titles into a short text such
    // as "ab".
    for (const auto& [id, minute, priority] : wishes)
      controller.AddNotification(
          {id, id, "", engine::DateTime::FromParts(2026, 1, 1, 10, minute), priority});
  }
  std::string Scheduled() const {
    std::string all;
    for (const auto& notification : engine::Notifier::Get().Scheduled()) all += notification.Title;
    return all;
  }

  struct Wish {
    const char* Id;
    int Minute;
    int Priority;
  };
  std::vector<Wish> wishes;
  // Declared before the controller, which keeps a reference to it and so must be built after it
  // and destroyed before it.
  LumoAppController app;
  NotificationsController controller{app, 600};
};

TEST_F(NotificationsTest, OfTwoAtNearlyTheSameTimeTheMoreImportantOneComes) {
  controller.SetEnabled(true);
  const struct {
    std::vector<Wish> Wishes;
    const char* Scheduled;
  } cases[] = {
      {{{"a", 0, 1}, {"b", 9, 2}}, "b"},
      {{{"a", 0, 1}, {"b", 10, 2}}, "ab"},
      {{{"a", 5, 1}, {"b", 0, 1}}, "a"},
  };
  // The limit is 600 seconds. Nine minutes are 540, so "b" with priority 2 replaces "a"; ten
  // minutes are exactly 600, so both stay; five minutes at equal priority keep "a", which came
  // first.
  for (const auto& [wished, scheduled] : cases) {
    wishes = wished;
    app.SessionStateChanged.Raise(LumoSessionState::may_stop);
    app.SessionStateChanged.Raise(LumoSessionState::stopped);  // the same leave
    EXPECT_EQ(Scheduled(), scheduled);
    app.SessionStateChanged.Raise(LumoSessionState::merged);
    EXPECT_EQ(Scheduled(), "");
  }
}

TEST_F(NotificationsTest, NoneComesWhileThePlayerLooks) {
  controller.SetEnabled(true);
  wishes = {{"a", 0, 1}};
  // Called directly, because losing the focus does not raise ScheduleNotifications; modules add
  // reminders then by themselves.
  Schedule();  // the player has looked elsewhere, without putting the window away
  EXPECT_EQ(Scheduled(), "a");
  app.EngineFocusChanged.Raise(true);
  EXPECT_EQ(Scheduled(), "");
}

TEST_F(NotificationsTest, AReminderKnowsItsPictureAndWhoCameByIt) {
  controller.SetEnabled(true);
  controller.AddNotification({"a", "a", "", engine::DateTime::FromParts(2026, 1, 1)},
                             engine::RepeatType::Daily);
  const engine::Notification reminder = engine::Notifier::Get().Scheduled().at(0);
  EXPECT_EQ(reminder.Repeats, engine::RepeatType::Daily);
  const std::filesystem::path icon = reminder.Icon;
  // The controller names no mode, so the picture follows CurrentGameMode, which this test leaves
  // as it is.
  EXPECT_EQ(icon.stem(), "ic_killer");
  // Going through the enum catches a new mode that has no picture in the folder or is refused by
  // the name function.
  for (const auto mode : engine::EnumValues<puzzle::GameMode>()) {
    if (mode == puzzle::GameMode::MathPuzzle) continue;
    const std::string name = NotificationIconProvider::GetNotificationIconName(mode) + ".svg";
    EXPECT_TRUE(std::filesystem::exists(icon.parent_path() / name)) << name;
  }

  EXPECT_EQ(controller.GetLaunchNotificationId(), "");
  // The click comes before the return, as its handler needs no focus. Both events that follow
  // clear the reminders but must keep the id, which is the number as text and not "a". Only the
  // next leave empties it.
  engine::Notifier::Get().Clicked.Raise(reminder.Id);
  app.SessionStateChanged.Raise(LumoSessionState::merged);
  app.EngineFocusChanged.Raise(true);
  EXPECT_EQ(controller.GetLaunchNotificationId(), std::to_string(reminder.Id));
  app.SessionStateChanged.Raise(LumoSessionState::may_stop);
  EXPECT_EQ(controller.GetLaunchNotificationId(), "");
}

TEST_F(NotificationsTest, WithoutPermissionNothingIsScheduled) {
  wishes = {{"a", 0, 1}};
  // Before the first enabling AddNotification itself refuses. After the switching off, the session
  // handler is still connected and has to refuse as well, which the may_stop below tries.
  Schedule();
  controller.SetEnabled(true);
  controller.SetEnabled(false);
  app.SessionStateChanged.Raise(LumoSessionState::may_stop);
  EXPECT_EQ(Scheduled(), "");
}

}  // namespace
}  // namespace services
