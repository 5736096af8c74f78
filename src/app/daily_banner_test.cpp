// Today's level on the start screen, in the whole game.
#include "daily_challenge/results/daily_challenge_banner_controller.h"

#include "app/test_game.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "engine/testing/node_report.h"

namespace app {
namespace {

class DailyBannerTest : public testing::Test, protected TestGame {
 protected:
  // Starts the game anew. A second call within a test is a restart, which shows what was stored.
  void Open() {
    Start("phone");
    Arrive();
  }
  // Separate from Open, because the way back from a level leads to the same screen without a
  // start.
  void Arrive() {
    Play("until _startButton");
    Play("wait 1");
  }
  // Enters the open cells from `from` up to, but not including, `to`. There are 18, so Solve(0, 1)
  // begins a level and Solve(1, 18) finishes it.
  void Solve(int from, int to) {
    Play("until cell_0_0");
    Play("wait 2");
    Enter(from, to);
  }
  std::string Banner() { return Play("text _dayText") + " " + Play("text _buttonText"); }
};

TEST_F(DailyBannerTest, ItBeginsGoesOnAndLeadsToTheCalendar) {
  Open();
  EXPECT_EQ(Banner(), "1 Daily");
  EXPECT_FALSE(IsSeen("_progressRing"));
  Play("tap _button");
  Solve(0, 1);
  Play("tap _backButton");
  Arrive();
  EXPECT_EQ(Banner(), "1 Continue");
  EXPECT_TRUE(IsSeen("_progressRing"));
  Play("tap _button");
  Solve(1, 18);
  Open();
  EXPECT_EQ(Banner(), "1 Solved");
  EXPECT_FALSE(IsSeen("_progressRing"));
  Play("tap _button");
  Play("wait 1");
  EXPECT_TRUE(IsSeen("DailyChallengeCalendarWindow"));
}

TEST_F(DailyBannerTest, ItIsUpToDateWheneverItsScreenComesBack) {
  Open();
  // Sets the progress behind the banner's back; only returning to its tab can make it show this.
  core::Service<daily_challenge::DailyChallengeDataController>().UpdateProgressForDay(
      engine::DateTime::FromParts(2026, 1, 1), 1);
  // Escape leaves the first visit's explanation.
  for (const char* step : {"tap TabBarButton#3", "key Escape", "tap TabBarButton#1"}) {
    EXPECT_EQ(Play(step), "ok");
    Play("wait 1");
  }
  EXPECT_EQ(Banner(), "1 Solved");
}

TEST_F(DailyBannerTest, AnEventTellsOfItOnceInEachSession) {
  Open();
  const auto events = [] {
    return std::ranges::count_if(services::AnalyticsPlugin::TakeEvents(), [](const auto& event) {
      return event.find("\"dc_banner\"") != event.npos;
    });
  };
  // Takes away the events of the start, so that the counts below begin at zero.
  events();
  auto& game = core::Service<daily_challenge::IDailyChallengeAppStateSender>();
  for (const int expected : {1, 1}) {
    game.SessionChanged.Raise();
    EXPECT_EQ(events(), expected);
    Play("tap TabBarButton#3");
    Play("wait 1");
    Play("tap TabBarButton#1");
    Play("wait 1");
    // Coming back to the screen within the same session must not report the banner again.
    EXPECT_EQ(events(), 0);
  }
}

TEST_F(DailyBannerTest, AtMidnightItIsTheNextDays) {
  Open();
  Play("clock 2026-01-01 23:59");
  // 90 seconds after 23:59 it is 00:00:30 on 2 January.
  Play("wait 90");
  EXPECT_EQ(Banner(), "2 Daily");
  Play("tap _button");
  Solve(0, 1);
  // Progress under the new date shows that the button opened the new day's level, not the old one.
  EXPECT_GT(core::Service<daily_challenge::DailyChallengeDataController>().GetProgressForDay(
                engine::DateTime::FromParts(2026, 1, 2)),
            0);
}

}  // namespace
}  // namespace app
