/*
 * Checks which trend settings come over and which don't. Two imports go into the same data: the
 * first has a date in the future and must leave no streak, the second has good values mixed with
 * some that must be skipped.
 */
#include "migration/ios/trends_migration_ios.h"

#include <gtest/gtest.h>

#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/preferences.h"
#include "stats/contract/trends.h"

namespace migration {
namespace {

TEST(TrendsMigrationTest, RecordsStayAndNothingIsSaidTwice) {
  // The preferences are shared by the whole process, so what other tests left there is dropped
  // first.
  engine::Preferences::Get() = engine::Preferences();
  core::JsonProvider json;
  core::PrefsDataProvider data(&json);
  // 4000000000 seconds lie in the year 2096, so the five days must not be taken.
  MigrateTrends(
      {{{"trends_day_streak_last_win_date", "4000000000"}, {"trends_day_streak_streak", "5"}}},
      data);
  EXPECT_FALSE(data.HasKey("trends_day_streak_streak")) << "of a day that is still to come";
  // The number of seconds below is 05:20 UTC on 15 April 2022, the date that is looked for in the
  // stored text.
  MigrateTrends({{{"trend_last_st_hard", "zero_mistake_game"},
                  {"trend_last_st_easy", "something"},
                  {"trend_last_dc", "day_streak"},
                  {"trends_day_streak_last_win_date", "1650000000"},
                  {"trends_day_streak_streak", "12"},
                  {"trends_game_score_record_Classic_Hard", "700"},
                  {"trends_game_score_record_Classic_Easy", "0"},
                  {"trends_game_time_record_Classic_Evil", "612.5"},
                  {"trends_mistakeless_games", "40"}}},
                data);
  using stats::TrendType;
  // None is the answer for a missing key, so a trend that wasn't stored can't pass for one that
  // was.
  const auto last = [&](const char* key) { return data.GetValue(key, TrendType::None); };
  EXPECT_EQ(last("last_trend_key_Default_Classic_Hard"), TrendType::MistakelessGames);
  // The old name "something" is no trend, so not even None is written.
  EXPECT_FALSE(data.HasKey("last_trend_key_Default_Classic_Easy"));
  EXPECT_EQ(last("last_trend_key_DailyChallenge"), TrendType::DaysStreak);
  EXPECT_EQ(data.GetValue("trends_day_streak_streak", 0), 12);
  EXPECT_TRUE(data.GetValue<std::string>("trends_day_streak_last_win_date").find("2022-04-15") !=
              std::string::npos);
  EXPECT_EQ(data.GetValue("trends_game_score_record_Classic_Hard", 0), 700);
  // A record of 0 is none.
  EXPECT_FALSE(data.HasKey("trends_game_score_record_Classic_Easy"));
  EXPECT_EQ(data.GetValue("trends_game_time_record_Classic_Evil", 0.0f), 612.5f);
  EXPECT_FALSE(data.HasKey("trends_mistakeless_games")) << "the games tell";
}

}  // namespace
}  // namespace migration
