// Players of an earlier edition find everything here.
#include <cstdlib>

#include "app/player_data.h"
#include "app/test_import.h"
#include "core/util/text_format.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "engine/device/test_full_disk.h"
#include "liveops/events/live_ops_common_progress.h"
#include "migration/android/test_old_edition.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/session/start_level_controller.h"
#include "ui/themes/i_theme_manager.h"

namespace app {
namespace {

using core::Service;
using engine::DateTime;
using migration::MigrationManager, migration::SudokuGameDTO, migration::TestOldEdition;
using puzzle::GameMode, puzzle::LevelDifficulty, puzzle::SettingsItemType;

// Checks what the game makes of an earlier Android edition's database and preferences. Most tests
// take the list from SomeGames, change it, write it with TestOldEdition, start the game, and
// compare rows, services and the notice on the screen. The files must be written before the start,
// and once more for another import, since a good one takes the database away. Other tests put
// something in the way: a full disk, a folder that can't be written, a locked file or one that is
// no database. The games must then still be there for a later start, and none may come twice.
constexpr std::int64_t Day = 86'400, May2022 = 1'651'363'200;  // its first midnight

// A full April, a day of May that was begun, an event's level, and some ordinary games.
std::vector<SudokuGameDTO> SomeGames() {
  // Tests reach into this list by place: games[3] is the begun day of May and games[4] the level
  // 9, so these two must keep their places. A game that names neither state nor complexity comes
  // out as an easy win. Times are in thousandths of a second, and 61,900 becomes 61.0: the rest is
  // cut off, not rounded.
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
  // Each day is played at one in the morning, Greenwich time; day 2 lies (2 - 31) * 86,400 + 3,600
  // seconds from the first of May. The ids run from 11 to 40 and stay clear of those above and of
  // the ones that tests add.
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
  // Only one of the four medals comes over: the repeated one counts once, and a date such as
  // 'soon' can't be read.
  old.Run(
      "INSERT INTO SeasonMedal VALUES ('24.12.2021', 5, 'CHRISTMAS_2021_SILVER'),"
      " ('24.12.2021', 5, 'CHRISTMAS_2021_SILVER'), ('', 6, 'RIO_GOLD'), ('soon', 7, 'RIO_GOLD')");
  const auto said = InItsOwn([&](const auto& say) {
    // Must come before Begin, as the days, cups and medals below are expected at the midnight of
    // this zone.
    setenv("TZ", "UTC-3", 1);  // three hours ahead of Greenwich
    tzset();
    Begin();
    const std::string since = " - 1651363200";
    // The old ids are kept, so ids below 10 leave April out. Games 4 and 5 are missing here
    // because they are paused: they stand in excluded_levels, and their boards are saved.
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
  // The day of game 4 is written in two ways. dc_saved_progress has local midnight, 86,400 -
  // 10,800 = 75600, while game_history has 1651449600, which is midnight at Greenwich. A medal's
  // 24.12.2021 becomes local midnight too, 1640293200.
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
  // This loss lies nine seconds before game 4, which has the same level and day. It must not take
  // that game's board away, so the calendar still shows a begun day below.
  old.Add({{.id = 6,  // lost, and then begun once more
            .levelId = 8,
            .state = "INTERRUPTED",
            .playedAt = May2022 + Day - 9,
            .dcDate = "02-05-2022"}});
  old.Run("INSERT INTO SeasonMedal VALUES ('24.12.2021', 1000000, 'GOLD')");
  // The level list holds both ways of writing quotes. In the first entry they are escaped twice,
  // so they are still escaped once the XML has been read; in the second they are plain.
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
  // Thirty days, game 1 and the event's game 3 are the 32 wins; game 2 was lost, and games 4 and 5
  // are still open.
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels, 32);
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedDcLevels, 30);
  EXPECT_EQ(Service<stats::StatsManager>().Data().DataCollapsed.GamesWon, 32);
  EXPECT_EQ(Service<stats::StatsManager>().Data().EarnedDcCups.size(), 1);

  auto& calendar = Service<daily_challenge::DailyChallengeDataController>();
  const auto april = calendar.GetProgressForMonth(DateTime::FromParts(2022, 4, 1));
  EXPECT_TRUE(april.IsCompletedMonth && april.IsAwardReceived);
  // Board(40) has 40 of the 81 cells filled, and the day shows that share, about 0.494.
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
  // Board(78) leaves the last three cells open. Cell 78 is column 78 % 9 = 6 in row 78 / 9 = 8,
  // both counted from 0.
  for (int cell = 78; cell < 81; ++cell)
    Do({"tap " + Cell(cell % 9, cell / 9), "key " + std::to_string(TestOldEdition::Answer(cell))});
  EXPECT_TRUE(Model().IsResolved());
}

// What he has here goes first, and nothing of it is touched.
TEST_F(ImportTest, WhoHasPlayedHereKeepsThatToo) {
  for (int level = 1; level <= 3; ++level) PlayLevel(level, 18);  // won
  PlayLevel(9, 4);                                                // and one goes on
  constexpr const char* nextOfDays = puzzle::PrefsConsts::DcLevelUsedKey;
  const std::string next = R"({"Killer":{"Easy":17}})";
  // Written in a start of its own, before the old files are there, so the import finds the value
  // already in place.
  Next([&] {
    engine::Preferences::Get().SetText(nextOfDays, next);
    return next;
  });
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
  // Game 2 is lost after the thirty days and game 1, which ends a row of 31. Game 3 begins the
  // next one, and the three wins here bring it to 4.
  EXPECT_EQ(statistics.CurrentWinStreak, 4) << "an event's level, and three here";
  EXPECT_EQ(statistics.BestWinStreak, 31) << "the days, and the level after them";
  EXPECT_EQ(Service<core::IDataProvider>().GetValue("trends_win_streak", 0), 3)
      << "which leave events out";
  EXPECT_EQ(engine::Preferences::Get().GetText(nextOfDays), next)
      << "or some levels would come again";

  ASSERT_TRUE(saved());
  EXPECT_EQ(saved()->Data->History.size(), 4u) << "with its way back";
  Play("until cell_0_0");
  Play("wait 1");
  // PlayLevel has filled cells 0 to 3, so the entries go on at 4.
  Enter(4, 18);
  EXPECT_TRUE(Model().IsResolved());
  Play("wait 3");
  ASSERT_TRUE(saved()) << "now it is the turn of the earlier one";
  // Board(78) is filled up to cell 77, so a filled 77 and an empty 78 show that this is the old
  // board and not the one just solved.
  EXPECT_EQ(saved()->Data->Cells[77], TestOldEdition::Answer(77));
  EXPECT_EQ(saved()->Data->Cells[78], 0);
  Do({"tap _nextButton", "wait 1", "tap _easyRow", "wait 3"});
  EXPECT_EQ(Rows("saved_progress", {"count(*)"}), "saved_progress\n2\n") << "it still waits";
  EXPECT_EQ(Service<core::IDataProvider>().GetValue("trends_win_streak", 0), 4);
}

class KilledAndroidImportTest : public KilledImportTest {
 protected:
  // The list already holds the 35 games of SomeGames when this body runs, since members are set up
  // first. The 400 more begin at id 100 so that no id comes twice. Each seventh, from i = 0 on, is
  // a lost one, and the time of 1000 * i is i seconds.
  KilledAndroidImportTest() {
    for (int i = 0; i < 400; ++i)
      _games.push_back({.id = 100 + i,
                        .levelId = i,
                        .complexity = i % 3 ? "EASY" : "HARD",
                        .state = i % 7 ? "COMPLETED" : "INTERRUPTED",
                        .time = 1000 * i,
                        .playedAt = May2022 + i * 7000,
                        .score = i});
  }
  // Writes the same list at each call and changes nothing in it, so the files can be laid anew as
  // often as needed.
  void LeaveOldFiles() const override {
    TestOldEdition old(DataFolder());
    old.Add(_games);
    old.Run("INSERT INTO SeasonMedal VALUES ('24.12.2021', 5, 'RIO_GOLD')");
    old.Set(migration::PrefUtils::PreferencesFileName, R"(<boolean name="sound" value="false"/>)");
  }

 private:
  std::vector<SudokuGameDTO> _games = SomeGames();
};
TEST_F(KilledAndroidImportTest, HoweverOftenItHappensEachGameComesOnce) { KillAndCompare("4161"); }

TEST_F(ImportTest, AnotherCopyBringsOnlyWhatIsNew) {
  std::vector<SudokuGameDTO> games = SomeGames();
  TestOldEdition(DataFolder()).Add(games);
  // What one import leaves is the measure here. The same games once more must give the very same
  // text.
  const std::string expected = Next(Everything);
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next(Everything), expected);
  // Only this game is new, so the 32 wins become 33, though the other 35 games lie in the file
  // again.
  games.push_back({.id = 99, .levelId = 1, .playedAt = May2022 + 9 * Day});
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next([] { return Rows("game_history WHERE kind = 1", {"count(*)"}); }),
            "game_history WHERE kind = 1\n33\n");

  // He has gone on with a board there, and then solved it.
  const auto boards = [] { return Rows("saved_progress", {"time_unix - 1651363200"}); };
  // The board's time moves on by a day, 86,405 + 86,400 = 172805, and there must still be one
  // board and not two.
  games[4].playedAt += Day;
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next(boards), "saved_progress\n172805\n");
  games[4].playedAt += Day;
  // Once the game is won there, its board here has nothing left to wait for and must go.
  games[4].state = "COMPLETED";
  TestOldEdition(DataFolder()).Add(games);
  EXPECT_EQ(Next(boards), "saved_progress\n");
}

// It has begun once, and waits here as it was left there last.
TEST_F(ImportTest, ADayFollowsItsGame) {
  std::vector<SudokuGameDTO> games = SomeGames();
  const auto next = [&] {
    // The whole list is written each time, with games[3] changed in between. Its id stays the
    // same, and so does its day, whatever its time.
    TestOldEdition(DataFolder()).Add(games);
    return Next([] {
      return Rows("dc_saved_progress", {"time_unix - 1651363200"}) +
             Rows("game_history WHERE day = 1651449600", {"kind"}) +
             core::Format("{0:0.0}", Service<daily_challenge::DailyChallengeDataController>()
                                         .GetProgressForDay(DateTime::FromParts(2022, 5, 2)));
    });
  };
  const std::string history = "game_history WHERE day = 1651449600\n";
  // 40 of 81 cells are 0.49, shown as 0.5. The 0 before it is the only row of the day's history,
  // its beginning.
  EXPECT_EQ(next(), "dc_saved_progress\n86400\n" + history + "0\n0.5");
  games[3].playedAt += Day;
  EXPECT_EQ(next(), "dc_saved_progress\n172800\n" + history + "0\n0.5");
  // The win removes the saved board, adds a 1 to the history and fills the day to 1.0.
  games[3].playedAt += Day;
  games[3].state = "COMPLETED";
  EXPECT_EQ(next(), "dc_saved_progress\n" + history + "0\n1\n1.0");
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
                             // The disk is full only as long as this object lives, so it must be
                             // there before Begin, and the next start can write again.
                             const engine::FullDisk disk(400'000);
                             Begin();
                             say(outcome() + " " + Rows("started_levels", {"count(*)"}));
                           }).HearAll();
  // Nothing may come over by halves: with 3000 games in the file, both the count of won levels and
  // started_levels must be 0.
  EXPECT_EQ(said,
            "0: Your earlier games could not be read. Their file is kept. started_levels\n0\n");
  // The old file was kept, so all 3000 come now. The start after this one has nothing more to
  // tell.
  EXPECT_EQ(Next(outcome), "3000: Your games from the earlier edition are here.");
  EXPECT_EQ(Next([&] { return std::to_string(IsSeen("_line")); }), "0");
}

TEST_F(ImportTest, WhereNothingCanBeSavedTheyComeLater) {
  TestOldEdition(DataFolder()).Add(SomeGames());
  const std::filesystem::path saves = DataFolder() / "save";
  // The link points to itself, so following it never ends at a folder, and no file can be made
  // below it.
  std::filesystem::create_symlink(saves, saves);  // which nobody can enter
  const auto notice = [&] { return Play("text Notice"); };
  EXPECT_EQ(Next(notice), "Your game is not being saved: its folder can’t be written.");
  // Takes away the link itself and doesn't follow it, so the next start can make the folder.
  std::filesystem::remove(saves);
  EXPECT_EQ(Next(notice), "Your games from the earlier edition are here.");
}

TEST_F(ImportTest, WhatAnotherProgramWritesComesLater) {
  TestOldEdition old(DataFolder());
  old.Add(SomeGames());
  const auto count = [] { return Rows("imported_games", {"count(*)"}); };
  {
    // The lock lasts as long as this connection, so it has to be gone before the second start. The
    // block sees to that. While it is held the import brings nothing, and the file must stay for
    // later.
    puzzle::DbConnection other(old.File);
    other.RunScript("BEGIN EXCLUSIVE");
    EXPECT_EQ(Next(count), "imported_games\n0\n");
  }
  EXPECT_EQ(Next(count), "imported_games\n35\n");
}

// Even where the file lies elsewhere, and could not be moved.
TEST_F(ImportTest, WhatThePlayerDeletesDoesNotComeBack) {
  TestOldEdition old(Folder() / "old");
  old.Add(SomeGames());
  // A folder with something in it stands where the backup should go, so the file can't be renamed
  // to that name. It stays at its old place and can be found again at each start, which is what
  // the test needs.
  std::filesystem::create_directories(old.Folder / "sudoku_backup.db/in the way");
  SetOnline(R"("addresses":{"earlier_edition":")" + old.Folder.string() + R"("})");
  const auto left = {"live_ops_segment_settings.xml", "sudoku.db", "sudoku.db-wal"};
  const auto count = [] { return Rows("imported_games", {"count(*)"}); };
  EXPECT_EQ(Next(count), "imported_games\n35\n");
  // These are laid in the game's own folder, where deleting must clear them away. The old database
  // lies elsewhere and must outlast it.
  for (const char* name : left) engine::WriteWhole(DataFolder() / name, std::string_view("<map/>"));
  Next([] { return std::to_string(DeletePlayerData()); });
  for (const char* name : left) EXPECT_FALSE(std::filesystem::exists(DataFolder() / name)) << name;
  // The old file is still there with its 35 games, so a count of 0 means that the game remembers
  // the deletion.
  EXPECT_EQ(Next(count), "imported_games\n0\n");
  EXPECT_TRUE(std::filesystem::exists(old.File));
}

// It is told of once, and stays.
TEST_F(ImportTest, AFileThatCantBeReadIsLeftAlone) {
  for (const char* content : {"no database", ""}) {
    engine::WriteWhole(DataFolder() / "sudoku.db", std::string(content));
    // The second content is told of again, though the first has been already: having told it once
    // holds for the file as it was, not for good.
    EXPECT_EQ(Next([&] { return Play("text _line"); }),
              "Your earlier games could not be read. Their file is kept.");
    EXPECT_EQ(Next([&] { return std::to_string(IsSeen("_line")); }), "0");
    // The file must be the same to the last character, since it may be all that the player has
    // left.
    EXPECT_EQ(engine::ReadText(DataFolder() / "sudoku.db"), content);
  }
}

TEST_F(ImportTest, WithoutFilesAStartEndsItAtOnce) {
  // Joins the four states in the order of the keys. A state that was never set would show as -1.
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
  // Set to true by the callback and asked for right after the call, so Migrate has to finish
  // before it returns when there is nothing to import.
  bool isDone = false;
  Service<MigrationManager>().Migrate([&] { isDone = true; });
  EXPECT_TRUE(isDone);
  // An import has been here, and the game has ended before the awards were asked.
  Service<core::IDataProvider>().SetValue(puzzle::PrefsConsts::AwardsMigrationState, 0);
  // The third digit is the state just set to 0. It must still be 0 afterwards: Migrate may not
  // mark the awards as done while they are waiting to be asked for.
  Service<MigrationManager>().Migrate([] {});
  EXPECT_EQ(states(), "1101");
}

}  // namespace
}  // namespace app
