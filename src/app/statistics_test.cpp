// The detailed statistics, in the whole game: what is played is counted.
#include "app/test_game.h"
#include "stats/answers/stats_trends.h"

namespace app {
namespace {

using core::Service;
using stats::StatsManager;

class StatisticsTest : public testing::Test, protected TestGame {
 protected:
  // Started, finished, won.
  static std::vector<unsigned> Games() {
    const auto& all = Service<StatsManager>().Data().DataCollapsed;
    return {all.GamesStarted, all.GamesFinished, all.GamesWon};
  }
  using Counts = std::vector<unsigned>;
};

TEST_F(StatisticsTest, GamesCountFromTheFirstOneOn) {
  // Statistics are switched off for the first start, so the entries made below belong to a game
  // that nothing has counted yet.
  SetGroups(R"("ab_onbrd_new":"")", R"("statistics_enabled":0)");
  Start("phone", {"--level", "killer:easy:1"});
  Enter(0, 9);
  engine::Preferences::Get().Save();  // the next start leads back to the level
  SetGroups(R"("ab_onbrd_new":"")");
  Start("phone");
  Play("wait 2");
  EXPECT_EQ(Games(), Counts({1, 0, 0})) << "it was begun before there were statistics";
  // 0 to 9 above and 9 to 18 here solve the level between them. Finishing adds to the finished and
  // the won games, but must not count the game as started a second time.
  Enter(9, 18);
  Play("wait 3");
  EXPECT_EQ(Games(), Counts({1, 1, 1}));
  EXPECT_TRUE(Service<stats::StatsTrends>().GetTrend());

  Start("phone", {"--level", "killer:easy:2"});
  EXPECT_EQ(Games(), Counts({2, 1, 1}));
  Enter(0, 3, 1);
  Play("wait 3");
  EXPECT_EQ(Games(), Counts({2, 1, 1})) << "there may be a second chance";
  // The lost game is settled only by starting anew: finished goes from 1 to 2, won stays at 1, and
  // the streak falls to 0.
  Start("phone");
  Play("wait 3");
  EXPECT_EQ(Games(), Counts({2, 2, 1}));
  EXPECT_EQ(Service<StatsManager>().Data().DataCollapsed.CurrentWinStreak, 0u);
}

}  // namespace
}  // namespace app
