/*
 * Checks TimerBehaviour against a clock that the tests set and advance by hand. Each callback
 * appends its name to one string, so the string shows both which timers were called and in what
 * order.
 */
#include "liveops/events/timer_behaviour.h"

#include "engine/ui/test_screen.h"

namespace liveops {
namespace {

class TimerBehaviourTest : public engine::TestScreen {
 protected:
  TimerBehaviour& timers = engine::Node::MakeRoot().Add<TimerBehaviour>();
  TimerBehaviour::Timer Set(int seconds, const std::string& name) {
    return timers.SetupTimer(engine::Clock::Get().Now().AddSeconds(seconds),
                             [this, name] { called += name; });
  }
  std::string called;
};

TEST_F(TimerBehaviourTest, TheWallClockDecides) {
  const auto due = timers.SecondsUntilDue();
  EXPECT_EQ(due, engine::Never);
  EXPECT_EQ(Set(0, "now "), nullptr);
  auto ended = Set(50, "ended ");
  const auto minute = Set(60, "minute "), hour = Set(3600, "hour ");
  EXPECT_EQ(called, "now ");
  EXPECT_NEAR(timers.SecondsUntilDue(), 50, 1);
  // Dropping the pointer cancels the timer, so the nearest target is now the one at 60 seconds.
  ended.reset();
  Frame();
  EXPECT_NEAR(timers.SecondsUntilDue(), 60, 1);

  // Set back, it waits for longer; a machine that slept has missed nothing.
  engine::Clock::Get().SetWall(engine::Clock::Get().Now().AddSeconds(-3600));
  // An hour back and 120 seconds on leaves the clock 3480 seconds before the start, so "minute" is
  // still 3540 seconds away.
  engine::Clock::Get().Advance(120);
  Frame();
  EXPECT_EQ(called, "now ");
  EXPECT_LE(timers.SecondsUntilDue(), 600) << "the clock may be set again";
  engine::Clock::Get().SetWall(engine::Clock::Get().Now().AddSeconds(3600));
  Frame();
  EXPECT_EQ(called, "now minute ");
  engine::Clock::Get().SetWall(engine::Clock::Get().Now().AddDays(1));
  Frame();
  // A second frame shows that "hour" is called once only: it left the list before its callback
  // ran.
  Frame();
  EXPECT_EQ(called, "now minute hour ");
}

TEST_F(TimerBehaviourTest, OneMayEndAnother) {
  TimerBehaviour::Timer second;
  const auto first = timers.SetupTimer(engine::Clock::Get().Now().AddSeconds(1), [&] {
    second.reset();
    called += "first ";
  });
  // Both fall due in the same frame, and the first set up is called first. It drops the second,
  // whose weak reference then no longer locks.
  second = Set(1, "second ");
  engine::Clock::Get().Advance(5);
  Frame();
  EXPECT_EQ(called, "first ");
}

}  // namespace
}  // namespace liveops
