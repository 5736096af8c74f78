/*
 * Drives DbProvider over real SQLite files on disk. A test lays out the file, and sometimes files
 * beside it, in some state, opens a provider on it, and looks at what can be read, which trouble
 * is reported and how many files were set aside. A provider holds the file open until it dies, so
 * inner blocks, loop bodies and temporaries decide when the bytes may be read, replaced or
 * renamed. Some tests work below the provider, on a bare DbConnection or on the migration tool
 * alone.
 */
#include "puzzle/save/db_provider.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/log.h"
#include "puzzle/save/save_fixture.h"
#include "services/bridge/recorded_plugin.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;

class DbProviderTest : public SaveFixture {
 protected:
  // Goes past the provider, so nothing is examined, repaired or added. SQLite makes a file but not
  // its folder, hence the first line. The connection is a temporary, closed before this returns.
  static void Write(const char* script, const fs::path& file = File()) {
    fs::create_directories(file.parent_path());
    DbConnection(file).RunScript(script);
  }
  // Looks for the mark anywhere in the name, so changes set aside together with their database
  // count as a second file.
  static int CountAside() {
    int count = 0;
    for (const auto& entry : fs::directory_iterator(File().parent_path()))
      count += entry.path().filename().string().find(".damaged") != std::string::npos;
    return count;
  }
  // count(*) yields a row even when nothing matches, so a missing table gives 0 and not an empty
  // optional.
  static bool HasTable(DbProvider& provider, const char* table) {
    return provider.DoCommand([&](DbConnection& db) {
      return db.Number("SELECT count(*) FROM sqlite_master WHERE name = ?", std::string(table));
    }) == 1;
  }
};

TEST_F(DbProviderTest, WhateverLiesThereAWholeDatabaseIsOpened) {
  // Doesn't begin as a database does, so Examine calls it damaged without opening it, and there
  // are no rows to rescue.
  const std::string garbage(5000, 'x');
  const struct {
    const char* Story;
    std::function<void()> Prepare;
    int Aside;
  } cases[] = {
      {"the first start", [] {}, 0},
      {"a file that was never filled", [] { engine::WriteWhole(File(), ""); }, 0},
      {"no database", [&] { engine::WriteWhole(File(), garbage); }, 1},
      {"no database, with changes beside it",
       [&] {
         engine::WriteWhole(File(), garbage);
         engine::WriteWhole(File().string() + "-wal", garbage);
       },
       2},
      {"changes of a database that is gone",
       [&] { engine::WriteWhole(File().string() + "-wal", garbage); }, 1},
      {"a half-made new one", [&] { engine::WriteWhole(File().string() + ".new", garbage); }, 0},
      {"an inner page is damaged",
       [&] {
         // With pages of 4096 bytes the garbage starts at byte 12288, covers the fourth page and
         // the first 904 bytes of the fifth. The beginning of the file stays intact, so it takes
         // quick_check to find the damage.
         Write(
             "CREATE TABLE cups(receipt_time_unix INTEGER); PRAGMA user_version=6;"
             "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i+1 FROM n WHERE i<9999)"
             "INSERT INTO cups SELECT i FROM n");
         std::string bytes = *engine::ReadText(File());
         bytes.replace(3 * 4096, garbage.size(), garbage);
         engine::WriteWhole(File(), bytes);
       },
       1},
      {"what was read out of a damaged one, when the game ended just then",
       [&] {
         // The provider is a temporary, so the good file is closed before it is renamed. At the
         // next start TakeRescued finds it first, sets the garbage and its changes aside, which
         // makes 2, and puts it in their place.
         OpenDb();
         fs::rename(File(), File().string() + ".rescued");
         engine::WriteWhole(File(), garbage);
         engine::WriteWhole(File().string() + "-wal", garbage);
       },
       2},
      {"an earlier version without some tables",
       [] { Write("CREATE TABLE cups(receipt_time_unix INTEGER); PRAGMA user_version=5"); }, 0},
  };
  for (const auto& [story, prepare, aside] : cases) {
    // Empties the folder so that CountAside starts from 0. The provider of the story before is
    // gone by now, as it lives only as long as one round.
    fs::remove_all(File().parent_path());
    prepare();
    DbProvider provider = OpenDb();
    ASSERT_TRUE(provider.Initialized()) << story;
    // The small databases written above have only the table cups, so this one shows that the rest
    // was added. For version 5 the patch comes first, then AddTables, because imported_games is
    // missing.
    EXPECT_TRUE(HasTable(provider, "season_medal")) << story;
    EXPECT_EQ(CountAside(), aside) << story;
    EXPECT_EQ(provider.DoCommand(SqliteMigrationTool::GetDbVersion), 6) << story;
  }
}

TEST_F(DbProviderTest, ADamagedPageCostsNoMoreThanItsRows) {
  {
    // The provider works in WAL mode, where new rows may lie beside the file until it is closed.
    // The block ends before the file is read as bytes.
    DbProvider provider = OpenDb();
    provider.DoTransactionCommand([](DbConnection& db) {
      db.RunScript(
          "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i+1 FROM n WHERE i<10000)"
          "INSERT INTO started_levels(level_id, difficulty, mode) SELECT i, i % 5, 1 FROM n;"
          "INSERT INTO completed_levels(id) SELECT id FROM started_levels;"
          "INSERT INTO statistics SELECT id, 200.5, id, 0 FROM started_levels;"
          "DELETE FROM started_levels WHERE id > 9990");
    });
  }
  const std::string whole = *engine::ReadText(File());
  const std::string garbage(512, '\x5a');
  int damagedFiles = 0;
  // Part 0 is left out: it would overwrite the beginning of the file, and without that the rescue
  // copies no rows.
  for (int part = 1; part < 8; ++part) {
    // Starts from the undamaged bytes in each round, so neither damage nor the row inserted below
    // adds up.
    std::string damaged = whole;
    damaged.replace(whole.size() / 8 * part, garbage.size(), garbage);
    engine::WriteWhole(File(), damaged);
    DbProvider provider = OpenDb();
    ASSERT_TRUE(provider.Initialized()) << part;
    // Garbage may also hit a place where quick_check notices nothing; then the file is opened as
    // it is and not counted.
    damagedFiles += provider.IsRescued();
    const auto count = [&](const char* table) {
      // If the question fails, Ask gives 0, and the comparison below fails too.
      return provider.Ask([&](DbConnection& db) {
        return *db.Number((std::string("SELECT count(*) FROM ") + table).c_str());
      });
    };
    // At most 9990 ids can be in all three tables, as the last ten were deleted from one. More
    // than 9500 means that fewer than 490 are lost, wherever the garbage fell.
    EXPECT_GT(count("started_levels JOIN completed_levels USING(id) JOIN statistics USING(id)"),
              9500)
        << part;
    provider.DoTransactionCommand([](DbConnection& db) {
      db.RunScript("INSERT INTO started_levels(level_id) VALUES(1)");
      // The highest id left in started_levels is 9990, so counting on from there would give out
      // 9991 a second time. The new id has to lie beyond the deleted ones, even after a rescue.
      EXPECT_GT(db.LastInsertedId(), 10000) << "no id comes twice";
    });
  }
  // Without this the test would also pass if no garbage were ever noticed.
  EXPECT_GT(damagedFiles, 2);
  EXPECT_EQ(CountAside(), damagedFiles);
  EXPECT_FALSE(OpenDb().IsRescued());
}

// A save may come from a stranger.
TEST_F(DbProviderTest, WhatRunsByItselfIsDamage) {
  // The recursion has no WHERE to end it, so reading such a view as a table would hang.
  const std::string endless =
      " AS WITH RECURSIVE n(receipt_time_unix) AS"
      " (SELECT 1 UNION ALL SELECT receipt_time_unix + 1 FROM n) SELECT receipt_time_unix FROM n";
  // For each row this makes a text of more than 60 million characters, two for each byte.
  const std::string slow = "(length(hex(zeroblob(30000000 + receipt_time_unix))))";
  int aside = 0;
  // Each part puts something into the schema that SQLite computes or runs by itself. The changed
  // saved_progress_gone shows that a familiar name is not enough: the body counts too.
  for (const std::string& part :
       {"DROP TABLE cups; CREATE VIEW cups" + endless, "CREATE VIEW other" + endless,
        std::string("DROP TABLE cups; CREATE VIRTUAL TABLE cups USING fts4(receipt_time_unix)"),
        std::string(
            "CREATE TRIGGER other AFTER INSERT ON cups BEGIN DELETE FROM season_medal; END"),
        std::string("DROP TRIGGER saved_progress_gone; CREATE TRIGGER saved_progress_gone"
                    " AFTER DELETE ON saved_progress BEGIN DELETE FROM season_medal; END"),
        std::string("PRAGMA ignore_check_constraints=ON; DROP TABLE cups;"
                    "CREATE TABLE cups(receipt_time_unix, CHECK(hex(zeroblob(50000000)) <> ''));"
                    "INSERT INTO cups VALUES(1)"),
        "ALTER TABLE cups ADD COLUMN slow AS " + slow, "CREATE INDEX slow ON cups" + slow,
        std::string("CREATE TABLE slow(a DEFAULT (hex(zeroblob(9))))")}) {
    // Removes only the database. What earlier rounds set aside stays in the folder, which is why
    // the expected number grows by one each time.
    fs::remove(File());
    // The medal goes in before the part does, so there is exactly one row to be found after the
    // rescue.
    OpenDb().DoCommand([&](DbConnection& db) {
      db.RunScript("INSERT INTO season_medal(medal) VALUES('gold');" + part);
    });
    DbProvider provider = OpenDb();
    EXPECT_TRUE(provider.IsRescued()) << part;
    EXPECT_EQ(CountAside(), ++aside) << part;
    provider.DoCommand([&](DbConnection& db) {
      EXPECT_EQ(db.Number("SELECT count(*) FROM season_medal"), 1) << part;
      // A view would refuse this, so cups has to be a plain table again.
      EXPECT_EQ(db.Execute("INSERT INTO cups VALUES(2)"), 1) << part;
    });
    EXPECT_FALSE(OpenDb().IsRescued()) << part;
  }
}

TEST_F(DbProviderTest, ViewsAreNotReadEvenWhereNothingCanBeWritten) {
  // The view is harmless and has the column asked for, so only its being a view can make the
  // question fail. The connection has to refuse it by itself; no provider is involved here.
  Write("CREATE VIEW cups AS SELECT 1 AS receipt_time_unix");
  DbConnection connection(File(), DbConnection::Access::ReadOnly);
  EXPECT_THROW(connection.Number("SELECT receipt_time_unix FROM cups"), DbError);
}

TEST_F(DbProviderTest, ALinkToTheFileStays) {
  // Lies outside the save folder, so it shows which of the two places new and damaged files go to.
  const fs::path real = File().parent_path().parent_path() / "elsewhere.sqlite";
  fs::create_directories(File().parent_path());
  fs::create_symlink(real, File());
  const std::string garbage(5000, 'x');
  // In the first round the link points to nothing, which counts as a missing file; in the second
  // it points to garbage.
  for (const bool isDamaged : {false, true}) {
    if (isDamaged) engine::WriteWhole(real, garbage);
    DbProvider provider = OpenDb();
    EXPECT_TRUE(HasTable(provider, "cups"));
    EXPECT_TRUE(fs::is_symlink(File()));
  }
  // The damaged file is set aside beside the real one, not beside the link, where CountAside would
  // look.
  EXPECT_EQ(engine::ReadText(real.string() + ".damaged"), garbage);
}

TEST_F(DbProviderTest, WhatIsInUseElsewhereIsLeftAlone) {
  Write("CREATE TABLE cups(receipt_time_unix INTEGER); PRAGMA user_version=6");
  DbConnection other(File());
  // This file isn't in WAL mode yet, so an exclusive transaction keeps readers out as well.
  // Examine passes the error on instead of calling the file damaged, and Open doesn't try to read
  // what is in use.
  other.RunScript("BEGIN EXCLUSIVE");
  DbProvider provider = OpenDb();
  EXPECT_FALSE(provider.Initialized());
  EXPECT_EQ(provider.Trouble(), DbTrouble::InUse);
  // The other program's transaction must have survived the attempt to open.
  other.RunScript("INSERT INTO cups VALUES(1); COMMIT");
  EXPECT_EQ(other.Number("SELECT count(*) FROM cups"), 1);
  EXPECT_EQ(CountAside(), 0);

  provider.TryAgain();
  EXPECT_FALSE(provider.Initialized()) << "not at once";
  // TryAgain compares with >=, so exactly ten seconds of play time are enough.
  engine::Clock::Get().Advance(10);
  provider.TryAgain();
  EXPECT_TRUE(provider.Initialized());
  EXPECT_EQ(provider.Trouble(), DbTrouble::None);
}

TEST_F(DbProviderTest, QuestionsAreAnsweredWhileAnotherProgramWrites) {
  {
    // Leaves a finished database in WAL mode, where a writer doesn't keep readers out. The second
    // provider finds version and tables in place and can open while the other one holds the write
    // lock.
    DbProvider provider = OpenDb();
    SaveManager(provider).SaveLevelProgress(NewLevel(4).Model);
  }
  DbConnection other(File());
  other.RunScript("BEGIN IMMEDIATE");
  DbProvider provider = OpenDb();
  SaveManager saves(provider);
  const auto saved = saves.LoadLevelProgress(GameMode::Killer);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Id, 4);
  // BEGIN IMMEDIATE waits in vain for the write lock. From then on Patience is 50 instead of 1000
  // milliseconds.
  EXPECT_THROW(saves.AddStartedLevel(*saved->Level, GameType::Default), DbError);
  EXPECT_EQ(provider.Trouble(), DbTrouble::InUse);
  other.RunScript("COMMIT");
  // The provider was open all the time, so no TryAgain is needed: the first successful commit
  // clears the trouble.
  saves.AddStartedLevel(*saved->Level, GameType::Default);
  EXPECT_EQ(provider.Trouble(), DbTrouble::None);
  EXPECT_EQ(provider.Ask([](DbConnection& db) { return db.Number("SELECT 1 FROM nowhere"); }),
            std::nullopt)
      << "what fails is empty";
}

// Nobody may write what belongs to the administrator, who may write everything himself.
class Stranger {
 public:
  // Only the effective user changes. The real one stays, so the destructor can go back to it.
  // Declare it before the provider, so that closing the file still happens as the stranger.
  Stranger() {
    if (geteuid() == 0) {
      EXPECT_EQ(seteuid(65534), 0);
    }
  }
  ~Stranger() { EXPECT_EQ(seteuid(getuid()), 0); }
};

TEST_F(DbProviderTest, AFolderThatCantBeWrittenIsRead) {
  {
    // Closed before the permissions change: a read-only connection may miss changes that still lie
    // beside the file.
    DbProvider provider = OpenDb();
    SaveManager(provider).SaveLevelProgress(NewLevel(4).Model);
  }
  const auto allow = [](fs::perms perms) {
    const fs::path save = File().parent_path(), data = save.parent_path();
    // The folders above are included because 0555 also lets a stranger enter them, which he must
    // to reach the file.
    for (const fs::path& path : {File(), save, data, data.parent_path()})
      fs::permissions(path, perms);
  };
  // Read before: a stranger may not enter the folder where the game's own files lie.
  const SqliteMigrationTool tool(SqliteMigrationToolSettings::Load());
  allow(fs::perms(0555));
  {
    const Stranger stranger;
    DbProvider provider(tool);
    EXPECT_EQ(provider.Trouble(), DbTrouble::NotWritable);
    SaveManager saves(provider);
    const auto saved = saves.LoadLevelProgress(GameMode::Killer);
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->Id, 4);
    EXPECT_THROW(saves.AddStartedLevel(*saved->Level, GameType::Default), DbError);
    // A transaction without changes can succeed even here. Transact sees that there is no
    // checkpointer and leaves the trouble as it is.
    saves.AsOne([] {});
    EXPECT_EQ(provider.Trouble(), DbTrouble::NotWritable) << "nothing was written";
  }
  allow(fs::perms::owner_all);
  Write("CREATE VIEW other AS SELECT 1");
  allow(fs::perms(0555));
  {
    const Stranger stranger;
    // Opening to write fails, and the attempt to only read asks HasStrangeParts again before it
    // keeps the connection.
    EXPECT_FALSE(DbProvider(tool).Initialized()) << "what runs by itself is not read here either";
  }
  // Otherwise the folder could be neither written nor removed afterwards.
  allow(fs::perms::owner_all);
}

TEST_F(DbProviderTest, AnotherConnectionWorksBesideIt) {
  DbProvider provider = OpenDb();
  DbConnection other(File());
  other.RunScript("INSERT INTO cups VALUES(1)");
  provider.DoTransactionCommand([](DbConnection& db) { db.Execute("INSERT INTO cups VALUES(2)"); });
  // 1 from the other connection and 2 from the provider: neither blocks the other between
  // commands, and both rows are seen.
  EXPECT_EQ(other.Number("SELECT sum(receipt_time_unix) FROM cups"), 3);
}

TEST_F(DbProviderTest, PatchesRunInOrderAndAMissingOneIsSkipped) {
  // Each patch leaves its own number in cups, so the joined numbers tell which ones ran and in
  // what order.
  const auto patch = [](int version) {
    return "INSERT INTO cups VALUES(" + std::to_string(version) +
           "); PRAGMA user_version=" + std::to_string(version);
  };
  // From version 4 on, 5 and 6 are due. A gap at 5 is logged and 6 still runs. A file at version
  // 6, or at 7, which is newer than the patches, stays untouched.
  const struct {
    int Version;
    std::map<std::int64_t, std::string> Patches;
    std::string Applied, Missing;
  } cases[] = {
      {4, {{5, patch(5)}, {6, patch(6)}}, "56", ""},
      {4, {{6, patch(6)}}, "6", "Patch for db version 5 not exists! Maybe its forgotten?"},
      {6, {{6, patch(6)}}, "", ""},
      {7, {{6, patch(6)}}, "", ""},
  };
  int number = 0;
  for (const auto& [version, patches, applied, missing] : cases) {
    const fs::path file = File().parent_path() / std::to_string(++number);
    Write("CREATE TABLE cups(receipt_time_unix INTEGER)", file);
    DbConnection connection(file);
    connection.RunScript("PRAGMA user_version=" + std::to_string(version));
    std::string warnings;
    const int listener =
        engine::AddLogListener([&](engine::LogLevel, std::string_view line) { warnings += line; });
    SqliteMigrationTool({"", patches}).UpdateIfNeed(connection);
    // The listener refers to a variable of this round, so it must go before the round ends.
    engine::RemoveLogListener(listener);
    // Without rows group_concat is null, which Text reads as empty; that fits the cases where no
    // patch runs.
    DbRows rows = connection.Select("SELECT group_concat(receipt_time_unix, '') FROM cups");
    rows.Next();
    EXPECT_EQ(rows.Text(0), applied) << version;
    EXPECT_EQ(warnings, missing) << version;
  }
}

TEST_F(DbProviderTest, RoomIsGivenBack) {
  DbProvider provider = OpenDb();
  const auto pages = [&] {
    return provider.DoCommand([](DbConnection& db) { return *db.Number("PRAGMA page_count"); });
  };
  const auto before = pages();
  provider.DoTransactionCommand(
      [](DbConnection& db) { db.Execute("INSERT INTO cups VALUES(zeroblob(1000000))"); });
  provider.DoTransactionCommand([](DbConnection& db) { db.Execute("DELETE FROM cups"); });
  // Deleting only puts the pages on the free list; the file keeps its length.
  EXPECT_GT(pages(), before);
  // A million bytes take about 245 pages, far more than the tenth of the file at which Vacuum
  // starts to work.
  provider.Vacuum();
  EXPECT_EQ(pages(), before);
}

TEST_F(DbProviderTest, WithoutADatabaseTheGameRunsAndSavesNothing) {
  // Has to exist before the provider, which sends the event from its constructor.
  services::RecordedPlugins plugins;
  // The first statement is right and the second is not, so creation fails halfway, and no
  // half-made file may remain.
  DbProvider provider(SqliteMigrationTool({"CREATE TABLE cups(a); CREATE TABEL", {}}));
  const auto& events = plugins[services::AndroidModule::Analytics].Calls;
  ASSERT_EQ(events.size(), 1u);
  EXPECT_TRUE(events[0].starts_with("AnalyticsSendEvent db_create_fail {\"device_model\":"));
  EXPECT_FALSE(provider.Initialized());
  EXPECT_TRUE(fs::is_empty(File().parent_path())) << "so the next start tries again";
  provider.Vacuum();

  // The provider's commands use the connection without asking whether there is one, so SaveManager
  // has to hold back by itself.
  SaveManager saves(provider);
  const KillerLevelConfig config = Killer();
  saves.AddStartedLevel(config, GameType::Default);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer));
  EXPECT_FALSE(saves.ClearLiveOpsProgress(1));
  EXPECT_TRUE(
      saves.GetExcludedLevels(GameMode::Killer, config.Difficulty, GameType::Default).empty());
}

TEST_F(DbProviderTest, AFailedTransactionLeavesNothingAndTellsWhatFailed) {
  DbProvider provider = OpenDb();
  const auto insert = [](DbConnection& db) { db.Execute("INSERT INTO cups VALUES(1)"); };
  const auto fail = [&](DbConnection& db) {
    insert(db);
    db.Execute("INSERT INTO nowhere VALUES(1)");
  };
  // Gives the text of what was thrown, or an empty one when nothing was.
  const auto message = [](auto action) -> std::string {
    try {
      action();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  };
  const auto failOtherwise = [&](DbConnection& db) {
    insert(db);
    throw std::runtime_error("otherwise");
  };
  // Returning a value is what makes the provider expect an answer. The action is captured as a
  // copy, because the new one outlives this call.
  const auto withAnswer = [](auto action) {
    return [action](DbConnection& db) {
      action(db);
      return 1;
    };
  };
  // The reason appears twice, as what() already contains it and the bare message follows after the
  // plus.
  EXPECT_EQ(message([&] { provider.DoTransactionCommand(fail); }),
            "Failed to execute db command: SQLite error 1: no such table: nowhere"
            "+no such table: nowhere");
  EXPECT_EQ(message([&] { provider.DoTransactionCommand(withAnswer(fail)); }),
            "Failed to execute db command: Disk is full; SQLite error 1: no such table: nowhere"
            "+no such table: nowhere");
  EXPECT_EQ(message([&] { provider.DoTransactionCommand(failOtherwise); }), "") << "only logged";
  // Passed on unchanged: without a result there is nothing that could be returned.
  EXPECT_EQ(message([&] { provider.DoTransactionCommand(withAnswer(failOtherwise)); }),
            "otherwise");
  // In each of the four calls above the first insert succeeded, and each was rolled back.
  EXPECT_EQ(
      provider.DoCommand([](DbConnection& db) { return db.Number("SELECT count(*) FROM cups"); }),
      0);
}

}  // namespace
}  // namespace puzzle
