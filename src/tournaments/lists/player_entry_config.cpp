/*
 * Finds the look of a place that wins a trophy and the name to show for a user.
 */
#include "tournaments/lists/player_entry_config.h"

#include <algorithm>

#include "ui/localization/localized.h"

namespace tournaments {

const RankInfo* PlayerEntryConfig::RankOf(int place) const {
  for (const auto& [type, maxPlace] : Trophies) {
    const auto found = std::ranges::find(RanksInfo, type, &RankInfo::type);
    // The limit is exclusive: with 3, places 0 to 2 match. A trophy without a look is passed over.
    if (place < maxPlace && found != RanksInfo.end()) return &*found;
  }
  return nullptr;
}

std::string PlayerEntryConfig::FormatName(const LeaderboardUserData& user) const {
  if (user.IsPlayer && PlayerName.empty())
    return ui::Localized("tournaments_leaderboards_you_pointer");
  std::string name = user.Name;
  // Keeps a name with line breaks on one line.
  std::ranges::replace(name, '\n', ' ');
  return name;
}

}  // namespace tournaments
