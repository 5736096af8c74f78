/*
 * Plays whole levels through the driver's text commands, once for each device, and checks what the
 * cells show and what the model holds. Most tests call Open, send commands with Do and read the
 * board back with Row; StartAgain begins the game anew from what was saved. The level has its
 * first two rows empty and the others given. Its solution begins 123456789, 456789123, 789123456,
 * and the expected strings follow from that.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "app/test_game.h"
#include "engine/testing/node_report.h"
#include "ui/gallery/window_stage.h"

namespace app {
namespace {

class PlayTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // What the level begins with has been said, and its clock runs.
  void Open() {
    Start(GetParam(), {"--level", "killer:easy:1"});
    Do("wait 4");
  }
  // As after a crash, some seconds later.
  void StartAgain() {
    // Settings are written out first, since otherwise they may not have reached the disk yet. The
    // start below names no level, so whatever is on the board afterwards was loaded.
    engine::Preferences::Get().Save();
    Start(GetParam());
    Do("wait 1");
  }

  // Commands of the driver, separated by commas.
  void Do(const std::string& commands) {
    std::istringstream all(commands);
    // The text is cut at each comma, so no command may contain one. A command that fails is
    // reported by name, and those after it still run.
    for (std::string command; std::getline(all, command, ',');)
      EXPECT_EQ(Play(command), "ok") << command;
  }
  // What the cells of a row show; a dot where there is no digit.
  std::string Row(int y) {
    std::string digits;
    for (int x = 0; x < 9; ++x) {
      const std::string text = Play("text " + Cell(x, y));
      digits += text.empty() ? "." : text;
    }
    return digits;
  }
  // A finger goes from one cell to another.
  void Slide(puzzle::GridPoint from, puzzle::GridPoint to) {
    // The cell has to be on the screen: what FindShown returns is used without a check for null.
    const auto place = [this](puzzle::GridPoint cell) {
      return engine::FindShown(App().World(), Cell(cell.x, cell.y))->WorldPosition();
    };
    // The drag command takes the way relative to its start, then the seconds it lasts.
    const engine::Vec2 way = place(to) - place(from);
    Do("drag " + Cell(from.x, from.y) + " " + std::to_string(way.X) + " " + std::to_string(way.Y) +
       " 0.3");
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, PlayTest, EveryDevice, DeviceName);

TEST_P(PlayTest, EveryControlDoesItsWork) {
  Open();
  EXPECT_EQ(Row(0), ".........");
  EXPECT_EQ(Row(2), "789123456");

  // Digits and undo.
  Enter(0, 1);
  // The third argument is added to the right digit: cell 1 wants a 2 and gets a 3, which is the
  // one mistake counted below.
  Enter(1, 2, 1);
  EXPECT_EQ(Row(0), "13.......");
  EXPECT_EQ(Model().Data().Statistics.Mistakes, 1);
  Do("tap _undoButton");
  EXPECT_EQ(Row(0), "1........");

  // Notes, and erasing them.
  Do("tap _editsToggle");
  Do("tap " + Cell(4, 0) + ",key 2");
  Do("key 5");
  // Bit n stands for note n, so the notes 2 and 5 give 4 + 32 = 36.
  EXPECT_EQ(Model().GetEditsBits(4), 1 << 2 | 1 << 5);
  // Notes are switched off again here, so that what follows works on digits.
  Do("key Delete,tap _editsToggle");
  EXPECT_EQ(Model().GetEditsBits(4), 0);

  // The hint fills the selected cell. When the last one is spent, the next costs nothing but the
  // tap.
  Do("tap " + Cell(8, 1) + ",tap _hintButton");
  EXPECT_EQ(Row(1), "........3");
  Do("tap " + Cell(7, 1) + ",tap _hintButton");
  EXPECT_EQ(Row(1), ".......23");
}

// What is pressed faster than frames come meets what the press before has done.
TEST_P(PlayTest, PressesWithinOneFrameKeepTheirOrder) {
  Open();
  Do("tap " + Cell(0, 0));
  // The input is fed directly, without the driver, so no frame passes between the presses. They
  // are all dealt with in the wait further down.
  engine::Input& input = engine::Input::Get();
  const auto type = [&](const std::string& key) {
    for (const bool isDown : {true, false}) input.Key(key, isDown);
  };
  const auto click = [&](const std::string& node) {
    const engine::Vec2 place = Node(node).WorldBounds().Center();
    input.Press(0, place);
    input.Release(0, place);
  };
  const auto answer = [](int x, int y) { return std::to_string(Answer(x, y)); };

  for (int x = 0; x < 9; ++x) {
    type(answer(x, 0));
    type("Right");
  }
  for (int x = 0; x < 3; ++x) {
    click(Cell(x, 1));
    type(answer(x, 1));
  }
  click(Cell(3, 1));
  type(answer(3, 1));
  click(Cell(4, 1));
  type("N");
  type("5");
  type("N");
  // The selection moves away before the undoing, which has to follow the order of moves and not
  // the selected cell. The first undo takes the note from cell 13, the second the 7 from cell 12,
  // and 456 stays.
  type("Left");
  type("Ctrl+Z");
  type("Ctrl+Z");
  Do("wait 0.1");
  EXPECT_EQ(Row(0) + Row(1), "123456789456......");
  EXPECT_EQ(Model().GetEditsBits(13), 0);
  EXPECT_EQ(Model().Data().Statistics.Mistakes, 0);

  Do("tap _themeSelectorButton,wait 0.5,key 5,key Down,key Escape,wait 0.5");
  EXPECT_EQ(Row(1), "456......") << "nobody plays under the themes";
}

TEST_P(PlayTest, ANumberCanBeArmed) {
  Open();
  core::Service<puzzle::GlobalSettings>().SetValue(puzzle::SettingsItemType::NumberFirstInput,
                                                   true);
  const std::string third = "NumberButton#" + std::to_string(Answer(2, 0));
  // Held for 1.2 seconds, the button arms its number, here 3. Each cell tapped from then on gets a
  // 3, even the first of the second row, where a 4 belongs.
  Do("hold " + third + " 1.2,tap " + Cell(2, 0));
  EXPECT_EQ(Row(0), "..3......");
  Do("tap " + Cell(0, 1));
  EXPECT_EQ(Row(1), "3........") << "it stays armed";
  Do("tap " + third + ",tap " + Cell(3, 0));
  EXPECT_EQ(Row(0), "..3......") << "until a number is tapped";
}

TEST_P(PlayTest, AFingerThatSlidesOffAKeyEntersNothing) {
  const std::string slide = "drag NumberButton#" + std::to_string(Answer(0, 0)) + " 0 -90 0.2";
  Open();
  Do("tap " + Cell(0, 0) + "," + slide);
  EXPECT_EQ(Row(0), ".........");
  // Groups are set before Open, because it starts the game anew. Now the same slide enters the
  // digit.
  SetGroups(R"("ab_onbrd_new":"","ab_touch_new":"")");
  Open();
  Do("tap " + Cell(0, 0) + "," + slide);
  EXPECT_EQ(Row(0), "1........") << "for those who have it the other way";
}

TEST_P(PlayTest, WithoutFastInputThereIsAnEraser) {
  SetGroups(R"("ab_onbrd_new":"","ab_numfirst_new":"ab_numfirst_new_off")");
  Open();
  Enter(0, 1, 1);
  Do("tap _clearButton");
  EXPECT_EQ(Row(0), ".........");
  // The driver can't tap what isn't there, so a failure proves that the switch is missing.
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _fastToggle")));
}

TEST_P(PlayTest, ALevelIsSolvedInFastInput) {
  Open();
  Do("tap _fastToggle,wait 0.5,tap _playButton,wait 0.5");
  for (int number = 1; number <= 9; ++number) {
    // Odd numbers are picked by key and even ones by button, so both ways are tried in one level.
    if (number % 2)
      Do("key " + std::to_string(number));
    else
      Do("tap NumberButton#" + std::to_string(number));
    // Each number belongs into two of the 18 empty cells; the 1, for example, into cells 0 and 15.
    for (int cell = 0; cell < 18; ++cell)
      if (Answer(cell % 9, cell / 9) == number) Do("tap " + Cell(cell % 9, cell / 9));
  }
  EXPECT_EQ(Row(0) + Row(1), "123456789456789123");
  EXPECT_TRUE(Model().IsResolved());
  EXPECT_EQ(Model().Data().Statistics.Mistakes, 0);
}

TEST_P(PlayTest, FastInputNeedsNoMouse) {
  Open();
  Do("tap _fastToggle,wait 0.5,key Return,wait 0.5,tap " + Cell(0, 1));
  // The arrows start from the tapped cell: up to cell 0 for the 1, then three to the right and one
  // down to cell 12 for the 7.
  Do("key Up,key 1,key Space,key Right,key Right,key Right,key Down,key 7,key Space");
  EXPECT_EQ(Row(0) + Row(1), "1...........7.....") << "a cell keeps the selection";
  // The way down and up passes a given 1 in the third row. Space still puts a 7 beside the first
  // one.
  Do("key Down,key Up,key Left,key Space");
  EXPECT_EQ(Row(1), "..77.....") << "nor is the number of a full one picked up on the way";
}

TEST_P(PlayTest, InFastInputNoNumberComesAsASurprise) {
  Open();
  Do("tap _fastToggle,wait 0.5,key Escape,wait 0.5");
  EXPECT_EQ(Play("text _fastToggle/_text"), "Fast on") << "it was explained, and is on";
  // The first tap meets a given 7 and picks it up, the second puts it into an empty cell.
  Do("tap " + Cell(0, 2) + ",tap " + Cell(3, 1));
  EXPECT_EQ(Row(1), "...7.....") << "the seven of the board";
  // The 1 goes where a 9 belongs. This is the single mistake that is counted at the end.
  Do("tap _undoButton,tap " + Cell(5, 1));
  EXPECT_EQ(Row(1), ".....1...") << "whoever takes a right number back begins with the first one";
  Do("key Delete,key 7");
  EXPECT_EQ(Row(1), ".........");
  // The 7 typed above goes into the first cell, then the given 8 is picked up and goes into the
  // next.
  Do("tap " + Cell(6, 0) + ",tap " + Cell(1, 2) + ",tap " + Cell(7, 0));
  EXPECT_EQ(Row(0), "......78.") << "a tap on an eight goes on with eights";

  // A finger that is not still puts no four beside a four, and picks up no other number. Notes go
  // into all cells on its way.
  Do("key 4");
  Slide({0, 1}, {5, 1});
  // This slide begins on a given 2 and ends on an empty cell. Neither is the 2 picked up nor a
  // second 4 put down.
  Slide({4, 2}, {4, 0});
  EXPECT_EQ(Row(0) + Row(1), "......78.4........");
  Do("tap _editsToggle,key 5");
  Slide({1, 1}, {3, 1});
  // The slide has put a 5 into the notes of three cells, and a tap on the middle one takes it out
  // again. So the odd columns hold 32 and the even ones 0.
  Do("tap " + Cell(2, 1));
  for (int x = 1; x < 5; ++x) EXPECT_EQ(Model().GetEditsBits(9 + x), x % 2 ? 1 << 5 : 0) << x;

  // Tapping the 4 picks it up again, and this is the number that has to outlast the restart.
  Do("tap " + Cell(0, 1) + ",tap _editsToggle");
  StartAgain();
  Do("tap " + Cell(3, 0));
  EXPECT_EQ(Row(0), "...4..78.") << "a level goes on with the number it was left with";
  EXPECT_EQ(Model().Data().Statistics.Mistakes, 1);
}

TEST_P(PlayTest, WhoLooksForANumberIsToldOfFastInput) {
  const auto isTold = [this](const std::string& commands) {
    Do(commands);
    return engine::FindShown(App().World(), "_fastModeTooltip/_view") != nullptr;
  };
  // One tap meets a given digit, the other an empty cell.
  const std::string right = "tap " + Cell(0, 2), wrong = "tap " + Cell(0, 0);
  const std::string three = right + "," + right + "," + right;
  Open();
  // Two taps on a full cell, then one on an empty cell, which starts the count anew. Two more are
  // not enough, and the next one is the third in a row.
  EXPECT_FALSE(isTold(right + "," + right + "," + wrong + "," + right + "," + right));
  EXPECT_TRUE(isTold(right));
  EXPECT_FALSE(isTold("wait 3"));
  EXPECT_FALSE(isTold(three)) << "not twice a day";
  // The three taps before were in vain but still count, so on the new day a single one is enough.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 1, 2, 1));
  EXPECT_TRUE(isTold(right)) << "the next one tries again";
  EXPECT_FALSE(isTold("tap _pauseButton"));
  Do("wait 0.5,tap _resumeButton,wait 0.5");
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 1, 3, 2));
  EXPECT_TRUE(isTold("wait 3," + three));
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 1, 4, 3));
  // It was told on three different days by now, and a fourth day brings nothing more.
  EXPECT_FALSE(isTold("wait 3," + three)) << "three times are enough";
}

TEST_P(PlayTest, ATurnedTabletPlaysOn) {
  Open();
  Enter(0, 1);
  Do("tap _editsToggle");
  const engine::Vec2 button = engine::FindShown(App().World(), "_undoButton")->WorldPosition();
  // The parameter is a plain C string. Making one side a std::string compares the letters and not
  // the addresses.
  if (GetParam() != std::string("phone")) {
    App().Turn();
    Do("wait 0.1");
    EXPECT_NE(engine::FindShown(App().World(), "_undoButton")->WorldPosition(), button);
  }
  EXPECT_EQ(Row(0), "1........");
  Do("tap " + Cell(1, 0) + ",key 5");
  EXPECT_EQ(Model().GetEditsBits(1), 1 << 5) << "notes are still on";
  // The first undo takes back the note, the second the digit, so the turn has kept the order of
  // moves.
  Do("tap _editsToggle,tap _undoButton,tap _undoButton");
  EXPECT_EQ(Row(0), ".........");
}

TEST_P(PlayTest, AfterACrashEveryMoveIsThere) {
  Open();
  Enter(3, 4);
  // Cell 13 wants an 8 and gets a 9, so that a mistake has to be kept as well.
  Enter(13, 14, 1);
  Do("tap _editsToggle");
  Do("tap " + Cell(5, 1) + ",key 7");
  const std::string rows = Row(0) + Row(1);
  StartAgain();
  EXPECT_EQ(Row(0) + Row(1), rows);
  EXPECT_EQ(Model().GetEditsBits(14), 1 << 7);
  EXPECT_EQ(Model().Data().Statistics.Mistakes, 1);
  // The note and the wrong digit go, in this order, and the 4 in cell 3 stays.
  Do("tap _undoButton,tap _undoButton");
  EXPECT_EQ(Row(0) + Row(1), "...4..............") << "the way back is there, too";
}

TEST_P(PlayTest, TheThirdMistakeLosesTheLevel) {
  // Puts 2, 3 and 4 where 1, 2 and 3 belong: three mistakes in a row.
  const auto lose = [this] { Enter(0, 3, 1); };
  Open();
  lose();
  EXPECT_EQ(Row(0), "234......");
  // The level is over, so a cell can't be tapped, and the key below must not reach the board
  // either.
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap " + Cell(5, 0))));
  Do("key 6,wait 1");
  EXPECT_EQ(Row(0), "234......");
  Do("tap _cancelButton,wait 1,tap _restartButton,wait 2");
  EXPECT_EQ(Row(0), ".........") << "the same level, from its beginning";
  EXPECT_EQ(Model().Config().LevelId, 1);

  lose();
  StartAgain();
  EXPECT_EQ(Play("text _startButton"), "New game");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _continueButton"))) << "it is lost";
}

TEST_P(PlayTest, ASolvedBoardIsSeenThenTheNextLevelIsOneTapAway) {
  Open();
  Enter(0, 18);
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _pauseButton")));
  Do("wait 0.5");
  EXPECT_EQ(Row(0) + Row(1), "123456789456789123") << "nothing covers it";
  Do("wait 2,tap _nextButton,wait 1,tap _easyRow,wait 2");
  EXPECT_EQ(Row(0), ".........");
  EXPECT_GT(Model().Config().LevelId, 1);
}

TEST_P(PlayTest, TheDriverSolvesALevelAsSoonAsItIsThere) {
  Start(GetParam());
  Do("until _startButton,tap _startButton,wait 0.5,tap _easyRow");
  std::string answer;
  // The command is tried again after each short frame until the level is there to be solved, for
  // at most 100 frames or 1.6 seconds.
  for (int frame = 0; frame < 100 && answer != "ok"; ++frame) {
    Do("wait 0.016");
    answer = Play("solve 17");
  }
  EXPECT_EQ(answer, "ok");
}

TEST_P(PlayTest, PausedItHidesTheBoardAndStandsStill) {
  Open();
  Enter(0, 1);
  Do("wait 3");
  const float time = Model().Data().Statistics.TimePlayed;
  Do("key Escape,wait 5");
  // The given digits of the third row are hidden too, not just those of the player.
  EXPECT_EQ(Row(0) + Row(2), "..................");
  EXPECT_LT(Model().Data().Statistics.TimePlayed, time + 1);

  StartAgain();
  EXPECT_EQ(Row(2), ".........") << "it opens as it was left";
  EXPECT_GT(Model().Data().Statistics.TimePlayed, time - 1);
  // The five seconds before the tap are still paused. If they counted, the time would be past the
  // upper limit below.
  Do("wait 5,tap _resumeButton,wait 2.3");
  EXPECT_EQ(Row(0), "1........");
  EXPECT_GT(Model().Data().Statistics.TimePlayed, time + 1);
  EXPECT_LT(Model().Data().Statistics.TimePlayed, time + 4);
}

TEST_P(PlayTest, NothingMovesWhileNobodyPlays) {
  Open();
  Enter(0, 1);
  Enter(1, 2, 1);
  Do("tap _editsToggle,key 5,tap _undoButton,hover NumberButton#5,wait 5");
  int busyFrames = 0;
  for (int frame = 0; frame < 600; ++frame) {
    Do("wait 0.016");
    // Counts the frames after which something is due within 0.1 seconds. A clock that ticks once a
    // second makes about six of them a second, some 60 in the 9.6 seconds played here.
    busyFrames += App().World().SecondsUntilDue() < 0.1;
  }
  EXPECT_LE(busyFrames, 70) << "in ten seconds; those right before the clock ticks";
  Do("key Escape,wait 21");  // the last save may come twenty seconds later
  EXPECT_GE(App().World().SecondsUntilDue(), 600) << "then another day may have begun";

  // Nor in any window that is left open, or after it.
  Do("open gallery/window");
  auto& windows = *App().World().FindAny<ui::gallery::StageWindowsManager>();
  for (const std::string& name : windows.AllWindows()) {
    windows.Show(name);
    Do("wait 10");
    // These have a ring that turns until something has come. And as the test game has no pictures
    // of cups, who waits for one asks for the network twice a second.
    if (name != "LoadingScreen" && name != "AdWarningWindowController" && name != "KitWindow") {
      EXPECT_GE(App().World().SecondsUntilDue(), 0.5) << name;
    }
    // The window is closed and gets three seconds to go away, so nothing of it may ask for frames
    // afterwards.
    windows.Back();
    Do("wait 3");
    EXPECT_GE(App().World().SecondsUntilDue(), 600) << name << " was closed";
  }
}

TEST_P(PlayTest, TheClockRunsOnlyWhileThePlayerLooks) {
  Open();
  const auto changeAd = [](services::AdState state) {
    core::Service<services::IAdsSudokuManager>().InterstitialStateChanged.Raise(state);
  };
  const auto secondsIn = [&](const std::string& commands) {
    const float before = Model().Data().Statistics.TimePlayed;
    Do(commands);
    return std::lround(Model().Data().Statistics.TimePlayed - before);
  };
  // The limits leave a second of room, as the clock needn't start or stop exactly with the
  // command.
  EXPECT_GE(secondsIn("wait 5"), 4);
  EXPECT_LE(secondsIn("focus out,wait 5,focus in"), 1);
  EXPECT_LE(secondsIn("minimise,wait 5,restore"), 1);
  changeAd(services::AdState::showing);
  // A click on the ad doesn't end it: the clock stands still until the ad is closed.
  changeAd(services::AdState::clicked);
  EXPECT_LE(secondsIn("wait 5"), 1);
  changeAd(services::AdState::closed);
  EXPECT_GE(secondsIn("wait 5"), 4);
}

}  // namespace
}  // namespace app
