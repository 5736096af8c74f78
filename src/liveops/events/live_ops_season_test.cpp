#include "liveops/events/test_live_ops_events.h"

namespace liveops {
namespace {

// Every Monday at seven an event begins, a map and postcards in turn.
class LiveOpsSeasonTest : public LiveOpsEventsTest, public testing::WithParamInterface<bool> {
 protected:
  void ListWeeks(int count) {
    for (int week = 0; week < count; ++week)
      List(100 + week, Local(4 + 7 * week, 7)).seasonal_type =
          week % 2 == 0 ? LiveOpsEventType::map : LiveOpsEventType::postcard;
  }
  // The game is closed between any two things that the player does, or never.
  void Act(const std::function<void()>& action) {
    action();
    if (GetParam()) Restart();
  }
};

TEST_P(LiveOpsSeasonTest, EachWeekHasItsEvent) {
  ListWeeks(7);
  const struct {
    std::string Wins;  // one each day
    const char* Ended;
    const char* Granted;
  } weeks[] = {
      {"abc", "100 Won ", "100/1000 100/1001 "},
      {"a", "101 Missed ", ""},
      {"ab", "102 Lost ", "102/1020 "},
      {"cab", "103 Won ", "103/1030 103/1031 "},
      {"", "104 Missed ", ""},
      {"bca", "105 Won ", "105/1050 105/1051 "},
  };
  Open();
  int week = 0;
  for (const auto& [wins, endedNow, grantedNow] : weeks) {
    const std::string id = std::to_string(100 + week);
    EXPECT_EQ(Current(), id + " Started");
    Act([&] { GoToStartScreen(); });
    for (const char level : wins) {
      game.LiveOpsLevelStarted.Raise({level}, 0);
      Act([&] { game.LiveOpsLevelProgressChanged.Raise({level}, 0.5f); });
      // Who closes the game between the last digit and the win loses nothing.
      if (GetParam()) Act([&] { game.LiveOpsLevelProgressChanged.Raise({level}, 1); });
      if (!GetParam()) Win({level});
      Act([&] { Pass(Day); });
    }
    EXPECT_EQ(Take(granted), grantedNow) << id;
    EXPECT_EQ(Current(), id + (wins.size() == 3 ? " Won" : " Started"));
    // Some look in right after the end, and some a day later.
    ++week;
    SetTime(4 + 7 * week, 7 + 24 * (week % 2));
    Act([&] { Pass(1); });
    Act([&] { GoToStartScreen(); });
    EXPECT_EQ(Take(ended), endedNow) << id;
  }
}

INSTANTIATE_TEST_SUITE_P(Closed, LiveOpsSeasonTest, testing::Bool());

}  // namespace
}  // namespace liveops
