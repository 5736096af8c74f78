// How the game's levels reach the statistics.
#include "daily_challenge/contract/dc_level_info.h"
#include "liveops/contract/live_ops_level_info.h"
#include "puzzle/model/level_config.h"
#include "puzzle/model/level_statistics.h"
#include "puzzle/save/save_manager.h"
#include "source_folder.h"
#include "stats/game/cached_event_controller.h"
#include "stats/game/stats_events_sender.h"
#include "stats/record/test_statistics.h"

namespace stats {
namespace {

using puzzle::LevelDifficulty;

class StatsGameTest : public StatisticsTest {
 protected:
  StatsGameTest() {
    engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
    config.LevelId = 57;
    config.Difficulty = LevelDifficulty::Hard;
    statistics.Score = 4200;
    statistics.TimePlayed = 312.75f;
    statistics.AllMistakes = 1;
  }
  std::optional<ClientEventGameFinish> Won(const puzzle::ILevelMetaInfo* meta) const {
    return StatsEventsSender::GetEventFinish(true, meta, config, statistics);
  }

  puzzle::KillerLevelConfig config;
  puzzle::LevelStatistics statistics;
};

TEST_F(StatsGameTest, EveryKindOfLevelHasItsOwnReport) {
  const auto ordinary = Won(nullptr);
  ASSERT_TRUE(ordinary);
  const std::string report = engine::ToJson(*ordinary);
  EXPECT_EQ(report.substr(report.find(R"("GameType")")),
            R"("GameType":0,"Result":0,"LevelID":"57","Difficulty":2,"Score":4200,)"
            R"("GameTimeMs":312750,"DcDate":null,"EventId":"","Mistakes":1})");

  daily_challenge::DcLevelInfo day;
  EXPECT_FALSE(Won(&day)) << "of no day";
  day.Date = engine::DateTime::FromParts(2026, 5, 3);
  const auto daily = Won(&day);
  ASSERT_TRUE(daily);
  EXPECT_EQ(daily->GameType, StatsGameType::DC);
  EXPECT_EQ(daily->DcDate, day.Date);
  EXPECT_FALSE(daily->Score);

  liveops::LiveOpsLevelInfo level;
  level.EventId = 17;
  level.LOLevelId = "b3";
  const auto event = Won(&level);
  ASSERT_TRUE(event);
  EXPECT_EQ(event->EventId + event->LevelID, "17b3");
  EXPECT_FALSE(event->Score);

  config.Difficulty = LevelDifficulty::Fast;
  EXPECT_FALSE(Won(nullptr));
}

TEST_F(StatsGameTest, ALossCountsWhenTheLevelIsGivenUpOnItsOwnDay) {
  puzzle::DbProvider db{puzzle::SqliteMigrationTool(puzzle::SqliteMigrationToolSettings::Load())};
  puzzle::SaveManager saves(db);
  puzzle::LevelEventsProvider levels;
  CachedEventController losses(Begin(), saves, levels);
  const auto lost = [&] { return manager->Data().DataCollapsed.GamesFinished; };

  levels.OnLevelFinished(false, nullptr, config, statistics);
  levels.OnSecondChance(nullptr);
  losses.SendCachedEventAndClearCache();
  EXPECT_EQ(lost(), 0u);

  levels.OnLevelFinished(false, nullptr, config, statistics);
  EXPECT_EQ(lost(), 0u);
  NextDay();
  for (int time = 0; time < 2; ++time) losses.SendCachedEventAndClearCache();
  EXPECT_EQ(lost(), 1u);
  EXPECT_EQ(manager->Data().Data.back().StartSummaryDate, 1'779'148'800u) << "the day before";
}

}  // namespace
}  // namespace stats
