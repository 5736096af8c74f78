#pragma once
#include <vector>

#include "engine/draw/palette.h"
#include "engine/draw/pictures/sprite.h"
#include "tournaments/league/tournament_event.h"
#include "tournaments/league/tournaments_contracts.h"

namespace tournaments {

// What a place looks like that wins a trophy.
struct RankInfo {
  TrophyType type = TrophyType::None;
  engine::Sprite sprite;  // its badge
  engine::Paint color;    // the number on that
  engine::Paint seam;     // under the row

  using Described =
      engine::Fields<&RankInfo::type, &RankInfo::sprite, &RankInfo::color, &RankInfo::seam>;
};

// What all rows of a leaderboard share.
struct PlayerEntryConfig {
  std::vector<RankInfo> RanksInfo;
  TournamentEvent::Trophies Trophies;
  std::string PlayerName;  // the player's own; empty: he is called "You"
  bool HasSpecialIcon = false;
  IPlayerAvatarController* AvatarController = nullptr;

  // Of a place, from 0; null where it wins nothing.
  const RankInfo* RankOf(int place) const;
  std::string FormatName(const LeaderboardUserData& user) const;
};

}  // namespace tournaments
