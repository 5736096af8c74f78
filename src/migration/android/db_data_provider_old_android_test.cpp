/*
 * Checks what is read from the earlier Android edition's database and settings. Each test starts
 * from a TestOldEdition in the fixture's folder, some spoil it with a script or raw bytes, and
 * then DbDataProviderOldAndroid, OldFiles or PrefUtils has to cope. ReadGames must run before
 * games are chosen, since the choices pick from what it has kept. Games are named by their ids, so
 * many expectations are plain strings of ids.
 */
#include "migration/android/db_data_provider_old_android.h"

#include "migration/android/test_old_edition.h"
#include "migration/old_files_fixture.h"

namespace migration {
namespace {

namespace fs = std::filesystem;
using engine::DateTime;

class OldAndroidTest : public OldFilesFixture {
 protected:
  // The numbers of the games that can be read, and what could not be.
  std::string Read() {
    if (!DbDataProviderOldAndroid::IsIn(*Files().OpenDatabase())) return "none";
    const auto db = Open(DbDataProviderOldAndroid::Tables);
    DbDataProviderOldAndroid reader(*db);
    // ReadGames weighs times against this day, so a fixed one keeps the outcome the same whatever
    // the machine's clock shows.
    reader.ReadGames(DateTime::FromParts(2026, 1, 1));
    std::string text;
    for (const SudokuGameDTO& game : reader.Games()) text += std::to_string(game.id) + " ";
    text += "medals " + std::to_string(reader.GetAchievements().size());
    // Asked last, so that a failed question about games and one about medals both end in the word
    // "problem".
    return text + (reader.TakeProblem().empty() ? "" : " problem");
  }
};

TEST_F(OldAndroidTest, EachStageHasItsGames) {
  TestOldEdition old(Folder());
  // A game given no state comes out as completed, so 1, 4 and 7 make the count of 3. The case of a
  // state matters, so 3 is in no list. An empty dcDate still makes 7 a day's level and keeps it
  // out of GetCompletedLevels.
  old.Add({{.id = 1, .playedAt = 1'600'000'000},
           {.id = 2, .state = "INTERRUPTED"},
           {.id = 3, .state = "Completed"},
           {.id = 4, .dcDate = "03-05-2022"},
           {.id = 5, .state = "PLAYING", .dcDate = "04-05-2022"},
           {.type = "classic", .id = 6, .state = "CREATED"},
           {.id = 7, .dcDate = ""}});
  const auto db = Files().OpenDatabase();
  DbDataProviderOldAndroid reader(*db);
  reader.ReadGames(DateTime::FromParts(2026, 1, 1));
  const auto ids = [](const DbDataProviderOldAndroid::Choice& games) {
    std::string text;
    for (const SudokuGameDTO& game : games) text += std::to_string(game.id);
    return text;
  };
  EXPECT_EQ(reader.GetCompletedLevelsCount(), 3);
  EXPECT_EQ(ids(reader.GetStartedLevels()), "1247");
  EXPECT_EQ(ids(reader.GetCompletedLevels()), "1");
  EXPECT_EQ(ids(reader.GetDCLevels()), "457");
  EXPECT_EQ(ids(reader.GetLevelsInProgress()), "56");
  EXPECT_TRUE(reader.ClassicTutorialShown());
  EXPECT_EQ(reader.Games()[1].playedAt, 1'600'000'000) << "in place of 1970";
}

TEST_F(OldAndroidTest, AWrongClockIsFoundOut) {
  TestOldEdition old(Folder());
  // The 5 has no game before it and takes the time after it, 1'600'000'000. Seen from 2026,
  // 1'900'000'000 lies ahead (it is in 2030), so game 4 falls back on game 3's time. Seen from
  // 2001 all but the first lie ahead, which speaks against the clock, and they stay.
  old.Add({{.id = 1, .playedAt = 5},
           {.id = 2, .playedAt = 1'600'000'000},
           {.id = 3, .playedAt = 1'610'000'000},
           {.id = 4, .playedAt = 1'900'000'000},
           {.id = 5, .playedAt = 1'900'000'001}});
  const auto db = Files().OpenDatabase();
  const auto lastTime = [&](int year) {
    DbDataProviderOldAndroid reader(*db);
    reader.ReadGames(DateTime::FromParts(year, 1, 1));
    EXPECT_EQ(reader.Games()[0].playedAt, 1'600'000'000) << "and not today, in " << year;
    EXPECT_EQ(reader.Games()[2].playedAt, 1'610'000'000) << year;
    return reader.Games()[3].playedAt;
  };
  EXPECT_EQ(lastTime(2026), 1'610'000'000) << "the phone's was ahead for some games";
  EXPECT_EQ(lastTime(2001), 1'900'000'000) << "this one is behind";
}

// A stranger's file is only read: nothing in it runs, and what makes no sense is left out.
TEST_F(OldAndroidTest, WhateverItIsItDoesNoHarm) {
  // An Expected of "none" means that IsIn turned the tables down before any game was read. A
  // missing column fails the whole question about games, while the medals are still asked for.
  // Among the numbers, ids -1, -2 and 0 are left out and 9000000000000000000 is cut to the
  // greatest int, 2147483647. The endless words have 18 million characters each, yet their game
  // keeps its place.
  const struct {
    const char* Story;
    const char* Script;
    const char* Expected;
  } cases[] = {
      {"a good one", "INSERT INTO SeasonMedal VALUES ('01.02.2022', 5, 'GOLD')", "1 2 medals 1"},
      {"no medals", "DROP TABLE SeasonMedal", "1 2 medals 0 problem"},
      {"no games", "DROP TABLE SudokuGame", "none"},
      {"a view in the place of games",
       "ALTER TABLE SudokuGame RENAME TO Games; CREATE VIEW SudokuGame AS SELECT * FROM Games",
       "none"},
      {"a computed column",
       "ALTER TABLE SudokuGame ADD COLUMN more TEXT AS (hex(zeroblob(1000000)))", "none"},
      {"a search index in the place of games",
       "DROP TABLE SudokuGame; CREATE VIRTUAL TABLE SudokuGame USING fts5(id)", "none"},
      {"a missing column", "ALTER TABLE SudokuGame DROP COLUMN scoreTime", "medals 0 problem"},
      {"words in the place of numbers",
       "UPDATE SudokuGame SET time = 'x', lastPlayed = 'y', levelId = x'00ff', score = 1e300",
       "1 2 medals 0"},
      {"numbers below 0 and above all",
       "UPDATE SudokuGame SET id = -id; INSERT INTO SudokuGame(id, time, lastPlayed) VALUES"
       " (0, -5, -5), (9000000000000000000, 9000000000000000000, 9000000000000000000)",
       "2147483647 medals 0"},
      {"endless words",
       "UPDATE SudokuGame SET type = hex(zeroblob(9000000)), state = 'PLAYING',"
       " cells = hex(zeroblob(9000000)), dcDate = hex(zeroblob(9000000)) WHERE id = 1",
       "1 2 medals 0"},
  };
  for (const auto& [story, script, expected] : cases) {
    // A script changes the tables for good, so the next case needs a new file.
    fs::remove_all(Folder());
    TestOldEdition old(Folder());
    old.Add({{.id = 1}, {.id = 2}});
    old.Run(script);
    // Taken after the script has run, so a difference below could come from the reading alone.
    const auto before = engine::ReadBytes(old.File);
    EXPECT_EQ(Read(), expected) << story;
    EXPECT_EQ(engine::ReadBytes(old.File), before) << story;
  }
}

TEST_F(OldAndroidTest, ADamagedFileGivesWhatItCan) {
  constexpr int All = 200;
  std::vector<SudokuGameDTO> games(All);
  // Ids begin at 1, because a game numbered 0 is left out.
  for (int i = 0; i < All; ++i) games[i].id = i + 1;
  TestOldEdition old(Folder());
  old.Add(games);
  const engine::Bytes whole = *engine::ReadBytes(old.File);
  // Not where it says which tables there are.
  for (std::size_t from = whole.size() / 8; from < whole.size(); from += whole.size() / 23) {
    engine::Bytes bytes = whole;
    for (std::size_t i = from; i < std::min(from + 9000, bytes.size()); ++i) bytes[i] = 0x5A;
    engine::WriteWhole(old.File, bytes);
    const std::string read = Read();
    // Each id is followed by one blank and the words after them add one or two, so about 180 of
    // the 200 games must outlast a hole of up to 9000 bytes.
    EXPECT_GT(std::ranges::count(read, ' '), All * 9 / 10) << from << ": " << read;
  }
  engine::WriteWhole(old.File, "no database");
  EXPECT_THROW(Files().OpenDatabase(), puzzle::DbError);
}

// A phone's program keeps its latest changes beside the file, and may have been killed.
TEST_F(OldAndroidTest, TheLatestChangesAreReadAndKept) {
  TestOldEdition old(Folder(), "phone.db");
  // This connection has to stay open while the files are copied: closing the last one makes SQLite
  // move the changes into the main file and delete the -wal, and game 17 would no longer depend on
  // it.
  puzzle::DbConnection phone(old.File);
  phone.RunScript("PRAGMA journal_mode=WAL; INSERT INTO SudokuGame(id) VALUES(17)");
  for (const char* ending : {"", "-wal"})
    fs::copy(Folder() / ("phone.db" + std::string(ending)),
             Folder() / ("sudoku.db" + std::string(ending)));
  const auto readOnly = puzzle::DbConnection::Access::ReadOnly;
  EXPECT_EQ(
      puzzle::DbConnection(Folder() / "sudoku.db", readOnly).Number("SELECT id FROM SudokuGame"),
      17)
      << "also where nothing can be written";
  EXPECT_EQ(Read(), "17 medals 0");
  engine::WriteWhole(Folder() / "sudoku_backup.db", "of an earlier import");
  engine::WriteWhole(Folder() / "sudoku_backup.db-journal", "of an earlier import");
  EXPECT_TRUE(Files().BackupDb());
  EXPECT_FALSE(Files().HasDatabase());
  EXPECT_FALSE(fs::exists(Folder() / "sudoku.db-wal"));
  // SQLite finds a journal by the database's name, so a leftover one could be played into the new
  // backup.
  EXPECT_FALSE(fs::exists(Folder() / "sudoku_backup.db-journal"));
  EXPECT_EQ(puzzle::DbConnection(Folder() / "sudoku_backup.db").Number("SELECT id FROM SudokuGame"),
            17);
}

TEST_F(OldAndroidTest, AFileIsDealtWithOnce) {
  TestOldEdition old(Folder() / "phone", "games.db");
  fs::create_symlink(old.File, Folder() / "sudoku.db");
  OldFiles files = Files();
  EXPECT_TRUE(files.HasDatabase());
  files.SetDone();
  EXPECT_FALSE(files.HasDatabase());
  old.Add({{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}});
  EXPECT_TRUE(files.HasDatabase()) << "it is another one";
  EXPECT_TRUE(files.BackupDb());
  EXPECT_TRUE(fs::exists(old.File)) << "only the link has moved";

  fs::create_directory(Folder() / "sudoku.db");
  EXPECT_FALSE(files.HasDatabase());
  EXPECT_TRUE(OldFiles("phone/../phone", data).Folder().is_absolute());
}

TEST_F(OldAndroidTest, SettingsAreFoundByTheirKinds) {
  const TestOldEdition old(Folder());
  // The name "number" stands here twice, as int -7 and as string 8: the kind asked for decides. A
  // wrong kind, such as a long asked for as an int, gives the caller's default. Escapes are undone
  // once, so a mark that was escaped twice is still escaped afterwards.
  old.Set("some", R"(<boolean name="sound" value="false"/><int name="number" value="-7"/>
    <long name="time" value="1650000000000"/><string name="text">a &amp;quot; b</string>
    <string name="number">8</string><int name="words" value="x"/>)");
  const PrefUtils some(Folder(), "some");
  EXPECT_TRUE(some.PrefsFileExists());
  EXPECT_FALSE(some.GetBoolean("sound", true));
  EXPECT_TRUE(some.GetBoolean("number", true));
  EXPECT_EQ(some.GetInt("number", 0), -7);
  EXPECT_EQ(some.GetInt("time", 5), 5);
  EXPECT_EQ(some.GetInt("words", 5), 5);
  EXPECT_EQ(some.GetLong("time", 0), 1'650'000'000'000);
  EXPECT_EQ(some.GetString("text"), "a &quot; b");
  EXPECT_FALSE(some.GetString("none"));
  EXPECT_FALSE(PrefUtils(Folder(), "none").PrefsFileExists());

  // The entity b would pull in another file twice, and the text breaks off within a tag. A missing
  // text and a literal &b; both pass; the contents of some.xml would not.
  engine::WriteWhole(Folder() / "strange.xml",
                     R"(<!DOCTYPE map [<!ENTITY a SYSTEM "some.xml"><!ENTITY b "&a;&a;">]>)"
                     R"(<map><string name="text">&b;</string><boolean name="sound" value="true")");
  const PrefUtils strange(Folder(), "strange");
  EXPECT_EQ(strange.GetString("text").value_or("&b;"), "&b;") << "nothing is put in its place";
  EXPECT_EQ(strange.GetInt("number", 0), 0);
}

}  // namespace
}  // namespace migration
