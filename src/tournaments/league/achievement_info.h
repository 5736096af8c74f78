#pragma once
#include "engine/base/date_time.h"
#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// A trophy of the player's.
struct AchievementInfo {
  std::string id;
  TrophyType medal = TrophyType::None;
  LeaderboardType type = LeaderboardType::None;
  engine::DateTime claimed_date;  // local
  std::string tolm_id;            // the resource with its picture; may be empty

  // Out of a reply that is valid.
  static AchievementInfo Create(const AchievementResponse& reply) {
    return {reply.trophy, ParseTrophyType(reply.medal), ParseLeaderboardType(reply.type),
            engine::DateTime::FromUnix(reply.claimed_at).ToLocal(), reply.tolm};
  }
};

}  // namespace tournaments
