/*
 * Checks that RankOf gives a zero-based place the rank of the best trophy whose limit it is
 * within, passing over trophies that have no rank entry.
 */
#include "tournaments/lists/player_entry_config.h"

#include <gtest/gtest.h>

namespace tournaments {
namespace {

TEST(PlayerEntryConfig, EachPlaceLooksLikeTheBestTrophyThatItWins) {
  using enum TrophyType;
  // Copper has no entry in RanksInfo, so places 3 and 4 fall through to Bronze; 10 and 11 are
  // beyond its limit and give null.
  const PlayerEntryConfig config{.RanksInfo = {{Bronze}, {Silver}, {Gold}},
                                 .Trophies = {{Gold, 1}, {Silver, 3}, {Copper, 5}, {Bronze, 10}}};
  std::string looks;
  for (int place = 0; place < 12; ++place) {
    const RankInfo* info = config.RankOf(place);
    looks += info ? engine::EnumName(info->type)[0] : '-';
  }
  EXPECT_EQ(looks, "GSSBBBBBBB--");
}

}  // namespace
}  // namespace tournaments
