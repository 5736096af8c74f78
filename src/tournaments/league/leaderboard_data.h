#pragma once
#include <string>
#include <vector>

#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// A player in a leaderboard.
struct LeaderboardUserData {
  std::string Name;
  bool IsPlayer = false;  // the one who sits here
  int Score = 0;
  std::int64_t Time = 0;  // when he had reached it, by the service's clock
  int Pos = 0;            // his place, from 0
};

struct LeaderboardData {
  LeaderboardType type = LeaderboardType::None;
  std::vector<LeaderboardUserData> data;  // the first place first

  static LeaderboardData Create(LeaderboardType type,
                                const std::vector<TournamentLeaderboardResponse>& scores);
  // Null when he is not in it.
  const LeaderboardUserData* Player() const;
};

}  // namespace tournaments
