/*
 * Plays boards in memory, stores them through SaveManager, and compares what comes back with the
 * state that was played on. The fixture holds the manager and a second connection to the same
 * database file, which counts rows, damages them or puts in old ones behind the manager's back. An
 * ordinary board hangs on the row of a dealt level, so most tests of such boards deal the level
 * first. Postponed saves run when a test moves the world on, flushes or loads. The last part feeds
 * in boards as earlier versions wrote them, with small types that imitate the old form and a
 * provider that supplies the puzzle.
 */
#include "puzzle/save/save_manager.h"

#include <gtest/gtest.h>

#include <random>

#include "core/storage/object_writer.h"
#include "engine/base/json.h"
#include "puzzle/save/level_blob.h"
#include "puzzle/save/save_fixture.h"
#include "puzzle/session/level_provider.h"
#include "stats/contract/client_event_game_finish.h"

namespace puzzle {
namespace {

namespace fs = std::filesystem;

// The order of the fields matters: the manager keeps a reference to the provider, so the provider
// has to be made before it and destroyed after it.
class SaveManagerTest : public SaveFixture {
 protected:
  // The argument is pasted behind FROM as it stands, so it may bring a condition along, as in
  // "started_levels WHERE id IN (1, 3)".
  int Count(const char* table) {
    return static_cast<int>(*db.Number((std::string("SELECT count(*) FROM ") + table).c_str()));
  }
  // A new game, as the game begins it.
  Level Begin(int id = 1, LevelDifficulty difficulty = LevelDifficulty::Easy) {
    Level level = NewLevel(id, difficulty);
    // Makes the row in excluded_levels to which an ordinary board refers by its excluded_id. In a
    // fresh database the first call gets id 1, the second id 2, and some tests write these numbers
    // into their statements.
    saves.AddExcludedLevel(*level.Config, GameType::Default);
    return level;
  }

  DbProvider provider = OpenDb();
  DbConnection db{File()};
  SaveManager saves{provider};
  // The hour is there on purpose: boards of a day are found by the date alone, and a row stored
  // for midnight has to answer for 15 o'clock too.
  const engine::DateTime today = engine::DateTime::FromParts(2026, 1, 1, 15);
};

TEST_F(SaveManagerTest, ALevelContinuesWhereItWasLeft) {
  Level level = Begin(12, LevelDifficulty::Hard);
  level.Play(0);
  level.Model.SetCell({1, 0}, 9, false, false);  // wrong
  level.Model.ToggleEdit({5, 5}, 3, false);
  level.Model.SetCell({2, 0}, level.Config->CellsData[2], true, false);
  saves.SaveLevelProgress(level.Model);
  // No save writes this text. If it is still there after the second save, that save has updated
  // the row without touching its version.
  db.Execute("UPDATE saved_progress SET version = 'first'");
  level.Play(3);
  saves.SaveLevelProgress(level.Model);

  const auto saved = saves.LoadLevelProgress(GameMode::Killer);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Id, 12);
  EXPECT_EQ(saved->Difficulty, LevelDifficulty::Hard);
  EXPECT_EQ(saved->Version, "first") << "later saves keep the version of the first";
  EXPECT_EQ(saved->Data->Cells, level.Data->Cells);
  EXPECT_EQ(saved->Data->Statistics.Mistakes, level.Data->Statistics.Mistakes);
  const auto& config = dynamic_cast<const KillerLevelConfig&>(*saved->Level);
  EXPECT_EQ(config.Groups, level.Config->Groups);

  // The loaded state and the one in memory are now taken back side by side. Three steps reach
  // behind the first save, so moves from both saves have to be in the stored history, in their
  // order.
  KillerBoardModel model(dynamic_cast<KillerLevelData&>(*saved->Data), config);
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(model.Undo() && level.Model.Undo());
  EXPECT_EQ(saved->Data->Cells, level.Data->Cells) << "the way back is saved too";
  EXPECT_EQ(saved->Data->Edits, level.Data->Edits);
  EXPECT_EQ(Count("saved_progress"), 1);
  EXPECT_EQ(saves.TryGetLastSavedDifficulty(GameMode::Killer), LevelDifficulty::Hard);
  EXPECT_TRUE(saves.LevelProgressExists(GameMode::Killer, LevelDifficulty::Hard));
  EXPECT_FALSE(saves.LevelProgressExists(GameMode::Killer, LevelDifficulty::Easy));
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Classic));

  saves.ClearSavedProgress(GameMode::Killer);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer));
  EXPECT_FALSE(saves.TryGetLastSavedDifficulty(GameMode::Killer));
}

// Every move adds one row to what is stored, wherever the level is kept.
TEST_F(SaveManagerTest, TheWholeWayBackIsThereAfterAnyMoves) {
  // Deals the level on which the ordinary board below hangs. Its config also finds the secret
  // board, as that is filed under number and difficulty, which are the same for both levels.
  const Level first = Begin();
  const struct {
    const char* Story;
    std::function<void(Level&)> Save;
    std::function<std::optional<LevelProgress>()> Load;
  } kinds[] = {
      {"ordinary", [&](Level& level) { saves.SaveLevelProgress(level.Model); },
       [&] { return saves.LoadLevelProgress(GameMode::Killer); }},
      {"of a day", [&](Level& level) { saves.SaveDcLevelProgress(today, level.Model); },
       [&] { return saves.LoadDcLevelProgress(today); }},
      {"of an event", [&](Level& level) { saves.SaveLiveOpsLevelProgress(7, level.Model, "a"); },
       [&] { return saves.LoadLiveOpsLevelProgress(7, "a"); }},
      {"secret", [&](Level& level) { saves.SaveSecretLevelProgress(level.Model); },
       [&] { return saves.LoadSecretLevelProgress(*first.Config); }},
  };
  // One level goes through the four kinds without starting again. From the second kind on, the
  // first save meets a long history of which nothing is stored in that place yet, and has to write
  // it as a whole.
  Level level = NewLevel();
  // The fixed seed gives the same moves in each run. Plain remainders keep it so with other
  // standard libraries, whose distributions may differ.
  std::mt19937 random(3);
  for (const auto& [story, save, load] : kinds) {
    for (int step = 0; step < 60; ++step) {
      // Several moves may come between two saves, also with a full disk.
      for (unsigned moves = random() % 4; moves > 0; --moves) {
        const GridPoint cell{int(random() % 9), int(random() % 9)};
        const int digit = int(random() % 9) + 1;
        // A quarter of the moves sets a digit, a quarter goes back, and half of them toggle notes.
        // With undos among them, a history may be shorter than the stored one, or as long but with
        // another end.
        switch (random() % 4) {
          case 0:
            level.Model.SetCell(cell, digit, false, false);
            break;
          case 1:
            level.Model.Undo();
            break;
          default:
            level.Model.ToggleEdit(cell, digit, false);
        }
      }
      save(level);
      const auto saved = load();
      ASSERT_TRUE(saved) << story;
      EXPECT_EQ(saved->Data->Cells, level.Data->Cells) << story;
      // Stops at the first difference, because later saves build on the rows that are stored
      // already and would only repeat the failure.
      ASSERT_EQ(saved->Data->History, level.Data->History) << story << " " << step;
      // After steps 19, 39 and 59 one more move is taken back behind the save. The next save then
      // has to replace the end of the stored history, not just add to it. The undo after step 59
      // is carried into the next kind.
      if (step % 20 == 19) level.Model.Undo();
    }
    EXPECT_GT(level.Data->History.size(), 10u);
  }
  // The history lies in rows of its own, so the data of a board stays small however many moves
  // were made.
  EXPECT_LT(*db.Number("SELECT max(length(data)) FROM saved_progress"), 4000) << "without the way";
  saves.ClearSavedProgress(GameMode::Killer);
  saves.ClearDcProgress(today);
  saves.ClearLiveOpsProgress(7);
  saves.ClearSecretProgress();
  EXPECT_EQ(Count("saved_history"), 0) << "it goes with the board";
  // The state is the same as before, but its rows are gone. A save that trusted its memory of what
  // was stored would add nothing here, and the history would come back empty or with a gap.
  saves.SaveLevelProgress(level.Model);
  EXPECT_EQ(saves.LoadLevelProgress(GameMode::Killer)->Data->History, level.Data->History)
      << "and comes back as a whole";
}

TEST_F(SaveManagerTest, ABoardWithoutItsWayBackIsStillABoard) {
  Level level = Begin();
  for (int cell = 0; cell < 5; ++cell) level.Play(cell);
  saves.SaveLevelProgress(level.Model);
  // One missing or unreadable move costs the whole history, not just itself: undoing across a gap
  // would lead to a board that never was. The cells don't depend on it and stay as they were.
  for (const char* damage : {"DELETE FROM saved_history WHERE move = 2",
                             "UPDATE saved_history SET changes = x'00' WHERE move = 1"}) {
    db.RunScript(damage);
    const auto saved = saves.LoadLevelProgress(GameMode::Killer);
    ASSERT_TRUE(saved) << damage;
    EXPECT_EQ(saved->Data->Cells, level.Data->Cells) << damage;
    EXPECT_TRUE(saved->Data->History.empty()) << damage;
  }
}

// An imported level of an event may have the number and difficulty of an ordinary one.
TEST_F(SaveManagerTest, OtherKindsOfDealtLevelsTakeNoBoard) {
  Level level = NewLevel(5);
  // Both rows have the number 5 and the same difficulty and differ only in the game type. The one
  // of the event comes first, so a search that left out the type could hang the board on it, or
  // find it twice.
  saves.AddExcludedLevel(*level.Config, GameType::LiveOps);
  saves.AddExcludedLevel(*level.Config, GameType::Default);
  saves.SaveLevelProgress(level.Model);
  level.Play(0);
  saves.SaveLevelProgress(level.Model);
  const auto saved = saves.LoadLevelProgress(GameMode::Killer);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Data->Cells, level.Data->Cells);
}

TEST_F(SaveManagerTest, WhatBelongsTogetherIsStoredTogether) {
  Level level = Begin();
  level.Play(0);
  saves.SaveLevelProgress(level.Model);
  // The two changes at the end of a game. With only the first one stored, a completed level could
  // be continued; with only the second, the board would be lost and the level not counted.
  const auto end = [&] {
    saves.AddCompletedLevel(level.Model);
    saves.ClearSavedProgress(GameMode::Killer);
  };
  // The failure comes after both changes have run, so they have to be taken back although neither
  // of them failed. The exception itself must still reach the caller.
  EXPECT_THROW(saves.AsOne([&] {
    end();
    throw std::runtime_error("the game fails here");
  }),
               std::runtime_error);
  EXPECT_EQ(Count("completed_levels"), 0);
  EXPECT_TRUE(saves.LoadLevelProgress(GameMode::Killer));
  // The same changes now succeed, which also shows that the failed attempt has left no transaction
  // open.
  saves.AsOne(end);
  EXPECT_EQ(Count("completed_levels"), 1);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer));
}

TEST_F(SaveManagerTest, AMoveIsSavedOnceAndBeforeItIsSeen) {
  Level level = Begin();
  int written = 0;
  // Notes the answer of cell 0 in two other cells of its row, so that playing cell 0 removes both.
  // This is done before the handler is added and asks for no save.
  level.Model.ToggleEdit({1, 0}, level.Config->CellsData[0], false);
  level.Model.ToggleEdit({2, 0}, level.Config->CellsData[0], false);
  // Each changed cell asks for a save of its own. Requests of one move have to be merged into one
  // write, which the counter checks.
  level.Model.AfterCellChanged.Add(&level.Model, [&](CellChangedMeta&) {
    saves.SaveSoon(&level.Model, [&] {
      ++written;
      saves.SaveLevelProgress(level.Model);
    });
  });
  level.Play(0);  // takes two notes away, with an event for each
  EXPECT_EQ(written, 0);
  world.Update();
  EXPECT_EQ(written, 1);
  EXPECT_EQ(saves.LoadLevelProgress(GameMode::Killer)->Data->Cells, level.Data->Cells);

  level.Play(1);
  EXPECT_EQ(saves.LoadLevelProgress(GameMode::Killer)->Data->Cells, level.Data->Cells)
      << "a load comes after what was asked for before";
  level.Play(2);
  // The save that was asked for by the move is still waiting here. If it ran after the clear, it
  // would bring the board back.
  saves.ClearSavedProgress(GameMode::Killer);
  Frame();
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer)) << "and a save never after a clear";

  world.BuildScene = [](const std::string&, engine::Node&) { return true; };
  // Three ways to leave a game without another update: the pause, the end of the program and a
  // change of scene. The last one loads two scenes, and the second must not write again.
  const std::function<void()> ends[] = {[&] { world.Pause(true); }, [&] { world.Quit(); },
                                        [&] {
                                          for (const char* scene : {"Menu", "Game"}) {
                                            world.Load(scene);
                                            world.EndFrame();
                                          }
                                        }};
  for (const auto& end : ends) {
    written = 0;
    level.Play(3);
    end();
    EXPECT_EQ(written, 1);
  }

  // The clock alone is worth no write of its own.
  written = 0;
  saves.SaveSometime(&level.Model, [&] { ++written; });
  // Nothing is written after 19, but it is after 21 in all, so the delay ends somewhere between
  // the two.
  Frame(19);
  EXPECT_EQ(written, 0);
  Frame(2);
  EXPECT_EQ(written, 1);
  saves.SaveSometime(&level.Model, [&] { ++written; });
  // Losing the focus doesn't wait for the delay, as the game may not get another chance to write.
  world.Focus(false);
  EXPECT_EQ(written, 2);
  // When a request that can wait follows an urgent one, the write stays urgent. The expectation
  // sits inside the save because the provider's flag matters while the save runs; Flush makes it
  // run at once.
  for (const bool isMoved : {false, true}) {
    if (isMoved) saves.SaveSoon(&level.Model, [] {});
    saves.SaveSometime(&level.Model, [&] { EXPECT_EQ(provider.IsUrgent, isMoved); });
    saves.Flush();
  }

  {
    // The block ends the life of the owner while its save is waiting. The function refers to
    // things of that level, so it must be dropped with it and not run in the next frame.
    Level other = NewLevel(2);
    saves.SaveSoon(&other.Model, [&] { ++written; });
  }
  written = 0;
  Frame();
  EXPECT_EQ(written, 0) << "a level that is gone is not touched";
  // The exception has to end inside the manager. If it came out of Frame, the test would fail, and
  // in a game a full disk would stop the loop.
  saves.SaveSoon(&level.Model, [] { throw std::runtime_error("the disk is full"); });
  Frame();
}

TEST_F(SaveManagerTest, ALevelThatIsOpenWhileEverythingIsClearedIsSavedAgain) {
  Level level = Begin();
  saves.SaveLevelProgress(level.Model);
  saves.ClearAllData();
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer));
  level.Play(0);
  saves.SaveLevelProgress(level.Model);
  // The first save after the clear has to make the row of the dealt level anew, and the second has
  // to find it. Otherwise there would be two rows in excluded_levels.
  saves.SaveLevelProgress(level.Model);
  EXPECT_EQ(saves.LoadLevelProgress(GameMode::Killer)->Data->Cells, level.Data->Cells);
  EXPECT_EQ(Count("excluded_levels"), 1);
}

TEST_F(SaveManagerTest, ALevelThatWasDealtTwiceHasOneBoard) {
  Level level = Begin();
  Begin();
  // The level now has the dealt rows 1 and 2, and a board hangs on the second. Saving must end
  // with one board, whichever row it uses; two would leave open which of them a load finds.
  db.Execute("INSERT INTO saved_progress(excluded_id) VALUES(2)");
  saves.SaveLevelProgress(level.Model);
  EXPECT_EQ(Count("saved_progress"), 1);
  EXPECT_EQ(saves.LoadLevelProgress(GameMode::Killer)->Data->Cells, level.Data->Cells);
}

TEST_F(SaveManagerTest, DealingBeginsAnewButNotForTheLevelInProgress) {
  Begin(1);
  Level level = Begin(2);
  Begin(3);
  Begin(4, LevelDifficulty::Hard);
  saves.SaveLevelProgress(level.Model);
  const auto dealt = [&] {
    return saves.GetExcludedLevels(GameMode::Killer, LevelDifficulty::Easy, GameType::Default);
  };
  EXPECT_EQ(dealt(), (std::vector{1, 2, 3}));
  // Levels 1 and 3 go. Level 2 stays because the saved board refers to its row, and level 4
  // because it is of another difficulty, which makes two rows.
  saves.ResetExcludedLevels(GameMode::Killer, LevelDifficulty::Easy, GameType::Default);
  EXPECT_EQ(dealt(), std::vector{2});
  EXPECT_EQ(Count("excluded_levels"), 2) << "other difficulties stay as they are";
}

TEST_F(SaveManagerTest, ASecondChanceTakesOneLossBack) {
  const KillerLevelConfig config = Killer();
  saves.AddStartedLevel(config, GameType::Default);
  saves.AddStartedLevel(config, GameType::Default);
  saves.AddStartedLevel(config, GameType::SecretLevel);
  // Rows 1 and 2 are ordinary starts and row 3 is a secret one of the same level. The last
  // ordinary one is row 2, so it goes, although row 3 is newer.
  saves.RemoveLastStartedLevel(config.LevelId, GameType::Default);
  EXPECT_EQ(Count("started_levels WHERE id IN (1, 3)"), 2);
  EXPECT_EQ(Count("started_levels"), 2);
}

TEST_F(SaveManagerTest, ADaysBoardIsFoundAfterAJourney) {
  const char* home = getenv("TZ");
  // Copied at once, since the pointer from getenv may no longer be valid after setenv.
  const std::string before = home ? home : "";
  const auto travel = [](const char* zone) {
    // The sign in such a zone is turned round: UTC-13 is 13 hours ahead of UTC, and UTC+10 is 10
    // hours behind. The C library takes the new value over with tzset.
    setenv("TZ", zone, 1);
    tzset();
  };
  Level level = NewLevel();
  const auto tomorrow = today.AddDays(1);
  // The zones are 23 hours apart. Midnight of 1 January is 11:00 UTC of the day before in the
  // first and 10:00 UTC of the same day in the second. A day kept as a local moment could
  // therefore be taken for its neighbour.
  for (const auto& [from, to] : {std::pair("UTC-13", "UTC+10"), std::pair("UTC+10", "UTC-13")}) {
    travel(from);
    saves.SaveDcLevelProgress(today, level.Model);
    travel(to);
    EXPECT_TRUE(saves.LoadDcLevelProgress(today)) << from;
    EXPECT_FALSE(saves.LoadDcLevelProgress(tomorrow)) << from;
    EXPECT_FALSE(saves.LoadDcLevelProgress(today.AddDays(-1))) << from;
    // This save has to hit the row that was written before the journey, and the next one has to
    // make a second row, so there are two and not three.
    saves.SaveDcLevelProgress(today, level.Model);
    saves.SaveDcLevelProgress(tomorrow, level.Model);
    EXPECT_EQ(Count("dc_saved_progress"), 2) << from;
    EXPECT_TRUE(saves.ClearDcProgress(today) && saves.ClearDcProgress(tomorrow)) << from;
  }
  // The zone belongs to the whole process, so later tests would inherit it. The loop checks with
  // EXPECT, which goes on after a failure; an ASSERT would return before this line.
  before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), 1);
  tzset();
}

TEST_F(SaveManagerTest, ADaysLevelMayBeStoredBeforeItIsPlayed) {
  Level level = NewLevel();
  const std::int64_t midnight = engine::DateTime::FromParts(2026, 1, 1).UnixSeconds();
  // The row has a puzzle but no state, and a time of 5 that the first save has to replace. Loading
  // it gives a level without data, so callers have to check Data before they use it.
  db.Execute("INSERT INTO dc_saved_progress(date, config, time_unix) VALUES(?, ?, 5)", midnight,
             SerializeToBytes(*level.Config));
  auto saved = saves.LoadDcLevelProgress(today);
  ASSERT_TRUE(saved);
  EXPECT_TRUE(saved->Level);
  EXPECT_FALSE(saved->Data);

  const std::int64_t firstMove = engine::Clock::Get().UtcNow().UnixSeconds();
  saves.SaveDcLevelProgress(today, level.Model);
  // The second save comes a minute later and must leave the time alone: it tells when the board
  // was first saved, not when it last changed.
  engine::Clock::Get().Advance(60);
  level.Play(0);
  saves.SaveDcLevelProgress(today, level.Model);
  EXPECT_EQ(db.Number("SELECT time_unix FROM dc_saved_progress"), firstMove);
  EXPECT_EQ(saves.LoadDcLevelProgress(today)->Data->Cells, level.Data->Cells);
  EXPECT_FALSE(saves.LoadDcLevelProgress(today.AddDays(1)));
  EXPECT_FALSE(saves.ClearDcProgress(today.AddDays(1)));
  EXPECT_TRUE(saves.ClearDcProgress(today));
  EXPECT_FALSE(saves.LoadDcLevelProgress(today));
}

TEST_F(SaveManagerTest, EventsKeepABoardForEachOfTheirLevels) {
  Level first = NewLevel(), second = NewLevel();
  // Makes the two boards differ. Without it the comparisons below could not tell one from the
  // other.
  second.Play(0);
  saves.SaveLiveOpsLevelProgress(7, first.Model, "a");
  saves.SaveLiveOpsLevelProgress(7, second.Model, "b");
  saves.SaveLiveOpsLevelProgress(8, second.Model, "a");
  EXPECT_EQ(saves.LoadLiveOpsLevelProgress(7, "a")->Data->Cells, first.Data->Cells);
  EXPECT_EQ(saves.LoadLiveOpsLevelProgress(7, "b")->Data->Cells, second.Data->Cells);
  EXPECT_TRUE(saves.ClearLiveOpsProgress(7, "a"));
  // The answer tells whether something was removed, so the second try is false. Clearing by the
  // event alone then takes the rest of event 7 and leaves event 8, though that has a level "a"
  // too.
  EXPECT_FALSE(saves.ClearLiveOpsProgress(7, "a"));
  EXPECT_TRUE(saves.ClearLiveOpsProgress(7));
  EXPECT_FALSE(saves.LoadLiveOpsLevelProgress(7, "b"));
  EXPECT_TRUE(saves.LoadLiveOpsLevelProgress(8, "a"));
}

TEST_F(SaveManagerTest, SecretLevelsAndTheCachedEventAreFiles) {
  Level level = NewLevel(123, LevelDifficulty::Hard);
  level.Play(0);
  EXPECT_FALSE(saves.ClearSecretProgress());
  saves.SaveSecretLevelProgress(level.Model);
  EXPECT_TRUE(fs::exists(File().parent_path() / "todays_goals" / "123Hard"));
  EXPECT_TRUE(saves.HasSecretLevelProgress(*level.Config));
  const auto saved = saves.LoadSecretLevelProgress(*level.Config);
  ASSERT_TRUE(saved);
  EXPECT_EQ(saved->Id, 123);
  EXPECT_EQ(saved->Data->Cells, level.Data->Cells);
  EXPECT_EQ(saved->Level->CellsData, level.Config->CellsData);
  EXPECT_TRUE(saves.ClearSecretProgress());
  EXPECT_FALSE(saves.HasSecretLevelProgress(*level.Config));

  stats::ClientEventGameFinish event, read;
  event.Timestamp = today;
  event.LevelID = "12";
  event.Score = 900;
  saves.SaveCachedEvent(event);
  EXPECT_TRUE(saves.LoadCachedEvent(read));
  // Compared as text, which covers the described fields at once.
  EXPECT_EQ(engine::ToJson(read), engine::ToJson(event));
  saves.ClearCachedEvent();
  EXPECT_FALSE(saves.HasCachedEvent() || saves.LoadCachedEvent(read));
}

// Whatever kind of level: a board that can't be read stops nobody from playing and saving a new
// one.
TEST_F(SaveManagerTest, ADamagedBoardCountsAsNone) {
  Level level = Begin(1);
  Level next = NewLevel(2);
  next.Play(0);
  // The file in which the second level will be kept. The broken content is put there, and not in
  // the file of the first level, because the load asks for the second one.
  const fs::path secret = File().parent_path() / "todays_goals" / "2Easy";
  const struct {
    const char* Story;
    std::function<void(Level&)> Save;
    std::function<void()> Damage;
    std::function<std::optional<LevelProgress>()> Load;
  } cases[] = {
      {"ordinary", [&](Level& level) { saves.SaveLevelProgress(level.Model); },
       [&] {
         db.Execute("UPDATE saved_progress SET data = substr(data, 1, 99)");
         // Only an ordinary board needs a dealt level. It is dealt after the damage, so the new
         // board gets a row of its own beside the broken one.
         saves.AddExcludedLevel(*next.Config, GameType::Default);
       },
       [&] { return saves.LoadLevelProgress(GameMode::Killer); }},
      {"of a day", [&](Level& level) { saves.SaveDcLevelProgress(today, level.Model); },
       [&] { db.Execute("UPDATE dc_saved_progress SET config = x'00'"); },
       [&] { return saves.LoadDcLevelProgress(today); }},
      {"of another size", [&](Level& level) { saves.SaveDcLevelProgress(today, level.Model); },
       [&] { db.Execute("UPDATE dc_saved_progress SET data = ?", SerializeToBytes(LevelData())); },
       [&] { return saves.LoadDcLevelProgress(today); }},
      {"of an event", [&](Level& level) { saves.SaveLiveOpsLevelProgress(7, level.Model, "a"); },
       [&] { db.Execute("UPDATE liveops_saved_progress SET data = NULL"); },
       [&] { return saves.LoadLiveOpsLevelProgress(7, "a"); }},
      {"secret", [&](Level& level) { saves.SaveSecretLevelProgress(level.Model); },
       [&] { engine::WriteWhole(secret, "cut"); },
       [&] { return saves.LoadSecretLevelProgress(*next.Config); }},
  };
  // Each case stores the first level, breaks it, expects no board, and then saves the second level
  // in the same place. Finding number 2 afterwards shows that the broken board neither blocks the
  // new one nor comes back instead of it.
  for (const auto& [story, save, damage, load] : cases) {
    save(level);
    damage();
    EXPECT_FALSE(load()) << story;
    save(next);
    const auto saved = load();
    ASSERT_TRUE(saved) << story;
    EXPECT_EQ(saved->Level->LevelId, 2) << story;
    EXPECT_EQ(saved->Data->Cells, next.Data->Cells) << story;
  }
  stats::ClientEventGameFinish event;
  engine::WriteWhole(File().parent_path() / "cached_event_failed", "cut");
  // The load is tried first. Once it has failed, no event may be reported as waiting either.
  EXPECT_FALSE(saves.LoadCachedEvent(event) || saves.HasCachedEvent());
}

// Boards of earlier versions ---------------------------------------------------------------------

TEST_F(SaveManagerTest, ABoardOfTheFirstVersionsGoesOn) {
  db.RunScript(*engine::ReadText(CAGEGRID_ROOT "/src/puzzle/save/early_board.sql"));
  // The first round reads the old form, the next two what the round before has saved, so the
  // change to the present form must lose nothing and must not be made twice.
  for (int start = 0; start < 3; ++start) {
    auto saved = saves.LoadLevelProgress(GameMode::Killer);
    ASSERT_TRUE(saved) << start;
    EXPECT_EQ(saved->Id, 7);
    EXPECT_EQ(saved->Data->Statistics.Mistakes, 2);
    KillerBoardModel model(dynamic_cast<KillerLevelData&>(*saved->Data),
                           dynamic_cast<KillerLevelConfig&>(*saved->Level));
    EXPECT_EQ(model.GetCell(0), 9);
    EXPECT_EQ(model.GetEditsBits(3), 1 << 4 | 1 << 5);
    EXPECT_FALSE(model.IsCellMutable(4)) << "a hint";
    // Saved before the moves are taken back. The other way round, the next round would find fewer
    // than four moves to undo.
    saves.SaveLevelProgress(model);

    for (int move = 0; move < 4; ++move) EXPECT_TRUE(model.Undo()) << start;
    EXPECT_FALSE(model.Undo());
    EXPECT_EQ(model.CountCorrectCells(), 6) << "the givens and the hint";
  }
}

// Whatever a failing disk makes of a board: it is refused, or it can be played.
TEST_F(SaveManagerTest, ABoardWithAWrongBitStopsNobody) {
  Level level = Begin();
  for (int cell = 0; cell < 9; ++cell) level.Play(cell);
  saves.SaveLevelProgress(level.Model);
  const engine::Bytes config = SerializeToBytes(*level.Config),
                      data = SerializeToBytes(*level.Data);
  std::mt19937 random(1);
  int refused = 0;
  for (int round = 0; round < 600; ++round) {
    // Each round starts from whole copies, so exactly one bit is wrong, in the state in even
    // rounds and in the puzzle in odd ones.
    engine::Bytes puzzle = config, state = data;
    engine::Bytes& damaged = round % 2 ? puzzle : state;
    // The remainder is taken before the shift, so the mask is a single bit from 1 to 128.
    damaged[random() % damaged.size()] ^= 1 << random() % 8;
    // Putting excluded_id back to 1 makes the row the current board again after a refusal, which
    // sets a board aside and doesn't delete it. That is why one row is left at the end.
    db.Execute("UPDATE saved_progress SET excluded_id = 1, level = ?, data = ?", puzzle, state);
    const auto saved = saves.LoadLevelProgress(GameMode::Killer);
    refused += !saved;
    if (!saved) continue;
    KillerBoardModel model(dynamic_cast<KillerLevelData&>(*saved->Data),
                           dynamic_cast<KillerLevelConfig&>(*saved->Level));
    // A damaged history has to come to an end as well; one that could be undone without limit
    // would hang here.
    while (model.Undo()) {
    }
    // The answers are asked from the loaded board and not taken from the level above, since the
    // wrong bit may have changed the puzzle. Filling the cells that can be changed must then solve
    // it, or a player would be stuck.
    for (int cell = 0; cell < 81; ++cell)
      if (model.IsCellMutable(cell))
        model.SetCell({cell % 9, cell / 9}, model.GetCellAnswer(cell), false, false);
    ASSERT_TRUE(model.IsResolved()) << round;
  }
  // Makes sure that the damage reaches the reader: if nearly all 600 boards were accepted, the
  // checks above would prove little.
  EXPECT_GT(refused, 100);
  EXPECT_EQ(Count("saved_progress"), 1) << "it is still there";
}

struct OldStatistics {
  int Score = 77;
  static constexpr std::string_view StoredName = "Sudoku.Game.Data.LevelStatistics";
  using Described = engine::Fields<&OldStatistics::Score>;
};
// Has the cells, the notes and the statistics, but neither a history nor rewarded cells, so the
// loader has to work the latter out. It bears the stored name of KillerLevelData to be read as
// one.
struct OldLevelData {
  std::vector<int> Cells = std::vector(81, 0);
  std::vector<int> Edits = std::vector(81, 0);
  OldStatistics Statistics;
  static constexpr std::string_view StoredName = KillerLevelData::StoredName;
  using Described =
      engine::Fields<&OldLevelData::Cells, &OldLevelData::Edits, &OldLevelData::Statistics>;
};

// Answers each request with the same puzzle under the number that was asked for. It keeps that
// number and counts the requests, so a test can see what the manager wanted and how often. The
// request must carry a number, as it is read without a check.
struct LegacyLevels : ILevelProvider {
  explicit LegacyLevels(KillerLevelConfig level) : Level(std::move(level)) {}
  std::unique_ptr<LevelConfig> TryGetLevelData(GameMode,
                                               const LevelProperties& properties) override {
    ++Asked;
    Level.LevelId = *properties.Id;
    return std::make_unique<KillerLevelConfig>(Level);
  }
  std::vector<LevelDifficulty> GetAvailableDifficulties(GameMode) override { return {}; }
  std::unique_ptr<LevelConfig> GetLevelData(GameMode, const LevelProperties&) override {
    return nullptr;
  }
  std::unique_ptr<LevelConfig> GetLevelData(GameMode, LevelDifficulty, GameType) override {
    return nullptr;
  }
  int GetFirstLevelId(GameMode, LevelDifficulty) override { return 1; }
  KillerLevelConfig Level;
  int Asked = 0;
};

TEST_F(SaveManagerTest, AnImportedBoardWaitsWhileOthersEnd) {
  Level level = Begin(12);
  level.Play(0);
  saves.SaveLevelProgress(level.Model);
  Begin(13);
  // Hangs the imported board on the second dealt level, with the pattern where its puzzle should
  // be. The clear must remove the board of level 12 only, and the load must not offer one whose
  // puzzle is still unknown.
  db.Execute("INSERT INTO saved_progress(excluded_id, data, level) VALUES(2, x'', ?)",
             SaveManager::LegacyPattern);
  saves.ClearSavedProgress(GameMode::Killer);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer));
  EXPECT_EQ(db.Number("SELECT excluded_id FROM saved_progress"), 2);
}

// It is the second one of its level, whose number is 40.
TEST_F(SaveManagerTest, AnImportedBoardFindsItsPuzzleOnce) {
  // This is BehindAllPacks + 40. The provider has to be asked for 40, while the loaded level keeps
  // the higher number.
  Begin(1'000'040);
  KillerLevelConfig level = Killer();
  level.CellsVisibilityData[3] = 1;
  OldLevelData old;
  // Four kinds of cells: 0 is right, 1 is wrong, 2 was revealed by a hint, and 3 is given by the
  // puzzle. The remainder makes a wrong digit out of each answer, as 4 becomes 5 and 9 becomes 1.
  // Adding 9 marks a revealed cell, so a 4 is stored as 13.
  old.Cells[0] = level.CellsData[0];
  old.Cells[1] = level.CellsData[1] % 9 + 1;
  old.Cells[2] = level.CellsData[2] + 9;
  old.Cells[3] = level.CellsData[3] + 9;
  db.Execute("INSERT INTO saved_progress(excluded_id, data, level, version) VALUES(1, ?, ?, '1.0')",
             core::WriteObject(old), SaveManager::LegacyPattern);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer)) << "nobody knows the puzzle";

  KillerLevelConfig other = level;
  // This puzzle also gives the last cell, which is empty on the old board, so the two don't belong
  // together. The refusal must leave the board waiting for a provider that has the right puzzle.
  other.CellsVisibilityData[80] = 1;
  LegacyLevels others(other), levels(level);
  saves.SetLegacyLevelsProvider(others);
  EXPECT_FALSE(saves.LoadLevelProgress(GameMode::Killer)) << "that is another one";
  saves.SetLegacyLevelsProvider(levels);
  // The second load has to find the puzzle stored with the board, so the provider is asked just
  // once.
  for (int i = 0; i < 2; ++i) {
    const auto saved = saves.LoadLevelProgress(GameMode::Killer);
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->Level->LevelId, 1'000'040);
    EXPECT_EQ(saved->Data->Statistics.Score, 77);
    EXPECT_EQ(saved->Data->Cells[2], level.CellsData[2] + 9) << "a hint has revealed it";
    EXPECT_EQ(saved->Data->Cells[3], level.CellsData[3]) << "it is given";
    std::deque<bool> rewarded(81);
    // The wrong cell 1 and the empty ones stay unrewarded, so correcting them can still earn
    // points.
    rewarded[0] = rewarded[2] = rewarded[3] = true;
    EXPECT_EQ(saved->Data->RewardedCells, rewarded)
        << "right cells and revealed ones have earned their points";
  }
  EXPECT_EQ(levels.Asked, 1);
  EXPECT_EQ(levels.Level.LevelId, 40);
}

}  // namespace
}  // namespace puzzle
