// Players of an earlier edition find everything here.
#include <chrono>
#include <cstdlib>
#include <random>

#include "app/test_game.h"
#include "app/test_process.h"
#include "awards/store/awards_manager.h"
#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "engine/device/test_full_disk.h"
#include "liveops/events/live_ops_common_progress.h"
#include "migration/android/test_old_edition.h"
#include "migration/migration_manager.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/session/start_level_controller.h"
#include "stats/record/stats_manager.h"
#include "ui/themes/i_theme_manager.h"

namespace app {
namespace {

using core::Service;
using engine::DateTime;
using migration::MigrationManager, migration::SudokuGameDTO, migration::TestOldEdition;
using puzzle::GameMode, puzzle::LevelDifficulty, puzzle::SettingsItemType;

class ImportTest : public testing::Test, protected TestGame {
 protected:
  std::filesystem::path DataFolder() const { return Folder() / "data/data"; }

  // What the next start of the game says, once everything is there.
  template <class Answer>
  std::string Next(const Answer& answer) {
    return InItsOwn([&](const auto& say) {
             Begin();
             say(answer());
             App().End();
           })
        .HearAll();
  }
  void Begin() {
    Start("phone");
    while (Service<MigrationManager>().IsStarted()) Play("real 0.002");
    Play("wait 2");
  }

  // A level is played, from its first cell on.
  void PlayLevel(int level, int cells) {
    InItsOwn([&](const auto&) {
      Start("phone", {"--level", "killer:easy:" + std::to_string(level)});
      Play("until cell_0_0");
      Play("wait 2");
      Enter(0, cells);
      Play("wait 3");
      App().End();
    }).HearAll();
  }

  // The rows of a table, with all or some of its columns.
  static std::string Rows(const std::string& table, std::vector<std::string> columns = {}) {
    return Service<puzzle::DbProvider>().Ask([&](puzzle::DbConnection& db) {
      if (columns.empty()) {
        auto names = db.Select("SELECT name FROM pragma_table_info(?)", table);
        while (names.Next()) columns.push_back(names.Text(0));
      }
      std::string text = table + "\n";
      auto rows = db.Select(
          ("SELECT quote(" + core::Joined(columns, ") || ' ' || quote(") + ") FROM " + table)
              .c_str());
      while (rows.Next()) text += rows.Text(0) + "\n";
      return text;
    });
  }
  // All that is known of the games, in the database and made of it.
  static std::string Everything() {
    std::string text;
    for (const char* table :
         {"started_levels", "completed_levels", "statistics", "dc_completed_levels",
          "dc_statistics", "excluded_levels", "saved_progress", "dc_saved_progress",
          "liveops_saved_progress", "game_history", "level_totals", "cups", "season_medal",
          "imported_games"})
      text += Rows(table);
    const auto& totals = Service<puzzle::GameProfileManager>().Data();
    const auto& statistics = Service<stats::StatsManager>().Data();
    for (const int number :
         {totals.TotalFinishedLevels, totals.TotalFinishedDcLevels, totals.TotalFinishedMainLevels,
          Service<puzzle::UnlockDifficultyController>().GetSolvedCont(LevelDifficulty::Easy),
          int(statistics.DataCollapsed.GamesStarted), int(statistics.DataCollapsed.GamesWon),
          int(statistics.DataCollapsed.BestWinStreak), int(statistics.EarnedDcCups.size())})
      text += std::to_string(number) + " ";
    const std::string calendar = engine::Preferences::Get().GetText("DailyChallenge_Data");
    text += "\n" + calendar.substr(calendar.find("Months")) + "\n" +
            engine::Preferences::Get().GetText("SudokuDcDifficultyLocker") + "\n" +
            engine::Preferences::Get().GetText("Settings") + "\n";
    for (const auto* award : Service<awards::AwardsManager>().GetCollectedEventAwards())
      text += award->id + " ";
    return text;
  }
};

constexpr std::int64_t Day = 86'400, May2022 = 1'651'363'200;  // its first midnight

// A full April, a day of May that was begun, an event's level, and some ordinary games.
std::vector<SudokuGameDTO> SomeGames() {
  std::vector<SudokuGameDTO> games{{.id = 1,
                                    .levelId = 4,
                                    .time = 61'900,
                                    .playedAt = May2022,
                                    .mistakesCountAll = 2,
                                    .score = 500},
                                   {.id = 2,
                                    .levelId = 5,
                                    .complexity = "HARD",
                                    .state = "INTERRUPTED",
                                    .playedAt = May2022 + 1},
                                   {.id = 3, .seasonId = 5, .levelId = 7, .playedAt = May2022 + 2},
                                   {.id = 4,
                                    .levelId = 8,
                                    .state = "PAUSED",
                                    .playedAt = May2022 + Day,
                                    .cells = TestOldEdition::Board(40),
                                    .dcDate = "02-05-2022"},
                                   {.id = 5,
                                    .levelId = 9,
                                    .complexity = "MEDIUM",
                                    .state = "PAUSED",
                                    .time = 90'000,
                                    .playedAt = May2022 + Day + 5,
                                    .cells = TestOldEdition::Board(78)}};
  for (int day = 1; day <= 30; ++day)
    games.push_back({.id = 10 + day,
                     .levelId = day,
                     .time = 100'000,
                     .playedAt = May2022 + (day - 31) * Day + 3600,
                     .dcDate = core::Format("{0:00}-04-2022", day),
                     .score = 10});
  return games;
}

TEST_F(ImportTest, EveryRowComesOver) {
  TestOldEdition old(DataFolder());
  old.Add(SomeGames());
  old.Run(
      "INSERT INTO SeasonMedal VALUES ('24.12.2021', 5, 'CHRISTMAS_2021_SILVER'),"
      " ('24.12.2021', 5, 'CHRISTMAS_2021_SILVER'), ('', 6, 'RIO_GOLD'), ('soon', 7, 'RIO_GOLD')");
  const auto said = InItsOwn([&](const auto& say) {
    setenv("TZ", "UTC-3", 1);  // three hours ahead of Greenwich
    tzset();
    Begin();
    const std::string since = " - 1651363200";
    say(Rows("started_levels WHERE id < 10",
             {"id", "level_id", "difficulty", "mode", "game_type", "time_unix" + since}) +
        Rows("completed_levels", {"id", "time_unix" + since}) + Rows("statistics") +
        Rows("dc_completed_levels WHERE id = 12",
             {"id", "time_unix - 1648861200", "date_unix - 1648846800"}) +
        Rows("dc_statistics WHERE id = 12", {"time_played", "score", "mistakes"}) +
        Rows("excluded_levels") + Rows("saved_progress", {"excluded_id", "time_unix" + since}) +
        Rows("dc_saved_progress", {"id", "date" + since}) +
        Rows("game_history WHERE time > 1651366800 AND day <> 1651276800",
             {"kind", "game_type", "level_id", "time" + since, "time_played", "score",
              "all_mistakes", "day", "event_id", "event_level"}) +
        Rows("level_totals") + Rows("cups") + Rows("season_medal"));
  });
  EXPECT_EQ(said.HearAll(), R"(started_levels WHERE id < 10
1 4 0 1 0 0
2 5 2 1 0 1
3 7 0 1 1 2
completed_levels
1 0
statistics
1 61.0 500 2
dc_completed_levels WHERE id = 12
12 -10800 0
dc_statistics WHERE id = 12
100.0 10 0
excluded_levels
4 8 1 2 0
5 9 1 0 1
saved_progress
5 86405
dc_saved_progress
4 75600
game_history WHERE time > 1651366800 AND day <> 1651276800
0 0 4 10800 0.0 0 0 0 0 ''
1 0 4 10800 61.0 500 2 0 0 ''
0 0 5 10801 0.0 0 0 0 0 ''
2 0 5 10801 0.0 0 0 0 0 ''
0 1 7 10802 0.0 0 0 0 5 '7'
1 1 7 10802 0.0 0 0 0 5 '7'
0 2 8 97200 0.0 0 0 1651449600 0 ''
0 0 9 97205 0.0 0 0 0 0 ''
level_totals
0 1 0 1 1 61.0 500 61.0
0 1 2 1 0 0.0 0 NULL
1 1 0 1 0 0.0 0 NULL
2 1 0 30 30 3000.0 300 100.0
cups
1648760400
season_medal
1640293200 5 'CHRISTMAS_2021_SILVER'
)");
}

// Whoever only knows the earlier edition feels at home.
TEST_F(ImportTest, ANewPlayerFindsAllThatHeHad) {
  SetGroups(R"("ab_onbrd_new":"ab_onbrd_new_on")");
  TestOldEdition old(DataFolder());
  old.Add(SomeGames());
  old.Run("INSERT INTO SeasonMedal VALUES ('24.12.2021', 1000000, 'GOLD')");
  old.Set(migration::PrefUtils::PreferencesFileName,
          R"(<boolean name="sound" value="false"/><boolean name="show_score" value="true"/>
             <boolean name="SHOW_POPUP_COMPLETE1000000" value="false"/>
             <int name="EVENT_STARTED" value="7"/><int name="CURRENT_LEVEL_7" value="12"/>
             <string name="MAP_LEVELS_7">[{&amp;quot;complexity&amp;quot;:&amp;quot;HARD&amp;quot;,
               &amp;quot;id&amp;quot;:10},{"complexity":"EASY","id":12}]</string>)");
  old.Set(migration::PrefUtils::PreferenceDataFileName,
          R"(<string name="color_theme">SEPIA</string>)");
  Begin();
  EXPECT_EQ(TopScreen(), "start") << "and not in an easy first level";
  EXPECT_EQ(Play("text _line"), "Your games from the earlier edition are here.");
  Do({"tap _line"});
  EXPECT_FALSE(IsSeen("_line"));
  EXPECT_FALSE(std::filesystem::exists(old.File));
  EXPECT_TRUE(std::filesystem::exists(DataFolder() / "sudoku_backup.db"));

  const auto& settings = Service<puzzle::GlobalSettings>();
  EXPECT_FALSE(settings.GetValue(SettingsItemType::Sound));
  EXPECT_TRUE(settings.GetValue(SettingsItemType::Score));
  EXPECT_EQ(Service<ui::IThemeManager>().CurrentTheme(), ui::ThemeState::Sepia);
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels, 32);
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedDcLevels, 30);
  EXPECT_EQ(Service<stats::StatsManager>().Data().DataCollapsed.GamesWon, 32);
  EXPECT_EQ(Service<stats::StatsManager>().Data().EarnedDcCups.size(), 1);

  auto& calendar = Service<daily_challenge::DailyChallengeDataController>();
  const auto april = calendar.GetProgressForMonth(DateTime::FromParts(2022, 4, 1));
  EXPECT_TRUE(april.IsCompletedMonth && april.IsAwardReceived);
  EXPECT_NEAR(calendar.GetProgressForDay(DateTime::FromParts(2022, 5, 2)), 40 / 81.0, 0.001);
  EXPECT_LE(calendar.FirstMonthData(), DateTime::FromParts(2022, 4, 1));
  const auto& awards = Service<awards::AwardsManager>();
  EXPECT_EQ(awards.GetTotalUnwatched(), 0) << "old ones are no news";
  ASSERT_EQ(awards.GetCollectedEventAwards().size(), 1u);
  EXPECT_EQ(awards.GetCollectedEventAwards()[0]->resource_id, "medals/valley_3");
  const auto events = Service<core::IDataProvider>().GetValue<liveops::LiveOpsCommonProgress>(
      liveops::LiveOpsCommonProgress::Key);
  EXPECT_TRUE(events.IsOldUser && events.IsEventFinished(1'000'000));
  EXPECT_EQ(events.StartEventState, liveops::LiveOpsEventState::Won);

  Do({"tap _continueButton", "until cell_0_0", "wait 2"});
  EXPECT_EQ(Model().Config().LevelId, 9);
  for (int cell = 78; cell < 81; ++cell)
    Do({"tap " + Cell(cell % 9, cell / 9), "key " + std::to_string(TestOldEdition::Answer(cell))});
  EXPECT_TRUE(Model().IsResolved());
}

// What he has here goes first, and nothing of it is touched.
TEST_F(ImportTest, WhoHasPlayedHereKeepsThatToo) {
  for (int level = 1; level <= 3; ++level) PlayLevel(level, 18);  // won
  PlayLevel(9, 4);                                                // and one goes on
  TestOldEdition old(DataFolder());
  auto games = SomeGames();
  games[4].complexity = "EASY";  // another level 9
  old.Add(games);
  old.Set(migration::PrefUtils::PreferencesFileName, R"(<boolean name="sound" value="false"/>)");

  Begin();
  const auto saved = [] {
    return Service<puzzle::ISaveManager>().LoadLevelProgress(GameMode::Killer);
  };
  EXPECT_TRUE(Service<puzzle::GlobalSettings>().GetValue(SettingsItemType::Sound));
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels, 3 + 32);
  const stats::StatsMemoryCollapsed& statistics =
      Service<stats::StatsManager>().Data().DataCollapsed;
  EXPECT_EQ(statistics.GamesWon, 3 + 32);
  EXPECT_EQ(statistics.CurrentWinStreak, 4) << "an event's level, and three here";
  EXPECT_EQ(statistics.BestWinStreak, 31) << "the days, and the level after them";
  EXPECT_EQ(Service<core::IDataProvider>().GetValue("trends_win_streak", 0), 3)
      << "which leave events out";

  ASSERT_TRUE(saved());
  EXPECT_EQ(saved()->Data->History.size(), 4u) << "with its way back";
  Play("until cell_0_0");
  Play("wait 1");
  Enter(4, 18);
  EXPECT_TRUE(Model().IsResolved());
  Play("wait 3");
  ASSERT_TRUE(saved()) << "now it is the turn of the earlier one";
  EXPECT_EQ(saved()->Data->Cells[77], TestOldEdition::Answer(77));
  EXPECT_EQ(saved()->Data->Cells[78], 0);
}

class KilledImportTest : public ImportTest {
 protected:
  KilledImportTest() {
    std::filesystem::copy(DataFolder(), own);
    for (int i = 0; i < 400; ++i)
      games.push_back({.id = 100 + i,
                       .levelId = i,
                       .complexity = i % 3 ? "EASY" : "HARD",
                       .state = i % 7 ? "COMPLETED" : "INTERRUPTED",
                       .time = 1000 * i,
                       .playedAt = May2022 + i * 7000,
                       .score = i});
  }

  // The files of the earlier edition lie beside what he has here, and nothing was imported yet.
  void PutOldFiles() const {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::copy(own, DataFolder(), std::filesystem::copy_options::recursive);
    TestOldEdition old(DataFolder());
    old.Add(games);
    old.Run("INSERT INTO SeasonMedal VALUES ('24.12.2021', 5, 'RIO_GOLD')");
    old.Set(migration::PrefUtils::PreferencesFileName, R"(<boolean name="sound" value="false"/>)");
  }
  void PlaySomeLevels() {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::rename(own, DataFolder());
    for (const int level : {1, 2}) PlayLevel(level, 18);
    Next([] { return std::string(); });  // which does not lead back into a level any more
    std::filesystem::rename(DataFolder(), own);
  }

  // The game starts, and is killed after so many microseconds, or when all is there; says how many.
  double StartAndKill(std::optional<double> after = {}) {
    const GameProcess game = InItsOwn([&](const auto& say) {
      say("1");
      Begin();
      say("2");
      while (true) Play("real 0.01");
    });
    EXPECT_EQ(game.Hear(), '1');
    const auto began = std::chrono::steady_clock::now();
    if (after)
      usleep(static_cast<unsigned>(*after));
    else
      game.Hear();
    const std::chrono::duration<double, std::micro> duration =
        std::chrono::steady_clock::now() - began;
    kill(game.Process, SIGKILL);
    game.HearAll();
    return duration.count();
  }

  const std::filesystem::path own = Folder() / "own";
  std::vector<SudokuGameDTO> games = SomeGames();
};

TEST_F(KilledImportTest, HoweverOftenItHappensEachGameComesOnce) {
  PutOldFiles();
  const double whole = StartAndKill();
  std::uniform_real_distribution moment(whole / 2, whole);  // the first half is that of every start
  std::mt19937 random(3 + testing::UnitTest::GetInstance()->random_seed());
  for (const bool hasPlayed : {false, true}) {
    if (hasPlayed) PlaySomeLevels();
    PutOldFiles();
    const std::string expected = Next(Everything);
    ASSERT_NE(expected.find("4161"), std::string::npos) << "the medal";
    for (int round = 0; round < 8; ++round) {
      PutOldFiles();
      for (int kills = 0; kills < 2; ++kills) StartAndKill(moment(random));
      ASSERT_EQ(Next(Everything), expected) << round;
    }
  }
}

TEST_F(ImportTest, AnotherCopyBringsOnlyWhatIsNew) {
  std::vector<SudokuGameDTO> games = SomeGames();
  TestOldEdition(DataFolder()).Add(games);
  const std::string expected = Next(Everything);
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next(Everything), expected);
  games.push_back({.id = 99, .levelId = 1, .playedAt = May2022 + 9 * Day});
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next([] { return Rows("game_history WHERE kind = 1", {"count(*)"}); }),
            "game_history WHERE kind = 1\n33\n");
}

// Nothing is lost of what can't be brought over now.
TEST_F(ImportTest, OnAFullDiskTheNextStartTriesAgain) {
  std::vector<SudokuGameDTO> games(3000);
  for (int i = 0; i < 3000; ++i) games[i] = {.id = i + 1, .levelId = i, .playedAt = May2022 + i};
  TestOldEdition(DataFolder()).Add(games);
  const auto outcome = [&] {
    const int won = Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels;
    return std::to_string(won) + ": " + Play("text _line");
  };
  const std::string said = InItsOwn([&](const auto& say) {
                             const engine::FullDisk disk(400'000);
                             Begin();
                             say(outcome() + " " + Rows("started_levels", {"count(*)"}));
                           }).HearAll();
  EXPECT_EQ(said,
            "0: Your earlier games could not be read. Their file is kept. started_levels\n0\n");
  EXPECT_EQ(Next(outcome), "3000: Your games from the earlier edition are here.");
  EXPECT_EQ(Next([&] { return std::to_string(IsSeen("_line")); }), "0");
}

// It is told of once, and stays.
TEST_F(ImportTest, AFileThatCantBeReadIsLeftAlone) {
  for (const char* content : {"no database", ""}) {
    engine::WriteWhole(DataFolder() / "sudoku.db", std::string(content));
    EXPECT_EQ(Next([&] { return Play("text _line"); }),
              "Your earlier games could not be read. Their file is kept.");
    EXPECT_EQ(Next([&] { return std::to_string(IsSeen("_line")); }), "0");
    EXPECT_EQ(engine::ReadText(DataFolder() / "sudoku.db"), content);
  }
}

TEST_F(ImportTest, WithoutFilesAStartEndsItAtOnce) {
  const auto states = [] {
    using namespace puzzle::PrefsConsts;
    std::string text;
    for (const char* key : {DailyChallengeMigrationState, LiveopsMigrationState,
                            AwardsMigrationState, AwardsChallengesMigrationState})
      text += std::to_string(Service<core::IDataProvider>().GetValue(key, -1));
    return text;
  };
  Start("phone");
  EXPECT_EQ(states(), "1111");
  bool isDone = false;
  Service<MigrationManager>().Migrate([&] { isDone = true; });
  EXPECT_TRUE(isDone);
  // An import has been here, and the game has ended before the awards were asked.
  Service<core::IDataProvider>().SetValue(puzzle::PrefsConsts::AwardsMigrationState, 0);
  Service<MigrationManager>().Migrate([] {});
  EXPECT_EQ(states(), "1101");
}

}  // namespace
}  // namespace app
