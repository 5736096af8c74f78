// What the statistics answer, and what they say of a win.
#include "engine/ui/graphics/text_table.h"
#include "source_folder.h"
#include "stats/answers/stats_parameter_provider.h"
#include "stats/answers/stats_periods.h"
#include "stats/answers/stats_trends.h"
#include "stats/record/stats_serializer.h"
#include "stats/record/test_statistics.h"

namespace stats {
namespace {

using engine::DateTime;
using enum StatsTrend;

DateTime Day(int year, int month, int day) { return DateTime::FromParts(year, month, day); }

// Base of the tests below. What is expected is written as text keys with their values, so no
// translation has to be loaded.
class StatsAnswersTest : public StatisticsTest {
 protected:
  StatsAnswersTest() {
    // A text is its key and its values: "stats_trend_win_game 3".
    engine::text_table::SetFinder(
        [](const std::string& key) { return key; },
        [](const std::string& text, const std::vector<engine::TextValue>& values) {
          // "{0}" is the text of a number that stands alone; it is dropped, so that 30 reads "30"
          // and not "{0} 30".
          std::string filled = text == "{0}" ? "" : text;
          for (const auto& value : values) filled += (filled.empty() ? "" : " ") + value.ToText();
          return filled;
        });
    // Percent to seconds: 60 s rates as 10, 80 s as 30. The ratings and users_beat below follow
    // from these three entries.
    settings.UsersBeat[0] = {{10, 60}, {30, 80}, {90, 600}};
  }
  // The finder is shared by the whole process, so it must not outlast the test that set it.
  ~StatsAnswersTest() override { engine::text_table::SetFinder({}); }

  // Today is one of the days, hence 1 - days: Period(3) starts two days ago.
  ExportStatsItem Period(int days, const StatsGames& games = {}) const {
    const DateTime today = engine::Clock::Get().Now().Date();
    return StatsQueries(*manager).GetStatsForPeriod(today.AddDays(1 - days), today, games);
  }
};

TEST_F(StatsAnswersTest, OnlyTheGamesThatAreMeantCount) {
  Begin().GStatsGameFinish(Win(0, 100, 90'000));
  NextDay(3);
  manager->GStatsGameFinish(Win(2, 300));
  manager->GStatsGameFinish(Loss());
  manager->GStatsGameFinish(DailyWin());
  // The first win lies three days back, inside Period(7) and outside Period(3). Of the later three
  // games two are won, one Classic and one daily. {2, AllDifficulties} gives 3, since one fitting
  // entry of the list is enough.
  const std::pair<ExportStatsItem, int> cases[] = {
      {Period(7), 3},
      {Period(3), 2},
      {Period(7, {StatsGameType::Classic}), 2},
      {Period(7, {StatsGameType::All, {2}}), 1},
      {Period(7, {StatsGameType::All, {2, StatsGames::AllDifficulties}}), 3},
      {StatsQueries(*manager).GetStatsForOverall(), 3},
      {Period(7, {StatsGameType::Events}), 0}};
  for (const auto& [item, won] : cases) EXPECT_EQ(item.GamesWon.value_or(0), won);
  EXPECT_EQ(Period(7).BestScore, 300);
  // Three of the four finished games are won. Of the wins the first alone has a time, so Period(3)
  // has no best time at all, which is not the same as 0.
  EXPECT_FLOAT_EQ(*Period(7).WinRate, 0.75f);
  EXPECT_EQ(Period(7).BestTimeMs, 90'000);
  EXPECT_FALSE(Period(3).BestTimeMs);
  // The streak is kept for all time, yet it stays empty here, because AddShared leaves an item
  // alone when no record fitted.
  EXPECT_FALSE(Period(7, {StatsGameType::Events}).WinStreak) << "nothing was played";
}

TEST_F(StatsAnswersTest, ARecordIsFoundByItsGamesAndItsDay) {
  Begin().GStatsGameFinish(Win(2, 300));
  const DateTime day = engine::Clock::Get().Now();
  NextDay();
  manager->GStatsGameFinish(Win(2, 400));
  const StatsQueries queries(*manager);
  using enum StatsGameType;
  // The record of the first day keeps its 300 while the one of all time has moved on to 400.
  EXPECT_EQ(queries.GetStatsDayItemByFilters(Classic, 2, day).BestScore, 300u);
  EXPECT_EQ(queries.GetStatsMemoryOverallByFilters(Classic, 2).BestScore, 400u);
  EXPECT_EQ(queries.GetStatsMemoryOverallSharedMode(Classic).GamesWon, 2u);
  // These miss by one filter each: the day, the type, the difficulty. A miss gives an empty record
  // and no error.
  for (const StatsMemoryItem& none : {queries.GetStatsDayItemByFilters(Classic, 2, day.AddDays(2)),
                                      queries.GetStatsDayItemByFilters(DC, 2, day),
                                      queries.GetStatsMemoryOverallByFilters(Classic, 1)})
    EXPECT_EQ(none.GamesFinished, 0u);
}

TEST_F(StatsAnswersTest, WhatIsOfferedIsRemembered) {
  settings.IsLiveOpsAvailable = false;
  Begin();
  // All, Classic and DC are left while live ops are off; asking for all types brings Events back.
  EXPECT_EQ(StatsQueries(*manager).GetGameTypes().size(), 3u);
  EXPECT_EQ(StatsQueries(*manager).GetGameTypes(true).size(), 4u);
  manager->SetModeLiveOps(true);
  manager->SetModeTournaments(false);
  manager->SetTournamentsHaveBeenShown();
  // This Begin takes the modes from the file: the setting is still off, but the stored live ops
  // mode adds Events.
  Begin();
  EXPECT_EQ(StatsQueries(*manager).GetGameTypes().size(), 4u);
  EXPECT_FALSE(manager->IsModeTournamentsEnabled());
  EXPECT_TRUE(manager->IsTournamentsHaveBeenShown());
}

TEST_F(StatsAnswersTest, MeansOfMeansAreCountedAsTheyAlwaysWere) {
  Begin();
  const auto win = [&](std::uint32_t value) { manager->GStatsGameFinish(Win(0, value, value)); };
  // The days hold the means 100 of one game and 200 of two. Scores divide in whole numbers, (1 +
  // 2) / 2 = 1, so the mean moves all the way to 200. Times of a period divide by 1.5 and reach
  // 166.67, which is cut to 166.
  win(100);
  NextDay();
  win(200);
  win(200);
  EXPECT_EQ(Period(7).AverageScore, 200);
  EXPECT_EQ(Period(7).AverageTimeMs, 166);
}

TEST_F(StatsAnswersTest, NoNumberInAFileIsTooHigh) {
  StatsData data;
  // In 32 bits the sum of these two would wrap round to 0, so adding has to be done in a wider
  // type before the limit is applied.
  for (const std::uint32_t games : {1u, UINT32_MAX})
    data.DataOverall.push_back(
        {.GamesStarted = games, .GamesWon = games, .HasScore = true, .AverageScore = games});
  engine::WriteWhole(folder.Path / "Stats/stats_data", StatsSerializer::Serialize(data));
  const ExportStatsItem all = StatsQueries(Begin()).GetStatsForOverall();
  EXPECT_EQ(all.GamesStarted, INT32_MAX);
  EXPECT_EQ(all.GamesWon, INT32_MAX);
  // The mean ends at UINT32_MAX; cast to int without a limit it would be -1.
  EXPECT_GT(all.AverageScore, 0);
}

TEST_F(StatsAnswersTest, EveryDayHasAColumn) {
  using enum StatsTimeFilter;
  const auto columns = [](StatsTimeFilter filter, DateTime first, DateTime last, bool isLong) {
    return StatsTimeManipulator::GetDatesForGraph(filter, first, last, isLong);
  };
  EXPECT_EQ(columns(Last7, {}, Day(2024, 3, 10), false).front().From, Day(2024, 3, 4));
  // November to February makes four months; the next line has the same number of columns from the
  // years 2021 to 2024.
  EXPECT_EQ(columns(AllTime, Day(2023, 11, 20), Day(2024, 2, 3), false).size(), 4u);
  EXPECT_EQ(columns(AllTime, Day(2021, 11, 20), Day(2024, 2, 3), true).size(), 4u);
  // 180 days up to 15 June start on 19 December, so the first column begins within its month,
  // while the last runs on to the end of June.
  const auto halfYear = columns(Last180, {}, Day(2024, 6, 15), false);
  EXPECT_EQ(halfYear.front(), (StatsPeriod{Day(2023, 12, 19), Day(2023, 12, 31)}));
  EXPECT_EQ(halfYear.back(), (StatsPeriod{Day(2024, 6, 1), Day(2024, 6, 30)}));
  // More than four years of days, a leap day among them, so that today falls on the first and last
  // day of months of each length.
  for (DateTime today = Day(2023, 1, 1); today < Day(2027, 3, 1); today = today.AddDays(1)) {
    const auto months = columns(Last180, {}, today, false);
    EXPECT_TRUE(months.back().From <= today && today <= months.back().To) << today.ToText();
  }
  // The seven days up to 10 March start on the 4th, so those before end on the 3rd and reach back
  // over 29 February.
  EXPECT_EQ(StatsTimeManipulator::GetPreviousPeriod(Last7, Day(2024, 3, 10)),
            (StatsPeriod{Day(2024, 2, 26), Day(2024, 3, 3)}));
}

TEST_F(StatsAnswersTest, ProgressIsTheBetterWay) {
  const auto item = [](int won, int ms) {
    return ExportStatsItem{
        .GamesStarted = won, .GamesFinished = won, .GamesWon = won, .AverageTimeMs = ms};
  };
  const auto progress = [](StatsItemType type, const ExportStatsItem& now,
                           const ExportStatsItem& before) {
    const auto& metric = StatsParameterProvider::Of(type);
    // Of goes by position in the table, so a row in the wrong place shows here.
    EXPECT_EQ(metric.ItemType, type);
    return engine::EnumName(metric.GetProgress(now, before).Type) + ": " +
           metric.GetDescription(now, before, 7);
  };
  using enum StatsItemType;
  // One game more or less has a text of its own, which takes the days but no number; two games
  // need the number.
  EXPECT_EQ(progress(GamesWon, item(5, 0), item(3, 0)), "up: stats_metrics_games_won_desc_up 2 7");
  EXPECT_EQ(progress(GamesWon, item(3, 0), item(4, 0)),
            "down: stats_metrics_games_won_desc_down_1 7");
  EXPECT_EQ(progress(GamesWon, item(1, 0), {}), "up: stats_metrics_games_won_desc_up_1 7");
  // 90 s after 120 s is less and yet "up", as a shorter time is better. The 30 s between them are
  // written as a time.
  EXPECT_EQ(progress(AverageTime, item(1, 90'000), item(1, 120'000)),
            "up: stats_metrics_avg_time_desc_up stats_mask_time_min 0 30 7");
  // Both are cut to 90 s before they are compared.
  EXPECT_EQ(progress(AverageTime, item(1, 90'100), item(1, 90'900)),
            "eq: stats_metrics_avg_time_desc_eq 7");
  // Cups belong to no period, so there is no comparison, and none at all has its own sentence.
  EXPECT_EQ(progress(DcCupsEarned, {}, {}), "all: stats_metrics_dc_cups_desc_zero");
}

TEST_F(StatsAnswersTest, AlmostEqualTimesRateAsTheSlowerOne) {
  const StatsQueries queries(Begin());
  EXPECT_EQ(queries.GetRating(70'000, 0), 30);
  // 10 s is faster than the fastest entry, 60 s, and still takes the nearest one.
  EXPECT_EQ(queries.GetRating(10'000, 0), 10);
  EXPECT_EQ(queries.GetRating(10'000, 5), 0) << "nothing is known";
  // Without a timed win there is no best rating, not even 0.
  EXPECT_FALSE(queries.GetBestRating(-1, StatsGameType::All));
}

TEST_F(StatsAnswersTest, AllDifficultiesTogetherRateAsTheirMean) {
  engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
  auto tables = StatsSettings::Load().UsersBeat;
  // The table under -1 is taken out, or it would count itself among the difficulties whose mean it
  // should be.
  const auto all = tables.extract(-1).mapped();
  // An empty table would let the loop below pass without a single check.
  ASSERT_FALSE(all.empty());
  for (const auto& [percent, mean] : all) {
    int sum = 0;
    for (const auto& [difficulty, table] : tables) sum += table.at(percent);
    // The mean is cut, not rounded, as both sides are whole numbers.
    EXPECT_EQ(mean, sum / static_cast<int>(tables.size())) << percent;
  }
}

// Trends -----------------------------------------------------------------------------------------

class StatsTrendsTest : public StatsAnswersTest {
 protected:
  // What is said of this game when only these may say something.
  std::string Say(const std::vector<StatsTrend>& trends, const ClientEventGameFinish& game) {
    settings.ClassicTrends = settings.DcTrends = trends;
    // The old trend was built on the present manager, so it goes before Begin; the new one has to
    // exist before the game ends to have something to say of it.
    trend.reset();
    Begin();
    trend.emplace(*manager, provider);
    manager->GStatsGameFinish(game);
    // 12 is the length of "stats_trend_", which all the messages expected here start with.
    return trend->GetTrend() ? trend->GetTrend()->Message.substr(12) : "";
  }
  std::optional<StatsTrends> trend;
};

TEST_F(StatsTrendsTest, TheNextWinHasSomethingElseToSay) {
  // The wins add up over the calls, as Begin reads the file again. What was said last is passed
  // over: the second win has win_game first in its list and still tells of the streak. The loss is
  // not counted, so the last win is the third.
  EXPECT_EQ(Say({win_game}, Win()), "win_game_1");
  EXPECT_EQ(Say({win_game, streak_game}, Win()), "streak_game 2");
  EXPECT_EQ(Say({win_game, streak_game}, Loss()), "");
  EXPECT_EQ(Say({streak_game, win_game}, Win()), "win_game 3");
}

TEST_F(StatsTrendsTest, MilestonesAreRare) {
  Begin();
  for (const auto& [wins, isTold] : {std::pair(10u, true),
                                     {11, false},
                                     {50, true},
                                     {60, false},
                                     {75, true},
                                     {80, false},
                                     {100, true},
                                     {125, false}}) {
    while (manager->Data().DataCollapsed.GamesWon + 1 < wins) manager->GStatsGameFinish(Win());
    // Otherwise win_games, told at the milestone before, could be held back as a repetition.
    manager->SetLastTrend(none);
    manager->GStatsGameFinish(Loss());  // stores it
    EXPECT_EQ(Say({win_games}, Win()), isTold ? "win_games " + std::to_string(wins) : "") << wins;
  }
}

TEST_F(StatsTrendsTest, ATimeIsWrittenAsAboveTheSentence) {
  // 3,901 s stay 65 minutes and 1 second here, though GetTimeLocalized would go over to hours.
  EXPECT_EQ(Say({time_record}, Win(0, 100, 3'901'000)), "time_record stats_mask_time_min 65 1");
}

TEST_F(StatsTrendsTest, AGameIsComparedWithThoseBefore) {
  EXPECT_EQ(Say({time_record}, Win(0, 100, 60'000)), "time_record stats_mask_time_min 1 0");
  EXPECT_EQ(Say({points_record}, Win(0, 101, 90'000)), "points_record 101");
  EXPECT_EQ(Say({time_record}, Win(0, 101, 60'000)), "") << "as fast is no record";
  // The earlier times are 60, 90 and 60 s, a mean of 70, and 50 s is 20 less. Had this game been
  // counted in, the mean would be 65.
  EXPECT_EQ(Say({average_time}, Win(0, 101, 50'000)), "average_time stats_mask_time_min 0 20");
  // 50 s is nearest to the entry of 60 s, which rates as 10, and 100 - 10 players are beaten.
  EXPECT_EQ(Say({users_beat}, Win(0, 101, 50'000)), "users_beat 90");
  EXPECT_EQ(Say({zero_mistake_streak}, Win()), "zero_mistake_streak 6");
  // Difficulty 5 has no table, so its rating is 0 and the full 100 remain.
  EXPECT_EQ(Say({users_beat}, Win(5, 101, 50'000)), "users_beat 100") << "nothing is known";
  // The eighth win of the day; on the next day counting starts again and one win is not worth
  // telling.
  EXPECT_EQ(Say({one_day_wins}, Win()), "one_day_wins 8 8");
  NextDay();
  EXPECT_EQ(Say({one_day_wins}, Win()), "");
}

TEST_F(StatsTrendsTest, AnEstimateIsWhole) {
  settings.UsersBeatMistakes = {50, {{"0/57", {91.6f, 30}}}};
  // 91.6 is rounded to 92; cutting it would give 91.
  EXPECT_EQ(Say({users_beat_mistakes}, Win()), "users_beat_mistakes 92");
}

TEST_F(StatsTrendsTest, DaysInARow) {
  std::string told;
  for (int day = 1; day <= 14; ++day, NextDay()) {
    if (!Say({day_streak}, DailyWin()).empty()) told += std::to_string(day) + " ";
    // Clears what was said, so that the same trend may speak again tomorrow; the win after it
    // stores that.
    manager->SetLastTrend(none);
    manager->GStatsGameFinish(Win());
  }
  EXPECT_EQ(told, "2 3 5 7 10 14 ");
}

}  // namespace
}  // namespace stats
