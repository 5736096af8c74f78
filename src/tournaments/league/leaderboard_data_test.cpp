/*
 * Checks the order of equal scores, the numbering of the places and the player's own row.
 */
#include "tournaments/league/leaderboard_data.h"

#include <gtest/gtest.h>

namespace tournaments {
namespace {

TEST(LeaderboardData, OfEqualScoresTheEarlierOneGoesFirst) {
  // Best game and when, all games and when.
  const std::vector<TournamentLeaderboardResponse> scores = {
      {"a", false, 5, 9, 0, 9},  {"b", false, 5, 3, 30, 4}, {"c", true, 7, 1, 30, 2},
      {"d", false, 5, 3, 30, 4}, {"e", false, 0, 1, 0, 1},
  };
  const auto places = [&](LeaderboardType type) {
    std::string names;
    for (const LeaderboardUserData& user : LeaderboardData::Create(type, scores).data) {
      EXPECT_EQ(user.Pos, int(names.size()));
      names += user.Name;
    }
    return names;
  };
  // c has 30 at 2, b and d have 30 at 4 and keep the order of the reply, and a and e have 0, so
  // their times 9 and 1 are not compared.
  EXPECT_EQ(places(LeaderboardType::total_score), "cbdae") << "0 is no score to be first with";
  EXPECT_EQ(places(LeaderboardType::max_score), "cbdae");
  EXPECT_EQ(LeaderboardData::Create(LeaderboardType::max_score, scores).Player()->Name, "c");
}

}  // namespace
}  // namespace tournaments
