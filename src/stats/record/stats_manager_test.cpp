/*
 * Plays games, cups and medals through the statistics manager and checks its data, files, reports
 * and web requests. StatsManagerTest covers the counting and what is found after a restart;
 * StatsCollectorTest sets a link and covers the queue of events sent to it. A restart is another
 * Begin(): folder and preferences stay, so what the manager then shows must come from them.
 * Changes of the link or the reset marker are therefore followed by Begin() before they are
 * checked.
 */
#include "stats/record/stats_serializer.h"
#include "stats/record/test_statistics.h"

namespace stats {
namespace {

using engine::DateTime;

class StatsManagerTest : public StatisticsTest {
 protected:
  StatsManagerTest() { Begin(); }
  const StatsData& Data() const { return manager->Data(); }
};

TEST_F(StatsManagerTest, AGameIsInAllItsRecords) {
  ClientEventGameStart start;
  start.Timestamp = engine::Clock::Get().Now();
  EXPECT_TRUE(manager->GStatsGameStart(start));
  NextDay();
  EXPECT_TRUE(manager->GStatsGameFinish(Win(0, 1200, 300'000)));
  ASSERT_EQ(Data().Data.size(), 2u) << "each day has its own";
  EXPECT_EQ(Data().Data[0].GamesStarted, 1u);
  const StatsMemoryItem& day = Data().Data[1];
  EXPECT_EQ(day.GamesStarted, 0u);
  EXPECT_EQ(day.GamesWon, 1u);
  EXPECT_EQ(day.GamesWonNoMistake, 1u);
  // These lists have day 0 in their key, so the start and the finish meet in one record although
  // they fall on different days. The first win sets the average itself: 0 + (300'000 - 0) / 1.
  for (const auto* records :
       {&Data().DataOverall, &Data().DataOverallSharedDifficult, &Data().DataOverallSharedMode}) {
    ASSERT_EQ(records->size(), 1u);
    EXPECT_EQ(records->front().GamesStarted, 1u);
    EXPECT_EQ(records->front().BestScore, 1200u);
    EXPECT_EQ(records->front().AverageTimeMs, 300'000u);
  }
  EXPECT_EQ(Data().DataCollapsed.GamesWon, 1u);
}

TEST_F(StatsManagerTest, AveragesCountAllWins) {
  // The win without a score leaves the average alone but still raises the number of wins, which is
  // the divisor. So the last step is 1250 - (1250 - 850) / 4 = 1150; divided by the three scored
  // wins it would give 1117.
  for (const auto& [score, average] :
       {std::pair(std::optional(1000u), 1000u), {1500, 1250}, {std::nullopt, 1250}, {850, 1150}}) {
    manager->GStatsGameFinish(Win(0, score));
    EXPECT_EQ(Data().DataOverall[0].AverageScore, average);
  }
}

TEST_F(StatsManagerTest, StreaksEndWithALossAndAMistake) {
  for (int i = 0; i < 3; ++i) manager->GStatsGameFinish(Win());
  manager->GStatsGameFinish(Win(0, {}, {}, 2));
  const auto streaks = [&] {
    const StatsMemoryItem& games = Data().DataOverall[0];
    return std::vector{games.CurrentWinStreak, games.BestWinStreak, games.CurrentWinStreakNoMistake,
                       games.BestWinStreakNoMistake};
  };
  EXPECT_EQ(streaks(), (std::vector{4u, 4u, 0u, 3u}));
  ClientEventGameFinish daily = DailyWin();
  daily.Result = ResultType::Lose;
  manager->GStatsGameFinish(daily);
  EXPECT_EQ(Data().DataCollapsed.CurrentWinStreak, 4u) << "days don't count for it here";
  manager->GStatsGameFinish(Loss());
  EXPECT_EQ(streaks(), (std::vector{0u, 4u, 0u, 3u}));
  EXPECT_EQ(Data().DataCollapsed.CurrentWinStreak, 0u);
  // Four wins, the lost daily game and the last loss: a game that is left out of the streaks is
  // still a finished one.
  EXPECT_EQ(Data().DataCollapsed.GamesFinished, 6u);
}

TEST_F(StatsManagerTest, WhatIsWonCountsOnce) {
  ClientEventChallengeCupEarned cup;
  cup.Year = 2026;
  cup.Month = 3;
  EXPECT_TRUE(manager->GStatsCupEarned(cup));
  EXPECT_FALSE(manager->GStatsCupEarned(cup));
  ClientEventEventAwardEarned medal;
  medal.AwardId = "1";
  medal.EventId = "17";
  medal.IsStackable = true;
  EXPECT_TRUE(manager->GStatsAwardEarned(medal));
  EXPECT_FALSE(manager->GStatsAwardEarned(medal));
  medal.AwardId = "2";
  EXPECT_TRUE(manager->GStatsAwardEarned(medal));
  EXPECT_EQ(Data().DataCollapsed.DcCupsWon, 1u);
  EXPECT_EQ(Data().DataCollapsed.EventsAwardsEarned, 1u) << "one event";
  ClientEventGameFinish event = Win();
  event.GameType = StatsGameType::Events;
  event.EventId = "17";
  manager->GStatsGameFinish(event);
  manager->GStatsGameFinish(event);
  EXPECT_EQ(Data().DataCollapsed.EventsParticipated, 1u);
}

TEST_F(StatsManagerTest, WhatMakesNoSenseIsReportedAndLeftOut) {
  ClientEventGameFinish daily = DailyWin();
  daily.DcDate.reset();
  EXPECT_FALSE(manager->GStatsGameFinish(daily));
  ClientEventGameFinish event = Win();
  event.GameType = StatsGameType::Events;
  EXPECT_FALSE(manager->GStatsGameFinish(event));
  ClientEventChallengeCupEarned cup;
  cup.Year = 2026;
  cup.Month = 13;
  EXPECT_FALSE(manager->GStatsCupEarned(cup));
  EXPECT_EQ(Reported("statistics_validation_error"), 3);
  EXPECT_TRUE(Data().Data.empty() && Data().EarnedDcCups.empty());
}

// Starting again ---------------------------------------------------------------------------------

TEST_F(StatsManagerTest, EveryGameIsOnTheDisk) {
  manager->GStatsGameFinish(Win(3, 700));
  const engine::Bytes before = StatsSerializer::Serialize(Data());
  NextDay(400);
  // Comparing the bytes compares all stored fields at once. The 400 days in between may change
  // nothing, and the first day stays that of the game.
  EXPECT_EQ(StatsSerializer::Serialize(Begin().Data()), before);
  EXPECT_EQ(manager->FirstDay(), DateTime::FromParts(2026, 5, 19));
  EXPECT_TRUE(manager->IsMoreThanTwelveMonths());
}

TEST_F(StatsManagerTest, DamagedRecordsAreSetAside) {
  manager->GStatsGameFinish(Win());
  // Read as a file, "34" is a count of 13'363 classes and "6" one of 54 fields, of which four
  // follow before the bytes end; so Deserialize throws.
  engine::WriteWhole(folder.Path / "Stats/stats_data", "1234567890");
  preferences.SetText(StatsCache::Key, "{broken");
  EXPECT_TRUE(Begin().Data().Data.empty());
  EXPECT_EQ(Reported("statistics_file_error"), 1);
  EXPECT_TRUE(std::filesystem::exists(folder.Path / "Stats/Backups/stats_data_20260519_120000"));
  EXPECT_EQ(preferences.GetText(StatsCache::Key + std::string(".damaged")), "{broken");
}

TEST_F(StatsManagerTest, AGameCountsAlsoWhereNothingCanBeWritten) {
  std::filesystem::remove_all(folder.Path / "Stats");
  engine::WriteWhole(folder.Path / "Stats", "a file in the way");
  manager->GStatsGameFinish(Win());
  EXPECT_EQ(Data().Data.size(), 1u);
  EXPECT_NE(plugins[services::AndroidModule::Analytics].Calls.back().find(R"("error_code":2)"),
            std::string::npos);
  std::filesystem::remove(folder.Path / "Stats");
  // With the way free, the next game writes the earlier one too, so the new start finds 2 wins and
  // not 1.
  manager->GStatsGameFinish(Win());
  EXPECT_EQ(Begin().Data().DataCollapsed.GamesWon, 2u);
}

TEST_F(StatsManagerTest, TheFirstEditionHadNoTotalsAndNoFirstDay) {
  StatsData old;
  // The later day stands first, so the first day can't just be taken from the front: 86'400
  // seconds is 2 January 1970.
  old.Data = {{.StartSummaryDate = 86'400 * 2}, {.StartSummaryDate = 86'400}};
  old.DataOverallSharedDifficult = {{.GamesStarted = 3, .GamesWon = 1},
                                    {.Difficulty = 1, .GamesStarted = 5, .GamesWon = 2}};
  engine::WriteWhole(folder.Path / "Stats/stats_data", StatsSerializer::Serialize(old));
  // The second start reads what the first one left. Totals added up again would give 16 and 6 in
  // place of 3 + 5 and 1 + 2.
  for (int start = 0; start < 2; ++start) {
    Begin();
    EXPECT_EQ(Data().DataCollapsed.GamesStarted, 8u);
    EXPECT_EQ(Data().DataCollapsed.GamesWon, 3u);
    EXPECT_EQ(manager->FirstDay(), DateTime::FromParts(1970, 1, 2));
  }
}

TEST_F(StatsManagerTest, NoNumberOfWinsIsTooHighForOneMore) {
  StatsData data = Data();
  // One more win turns this number into 0, as unsigned numbers wrap. AddToAverage then divides by
  // 1, so the average becomes 300 and nothing is divided by zero.
  data.DataOverallSharedMode = {{.GamesWon = UINT32_MAX}};
  engine::WriteWhole(folder.Path / "Stats/stats_data", StatsSerializer::Serialize(data));
  Begin().GStatsGameFinish(Win(0, 300, 90'000));
  EXPECT_EQ(Data().DataOverallSharedMode[0].AverageScore, 300u);
}

TEST_F(StatsManagerTest, AFirstDayThatIsNoneIsThatOfTheGames) {
  manager->GStatsGameFinish(Win());
  // Two years long before the games, month 0, 30 February, and month 257, which would pass for
  // January if it were cut to one byte. The day of the saved game replaces each of them.
  const struct {
    int Year, Month, Day;
  } days[] = {{-32'768, 1, 1}, {1, 1, 1}, {2026, 0, 1}, {2026, 2, 30}, {2026, 257, 1}};
  for (const auto& [year, month, day] : days) {
    StatsData data = Data();
    data.FirstYear = year;
    data.FirstMonth = month;
    data.FirstDay = day;
    engine::WriteWhole(folder.Path / "Stats/stats_data", StatsSerializer::Serialize(data));
    EXPECT_EQ(Begin().FirstDay(), DateTime::FromParts(2026, 5, 19)) << year << month << day;
  }
}

TEST_F(StatsManagerTest, AHigherMarkerBeginsAnewOnce) {
  manager->GStatsGameFinish(Win());
  config.ResetMarker = 1;
  server.Link = "https://collector";
  EXPECT_TRUE(Begin().Data().Data.empty());
  EXPECT_EQ(Reported("statistics_reset"), 1);
  ASSERT_EQ(web.Requests.size(), 1u) << "it is told once";
  EXPECT_NE(web.Requests[0].Body.find(R"("event_payload":{"reset_marker":1})"), std::string::npos);
  manager->GStatsGameFinish(Win());
  // The same marker must not reset twice, or this game would be gone after the restart.
  EXPECT_EQ(Begin().Data().Data.size(), 1u);
  EXPECT_EQ(Reported("statistics_reset"), 0);
  provider.Delete(StatsCache::Key);
  NextDay();
  EXPECT_EQ(Begin().Data().Data.size(), 1u) << "lost with the preferences";
}

TEST_F(StatsManagerTest, WhatCantBeMovedAwayStays) {
  manager->GStatsGameFinish(Win());
  config.ResetMarker = 1;
  engine::WriteWhole(folder.Path / "Stats/Backups", "a file in the way");
  // The old records can't be moved to Backups, so they stay in use and no reset is told. The
  // marker must not count as done then, because the next start, with the way free, has to try
  // again.
  EXPECT_EQ(Begin().Data().Data.size(), 1u);
  EXPECT_EQ(Reported("statistics_reset"), 0);
  std::filesystem::remove(folder.Path / "Stats/Backups");
  EXPECT_TRUE(Begin().Data().Data.empty());
}

// The collector ----------------------------------------------------------------------------------

class StatsCollectorTest : public StatisticsTest {
 protected:
  StatsCollectorTest() {
    server.Link = "https://collector";
    Begin();
  }
  std::size_t Waiting() const {
    // Asks the provider and not the collector, so it shows what a new start would find. An event
    // under way is still among them.
    return provider.GetValue<StatsCache>(StatsCache::Key).SendingEventsQueue.size();
  }
  void Answer(bool isGood, const std::string& body = "") {
    core::WebRequestResponse response;
    response.Success = isGood;
    response.Bytes = engine::Bytes(body.begin(), body.end());
    // Copied before the call: answering can send the next request, and when Requests grows, the
    // function could be moved while it runs.
    const auto answer = web.Requests.back().Answer;
    answer(response);
  }
  void Pass(int seconds) {
    // Ten steps a second, so Pass(30) is 300 updates, with the clock moved before each.
    for (int i = 0; i < seconds * 10; ++i) {
      engine::Clock::Get().Advance(0.1);
      engine::Clock::Get().NextFrame();
      world.Update();
    }
  }
};

TEST_F(StatsCollectorTest, WhatIsNotTakenYetWaits) {
  manager->GStatsGameFinish(Win());
  EXPECT_EQ(web.Requests.size(), 1u);
  EXPECT_EQ(web.Requests[0].Url, "https://collector/events");
  manager->GStatsGameFinish(DailyWin());
  EXPECT_EQ(web.Requests.size(), 1u) << "one request at a time";
  EXPECT_EQ(Waiting(), 2u);
  Answer(true);
  EXPECT_EQ(web.Requests.size(), 2u);
  EXPECT_EQ(Waiting(), 1u);
  // The daily win has no score and no time, which go out as null and not as 0. Its date is
  // midnight UTC of 19 May 2026.
  EXPECT_NE(web.Requests[1].Body.find(R"("score":null,"game_time_ms":null,"dc_date_unix_sec":)"
                                      R"(1779148800,"event_id":"","mistakes":0)"),
            std::string::npos)
      << web.Requests[1].Body;
  Answer(true);
  EXPECT_EQ(Waiting(), 0u);
}

TEST_F(StatsCollectorTest, ItTriesAgainForAWhileAndInTheNextSession) {
  using enum services::LumoSessionState;
  manager->GStatsGameFinish(Win());
  // The new request has to fall between second 29 and second 31. An earlier one would already be
  // in before, and no other would follow while it is unanswered.
  for (const int seconds : {30, 60}) {
    Answer(false, "Bad Gateway!");
    Pass(seconds - 1);
    const std::size_t before = web.Requests.size();
    Pass(2);
    EXPECT_EQ(web.Requests.size(), before + 1) << seconds;
  }
  Answer(false);
  Pass(1000);
  EXPECT_EQ(web.Requests.size(), 3u) << "that was the last try";
  EXPECT_EQ(Waiting(), 1u);
  app.SessionStateChanged.Raise(started);
  EXPECT_EQ(web.Requests.size(), 4u);
  app.SessionStateChanged.Raise(may_stop);
  EXPECT_EQ(web.Aborted, 1);
  Begin();
  EXPECT_EQ(web.Requests.size(), 5u) << "the queue outlives the program";
}

TEST_F(StatsCollectorTest, AfterForgettingNewGamesStillGoOut) {
  manager->GStatsGameFinish(Win());
  manager->Forget();
  EXPECT_EQ(web.Aborted, 1);
  // Forget() has to give up the request under way as well as the queue. If that one still counted
  // as running, this game would wait for an answer that never comes.
  manager->GStatsGameFinish(DailyWin());
  EXPECT_EQ(web.Requests.size(), 2u);
  EXPECT_EQ(Waiting(), 1u);
}

TEST_F(StatsCollectorTest, WithoutAnAddressNothingIsKept) {
  server.Link = "";
  Begin().GStatsGameFinish(Win());
  EXPECT_TRUE(web.Requests.empty());
  EXPECT_EQ(Waiting(), 0u);
}

TEST_F(StatsCollectorTest, ErrorsAreReadAsFarAsPossible) {
  // Text that is no object is quoted with each run of signs made one space: the exclamation mark,
  // the quotes around down, and the million dashes.
  const std::pair<std::string, std::string> cases[] = {
      {"", "unknown. error message is empty"},
      {"Bad Gateway!", "unknown. isnt json. as text: Bad Gateway "},
      {"null", "unknown. is null json. as text: null"},
      {"\"down\"", "unknown. isnt json. as text:  down "},
      {std::string(1'000'000, '-') + "long", "unknown. isnt json. as text:  long"},
      {R"({"error":"too many"})", "too many"}};
  for (const auto& [body, message] : cases)
    EXPECT_EQ(StatsCollector::ParseErrorResponse(engine::Bytes(body.begin(), body.end())), message);
  EXPECT_EQ(StatsCollector::ParseErrorResponse({}), "unknown. error message is null bytes");
}

}  // namespace
}  // namespace stats
