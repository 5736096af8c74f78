#include "engine/device/notifier.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/device/stand_in_program.h"

namespace {

using engine::Clock;
using engine::Notification;
using engine::Notifier;

class NotifierTest : public testing::Test {
 protected:
  NotifierTest() { Clock::Get().Hold(_start); }
  // The whole program shares one clock, so the next test must not find it held.
  ~NotifierTest() override { Clock::Get().Release(); }

  Notification After(double seconds, int id) const {
    return {.Id = id,
            .Title = "title",
            .Text = std::to_string(id),
            .Payload = "",
            .When = _start.AddSeconds(seconds)};
  }

  const engine::DateTime _start =
      engine::DateTime::FromParts(2026, 12, 22, 18, 0, 0, engine::DateTimeKind::Utc);
};

TEST_F(NotifierTest, ShowsWhatIsDueInTheOrderOfTime) {
  Notifier notifier;
  std::vector<int> shown;
  notifier.Show = [&](const Notification& notification) {
    shown.push_back(notification.Id);
    // The next one is due at once, and still has to wait for the next frame.
    if (notification.Id == 1) notifier.Schedule(After(0, 9));
  };
  notifier.Schedule(After(30, 3));
  notifier.Schedule(After(10, 1));
  notifier.Schedule(After(20, 2));
  notifier.Schedule(After(20, 5));
  notifier.Schedule(After(20, 4));
  // Replaces the 3 due after 30 seconds, so it now comes first. Of equal times the one scheduled
  // earlier goes first: 2, then 4.
  notifier.Schedule(After(5, 3));
  notifier.Schedule(After(60, 6));
  notifier.Cancel(5);

  notifier.Update();
  EXPECT_TRUE(shown.empty());
  Clock::Get().Advance(20);
  notifier.Update();
  EXPECT_EQ(shown, (std::vector<int>{3, 1, 2, 4}));
  // The clock has not moved: 9 was due already, but Update() had taken out its list before Show
  // added it.
  notifier.Update();
  EXPECT_EQ(shown.back(), 9);
  ASSERT_EQ(notifier.Scheduled().size(), 1u);
  EXPECT_EQ(notifier.Scheduled()[0].Id, 6);
}

TEST_F(NotifierTest, AfterDaysOfSleepAMessageComesOnce) {
  Notifier notifier;
  std::vector<int> shown;
  notifier.Show = [&](const Notification& notification) { shown.push_back(notification.Id); };
  for (int day = 1; day <= 4; ++day) {
    Notification daily = After(day * 86'400, day);
    daily.Text = "the puzzle of the day";
    notifier.Schedule(daily);
  }
  // Days 1, 2 and 3 are due, the last to the second. Title and text are alike, so only the latest
  // is shown; day 4 still waits.
  Clock::Get().Advance(3 * 86'400);
  notifier.Update();
  EXPECT_EQ(shown, std::vector<int>{3});
}

TEST_F(NotifierTest, AMessageMayComeAgain) {
  Notifier notifier;
  int shown = 0;
  notifier.Show = [&](const Notification&) { ++shown; };
  const std::pair<engine::RepeatType, int> cases[] = {{engine::RepeatType::Daily, 2},
                                                      {engine::RepeatType::Monthly, 31},
                                                      {engine::RepeatType::Yearly, 365}};
  for (const auto& [repeats, days] : cases) {
    Notification message = After(10, 1);
    message.Repeats = repeats;
    notifier.Schedule(message);
    // The daily one steps from 10 seconds past the start to day 1, which has passed, then to day
    // 2, still 10 seconds ahead.
    Clock::Get().Hold(_start.AddDays(2));  // a day later it was missed
    notifier.Update();
    ASSERT_EQ(notifier.Scheduled().size(), 1u);
    EXPECT_EQ(notifier.Scheduled()[0].When, message.When.AddDays(days)) << days;
  }
  EXPECT_EQ(shown, 3);
}

TEST_F(NotifierTest, NoTextBecomesAnOption) {
  const engine::StandInProgram program("notify-send");
  engine::ShowOnDesktop({.Id = 1,
                         .Title = "-5 days",
                         .Text = "--help",
                         .Payload = "",
                         .When = {},
                         .Icon = "/icon.svg"});
  EXPECT_EQ(program.Arguments(),
            "[--action=default=Cage Grid][--app-name=Cage Grid][--icon=/icon.svg][--][-5 days]"
            "[--help]");
}

TEST_F(NotifierTest, AClickOnAMessageIsTold) {
  const engine::StandInProgram program("notify-send", "default");
  Notifier notifier;
  struct Listener : engine::Trackable {
    int Heard = 0;
    void OnClicked(int id) { Heard = id; }
  } listener;
  notifier.Clicked.Add<&Listener::OnClicked>(&listener);
  engine::ShowOnDesktop(After(0, 7));
  // The answer comes in its own time, and only Update() passes it on. An id of 0 would look like
  // no click here.
  for (int wait = 0; wait < 5000 && listener.Heard == 0; ++wait) {
    notifier.Update();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(listener.Heard, 7);
}

TEST_F(NotifierTest, WhatIsShownCanBeTakenBack) {
  // Like the real one, it stays as long as its message.
  const engine::StandInProgram program("notify-send", "", "exec tail -f /dev/null");
  Notifier notifier;
  // What is shown is kept for all notifiers together, so this one can take back a message it never
  // scheduled.
  for (const auto& takeBack :
       {std::function([&] { notifier.Cancel(7); }), std::function([&] { notifier.CancelAll(); })}) {
    engine::ShowOnDesktop(After(0, 7));
    program.Arguments();
    takeBack();
    EXPECT_TRUE(program.AreAllGone());
  }
}

}  // namespace
