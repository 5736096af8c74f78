/*
 * Runs the writer against a real save database and checks what is left in the tables. The cases
 * cover repeated imports, levels of events, boards that share a level number, and lists that are
 * refused or cancelled.
 */
#include "migration/db_data_provider.h"

#include "puzzle/save/save_fixture.h"

namespace migration {
namespace {

using puzzle::DbConnection, puzzle::GameMode, puzzle::GameType, puzzle::LevelDifficulty;

// The first midnight, in UTC, of a month with 31 days, so that 31 * 24 hours more is the first
// midnight of the next.
constexpr std::int64_t Midnight = 1'651'363'200, Hour = 3600;
constexpr GameMode Mode = GameMode::Killer;

class DbDataProviderTest : public puzzle::SaveFixture {
 protected:
  // An answer that is missing becomes -1, which no count or id equals, so the expectation fails
  // instead of the access.
  std::int64_t Number(const char* question) { return db.Number(question).value_or(-1); }
  std::int64_t BoardOf(int levelId) {
    return db
        .Number(
            "SELECT id FROM excluded_levels JOIN saved_progress ON excluded_id = id"
            " WHERE level_id = ?",
            levelId)
        .value_or(-1);
  }

  // Members are made in this order: the provider opens the database before the second connection
  // uses its file, and the writer needs that connection.
  puzzle::DbProvider provider = OpenDb();
  DbConnection db{File()};
  DbDataProvider saves{db};
};

TEST_F(DbDataProviderTest, WhatWasWonOrBegunOnceIsThereOnce) {
  for (int time = 0; time < 2; ++time) {
    saves.SetCups({{Midnight}, {Midnight}, {Midnight + 31 * 24 * Hour}});
    saves.SetMedals({{Midnight, 5, "GOLD"}, {Midnight, 5, "GOLD"}, {Midnight, 5, "SILVER"}});
    // The player has gone two hours to the west since.
    saves.SetDCSavedProgresses({{.date = Midnight + time * 2 * Hour, .config = {1}, .data = {2}}});
  }
  // Six cups were offered in two rounds, for two different months. Kind 4 is the cup.
  EXPECT_EQ(Number("SELECT count(*) FROM game_history WHERE kind = 4"), 2);
  ASSERT_EQ(saves.GetMedals().size(), 2u);
  EXPECT_EQ(saves.GetMedals()[1].medal, "SILVER");
  ASSERT_EQ(saves.GetDcSavedProgresees().size(), 1u);
  EXPECT_EQ(saves.GetDcSavedProgresees()[0].date, Midnight);
  EXPECT_EQ(saves.GetDcSavedProgresees()[0].data, engine::Bytes{2});
}

TEST_F(DbDataProviderTest, LevelsOfEventsComeBackAsTheyWere) {
  saves.SetExcludedLevels({{3, 7, Mode, GameType::LiveOps, LevelDifficulty::Hard},
                           {4, 8, Mode, GameType::Default, LevelDifficulty::Easy}});
  saves.SetLiveopsSavedProgresses({{.config = {1}, .data = {2}, .event_id = 5, .level_id = 7}});
  // The level of the default type must not come back here.
  const auto levels = saves.GetLiveopsCompletedLevels();
  ASSERT_EQ(levels.size(), 1u);
  EXPECT_EQ(levels[0].level_id, 7);
  EXPECT_EQ(levels[0].difficulty, LevelDifficulty::Hard);
  const auto boards = saves.GetLiveopsSavedProgresees();
  ASSERT_EQ(boards.size(), 1u);
  EXPECT_EQ(boards[0].event_id, 5);
  EXPECT_EQ(boards[0].level_id, 7);
  EXPECT_EQ(boards[0].config, engine::Bytes{1});
}

// Two boards of one number are two levels, and the player's own one goes on.
TEST_F(DbDataProviderTest, ABoardNeverTakesThePlaceOfAnother) {
  Level own = NewLevel(9);
  puzzle::SaveManager game(provider);
  game.AddExcludedLevel(*own.Config, GameType::Default);
  own.Play(0);
  game.SaveLevelProgress(own.Model);
  // The player's own board is the only one so far, hence on top.
  const std::int64_t open = saves.TopBoard().value_or(-1);
  EXPECT_EQ(open, BoardOf(9));
  // The moves of the own board, to be compared once its id has changed.
  const std::int64_t way = Number("SELECT count(*) FROM saved_history");

  // The number 9 is taken by the own board, so the first import gets 1000009. That one has a board
  // by the second round, which gets 2000009.
  for (int i = 0; i < 2; ++i) {
    ExcludedLevelDTO dealt{open + 5 + i, 9, Mode, GameType::Default, LevelDifficulty::Easy};
    dealt.level_id = saves.FreeLevelId(dealt);
    EXPECT_EQ(dealt.level_id, (i + 1) * 1'000'000 + 9);
    saves.SetSavedProgress({.config = {1}, .data = {2}}, dealt);
  }
  // The imported deals have the ids open + 5 and open + 6, and the higher one leads.
  EXPECT_EQ(saves.TopBoard(), open + 6);
  saves.PutOnTop(open);
  EXPECT_EQ(saves.TopBoard(), BoardOf(9));
  // Coming back on top takes a new id, beyond those of both imports, and the moves have to follow
  // to it.
  EXPECT_GT(BoardOf(9), open + 6);
  EXPECT_GT(way, 0);
  EXPECT_EQ(db.Number("SELECT count(*) FROM saved_history WHERE board = ?", BoardOf(9)), way);
  EXPECT_EQ(Number("SELECT count(*) FROM saved_progress"), 3);
}

TEST_F(DbDataProviderTest, WhatIsRefusedIsNamedAndACancelledListEnds) {
  ImportWatch watch;
  DbDataProvider watched(db, &watch);
  watched.SetCompletedLevels({{1, Midnight}, {2, Midnight}});
  // Both rows are in: 2 of 2.
  EXPECT_EQ(watch.Written, 1);
  db.RunScript("DROP TABLE statistics");
  try {
    watched.SetStatistics({{1}}, false);
    FAIL();
  } catch (const MigrationDbException& refusal) {
    EXPECT_TRUE(refusal.Query.starts_with("INSERT INTO statistics")) << refusal.Query;
  }
  watch.IsCancelled = true;
  EXPECT_THROW(watched.SetCompletedLevels({{3}, {4}}), MigrationDbException);
  // Two from the first list and one from the cancelled one, whose row was written before the watch
  // was asked.
  EXPECT_EQ(Number("SELECT count(*) FROM completed_levels"), 3);
}

}  // namespace
}  // namespace migration
