/*
 * Checks that saved boards and wins survive a killed process and a full disk. Two tests fork a
 * child that plays and reports through a pipe what counts as saved; the parent kills it at a
 * random moment, reads the pipe to its end and compares the last report with the database. The
 * others run in one process, where FullDisk makes writes fail for the length of a scope, or where
 * the size of the database's log is watched.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <random>
#include <thread>

#include "engine/device/test_full_disk.h"
#include "puzzle/save/save_fixture.h"

// What happens to saved games when everything goes wrong.

namespace puzzle {
namespace {

class SaveLossTest : public SaveFixture {
 protected:
  // The digit changes with each pass over the board, so that a stale cell shows: turn 0 writes 1
  // into cell 0, and turn 81 writes 2 there.
  static int DigitOf(int turn) { return (turn + turn / 81) % 9 + 1; }

  // Opens the game, goes on with the level or begins one, and plays until somebody ends it. The
  // number of every move goes into the pipe once it counts as saved.
  [[noreturn]] void PlayForEver(int pipe) {
    DbProvider provider = OpenDb();
    SaveManager saves(provider);
    Level level = NewLevel();
    // Cells and the turn count are all that is carried over, because the next cell and digit
    // follow from the turn alone.
    if (auto saved = saves.LoadLevelProgress(GameMode::Killer)) {
      level.Data->Cells = saved->Data->Cells;
      level.Data->Statistics.Turns = saved->Data->Statistics.Turns;
    } else {
      saves.AddExcludedLevel(*level.Config, GameType::Default);
    }
    while (true) {
      const int turn = level.Data->Statistics.Turns;
      level.Model.SetCell({turn % 9, turn / 9 % 9}, DigitOf(turn), false, false);
      saves.SaveLevelProgress(level.Model);
      if (write(pipe, &turn, sizeof turn) != sizeof turn) _exit(1);
    }
  }
};

TEST_F(SaveLossTest, AMoveThatWasSavedOutlivesTheProgram) {
  std::mt19937 random(1);
  int lastMove = 0;
  for (int round = 0; round < 30; ++round) {
    // Every few rounds begin without a file, so that some end while it is made.
    const bool isNew = round % 3 == 0;
    if (isNew) {
      std::filesystem::remove_all(File().parent_path());
      lastMove = 0;
    }
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t game = fork();
    if (game == 0) PlayForEver(ends[1]);
    // The parent must close its writing end, or read would wait for ever once the child is dead.
    close(ends[1]);
    const auto hearMove = [&] { return read(ends[0], &lastMove, sizeof lastMove) > 0; };
    // A game that goes on must report one move before it is killed; a new one may die before its
    // first.
    if (!isNew) {
      ASSERT_TRUE(hearMove());
    }
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 40'000));
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    // The pipe keeps what the child wrote before it died; the last number read stays in lastMove.
    while (hearMove()) {
    }
    close(ends[0]);

    DbProvider provider = OpenDb();
    ASSERT_TRUE(provider.Initialized()) << round;
    const auto saved = SaveManager(provider).LoadLevelProgress(GameMode::Killer);
    // Zero stands for no report as well as for a report of the first move, so neither is checked.
    if (lastMove == 0) continue;
    ASSERT_TRUE(saved) << round;
    // Turns counts the moves made, so after move 41 it is at least 42. It is more when the child
    // died between saving and reporting.
    EXPECT_GT(saved->Data->Statistics.Turns, lastMove) << round;
    EXPECT_EQ(saved->Data->Cells[lastMove % 81], DigitOf(lastMove)) << round;
  }
}

// Begins levels and wins them, one after the other. The number of a level goes into the pipe once
// its win counts as saved.
TEST_F(SaveLossTest, ALevelIsEitherInProgressOrWon) {
  std::mt19937 random(2);
  for (int round = 0; round < 30; ++round) {
    std::filesystem::remove_all(File().parent_path());
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t game = fork();
    if (game == 0) {
      DbProvider provider = OpenDb();
      SaveManager saves(provider);
      for (int id = 1;; ++id) {
        Level level = NewLevel(id);
        saves.AddExcludedLevel(*level.Config, GameType::Default);
        saves.SaveLevelProgress(level.Model);
        // The win and the removal of the board share one transaction; a kill between them would
        // otherwise leave a level both won and in progress.
        saves.AsOne([&] {
          saves.AddCompletedLevel(level.Model);
          saves.ClearSavedProgress(GameMode::Killer);
        });
        if (write(ends[1], &id, sizeof id) != sizeof id) _exit(1);
      }
    }
    close(ends[1]);
    int lastWin = 0;
    const auto hearWin = [&] { return read(ends[0], &lastWin, sizeof lastWin) > 0; };
    ASSERT_TRUE(hearWin());
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 10'000));
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    while (hearWin()) {
    }
    close(ends[0]);

    DbProvider provider = OpenDb();
    const auto saved = SaveManager(provider).LoadLevelProgress(GameMode::Killer);
    const auto wins = provider.Ask(
        [](DbConnection& db) { return *db.Number("SELECT count(*) FROM completed_levels"); });
    EXPECT_GE(wins, lastWin) << round;
    // One win more than reported is allowed, as the child may die after the transaction and before
    // the write.
    EXPECT_LE(wins, lastWin + 1) << round;
    if (saved) {
      // With 3 wins stored, only level 4 can be in progress.
      EXPECT_EQ(saved->Id, wins + 1) << round;
    }
  }
}

TEST_F(SaveLossTest, AFullDiskEndsNoGameAndKeepsTheOldSave) {
  DbProvider provider = OpenDb();
  SaveManager saves(provider);
  Level level = NewLevel();
  saves.AddExcludedLevel(*level.Config, GameType::Default);
  level.Model.AfterCellChanged.Add(&level.Model, [&](CellChangedMeta&) {
    saves.SaveSoon(&level.Model, [&] { saves.SaveLevelProgress(level.Model); });
  });
  const auto saved = [&] { return saves.LoadLevelProgress(GameMode::Killer)->Data->Cells; };
  for (int cell = 0; cell < 40; ++cell) {
    level.Play(cell);
    Frame();
  }
  saves.SaveSecretLevelProgress(level.Model);
  const std::vector<int> before = level.Data->Cells;
  {
    const engine::FullDisk full(1000);
    for (int cell = 40; cell < 45; ++cell) {
      level.Play(cell);
      Frame();
    }
    EXPECT_EQ(level.Model.CountCorrectCells(), 45) << "the game goes on";
    EXPECT_EQ(saved(), before);
    EXPECT_THROW(saves.SaveLevelProgress(level.Model), DbError);
    EXPECT_EQ(provider.Trouble(), DbTrouble::NotWritable);
    EXPECT_ANY_THROW(saves.SaveSecretLevelProgress(level.Model));
    EXPECT_EQ(saves.LoadSecretLevelProgress(*level.Config)->Data->Cells, before);
  }
  level.Play(80);
  Frame();
  // The state is written whole, so this one save also brings in the five moves that failed.
  EXPECT_EQ(saved(), level.Data->Cells) << "there is room again";
  EXPECT_EQ(provider.Trouble(), DbTrouble::None);
}

TEST_F(SaveLossTest, ASecretLevelStaysUntilItsEndIsStored) {
  DbProvider provider = OpenDb();
  SaveManager saves(provider);
  Level level = NewLevel();
  saves.SaveSecretLevelProgress(level.Model);
  const LevelConfig& config = *level.Config;
  const auto comesBack = [&] { return SaveManager(provider).HasSecretLevelProgress(config); };
  {
    const engine::FullDisk full(1000);
    saves.StoreEvent({.What = GameRecord::Event::Won,
                      .Type = GameType::SecretLevel,
                      .Mode = config.Mode,
                      .Difficulty = config.Difficulty,
                      .LevelId = config.LevelId},
                     [&] {
                       saves.AddCompletedLevel(level.Model);
                       saves.ClearSecretProgress();
                     });
    // The win waits in this manager's queue, so the level is over here; a new manager knows only
    // the file.
    EXPECT_FALSE(saves.HasSecretLevelProgress(config));
    EXPECT_TRUE(comesBack()) << "at the next start";
  }
  // This change first stores the waiting win, which also removes the file.
  saves.AddExcludedLevel(config, GameType::Default);
  EXPECT_FALSE(comesBack());
}

TEST_F(SaveLossTest, TheLogBesideTheDatabaseStaysSmall) {
  DbProvider provider = OpenDb();
  SaveManager saves(provider);
  Level level = NewLevel();
  std::uintmax_t largest = 0;
  for (int move = 0; move < 1100; ++move) {
    level.Model.ToggleEdit({move % 9, move / 9 % 9}, move % 7 + 1, false);
    saves.SaveLevelProgress(level.Model);
    largest = std::max(largest, std::filesystem::file_size(File().string() + "-wal"));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // The limit is 7 MiB, or 7,340,032 bytes.
  EXPECT_LT(largest, 7u << 20);
}

}  // namespace
}  // namespace puzzle
