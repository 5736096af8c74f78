/*
 * Tests trends through TrendProviderComposite, with the game's real settings and English texts, a
 * held clock and a list of games in place of the save database. Play lists a game and tells its
 * events; Won then asks for the trend and returns its text. Without a type Won asks all trends
 * together, with a type a composite whose other trends have no configs. The composites of a test
 * share stored data and the list of games, so counts from the list include games played for
 * another trend, but each composite hears only the events played on it.
 */
#include <gtest/gtest.h>

#include <regex>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/scene/settings.h"
#include "source_folder.h"
#include "stats/trends/trend_provider_composite.h"
#include "stats/trends/trend_provider_mocks.h"
#include "ui/localization/test_languages.h"

namespace stats {
namespace {

using engine::DateTime;
using puzzle::GameMode;
using puzzle::GameType;
using puzzle::LevelDifficulty;
using enum TrendDataType;

// Tests fill this by position, as {seconds, score, mistakes, difficulty, type}, so the order of
// the fields matters. One mistake is the default, so a game is flawless only where a test says so.
struct Game {
  float Seconds = 5000;
  int Score = 0;
  int Mistakes = 1;
  LevelDifficulty Difficulty = LevelDifficulty::Hard;
  GameType Type = GameType::Default;
};

// Without tags, and with a blank for each one at which no line may end.
std::string Plain(const std::string& text) {
  const std::string words = std::regex_replace(text, std::regex("<[^>]*>"), "");
  return std::regex_replace(words, std::regex("\u00A0"), " ");
}

// Counts as the save database does: wins and losses by difficulty and day.
struct PlayedGames : puzzle::IStatisticsProvider {
  struct Played : Game {
    DateTime Time;
    bool IsWon;
  };
  std::vector<Played> All;

  std::optional<puzzle::StatisticsData> Count(GameType type, LevelDifficulty difficulty,
                                              const Date& from, const Date& to) const {
    puzzle::StatisticsData data;
    float seconds = 0;
    int score = 0;
    for (const Played& game : All) {
      // Difficulty matters for default levels only, as days' levels count as one kind. The span
      // includes from and excludes to, and an empty date leaves its end open.
      if (game.Type != type || (type == GameType::Default && game.Difficulty != difficulty) ||
          (from && game.Time < *from) || (to && game.Time >= *to))
        continue;
      ++data.GamesStarted;
      if (!game.IsWon) continue;
      ++data.GamesWon;
      seconds += game.Seconds;
      score += game.Score;
    }
    if (data.GamesStarted == 0) return std::nullopt;
    data.WinRate = static_cast<float>(data.GamesWon) / data.GamesStarted;
    if (data.GamesWon > 0) {
      data.AverageTime = seconds / data.GamesWon;
      data.AverageScore = score / data.GamesWon;
    }
    return data;
  }
  std::optional<puzzle::StatisticsData> GetStatistics(GameMode, LevelDifficulty difficulty,
                                                      Date from, Date to) override {
    return Count(GameType::Default, difficulty, from, to);
  }
  std::optional<puzzle::StatisticsData> GetDcStatistics(GameMode, Date from, Date to) override {
    return Count(GameType::DailyChallenge, {}, from, to);
  }
  void ClearStatistics(GameMode, LevelDifficulty) override {}
  void ClearDcStatistics(GameMode) override {}
  void GetCompletedGames(CompletedGames&, int, const std::set<LevelDifficulty>&) override {}
  bool IsStatisticsExists(GameMode, LevelDifficulty, Date, Date) override { return true; }
  bool IsDcStatisticsExists(GameMode, Date, Date) override { return true; }
  bool IsDbExists() override { return true; }
};

// A player who begins on a Wednesday, with the game's own settings and texts.
class TrendsTest : public testing::Test {
 protected:
  TrendsTest() {
    // The clock stands at noon and Days moves it by whole days, so games stay well inside a day.
    // The folder must be set before texts and settings are loaded from it.
    engine::Clock::Get().Hold(DateTime::FromParts(2026, 7, 1, 12));
    engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
    texts = std::make_unique<ui::TestLocalization>(
        *engine::LoadSettings<ui::LocalizationTextFiles>("settings/languages.json"), "en");
    settings = TrendsSettings::Load();
    Restart();
  }
  ~TrendsTest() override {
    engine::Clock::Get().Release();
    engine::Folders::Get() = before;
  }

  void Restart() {
    trends = std::make_unique<TrendProviderComposite>(data, games, texts->Controller, settings);
  }
  static void Days(int count) { engine::Clock::Get().Advance(86'400.0 * count); }

  // Plays a level as the game does.
  void Play(const Game& game, bool isWon, ITrendEventObserver& observer) {
    const auto tell = [&](TrendDataType type, auto value) {
      observer.OnEvent({type, game.Type, GameMode::Killer, game.Difficulty, value});
    };
    // Listed before any event goes out, so statistics asked for while an event is handled already
    // include this game.
    games.All.push_back({game, engine::Clock::Get().Now(), isWon});
    if (!isWon) return tell(Win, false);
    tell(StartGame, true);
    // The same date goes with every daily win, so the runs of days in the tests follow the clock,
    // not this value.
    if (game.Type == GameType::DailyChallenge) tell(DcWin, DateTime::FromParts(2026, 1, 1));
    tell(Win, true);
    tell(ScorePoints, game.Score);
    tell(Mistakes, game.Mistakes);
    tell(GameTime, game.Seconds);
  }

  // What the win screen says, which is the player's to see.
  std::string Won(const Game& game) {
    Play(game, true, *trends);
    const auto trend = trends->TryGetCurrentTrend(game.Type, GameMode::Killer, game.Difficulty);
    if (!trend) return "";
    trends->SetLastSelectedTrend(game.Type, GameMode::Killer, game.Difficulty, trend->TrendType);
    return Plain(trend->Description);
  }

  // The same where one trend is the only one.
  std::string Won(TrendType type, const Game& game = {}) {
    Play(game, true, Only(type));
    // Nothing is noted as said here, so one trend may speak after each of two wins in a row.
    const auto trend = Only(type).TryGetCurrentTrend(game.Type, GameMode::Killer, game.Difficulty);
    return trend ? Plain(trend->Description) : "";
  }
  void Lost(TrendType type, const Game& game = {}) { Play(game, false, Only(type)); }

  TrendProviderComposite& Only(TrendType type) {
    Alone& alone = others[type];
    if (!alone.Trends) {
      alone.Settings = settings;
      for (auto& [other, configs] : alone.Settings.TrendProviderConfigs)
        if (other != type) configs.clear();
      alone.Trends =
          std::make_unique<TrendProviderComposite>(data, games, texts->Controller, alone.Settings);
    }
    return *alone.Trends;
  }
  // A std::map never moves its elements, so Settings keeps its address as others grows. Trends is
  // destroyed before the Settings it was made from.
  struct Alone {
    TrendsSettings Settings;
    std::unique_ptr<TrendProviderComposite> Trends;
  };

  engine::Folders before = engine::Folders::Get();
  core::JsonProvider json;
  engine::Preferences preferences;
  struct Data : core::PrefsDataProvider {
    using PrefsDataProvider::PrefsDataProvider;
    std::set<std::string, std::less<>> Keys;  // under which something is stored
    void WriteValue(std::string_view key, const void* value,
                    const engine::TypeInfo& type) override {
      Keys.emplace(key);
      PrefsDataProvider::WriteValue(key, value, type);
    }
    void Delete(std::string_view key) override {
      if (const auto found = Keys.find(key); found != Keys.end()) Keys.erase(found);
      PrefsDataProvider::Delete(key);
    }
  } data{&json, preferences};
  PlayedGames games;
  std::unique_ptr<ui::TestLocalization> texts;
  TrendsSettings settings;
  // Declared after the data, games, texts and settings it is built from, since members are
  // destroyed in reverse order.
  std::unique_ptr<TrendProviderComposite> trends;
  std::map<TrendType, Alone> others;
};

constexpr auto Daily = GameType::DailyChallenge;
constexpr auto Easy = LevelDifficulty::Easy, Hard = LevelDifficulty::Hard;

// Wins 1 to 3 break both records, but the trend told last is passed over, so time and score take
// turns. The fourth, 1001 s after 1000 s and 100 points after 1100, breaks neither.
TEST_F(TrendsTest, TheBestNewsIsToldButNothingTwiceInARow) {
  EXPECT_EQ(Won({1200, 900, 0}), "Your best Hard time yet: 20:00");
  EXPECT_EQ(Won({1100, 1000, 0}), "Your best Hard score yet: 1,000");
  EXPECT_EQ(Won({1000, 1100, 0}), "Your best Hard time yet: 16:40");
  EXPECT_EQ(Won({1001, 100}), "Faster than an estimated 55% of players");
  // Another difficulty has a memory of its own, and outlives the program.
  EXPECT_EQ(Won({900, 0, 1, Easy}), "Your best Easy time yet: 15:00");
  Restart();
  // The time is a record again, but it was told last for Easy, which the restart must not forget.
  // The streak of 6 spans four Hard and two Easy wins.
  EXPECT_EQ(Won({800, 0, 1, Easy}), "Your longest winning streak yet: 6");
  // Days' levels count as one kind.
  EXPECT_EQ(Won({700, 0, 1, Hard, Daily}), "Your fastest daily puzzle yet: 11:40");
  // Easy and Hard daily levels share one memory: this Easy win is a record in time as well, but
  // the Hard one before it has told that.
  EXPECT_EQ(Won({600, 0, 1, Easy, Daily}), "Your longest winning streak yet: 8");
  EXPECT_EQ(Won({700, 0, 1, Hard, Daily}), "9 wins today, 9 more than yesterday");
  EXPECT_EQ(Won({700, 0, 1, Hard, GameType::LiveOps}), "");
}

TEST_F(TrendsTest, TheAnswerStaysUntilTheNextLevelBegins) {
  Won({1200});
  // Asks for another type and difficulty than were played, and still gets the trend of the last
  // win: the answer is held, not worked out anew.
  const auto asked = [&] { return trends->TryGetCurrentTrend(Daily, GameMode::Killer, Easy); };
  ASSERT_TRUE(asked());
  EXPECT_EQ(asked()->TrendType, TrendType::TimeRecord);
  EXPECT_EQ(asked()->TrendParameter, TrendParameter(1200.0f));
  trends->OnEvent({StartGame, GameType::LiveOps, GameMode::Killer, Easy, true});
  EXPECT_FALSE(asked());
}

TEST_F(TrendsTest, AllThatThereIsToSayLeavesOutWhatWasSaid) {
  const auto all = [&] {
    std::vector<TrendType> types;
    for (const auto& trend : trends->GetAllTrends(GameType::Default, GameMode::Killer, Hard))
      types.push_back(trend.TrendType);
    return types;
  };
  Play({1200, 900}, true, *trends);
  using enum TrendType;
  const std::vector expected{TimeRecord, ScoreRecord, WinStreakRecord, WinGamesCount};
  EXPECT_EQ(all(), expected);
  trends->SetLastSelectedTrend(GameType::Default, GameMode::Killer, Hard, WinGamesCount);
  EXPECT_EQ(all(), std::vector(expected.begin(), expected.end() - 1));
  EXPECT_TRUE(trends->GetAllTrends(GameType::LiveOps, GameMode::Killer, Hard).empty());
}

TEST_F(TrendsTest, ClearedTrendsBeginAnew) {
  const auto levels = {Game{100, 900, 0}, Game{100, 900, 0, Easy}, Game{100, 900, 0, Hard, Daily}};
  for (int game = 0; game < 60; ++game)
    for (const Game& level : levels) Won(level);
  EXPECT_GT(data.Keys.size(), 15u);
  trends->ClearData();
  EXPECT_EQ(data.Keys, decltype(data.Keys)());
  // A best time of 100 s was stored before; 5000 s, or 83:20, is a record only if that is
  // forgotten.
  EXPECT_EQ(Won({5000}), "Your best Hard time yet: 83:20");
}

TEST_F(TrendsTest, AMockAlwaysHasSomethingToSay) {
  TrendStatistics statistics(games);
  settings.TrendProviderConfigs[TrendType::Mock1] = {{.GameType = Daily}};
  const TrendProvider::Services services{data, statistics, texts->Controller, settings, RealDates};
  TrendProviderMock1 mock(services);
  const auto trend = mock.TryGetCurrentTrend({None, Daily, GameMode::Killer, Hard, false});
  ASSERT_TRUE(trend);
  EXPECT_EQ(trend->Description, "Mock 1 trend description!");
  EXPECT_FALSE(mock.TryGetCurrentTrend({None, GameType::Default, GameMode::Killer, Hard, false}));
  EXPECT_THROW(TrendProviderMock2{services}, std::invalid_argument) << "it has no settings";
}

TEST_F(TrendsTest, TimesAreComparedInWholeSeconds) {
  const auto type = TrendType::TimeRecord;
  EXPECT_EQ(Won(type, {3725.4f}), "Your best Hard time yet: 62:05");
  // Both 96.5 and 95.5 must count as 96, as when a half goes to the even second, so the second of
  // them is no record.
  EXPECT_EQ(Won(type, {96.5f}), "Your best Hard time yet: 01:36");
  EXPECT_EQ(Won(type, {95.5f}), "");
  EXPECT_EQ(preferences.GetText("trends_game_time_record_Killer_Hard"), "96");
  Won(type, {95, 0, 0, Easy, Daily});
  EXPECT_EQ(preferences.GetText("trends_game_time_record"), "95");
}

TEST_F(TrendsTest, AnAverageIsBeatenWithThisWinInIt) {
  Won(TrendType::AverageTime, {400, 1000});
  EXPECT_EQ(Won(TrendType::AverageTime, {400, 1000}), "");
  // The three wins average (400 + 400 + 250) / 3 = 350 s, 100 s more than this one. Next, the
  // scores of all four average 4800 / 4 = 1200, 300 less than 1500.
  EXPECT_EQ(Won(TrendType::AverageTime, {250, 1300}), "Faster than your Hard average by 01:40");
  EXPECT_EQ(Won(TrendType::AverageScore, {250, 1500}), "300 points above your Hard average");
}

TEST_F(TrendsTest, ALossEndsRuns) {
  const auto run = TrendType::WinStreak, record = TrendType::WinStreakRecord,
             flawless = TrendType::WinStreakWithoutMistakes;
  EXPECT_EQ(Won(run), "");
  EXPECT_EQ(Won(run), "That makes 2 wins in a row");
  Lost(run, {.Difficulty = Easy});
  EXPECT_EQ(Won(run), "");

  EXPECT_EQ(Won(record), "Your longest winning streak yet: 1");
  Won(record);
  Lost(record);
  Won(record);
  // The run before the loss reached 2; a second run of 2 only equals it, and 3 is a new record.
  EXPECT_EQ(Won(record), "");
  EXPECT_EQ(Won(record), "Your longest winning streak yet: 3");

  Won(flawless, {.Mistakes = 0});
  EXPECT_EQ(Won(flawless, {.Mistakes = 0}), "2 games in a row without a mistake");
  EXPECT_EQ(Won(flawless), "");
  Won(flawless, {.Mistakes = 0});
  Lost(flawless);
  EXPECT_EQ(Won(flawless, {.Mistakes = 0}), "");
}

TEST_F(TrendsTest, OneIsSaidInAnotherWayThanMany) {
  const auto flawless = TrendType::MistakelessGames, count = TrendType::WinGamesCount;
  EXPECT_EQ(Won(flawless, {.Mistakes = 0}), "Your first game without a mistake");
  EXPECT_EQ(Won(flawless), "");
  EXPECT_EQ(Won(flawless, {.Mistakes = 0}), "2 games solved without a mistake");
  EXPECT_EQ(Won(count, {.Difficulty = Easy}), "Your first Easy game is solved");
  // Three Hard wins were played above for the other trend. They count here too, since the number
  // comes from the shared list, so this is the fourth.
  EXPECT_EQ(Won(count), "You have solved 4 Hard games");
  EXPECT_EQ(Won(count, {.Type = Daily}), "Your first daily puzzle is solved");
  EXPECT_EQ(Won(count, {.Type = Daily}), "You have solved 2 daily puzzles");
}

TEST_F(TrendsTest, SomeCountsAreWorthAWord) {
  std::string told;
  for (int wins = 1; wins <= 150; ++wins)
    if (!Won(TrendType::WinGamesStage).empty()) told += std::to_string(wins) + " ";
  EXPECT_EQ(told, "10 20 30 40 50 75 100 150 ");
}

TEST_F(TrendsTest, TodayIsComparedWithYesterday) {
  const auto type = TrendType::WinGamesToday;
  EXPECT_EQ(Won(type), "");
  EXPECT_EQ(Won(type), "2 wins today, 2 more than yesterday");
  Days(1);
  Won(type);
  EXPECT_EQ(Won(type), "");
  EXPECT_EQ(Won(type), "3 wins today, 1 more than yesterday");
  // Two days on, yesterday is the day without games, so 2 wins are 2 more than none. A single win
  // is not told, even against none.
  Days(2);
  Won(type);
  EXPECT_EQ(Won(type), "2 wins today, 2 more than yesterday");
}

TEST_F(TrendsTest, DaysInARowCountOnceEach) {
  const auto type = TrendType::DaysStreak;
  const Game daily{.Type = Daily};
  std::string told;
  // Two wins a day: the second must not lengthen the streak, yet it still tells a milestone, as
  // only its answer is noted down.
  for (int day = 1; day <= 21; ++day, Days(1)) {
    Won(type, daily);
    if (!Won(type, daily).empty()) told += std::to_string(day) + " ";
  }
  EXPECT_EQ(told, "3 7 14 21 ");
  Days(1);  // left out
  Won(type, daily);
  Days(1);
  Won(type, daily);
  // The loop ends on day 22, which stays without a win. Wins on days 23 and 24 make 2; the one on
  // day 19, with the clock set back, changes nothing, so day 25 makes 3.
  Days(-5);
  Won(type, daily);
  Days(6);
  EXPECT_EQ(Won(type, daily), "A daily puzzle 3 days in a row");
}

// Written far away, and by somebody who stores the time of day, too.
TEST_F(TrendsTest, AStoredDayIsTheOneThatIsWritten) {
  const std::string key = "trends_day_streak_last_win_date";
  // In UTC the first moment falls on June 29 and the second on July 1. The date as written, June
  // 30, must count in each case, so the stored streak of 6 becomes 7.
  for (const char* yesterday :
       {R"("2026-06-30T00:00:00+14:00")", R"("2026-06-30T23:59:00-11:00")", R"("2026-06-30")"}) {
    preferences.SetText(key, yesterday);
    data.SetValue("trends_day_streak_streak", 6);
    EXPECT_EQ(Won(TrendType::DaysStreak, {.Type = Daily}), "A daily puzzle 7 days in a row");
    EXPECT_EQ(preferences.GetText(key), R"("2026-07-01T00:00:00")");
  }
}

TEST_F(TrendsTest, TheWinRateMustRiseByFivePercent) {
  const auto type = TrendType::WinRateImprove;
  for (int game = 0; game < 30; ++game) Lost(type);
  for (int game = 0; game < 20; ++game) EXPECT_EQ(Won(type), "");  // 40%
  // 24 of 54 is 44.44%, not yet 5 points above 40%, but 25 of 55 is. Then 26 of 56, 46.43%, is too
  // close to the 45.45% just told.
  for (int game = 0; game < 4; ++game) EXPECT_EQ(Won(type), "");
  EXPECT_EQ(Won(type), "You now win 45.45% of your Hard games");
  EXPECT_EQ(Won(type), "");
}

TEST_F(TrendsTest, AWeekBeginsOnMondayAndNeedsFifteenGames) {
  const auto type = TrendType::WeeklyWinRate;
  for (int game = 0; game < 15; ++game) Lost(type);
  Days(4);  // Sunday
  // This win belongs to the week before. Were it counted with Monday's games, fourteen wins would
  // already make the fifteen needed.
  Won(type);
  Days(1);
  for (int game = 0; game < 14; ++game) EXPECT_EQ(Won(type), "");
  EXPECT_EQ(Won(type),  // 15/15, 16/31
            "This week’s Hard win rate is 48.38 percentage points above your average");
}

TEST_F(TrendsTest, ADamagedValueCostsNoWin) {
  Won({1200, 900});
  // None of these texts can be read as a value, and the win must still get its answer. With the
  // old 1200 s unreadable, 1300 s is a record, and as the last trend is forgotten too, the time
  // may be told again.
  for (const char* key : {"trends_game_time_record_Killer_Hard", "trends_win_streak",
                          "last_trend_key_Default_Killer_Hard", "trends_last_today_date_key"})
    preferences.SetText(key, "\"?");
  EXPECT_EQ(Won({1300, 900}), "Your best Hard time yet: 21:40");
}

TEST(TrendsSettings, ATimeStandsAmongThoseOfOthers) {
  // 30 is added twice, and the later 20 s replaces the 25, so 21 s already falls to 90.
  TrendsSettings settings;
  for (const auto& [seconds, percentile] : {std::pair{10, 5}, {25, 30}, {40, 90}, {20, 30}})
    settings.AddPercentile(Hard, seconds, percentile);
  for (const auto& [seconds, percentile] :
       {std::pair{8, 5}, {10, 5}, {15, 30}, {21, 90}, {40, 90}, {41, 100}})
    EXPECT_EQ(settings.GetPercentile(Hard, seconds), percentile) << seconds;
  EXPECT_EQ(settings.GetPercentile(Easy, 8), 100);
  EXPECT_EQ(settings.GetValueByPercentile(Hard, 30), 20);
  EXPECT_EQ(settings.GetValueByPercentile(Hard, 31), -1);
  EXPECT_EQ(settings.GetValueByPercentile(Easy, 30), -1);
}

TEST_F(TrendsTest, HarderLevelsMayTakeLonger) {
  constexpr LevelDifficulty rising[] = {LevelDifficulty::Fast,   Easy,
                                        LevelDifficulty::Medium, Hard,
                                        LevelDifficulty::Expert, LevelDifficulty::Evil,
                                        LevelDifficulty::Giant};
  int before = 0;
  for (const LevelDifficulty difficulty : rising) {
    int last = 0, middle = 0;
    // A longer time must never get a lower percentile, and 100 must be reached by 9999 s. The
    // variable middle ends as the last second that still ranks at 50 or below, and has to grow
    // with each difficulty.
    for (int seconds = 0; seconds < 10'000; ++seconds) {
      const int percentile = settings.GetPercentile(difficulty, seconds);
      EXPECT_GE(percentile, last) << engine::EnumName(difficulty) << seconds;
      last = percentile;
      if (percentile <= 50) middle = seconds;
    }
    EXPECT_EQ(last, 100);
    EXPECT_GT(middle, before) << engine::EnumName(difficulty);
    before = middle;
  }
  EXPECT_EQ(settings.GetPercentile(LevelDifficulty::Undefined, 1), 100);
}

}  // namespace
}  // namespace stats
