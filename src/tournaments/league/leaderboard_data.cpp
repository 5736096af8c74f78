/*
 * Makes one leaderboard out of the service's list of users: every row takes either its best-game
 * or its all-games score with the time of it, the rows are sorted, and their places are numbered
 * from 0.
 */
#include "tournaments/league/leaderboard_data.h"

#include <algorithm>
#include <tuple>

namespace tournaments {

// Who had an equal score earlier goes first; those without one stay as the service has them.
LeaderboardData LeaderboardData::Create(LeaderboardType type,
                                        const std::vector<TournamentLeaderboardResponse>& scores) {
  const bool isBest = type == LeaderboardType::max_score;
  LeaderboardData made{type, {}};
  for (const TournamentLeaderboardResponse& user : scores)
    made.data.push_back({user.u, user.p, isBest ? user.ms : user.ts, isBest ? user.mt : user.tt,
                         static_cast<int>(made.data.size())});
  // Until here Pos holds the order of the reply, which settles what is still equal, as this sort
  // is not stable. The score is widened first, because negating the lowest int would overflow.
  std::ranges::sort(made.data, {}, [](const LeaderboardUserData& user) {
    return std::tuple(-std::int64_t{user.Score}, user.Score == 0 ? 0 : user.Time, user.Pos);
  });
  for (int place = 0; LeaderboardUserData & user : made.data) user.Pos = place++;
  return made;
}

const LeaderboardUserData* LeaderboardData::Player() const {
  const auto found = std::ranges::find(data, true, &LeaderboardUserData::IsPlayer);
  return found == data.end() ? nullptr : &*found;
}

}  // namespace tournaments
