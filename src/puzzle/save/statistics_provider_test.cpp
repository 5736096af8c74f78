/*
 * Tests the statistics against a database filled through SaveManager, so what they check is how
 * the two agree on wins, losses and games in progress. A win is a completed level, a loss is one
 * merely recorded as started, and time passes by moving the engine's clock. The provider, the
 * saves and the statistics are shared by the helpers and live for one test.
 */
#include "puzzle/save/statistics_provider.h"

#include <gtest/gtest.h>

#include "puzzle/save/save_fixture.h"

namespace puzzle {
namespace {

using engine::DateTime;

struct Result {
  int Score = 0;
  float Time = 0;
  int Mistakes = 0;
};

class StatisticsProviderTest : public SaveFixture {
 protected:
  void Win(LevelDifficulty difficulty, Result result = {}) {
    Level level = Finished(difficulty, result);
    saves.AddCompletedLevel(level.Model);
  }
  // The date names the day whose level is won; the moment of winning comes from the clock, and the
  // two may differ.
  void WinDay(DateTime date, Result result = {}) {
    Level level = Finished(LevelDifficulty::Medium, result);
    saves.AddCompletedDcLevel(level.Model, date);
  }
  void Lose(LevelDifficulty difficulty, GameType type = GameType::Default) {
    saves.AddStartedLevel(*NewLevel(1, difficulty).Config, type);
  }
  // Missing statistics turn into empty ones here. Tests that must tell the two apart call
  // GetStatistics themselves.
  StatisticsData Of(LevelDifficulty difficulty) {
    return statistics.GetStatistics(GameMode::Killer, difficulty).value_or(StatisticsData());
  }
  static void Wait(double seconds) { engine::Clock::Get().Advance(seconds); }
  static DateTime Now() { return engine::Clock::Get().Now(); }

  // Declared ahead of the two that are built from it, and so destroyed after them.
  DbProvider provider = OpenDb();
  SaveManager saves{provider};
  StatisticsProvider statistics{provider};

 private:
  // The id is 1 each time: repeated wins of the same level must still count one by one.
  Level Finished(LevelDifficulty difficulty, Result result) {
    Level level = NewLevel(1, difficulty);
    level.Data->Statistics.Score = result.Score;
    level.Data->Statistics.TimePlayed = result.Time;
    level.Data->Statistics.Mistakes = result.Mistakes;
    return level;
  }
};

TEST_F(StatisticsProviderTest, ResultsOfWinsAndGamesInProgress) {
  EXPECT_FALSE(statistics.GetStatistics(GameMode::Killer, LevelDifficulty::Hard));

  Level level = NewLevel(5, LevelDifficulty::Hard);
  saves.AddExcludedLevel(*level.Config, GameType::Default);
  saves.SaveLevelProgress(level.Model);
  StatisticsData data = Of(LevelDifficulty::Hard);
  EXPECT_EQ(data.GamesStarted, 1);
  EXPECT_EQ(data.GamesWon, 0);
  EXPECT_EQ(data.WinRate, 0);
  EXPECT_EQ(data.CurrentWinStreak, 0);
  EXPECT_FALSE(data.BestScore || data.AverageTime || data.CupsWon);

  Win(LevelDifficulty::Hard, {2, 100.5, 1});
  Win(LevelDifficulty::Hard, {3, 50, 0});  // 2.5 on average
  Lose(LevelDifficulty::Hard);
  Lose(LevelDifficulty::Hard, GameType::SecretLevel);
  // With 900 points and one second, this win would take both records if difficulties were mixed.
  Win(LevelDifficulty::Easy, {900, 1, 0});
  data = Of(LevelDifficulty::Hard);
  EXPECT_EQ(data.LevelDifficulty, LevelDifficulty::Hard);
  // One in progress, two wins and one ordinary loss make 4; the lost SecretLevel stays out. The
  // rate is 2 / 4.
  EXPECT_EQ(data.GamesStarted, 4);
  EXPECT_EQ(data.GamesWon, 2);
  EXPECT_EQ(data.WinRate, 0.5f);
  EXPECT_EQ(data.BestScore, 3);
  // The whole-number average drops the half, while the time keeps its fraction: (100.5 + 50) / 2 =
  // 75.25.
  EXPECT_EQ(data.AverageScore, 2);
  EXPECT_EQ(data.BestTime, 50);
  EXPECT_EQ(data.AverageTime, 75.25f);
  EXPECT_EQ(data.WinsWithNoMistakes, 1);

  statistics.ClearStatistics(GameMode::Killer, LevelDifficulty::Hard);
  EXPECT_EQ(Of(LevelDifficulty::Hard).GamesStarted, 1) << "only the level in progress is left";
  EXPECT_EQ(Of(LevelDifficulty::Easy).GamesWon, 1);
}

TEST_F(StatisticsProviderTest, Streaks) {
  // In WWWLWW the loss ends a run of three, which stays the best, and the two wins after it are
  // the current one.
  const struct {
    const char* History;  // the oldest game first
    int Current, Best;
  } cases[] = {{"WWWLWW", 2, 3}, {"WWL", 0, 2}, {"WWW", 3, 3}, {"L", 0, 0}, {"LWLWW", 2, 2}};
  for (const double pause : {0.0, 60.0}) {  // also within one second the order counts
    for (const auto& [history, current, best] : cases) {
      statistics.ClearStatistics(GameMode::Killer, LevelDifficulty::Easy);
      for (const char* game = history; *game; ++game) {
        if (*game == 'W')
          Win(LevelDifficulty::Easy);
        else
          Lose(LevelDifficulty::Easy);
        Wait(pause);
      }
      EXPECT_EQ(Of(LevelDifficulty::Easy).CurrentWinStreak, current) << history;
      EXPECT_EQ(Of(LevelDifficulty::Easy).BestWinStreak, best) << history;
    }
  }
}

TEST_F(StatisticsProviderTest, APeriodIncludesItsStartAndExcludesItsEnd) {
  const DateTime first = Now();
  Win(LevelDifficulty::Easy);
  Wait(100);
  const DateTime second = Now();
  Win(LevelDifficulty::Easy);
  // -1 stands for no statistics, to keep that apart from zero wins.
  const auto won = [&](IStatisticsProvider::Date from, IStatisticsProvider::Date to) {
    const auto data = statistics.GetStatistics(GameMode::Killer, LevelDifficulty::Easy, from, to);
    return data ? data->GamesWon : -1;
  };
  EXPECT_EQ(won(first, {}), 2);
  EXPECT_EQ(won(first, second), 1);
  EXPECT_EQ(won({}, first), -1);
  EXPECT_EQ(won(second, {}), 1);
  // The same moment written in UTC must select the same games.
  EXPECT_EQ(won(second.ToUtc(), {}), 1);
  EXPECT_FALSE(statistics.IsStatisticsExists(GameMode::Killer, LevelDifficulty::Easy, {}, first));
}

TEST_F(StatisticsProviderTest, DaysInARow) {
  const double day = 86'400;
  const auto streak = [&] { return statistics.GetDcStatistics(GameMode::Killer)->DaysStreak; };
  // The level's day stays the same throughout, so the streak has to come from the days on which
  // the wins happen.
  const DateTime someDay = DateTime::FromParts(2025, 3, 3);
  WinDay(someDay);
  EXPECT_EQ(streak(), 1) << "the day it was won counts";
  // Two days on, yesterday has no win and the streak is gone. The double win then starts a new
  // one, which still stands a day later.
  Wait(2 * day);
  EXPECT_EQ(streak(), 0);
  WinDay(someDay);
  WinDay(someDay);
  Wait(day);
  EXPECT_EQ(streak(), 1) << "twice on one day, and the streak can go on until midnight";
  WinDay(someDay);
  EXPECT_EQ(streak(), 2);
}

TEST_F(StatisticsProviderTest, DaysLevelsCountTogetherAndApartFromOthers) {
  // WinDay uses Medium too, so difficulty can't keep them apart: were this win mixed in, BestScore
  // would not be 100.
  Win(LevelDifficulty::Medium, {900, 1, 0});
  EXPECT_FALSE(statistics.IsDcStatisticsExists(GameMode::Killer));
  WinDay(Now(), {100, 30, 0});
  Lose(LevelDifficulty::Hard, GameType::DailyChallenge);
  saves.SaveDcLevelProgress(Now(), NewLevel().Model);
  provider.DoCommand([](DbConnection& db) {
    db.Execute("INSERT INTO cups VALUES(?)", engine::Clock::Get().UtcNow().UnixSeconds());
  });

  const auto data = statistics.GetDcStatistics(GameMode::Killer);
  ASSERT_TRUE(data);
  EXPECT_EQ(data->LevelDifficulty, LevelDifficulty::Undefined);
  // A win, a loss and a saved level in progress. The loss came last, hence no current streak.
  EXPECT_EQ(data->GamesStarted, 3);
  EXPECT_EQ(data->GamesWon, 1);
  EXPECT_EQ(data->BestScore, 100);
  EXPECT_EQ(data->WinsWithNoMistakes, 1);
  EXPECT_EQ(data->CurrentWinStreak, 0);
  EXPECT_EQ(data->CupsWon, 1);
  EXPECT_EQ(Of(LevelDifficulty::Medium).GamesStarted, 1);

  statistics.ClearDcStatistics(GameMode::Killer);
  // The win and the loss are cleared, while the level in progress still counts as started.
  EXPECT_EQ(statistics.GetDcStatistics(GameMode::Killer)->GamesStarted, 1);
  EXPECT_EQ(Of(LevelDifficulty::Medium).GamesWon, 1);
}

TEST_F(StatisticsProviderTest, CompletedGamesByDifficulty) {
  using Games = IStatisticsProvider::CompletedGames;
  Win(LevelDifficulty::Hard);
  Wait(8 * 86'400);
  Win(LevelDifficulty::Easy);
  Win(LevelDifficulty::Easy);
  Win(LevelDifficulty::Evil);
  WinDay(Now());
  // The stale entry must go: the output is replaced, not added to.
  Games games{{LevelDifficulty::Giant, 4}};
  // Seven days leave out the Hard win of eight days ago, and the empty filter lets every
  // difficulty through. The WinDay level is not counted.
  statistics.GetCompletedGames(games, 7, {});
  EXPECT_EQ(games, (Games{{LevelDifficulty::Easy, 2}, {LevelDifficulty::Evil, 1}}));
  // -1 lifts the time limit, so the Hard win is back; 0 is refused.
  statistics.GetCompletedGames(games, -1, {LevelDifficulty::Easy, LevelDifficulty::Hard});
  EXPECT_EQ(games, (Games{{LevelDifficulty::Easy, 2}, {LevelDifficulty::Hard, 1}}));
  EXPECT_THROW(statistics.GetCompletedGames(games, 0, {}), std::out_of_range);

  // The Hard win must vanish rather than turn up under Easy, whose count stays 2.
  statistics.ClearStatistics(GameMode::Killer, LevelDifficulty::Hard);
  statistics.GetCompletedGames(games, -1, {});
  EXPECT_EQ(games, (Games{{LevelDifficulty::Easy, 2}, {LevelDifficulty::Evil, 1}}))
      << "wins without their attempt are no easy ones";
}

}  // namespace
}  // namespace puzzle
