/*
 * Tests the reader of the earlier iOS edition's database on files that a test edition writes into
 * the fixture's folder. Leave() lays down one small known database, a test may then alter it with
 * SQL, and the reader is opened on the result. Read() boils everything down to a line of counts,
 * so a table that can't be read shows as a zero and a word at the end. The last test needs no file
 * and checks how texts of settings become numbers.
 */
#include "migration/ios/db_data_provider_old_ios.h"

#include "migration/ios/test_old_ios_edition.h"
#include "migration/old_files_fixture.h"

namespace migration {
namespace {

using engine::DateTime;

class OldIosTest : public OldFilesFixture {
 protected:
  // How much can be read of each table, and whether something could not be.
  std::string Read() {
    // Asked before the fixture opens anything. A file without the table of wins already ends here.
    if (!DbDataProviderOldIos::IsIn(*Files().OpenDatabase())) return "none";
    const auto db = Open(DbDataProviderOldIos::Tables);
    DbDataProviderOldIos reader(*db, DateTime::FromParts(2026, 1, 1));
    // The counts stand in this order: rows of completed, games won, games begun, days, months,
    // awards, settings, seasonal settings. An untouched file gives "2 2 3 1 1 1 2 0"; the 3 is the
    // two wins, which are also starts, and the one game only begun.
    std::string text = std::to_string(reader.GetCompletedLevelsCount());
    for (const std::size_t count :
         {reader.GetCompletedLevels().size(), reader.GetStartedLevels().size(),
          reader.GetDCLevels().size(), reader.GetDcMonths().size(),
          reader.GetSeasonalAwards().size(), reader.GetSettings().Values.size(),
          reader.GetSeasonalSettings().Values.size()})
      text += " " + std::to_string(count);
    // Asked after all the reads, so that trouble in any of the tables shows.
    return text + (reader.TakeProblem().empty() ? "" : " problem");
  }
  TestOldIosEdition Leave() {
    // The cases of one test call this again and again, so what the case before has left must go
    // first.
    std::filesystem::remove_all(Folder());
    TestOldIosEdition old(Folder());
    // The second win is dated 5 seconds after 1970, which is no usable time; its playedAt is
    // expected to equal the time of the first.
    old.Win({{{.id = 1, .tl = 1'600'000'000, .difficulty = 20, .lid = 5}, 61, 1, 900},
             {{.id = 2, .tl = 5, .difficulty = 60, .lid = 6, .type = 5, .mode = 1}}});
    old.Begin({{.tl = 1'600'000'009, .lid = 7}});
    old.AddDay({.date = DateTime::FromParts(2022, 2, 28), .lid = 8});
    old.Run("INSERT INTO dc_months VALUES('', 2, 2022, 28, '1011', 0)");
    old.Run("INSERT INTO seasonal_awards VALUES(5, NULL, 1, 1650000000)");
    // An empty value is still a setting and is counted.
    old.Set({{"a", "7"}, {"b", ""}});
    return old;
  }
};

TEST_F(OldIosTest, RowsComeAsTheyWereWritten) {
  const TestOldIosEdition old = Leave();
  // The added win has statistics 0: it raises the count of rows to 3 but not the games read. The
  // sessions go in with the later one first, and the install date must still be the earlier time.
  old.Run(
      "INSERT INTO completed(id, statistics) VALUES(3, 0);"
      "INSERT INTO sessions VALUES(9, 1650000000), (4, 1600000000);"
      "INSERT INTO streaks VALUES(1, 12, 1650000000, 0, 20, 1, 0)");
  const auto db = Open(DbDataProviderOldIos::Tables);
  DbDataProviderOldIos reader(*db, DateTime::FromParts(2026, 1, 1));
  EXPECT_EQ(reader.GetCompletedLevelsCount(), 3);
  const auto won = reader.GetCompletedLevels();
  ASSERT_EQ(won.size(), 2u) << "what the statistics do not know is left out";
  EXPECT_EQ(won[0].score, 900);
  EXPECT_EQ(won[1].playedAt, 1'600'000'000) << "in place of 1970";
  using Convert = DbDataConvertersIos;
  EXPECT_EQ(Convert::GameType(won[1].type), puzzle::GameType::LiveOps);
  EXPECT_EQ(Convert::GameMode(won[1].mode), puzzle::GameMode::Killer);
  EXPECT_EQ(Convert::Difficulty(won[1].difficulty), puzzle::LevelDifficulty::Evil);
  // A number that stands for no difficulty is not rounded to a near one.
  EXPECT_EQ(Convert::Difficulty(25), puzzle::LevelDifficulty::Undefined);
  EXPECT_EQ(reader.GetSessionsCount(), 2);
  EXPECT_EQ(reader.GetInstallDate()->UnixSeconds(), 1'600'000'000);
  ASSERT_EQ(reader.GetStreaks(false).size(), 1u);
  EXPECT_EQ(reader.GetStreaks(false)[0].streak, 12);
  EXPECT_TRUE(reader.GetStreaks(true).empty());
  // Leaving a row out is not a problem to be told.
  EXPECT_EQ(reader.TakeProblem(), "");
}

// A stranger's file is only read: nothing in it runs, and what makes no sense is left out.
TEST_F(OldIosTest, WhateverItIsItDoesNoHarm) {
  // A table that is missing or of another shape costs its own count and adds "problem"; odd values
  // in a row cost at most that row and add nothing. Of the five days added below only 29 February
  // 2024 exists, so the days go from 1 to 2.
  const struct {
    const char* Story;
    const char* Script;
    const char* Expected;
  } cases[] = {
      {"a good one", "", "2 2 3 1 1 1 2 0"},
      {"no wins", "DROP TABLE completed", "none"},
      {"no starts", "DROP TABLE started", "2 2 0 1 1 1 2 0 problem"},
      {"a missing column", "ALTER TABLE started DROP COLUMN lid", "2 2 0 1 1 1 2 0 problem"},
      {"a view in the place of settings",
       "ALTER TABLE settings RENAME TO s; CREATE VIEW settings AS SELECT * FROM s",
       "2 2 3 1 1 1 0 0 problem"},
      {"a computed column",
       "ALTER TABLE dc_months ADD COLUMN more TEXT AS (hex(zeroblob(1000000)))",
       "2 2 3 1 0 1 2 0 problem"},
      {"days that never were",
       "INSERT INTO dc_levels(year, month, day) VALUES (2022, 2, 29), (2022, 13, 1), (0, 0, 0),"
       " (9000000000000000000, 1, 1), (2024, 2, 29); INSERT INTO dc_months(year, month) VALUES"
       " (2022, 0), (1900, 1)",
       "2 2 3 2 1 1 2 0"},
      {"words in the place of numbers",
       "UPDATE completed SET tl = 'x', lid = x'00ff', score = 1e300, type = NULL",
       "2 2 3 1 1 1 2 0"},
      {"endless words",
       "UPDATE seasonal_awards SET theme = hex(zeroblob(9000000));"
       "UPDATE settings SET value = hex(zeroblob(9000000))",
       "2 2 3 1 1 1 2 0"},
  };
  for (const auto& [story, script, expected] : cases) {
    const TestOldIosEdition old = Leave();
    old.Run(script);
    // Taken after the script, so the comparison covers the reading alone.
    const auto before = engine::ReadBytes(old.File);
    EXPECT_EQ(Read(), expected) << story;
    EXPECT_EQ(engine::ReadBytes(old.File), before) << story;
  }
}

// A text must read as a whole: 5000000000 is too large for an int but fits a long, 1.5 is no int,
// and 7 is no bool. GetCount also turns a negative number into 0.
TEST_F(OldIosTest, SettingsAreTexts) {
  const SettingsDTO settings{{{"number", "7"},
                              {"large", "5000000000"},
                              {"part", "1.5"},
                              {"yes", "True"},
                              {"none", ""},
                              {"below", "-3"}}};
  EXPECT_EQ(settings.TryGetInt("number"), 7);
  EXPECT_FALSE(settings.TryGetInt("large"));
  EXPECT_EQ(settings.TryGetLong("large"), 5'000'000'000);
  EXPECT_EQ(settings.TryGetFloat("part"), 1.5f);
  EXPECT_FALSE(settings.TryGetInt("part"));
  EXPECT_EQ(settings.TryGetBool("yes"), true);
  EXPECT_FALSE(settings.TryGetBool("number"));
  EXPECT_FALSE(settings.TryGetValueNotEmpty("none"));
  EXPECT_FALSE(settings.TryGetFloat("none"));
  EXPECT_EQ(settings.GetCount("below"), 0);
}

}  // namespace
}  // namespace migration
