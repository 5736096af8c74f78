/*
 * Names the picture of a trophy, from the settings' own list or else by a fixed pattern.
 */
#include "tournaments/league/tournaments_settings.h"

#include <algorithm>

namespace tournaments {

std::string TournamentsSettings::GetAwardSpriteByType(TrophyType medal,
                                                      LeaderboardType list) const {
  if (medal == TrophyType::None || list == LeaderboardType::None) return "";
  const auto own = std::ranges::find_if(CustomAwards, [&](const AwardInfo& award) {
    return award.type == medal && award.leaderboardType == list;
  });
  // Only the first match counts; without a resource it falls back to the pattern, as
  // "tournaments_default_total_gold" for gold in total_score.
  if (own != CustomAwards.end() && !own->resourceId.empty()) return own->resourceId;
  return std::string("tournaments_default_") +
         (list == LeaderboardType::max_score ? "max_" : "total_") + NameOf(medal);
}

}  // namespace tournaments
