/*
 * Tests what reaches the disk and what the player is told when something doesn't. Trouble is made
 * from outside, by a lock on the database, a full disk, folders that can't be entered or damaged
 * files, and Notice then reads the line on the screen. Starting the game a second time within a
 * test shows what was really saved.
 */
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "core/container/scene_helper.h"
#include "engine/device/preferences.h"
#include "engine/device/test_full_disk.h"
#include "puzzle/save/db_connection.h"

// What a player sees of saving: nothing, until something is wrong.

namespace app {
namespace {

class SavedPlayTest : public testing::Test, protected TestGame {
 protected:
  static std::filesystem::path File() {
    return engine::Folders::Get().Persistent / "save/db.sqlite";
  }
  // The driver fails to read a line that isn't shown, and that counts here as no notice.
  std::string Notice() {
    const std::string text = Play("text _line");
    return engine::Driver::IsFailure(text) ? "" : text;
  }
};

TEST_F(SavedPlayTest, SettingsOutliveACrash) {
  Start("phone");
  engine::Preferences::Get().SetInteger("coins", 7);
  Play("wait 1.1");
  // Nobody calls Save here: the game has to write the file by itself. It gets up to 100 turns of
  // 0.05 seconds, five in all, and the loop ends as soon as the file is there.
  for (int i = 0;
       i < 100 && !std::filesystem::exists(engine::Folders::Get().Persistent / "preferences.json");
       ++i)
    Play("real 0.05");
  Start("phone");
  EXPECT_EQ(engine::Preferences::Get().GetInteger("coins"), 7);
}

TEST_F(SavedPlayTest, WhoPlaysWithoutSavingIsTold) {
  Start("phone", {"--level", "killer:easy:1"});
  EXPECT_EQ(Notice(), "");
  puzzle::DbConnection other(File());
  // In SQLite this takes the write lock at once, so the game can't write until the COMMIT below.
  other.RunScript("BEGIN IMMEDIATE");
  Play("key " + std::to_string(Answer(0, 0)));
  EXPECT_EQ(Notice(), "Another program is using your saved games: nothing is being saved.");
  Play("tap _line");
  EXPECT_NE(Notice(), "") << "it stays as long as it is true";
  other.RunScript("COMMIT");
  // The lock is gone, and within this time the game must have saved again by itself. The digit
  // typed meanwhile is then found after the restart.
  Play("wait 24");
  EXPECT_EQ(Notice(), "");
  Start("phone");
  Play("tap _continueButton");
  Play("wait 1");
  EXPECT_EQ(Play("text " + Cell(0, 0)), "1");
}

TEST_F(SavedPlayTest, TheLineGoesWhenThereIsRoomAlsoWhereNobodyPlays) {
  for (const bool isFullAtTheStart : {true, false}) {
    SCOPED_TRACE(isFullAtTheStart);
    std::optional<engine::FullDisk> full;
    if (isFullAtTheStart) full.emplace(1000);
    Start("phone", {"--level", "killer:easy:1"});
    // The disk is full from here on in both rounds; in the first it was so before the start, too.
    full.emplace(1000);
    // Leaves the level, so that the line has to go on the start screen, with no further move to
    // bring about a save.
    Do({"key " + std::to_string(Answer(0, 0)), "wait 1", "tap _backButton", "wait 30"});
    EXPECT_NE(Notice(), "");
    full.reset();
    Do({"wait 31", "real 0.2", "wait 1"});
    EXPECT_EQ(Notice(), "");
  }
}

// On a phone and on a tablet the button lies where the level has its controls.
TEST_F(SavedPlayTest, ASecondClickOnContinueIsNotMeantForTheLevel) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"})
    for (const char* pause : {"wait 0.2", "wait 0.4", "wait 0.6", "wait 0.8"}) {
      Start(device, {"--level", "killer:easy:1"});
      Do({"tap " + Cell(1, 0), "key 3", "key Delete", "tap _backButton", "wait 1"});
      // The command is made while the button is shown and keeps its place. Played again later, it
      // hits whatever lies there by then.
      const std::string tap = TapAt("_continueButton");
      for (const std::string& command : {tap, std::string(pause), tap}) Play(command);
      Play("until " + Cell(0, 0));
      // Cell 1 was left empty and selected, so a number button hit by the second tap would show
      // here.
      EXPECT_EQ(Model().GetCell(1), 0) << device << ", " << pause;
      Do({"wait 0.3", "key 2"});
      EXPECT_EQ(Model().GetCell(1), 2) << "keys are meant for the level";
    }
}

// Links that lead nowhere but to themselves are closed to everybody, also to the administrator.
TEST_F(SavedPlayTest, FoldersThatNobodyCanEnterKeepNobodyFromPlaying) {
  for (const char* folder : {"data/data/save", "data/OrvaneData"})
    std::filesystem::create_symlink(Folder() / folder, Folder() / folder);
  Start("phone", {"--level", "killer:easy:1"});
  Enter(0, 1);
  EXPECT_EQ(Play("text " + Cell(0, 0)), "1");
  EXPECT_EQ(Notice(), "Your game is not being saved: its folder can’t be written.");
}

TEST_F(SavedPlayTest, WithoutALevelTheStartScreenComes) {
  Start("phone");
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  Play("wait 2");
  EXPECT_EQ(Play("text _startButton"), "New game");
}

TEST_F(SavedPlayTest, ASolvedBoardThatWasLeftPausedIsWonAndSeen) {
  Start("phone", {"--level", "killer:easy:1"});
  Play("wait 4");  // until the clock runs
  // Written straight into the model, past all input, so the board is full and right without a last
  // move that wins the level.
  for (int cell = 0; cell < 18; ++cell) Model().Data().Cells[cell] = Answer(cell % 9, cell / 9);
  Play("wait 6");
  Play("key Escape");
  // The first start shows the solved board, the second no longer offers to continue it.
  Start("phone");
  EXPECT_EQ(Play("text " + Cell(0, 0)), "1");
  Start("phone");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _continueButton"))) << "it was counted";
}

TEST_F(SavedPlayTest, DamageIsToldUntilTheLineIsTouched) {
  Start("phone", {"--level", "killer:easy:1"});
  engine::Preferences::Get().Save();
  // Each round damages one file and starts the game. The tap at the end takes the line away, as
  // the next round expects to begin without one.
  for (const char* file : {"save/db.sqlite", "preferences.json", "Stats/stats_data"}) {
    SCOPED_TRACE(file);
    EXPECT_EQ(Notice(), "");
    engine::WriteWhole(engine::Folders::Get().Persistent / file, std::string(5000, 'x'));
    Start("phone");
    EXPECT_EQ(Notice(), "Saved data was damaged. What could be read was kept.");
    engine::Preferences::Get().Save();
    Play("tap _line");
  }
}

TEST_F(SavedPlayTest, ALevelThatFailsToOpenGivesWayToTheStartScreen) {
  Start("phone", {"--level", "killer:easy:1"});
  engine::World& world = App().World();
  // The earlier function is copied into the new one before it is replaced, so all other scenes are
  // still built as before.
  world.BuildScene = [build = world.BuildScene](const std::string& name, engine::Node& root) {
    return name != "KillerGameScene" && build(name, root);
  };
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  Play("wait 3");
  EXPECT_EQ(Play("tap _startButton"), "ok");
}

TEST_F(SavedPlayTest, WhereNoLevelOpensThereIsALineAndNoEmptyScreen) {
  Start("phone");
  const auto levels = engine::Folders::Get().Content / "levels/killer";
  for (const auto& pack : std::filesystem::directory_iterator(levels))
    engine::WriteWhole(pack.path(), "damaged");
  Start("phone");
  // Damaged levels aren't noticed at the start, but when one is to be opened.
  EXPECT_EQ(Notice(), "");
  Do({"tap _startButton", "wait 1", "tap _easyRow", "wait 2"});
  EXPECT_EQ(Notice(), "No level can be opened. Please install the game again.");
  EXPECT_EQ(Play("tap _startButton"), "ok");
}

}  // namespace
}  // namespace app
