#pragma once
#include <string>

#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/base/fields.h"

namespace daily_challenge {

// What the catalogue says of a month: where its levels are, and which pictures its cup has.
struct DailyChallengeContent {
  std::string date = {};        // the month's key, "3_2024"
  std::string dc_path = {};     // of its pack, below the address of each host
  std::string updated_at = {};  // another text stands for another pack
  // Content ids of the cup, and of a larger picture of it.
  std::string award_asset_id = {}, award_asset_id_2d = {};
  std::string award_hres_asset_id = {}, award_hres_asset_id_2d = {};

  // Below 0 when this month is the newer one: so the newest comes first.
  int CompareTo(const DailyChallengeContent& other) const {
    const auto own = DailyChallengeUtils::FromDateStringBackend(date);
    const auto others = DailyChallengeUtils::FromDateStringBackend(other.date);
    return own == others ? 0 : own > others ? -1 : 1;
  }

  using Described =
      engine::Fields<&DailyChallengeContent::date, &DailyChallengeContent::dc_path,
                     &DailyChallengeContent::updated_at, &DailyChallengeContent::award_asset_id,
                     &DailyChallengeContent::award_asset_id_2d,
                     &DailyChallengeContent::award_hres_asset_id,
                     &DailyChallengeContent::award_hres_asset_id_2d>;
};

}  // namespace daily_challenge
