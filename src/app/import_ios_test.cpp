// Players of the earlier iOS edition find everything here.
#include <cstdlib>

#include "app/test_import.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "liveops/events/live_ops_common_progress.h"
#include "migration/android/test_old_edition.h"
#include "migration/ios/migration_manager_ios.h"
#include "migration/ios/test_old_ios_edition.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/session/test_levels.h"
#include "ui/themes/i_theme_manager.h"

namespace app {
namespace {

using core::Service;
using engine::DateTime;
using migration::CompletedGameDTO, migration::StartedGameDTO, migration::TestOldIosEdition;
using puzzle::GameMode, puzzle::LevelDifficulty, puzzle::SettingsItemType;

// Checks what the game makes of an earlier iOS edition's files: its games, open boards, days,
// awards and settings must be found again in the new tables and services. Leave writes one fixed
// set of old files; the tests add to it, start the game, and compare rows, services and the notice
// on the screen. The files have to lie there before that start, except where a test runs the
// import's steps by hand. A good import takes the old database away, so Leave is called again for
// the next one. Many expected numbers are counted from what Leave writes and change with it.
constexpr std::int64_t DayLength = 86'400, FirstOfMay = 1'651'363'200;  // in 2022
// These are the old file's numbers, not the game's. The expected rows show how they change:
// difficulty 20 becomes 0 and 40 becomes 2, while type 2 becomes game type 1.
constexpr int Killer = 1, EventType = 2, Easy = 20, Hard = 40;

// The time is in seconds from the first midnight of May, and is negative for April: day 1 gives (1
// - 31) * 86,400 + 3,600, one o'clock on the first of April. With the last two left out it is an
// ordinary killer game.
StartedGameDTO Game(int id, std::int64_t time, int difficulty, int level, int type = 0,
                    int mode = Killer) {
  return {.id = id,
          .tl = FirstOfMay + time,
          .difficulty = difficulty,
          .lid = level,
          .type = type,
          .mode = mode};
}

// Killer and classic games, an event's level, a full April, and a day of May that goes on, as does
// an ordinary level.
TestOldIosEdition Leave(const std::filesystem::path& folder) {
  TestOldIosEdition old(folder);
  std::vector<CompletedGameDTO> days;
  for (int day = 1; day <= 30; ++day) {
    // A day needs both a won game and a calendar row, and the two name the same level. With 100
    // seconds and 10 points each, the thirty make the 3000.0 and 300 in level_totals.
    days.push_back({Game(10 + day, (day - 31) * DayLength + 3600, Easy, day, 1), 100, 0, 10});
    old.AddDay({.date = DateTime::FromParts(2022, 4, day),
                .lid = day,
                .difficulty = Easy,
                .percentage = 100});
  }
  old.Win(days);
  // Each character is one day of the month. May has its only 1 in second place, so the calendar
  // must later show 1 for the second of May and 0 for the first.
  old.Run(
      "INSERT INTO dc_months VALUES('', 4, 2022, 30, '111111111111111111111111111111', 0),"
      " ('', 5, 2022, 31, '0100000000000000000000000000000', 0)");
  // Seconds, mistakes and score follow the game: 61, 2 and 500 come back in statistics as 61.0 500
  // 2. One game is classic and one an event's, because some counts leave these out.
  old.Win({{Game(1, 0, Easy, 4), 61, 2, 500},
           {Game(2, 10, Hard, 4, 0, 0), 90, 0, 700},
           {Game(3, 20, Easy, 9, EventType), 95, 0, 0}});
  // None of these was finished, and they end differently. The hard level 5 has no board and counts
  // as lost, the classic level 2 goes on from save_st, and level 77 leaves no row in the lists
  // compared below.
  old.Begin({Game(0, 30, Hard, 5), Game(0, 40, Easy, 2, 0, 0), Game(0, 50, Easy, 77, 1)});
  old.AddDay(
      {.date = DateTime::FromParts(2022, 5, 1), .lid = 77, .difficulty = Easy, .percentage = 40});
  // These settings tell whose board save_st is: level 2 at difficulty 20, the game begun at second
  // 40. They must agree with that game, or the board would have no owner.
  old.Set({{"playing_level", "2"}, {"difficulty", "20"}, {"score", "300"}, {"tips_counter", "3"}});
  engine::WriteWhole(folder / "save_st", TestOldIosEdition::Board(16));
  return old;
}

// Adds nothing to ImportTest, but gives the tests a suite name of their own: the other edition has
// tests with the same names.
class ImportIosTest : public ImportTest {};

TEST_F(ImportIosTest, EveryRowComesOver) {
  // Award 5 stands here twice and comes over once. Award 6 has no name and comes all the same:
  // name and number are joined, so 'rio' and 2 give 'rio_2', and no name gives '_1'.
  Leave(DataFolder())
      .Run(
          "INSERT INTO seasonal_awards VALUES(5, 'rio', 2, 1640293200),"
          " (5, 'rio', 2, 1640293200), (6, NULL, 1, 1640293200)");
  const auto said = InItsOwn([&](const auto& say) {
    // The zone belongs to the whole process and must be set before Begin, so that the import
    // already reckons with it. The sign in TZ is turned round: a minus means ahead.
    setenv("TZ", "UTC-3", 1);  // three hours ahead of Greenwich
    tzset();
    Begin();
    const std::string since = " - 1651363200";
    say(Rows("started_levels WHERE time_unix >= 1651363200",
             {"id", "level_id", "difficulty", "mode", "game_type", "time_unix" + since}) +
        Rows("completed_levels", {"id", "time_unix" + since}) + Rows("statistics") +
        Rows("dc_completed_levels WHERE time_unix < 1648861200",
             {"id", "time_unix - 1648774800", "date_unix - 1648760400"}) +
        Rows("dc_statistics WHERE id = 33", {"time_played", "score", "mistakes"}) +
        Rows("excluded_levels") +
        Rows("saved_progress", {"excluded_id", "time_unix" + since, "level"}) +
        Rows("game_history WHERE time >= 1651374000",
             {"kind", "game_type", "mode", "level_id", "time" + since, "time_played", "score",
              "all_mistakes", "day", "event_level"}) +
        Rows("level_totals") + Rows("cups") + Rows("season_medal"));
  });
  // Times come in two kinds. started_levels keeps the old seconds, but game_history has the local
  // clock, so second 10 stands there as 10 + 10,800 = 10810. Days and cups have local midnight:
  // 1648760400 is three hours before April begins at Greenwich. In game_history kind 0 is a
  // beginning, 1 a win and 2 a loss.
  EXPECT_EQ(said.HearAll(), R"(started_levels WHERE time_unix >= 1651363200
1 4 0 1 0 0
2 4 2 0 0 10
3 9 0 1 1 20
35 5 2 1 0 30
completed_levels
1 0
2 10
statistics
1 61.0 500 2
2 90.0 700 0
dc_completed_levels WHERE time_unix < 1648861200
33 0 0
dc_statistics WHERE id = 33
100.0 10 0
excluded_levels
34 4 0 0 2
36 2 0 0 0
saved_progress
36 100 X'4C4547414359'
game_history WHERE time >= 1651374000
0 0 1 4 10800 0.0 0 0 0 ''
1 0 1 4 10800 61.0 500 2 0 ''
0 0 0 4 10810 0.0 0 0 0 ''
1 0 0 4 10810 90.0 700 0 0 ''
0 1 1 9 10820 0.0 0 0 0 '9'
1 1 1 9 10820 95.0 0 0 0 '9'
0 0 1 5 10830 0.0 0 0 0 ''
2 0 1 5 10830 0.0 0 0 0 ''
0 0 0 2 10840 0.0 0 0 0 ''
level_totals
0 0 2 1 1 90.0 700 90.0
0 1 0 1 1 61.0 500 61.0
0 1 2 1 0 0.0 0 NULL
1 1 0 1 0 0.0 0 NULL
2 1 0 30 30 3000.0 300 100.0
cups
1648760400
season_medal
1640293200 5 'rio_2'
1640293200 6 '_1'
)");
}

// Whoever only knows the earlier edition feels at home. His open board is a classic one.
TEST_F(ImportIosTest, ANewPlayerFindsAllThatHeHad) {
  WriteClassic("easy", 3, 3);
  SetGroups(R"("ab_onbrd_new":"ab_onbrd_new_on")", R"("game_mode":"Classic")");
  const TestOldIosEdition old = Leave(DataFolder());
  // The earlier session, 1609459200, is the first midnight of 2021 and must become the install
  // date.
  old.Run(
      "INSERT INTO seasonal_awards VALUES(1, 'mapuniversstart', 1, 1640293200);"
      "INSERT INTO sessions VALUES(7, 1609459200), (8, 1640293200);"
      "INSERT INTO seasonal_settings VALUES('season_id', '6')");
  // Not every value comes over as it stands: allowIdleTimerDisabled is turned round, so its 1
  // makes ScreenAutoLock false, and theme 1 is found again as Sepia.
  old.Set({{"simple_levels_wins_easy", "40"},
           {"simple_levels_wins_medium", "3"},
           {"active_color_theme", "1"},
           {"bSounds", "0"},
           {"bScore", "1"},
           {"allowIdleTimerDisabled", "1"},
           {"dc_tutorial_calendar", "1"},
           {"help_at_start_2", "1"},
           {"trends_game_score_record_Classic_Hard", "900"},
           {"trends_game_time_record", "85.5"}});
  Begin();
  EXPECT_EQ(TopScreen(), "start") << "and not in an easy first level";
  EXPECT_EQ(Play("text _line"), "Your games from the earlier edition are here.");
  // The database leaves its old name and a backup appears, but save_st stays. A board file that
  // still lies there is no sign of a failed import.
  EXPECT_FALSE(std::filesystem::exists(old.File));
  EXPECT_TRUE(std::filesystem::exists(DataFolder() / "sudoku_backup.db"));
  EXPECT_TRUE(std::filesystem::exists(DataFolder() / "save_st"));

  auto& data = Service<core::IDataProvider>();
  const auto& settings = Service<puzzle::GlobalSettings>();
  EXPECT_FALSE(settings.GetValue(SettingsItemType::Sound));
  EXPECT_TRUE(settings.GetValue(SettingsItemType::Score));
  EXPECT_FALSE(settings.GetValue(SettingsItemType::ScreenAutoLock));
  EXPECT_EQ(Service<ui::IThemeManager>().CurrentTheme(), ui::ThemeState::Sepia);
  EXPECT_EQ(data.GetValue<DateTime>("install_date"), DateTime::FromParts(2021, 1, 1));
  // Thirty days, a killer, a classic and an event's game make 33.
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels, 33);
  const stats::StatsData& statistics = Service<stats::StatsManager>().Data();
  EXPECT_EQ(statistics.DataCollapsed.GamesWon, 32) << "but the classic one";
  EXPECT_EQ(statistics.EarnedDcCups.size(), 1);
  const auto& difficulties = Service<puzzle::UnlockDifficultyController>();
  // The old counter decides here, not the rows: Leave has a single ordinary easy killer win, yet
  // 40 is expected.
  EXPECT_EQ(difficulties.GetSolvedCont(LevelDifficulty::Easy), 40);
  EXPECT_TRUE(difficulties.IsDifficultyUnlocked(LevelDifficulty::Medium));
  EXPECT_EQ(data.GetValue("trends_game_score_record_Classic_Hard", 0), 900);
  EXPECT_EQ(data.GetValue("trends_game_time_record", 0.0f), 85.5f);
  EXPECT_EQ(data.GetValue("trends_mistakeless_games", 0), 31);

  auto& calendar = Service<daily_challenge::DailyChallengeDataController>();
  const auto april = calendar.GetProgressForMonth(DateTime::FromParts(2022, 4, 1));
  EXPECT_TRUE(april.IsCompletedMonth && april.IsAwardReceived);
  EXPECT_EQ(calendar.GetProgressForDay(DateTime::FromParts(2022, 5, 1)), 0);
  EXPECT_EQ(calendar.GetProgressForDay(DateTime::FromParts(2022, 5, 2)), 1);
  EXPECT_TRUE(calendar.IsTutorialShown());
  EXPECT_LE(calendar.FirstMonthData(), DateTime::FromParts(2021, 1, 1));
  const auto& awards = Service<awards::AwardsManager>();
  ASSERT_EQ(awards.GetCollectedEventAwards().size(), 1u);
  EXPECT_EQ(awards.GetCollectedEventAwards()[0]->id, "4910");
  const auto events = data.GetValue<liveops::LiveOpsCommonProgress>("LiveOps.CommonProgress");
  EXPECT_EQ(events.StartEventState, liveops::LiveOpsEventState::Won);

  // Board(16) leaves cells 16 and 17 open, so Enter(16, 18) is enough to solve it.
  Do({"tap _continueButton", "until cell_0_0", "wait 2"});
  EXPECT_EQ(Model().Config().Mode, GameMode::Classic);
  EXPECT_EQ(Model().Config().LevelId, 2);
  EXPECT_EQ(Model().Data().Statistics.Score, 300);
  Enter(16, 18);
  EXPECT_TRUE(Model().IsResolved());
}

// What he has here goes first, and nothing of it is touched.
TEST_F(ImportIosTest, WhoHasPlayedHereKeepsThatToo) {
  for (int level = 1; level <= 3; ++level) PlayLevel(level, 18);  // won
  PlayLevel(9, 4);                                                // and one goes on
  Leave(DataFolder())
      .Set({{"bSounds", "0"},
            {"active_color_theme", "2"},
            {"trends_game_time_record", "5"},
            {"simple_levels_wins_easy", "2"}});
  Begin();
  EXPECT_TRUE(Service<puzzle::GlobalSettings>().GetValue(SettingsItemType::Sound));
  EXPECT_EQ(Service<ui::IThemeManager>().CurrentTheme(), ui::ThemeState::White);
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels, 3 + 33);
  // Three wins here and the one ordinary easy killer win of the old file make 4. Adding the old
  // counter of 2 instead would give 5.
  EXPECT_EQ(Service<puzzle::UnlockDifficultyController>().GetSolvedCont(LevelDifficulty::Easy), 4);
  const auto& statistics = Service<stats::StatsManager>().Data().DataCollapsed;
  EXPECT_EQ(statistics.GamesWon, 3 + 32);
  // Games count in the order of their times. Thirty days, the killer and the event's game are 32
  // wins in a row; then the hard level 5 is lost at second 30, and the three won here begin a new
  // row.
  EXPECT_EQ(statistics.BestWinStreak, 32);
  EXPECT_EQ(statistics.CurrentWinStreak, 3);
  const auto saved = Service<puzzle::ISaveManager>().LoadLevelProgress(GameMode::Killer);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Level->LevelId, 9);
  EXPECT_EQ(saved->Data->History.size(), 4u) << "with its way back";
}

// A later copy may have more of them, also a win of a level that was lost before.
TEST_F(ImportIosTest, AnotherCopyBringsOnlyWhatIsNew) {
  const auto leave = [&] {
    const TestOldIosEdition old = Leave(DataFolder());
    // This day can't go on: the game has no such level.
    old.AddDay({.date = DateTime::FromParts(2022, 5, 9), .lid = 5, .difficulty = Easy});
    engine::WriteWhole(DataFolder() / "save_dc_2022_5_9", TestOldIosEdition::Board(7));
    return old;
  };
  leave();
  const std::string expected = Next(Everything);
  leave();
  // The same rows once more must change nothing, and the 0 at the end says that the notice isn't
  // shown again.
  EXPECT_EQ(Next([&] { return Everything() + std::to_string(IsSeen("_line")); }), expected + "0");
  // Level 5 was lost at second 30 and is won a day later. The win is added, 33 + 1 = 34, and the
  // loss stays in the history.
  leave().Win({{Game(99, DayLength, Hard, 5), 100}});
  const auto games = [] {
    return Rows("game_history WHERE kind BETWEEN 1 AND 2 GROUP BY kind", {"kind", "count(*)"});
  };
  EXPECT_EQ(Next(games), "game_history WHERE kind BETWEEN 1 AND 2 GROUP BY kind\n1 34\n2 1\n");
}

// It has begun once, and waits here as it was left there last.
TEST_F(ImportIosTest, ABoardFollowsItsGame) {
  const auto game = [] {
    return Rows("saved_progress", {"time_unix - 1651363200"}) +
           Rows("game_history WHERE mode = 0 AND level_id = 2", {"kind"});
  };
  const std::string history = "game_history WHERE mode = 0 AND level_id = 2\n";
  Leave(DataFolder());
  EXPECT_EQ(Next(game), "saved_progress\n100\n" + history + "0\n");
  Leave(DataFolder());
  // The board's time is the game's beginning and the time played, 40 + 120 = 160. That is later
  // than the 100 saved before, so this board takes the other's place.
  engine::WriteWhole(DataFolder() / "save_st", TestOldIosEdition::Board(17, 120));
  EXPECT_EQ(Next(game), "saved_progress\n160\n" + history + "0\n");
  // Now the game is won 700 seconds into May, and no setting points to a board any more. The saved
  // board must go, and the win joins the one beginning.
  Leave(DataFolder())
      .Run(
          "DELETE FROM settings;"
          "INSERT INTO completed VALUES(98, 1651363900, 20, 2, 130, 0, 0, 1, 0, 0, 9, 0)");
  EXPECT_EQ(Next(game), "saved_progress\n" + history + "0\n1\n");
}

// Their levels have the same numbers.
TEST_F(ImportIosTest, ABoardOfTheOtherEditionStays) {
  // Both files have a hard level 5, and in the iOS one it counts as lost. That loss must not clear
  // away the board saved here at time 0.
  migration::TestOldEdition(DataFolder())
      .Add({{.id = 1,
             .levelId = 5,
             .complexity = "HARD",
             .state = "PAUSED",
             .playedAt = FirstOfMay,
             .cells = migration::TestOldEdition::Board(40)}});
  const auto boards = [] { return Rows("saved_progress", {"time_unix - 1651363200"}); };
  EXPECT_EQ(Next(boards), "saved_progress\n0\n");
  Leave(DataFolder());
  EXPECT_EQ(Next(boards), "saved_progress\n0\n100\n");
}

// Without its wins each game would be a lost one.
TEST_F(ImportIosTest, WhatCantBeReadIsLeftAlone) {
  const TestOldIosEdition old = Leave(DataFolder());
  old.Set({{"bSounds", "0"}});
  // The won games can't be read without this column. Then nothing at all may come over, not even
  // the settings: the table stays empty, and the last 1 says that sound is still on.
  old.Run("ALTER TABLE completed DROP COLUMN score");
  const auto outcome = [&] {
    const bool hasSound = Service<puzzle::GlobalSettings>().GetValue(SettingsItemType::Sound);
    return Play("text _line") + Rows("started_levels") + std::to_string(hasSound);
  };
  EXPECT_EQ(Next(outcome),
            "Your earlier games could not be read. Their file is kept.started_levels\n1");
  EXPECT_TRUE(std::filesystem::exists(old.File));
}

// The classic levels of the days, if the game had them.
struct DailyLevels : puzzle::NineLevels {
  // Number and difficulty must both be set by the caller. Numbers above 9 have no level, which
  // gives the test a day that can't go on.
  std::unique_ptr<puzzle::LevelConfig> TryGetLevelData(
      GameMode mode, const puzzle::LevelProperties& properties) override {
    if (*properties.Id > 9) return nullptr;
    auto level = std::make_unique<puzzle::ClassicLevelConfig>();
    level->Mode = mode;
    level->Difficulty = *properties.Difficulty;
    level->LevelId = *properties.Id;
    level->Width = level->Height = level->MaxNumber = 9;
    level->NonetWidth = level->NonetHeight = level->MaxMistakesCount = 3;
    for (int cell = 0; cell < 81; ++cell) {
      level->CellsData.push_back(TestOldIosEdition::Answer(cell));
      level->CellsVisibilityData.push_back(cell >= 18);
    }
    return level;
  }
};

TEST_F(ImportIosTest, ADayGoesOnWhereTheGameHasItsLevel) {
  // This start comes before the old files and finds none. The steps are run by hand later, with
  // DailyLevels in place of the game's own levels.
  Start("phone");
  TestOldIosEdition old(Folder() / "phone");
  const auto leave = [&](int day, int level, const engine::Bytes& board, int mistakes = 0) {
    old.Begin({Game(0, (day - 1) * DayLength, Easy, level, 1, 0)});
    old.AddDay({.date = DateTime::FromParts(2022, 5, day),
                .lid = level,
                .difficulty = Easy,
                .percentage = 40,
                .mistakes = mistakes,
                .tips_counter = 2,
                .wait_restart = 1});
    engine::WriteWhole(old.Folder / ("save_dc_2022_5_" + std::to_string(day)), board);
  };
  // Each day has another outcome: the second goes on, the third has used up its three mistakes,
  // the fourth has a board that doesn't fit, and the fifth asks for a level that DailyLevels
  // hasn't got.
  leave(2, 5, TestOldIosEdition::Board(7, 61));
  leave(3, 6, TestOldIosEdition::Board(9), 3);
  leave(4, 7, engine::Bytes(915));
  leave(5, 10, TestOldIosEdition::Board(9));

  migration::Import import;
  import.OldFile = old.File;
  import.SaveFile = Service<puzzle::DbProvider>().FilePath();
  import.Old = std::make_unique<puzzle::DbConnection>(old.File);
  DailyLevels levels;
  migration::MigrationManagerIos edition(
      import, old.Folder,
      {Service<core::IDataProvider>(), Service<puzzle::GlobalSettings>(),
       Service<ui::IThemeManager>()},
      levels);
  std::string problems;
  // The try stands inside the loop, so the steps after a failed one still run, and problems
  // gathers what each of them said.
  for (const migration::MigrationStep& step : edition.Steps()) try {
      step.Do();
    } catch (const migration::MigrationException& problem) {
      problems += problem.what();
    }
  EXPECT_EQ(problems, "Can't find config for DC level: 10");

  const auto load = [](int day) {
    return Service<puzzle::ISaveManager>().LoadDcLevelProgress(DateTime::FromParts(2022, 5, day));
  };
  const auto saved = load(2);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Level->LevelId, 5);
  EXPECT_EQ(saved->Data->Cells[6], TestOldIosEdition::Answer(6));
  EXPECT_EQ(saved->Data->Cells[7], 0);
  EXPECT_EQ(saved->Data->Cells[80], TestOldIosEdition::Answer(80)) << "it is given";
  EXPECT_EQ(saved->Data->HintsCount(), 2);
  EXPECT_FALSE(saved->Data->LocalSettings->GetValue(SettingsItemType::MistakesLimit));
  EXPECT_FALSE(load(3)) << "it was lost";
  EXPECT_FALSE(load(4)) << "the board is another one";
  EXPECT_EQ(Rows("game_history WHERE kind = 2", {"level_id"}), "game_history WHERE kind = 2\n6\n");

  // With this state back at 0 the next start works out the day again: 63 given cells and 7 filled
  // ones are 70 of 81, whatever the 40 percent in the old row say.
  Service<core::IDataProvider>().SetValue("DailyChallenge_MigrationState", 0);
  App().End();
  Start("phone");
  EXPECT_NEAR(Service<daily_challenge::DailyChallengeDataController>().GetProgressForDay(
                  DateTime::FromParts(2022, 5, 2)),
              70 / 81.0, 0.001);
}

class KilledIosImportTest : public KilledImportTest {
 protected:
  // Adds 400 games to those of Leave. Each seventh, from 0 on, was only begun: 58 of them, against
  // 342 won. The numbers are fixed, so another call leaves the same games.
  void LeaveOldFiles() const override {
    TestOldIosEdition old = Leave(DataFolder());
    std::vector<CompletedGameDTO> won;
    std::vector<StartedGameDTO> lost;
    for (int i = 0; i < 400; ++i)
      if (i % 7)
        won.push_back({Game(100 + i, i * 7000, i % 3 ? Easy : Hard, i), i, 0, i});
      else
        lost.push_back(Game(0, i * 7000, Easy, i));
    old.Win(won);
    old.Begin(lost);
    old.Run("INSERT INTO seasonal_awards VALUES(5, 'rio', 1, 1640293200)");
    old.Set({{"bSounds", "0"}, {"simple_levels_wins_easy", "300"}});
  }
};
TEST_F(KilledIosImportTest, HoweverOftenItHappensEachGameComesOnce) { KillAndCompare("4961"); }

}  // namespace
}  // namespace app
