// The math puzzle as it is played: by taps, by dragging, by keys, and over the end of the program.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "engine/device/test_full_disk.h"
#include "engine/ui/input/input.h"
#include "math_puzzle/board/grid_math_puzzle.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "math_puzzle/progress/math_puzzle_progress.h"

namespace app {
namespace {

using core::Service;
using engine::Input;
using engine::Vec2;
using math_puzzle::MathBoard;
using math_puzzle::MathPuzzleProgress;

// Marks both a clue that lies in no hole and a space that holds no clue, so PlaceOf and the search
// for an open hole compare with the same value.
constexpr int None = MathBoard::None;

class MathPuzzleTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // The first level after the rules: five holes, and the clues 1, 6, 17, 14 and 23.
  void Open() {
    Start(GetParam());
    auto& preferences = engine::Preferences::Get();
    // The level is put into the preferences of a game that already runs, so the window has to be
    // reopened before the board shows it.
    preferences.SetText("mplvl", "1");
    preferences.SetText("mptutorialcomplete", "True");
    preferences.SetText("mplvlsave", R"({"Num":0,"Code":"iJOJMgcAAhQE","SavedData":[0,-1]})");
    Service<math_puzzle::IMathPuzzleController>().ReopenWindow();
    Do({"wait 0.5"});
  }
  // Cell numbers as they stand in the node names: 4 / 2 gives 2, so Hole is the node cell2.
  static constexpr int Hole = 4 / 2, OtherHole = 16, LastHole = 42;  // for 1, 6 and 14

  const MathBoard& Board() { return App().World().FindAny<math_puzzle::GridMathPuzzle>()->Board(); }
  int PlaceOf(int clue) { return Board().Clues()[clue].Cell; }
  Vec2 Middle(const std::string& node) { return Node(node).WorldBounds().Center(); }
  static std::string CellId(int cell) { return "cell" + std::to_string(cell); }

  // A drag is told how far to go and not where, so the way is the goal less the present middle:
  // from (100, 50) to (160, 30) it is (60, -20). The wait lets the clue settle before a test asks
  // for its place.
  void Carry(const std::string& clue, Vec2 goal) {
    const Vec2 way = goal - Middle(clue);
    Do({"drag " + clue + " " + std::to_string(way.X) + " " + std::to_string(way.Y) + " 0.2",
        "wait 1"});
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, MathPuzzleTest, EveryDevice, DeviceName);

TEST_P(MathPuzzleTest, ANewcomerIsLedThroughTheFirstMoves) {
  Start(GetParam());
  Play("events");
  Do({"tap MathPuzzleBanner", "wait 1"});
  std::string events = Play("events");
  for (const char* event :
       {"g_tutorial_display", "g_start_anyGame", "g_screen", "g_tutorial_step"}) {
    EXPECT_NE(events.find(event), events.npos) << event;
    // Cutting off what precedes the event checks the order too, since the next one must come
    // later. If one is missing, find gives npos, the whole text goes and the rest fail as well.
    events.erase(0, events.find(event));
  }
  // The first step accepts only clue 4 in cell 70, as played below, so this pair must change
  // nothing.
  Do({"tap cell2", "tap clue0", "wait 1"});
  EXPECT_EQ(PlaceOf(0), None) << "he is asked for something else";
  Do({"tap cell70", "key Escape", "wait 1"});
  EXPECT_FALSE(Service<math_puzzle::IMathPuzzleController>().HasChanges());

  Do({"tap MathPuzzleBanner", "wait 1", "tap cell70", "tap clue4", "wait 1"});
  EXPECT_EQ(PlaceOf(4), 70);
  Carry("clue7", Middle("cell2"));
  EXPECT_EQ(PlaceOf(7), None) << "that is another hole";
  Carry("clue7", Middle("cell28"));
  EXPECT_FALSE(IsSeen("_skipButton"));
  EXPECT_TRUE(Service<math_puzzle::IMathPuzzleController>().HasChanges());

  Do({"solve", "wait 3", "tap _nextButton", "wait 1"});
  EXPECT_EQ(Play("text _title"), "Level 2");
  Do({"key Escape", "wait 1"});
  EXPECT_TRUE(IsSeen("MainMenuWindowView"));
}

TEST_P(MathPuzzleTest, WhatWasDoneOutlivesTheProgram) {
  Open();
  // Leaves one hole open, so the clue looked for below is the one that ends the level.
  Do({"solve 1"});
  // Held by value, so that it can be compared with the board of the next run.
  const MathBoard::SavedData saved = Board().GetSavedData();
  Start(GetParam());
  Do({"wait 1"});
  EXPECT_EQ(TopScreen(), "math_start");
  EXPECT_EQ(Board().GetSavedData(), saved);

  // The last number is still on its way.
  const auto& clues = Board().Clues();
  const auto last = std::ranges::find(clues, None, &MathBoard::Clue::Cell) - clues.begin();
  const auto& cells = Board().Cells();
  const auto hole = std::ranges::find_if(cells, [](const MathBoard::Cell& cell) {
    return cell.Type == MathBoard::CellType::Space && cell.Clue == None;
  });
  Do({"tap " + CellId(int(hole - cells.begin())), "tap clue" + std::to_string(last)});
  // No wait comes before the restart: the move has to be kept from the tap on, not from the
  // landing of the clue, or the next run would still be at level 1.
  Start(GetParam());
  Do({"wait 2"});
  EXPECT_TRUE(IsSeen("_nextButton"));
  EXPECT_EQ(Service<MathPuzzleProgress>().LevelNum(), 2);
}

TEST_P(MathPuzzleTest, OnAFullDiskHeIsToldThatNothingIsSaved) {
  Open();
  {
    // The disk is full only while this object lives. The closing brace makes room before the next
    // move is saved, after which the notice has to go.
    const engine::FullDisk full(1000);
    Do({"solve 4"});
    EXPECT_TRUE(IsSeen("Notice/_text"));
  }
  Do({"solve 3"});
  EXPECT_FALSE(IsSeen("Notice/_text"));
}

TEST_P(MathPuzzleTest, AClueFindsItsHoleFromNearby) {
  Open();
  const Vec2 hole = Middle(CellId(Hole));
  // The drop is 25 units off the middle, by 20 and 15 along the axes, and the clue must still end
  // within 0.1 of it.
  Carry("clue0", hole + Vec2{20, 15});
  EXPECT_EQ(PlaceOf(0), Hole);
  EXPECT_LT((Middle("clue0") - hole).Length(), 0.1f);
  Carry("clue1", hole);
  EXPECT_EQ(PlaceOf(1), Hole);
  EXPECT_EQ(PlaceOf(0), None) << "it had to make way";

  Input& input = Input::Get();
  // A clue held by a finger is shown 80 above it, so a finger 80 below the hole shows the clue
  // right in the hole.
  const Vec2 below = hole - Vec2{0, 80};
  input.Press(1, Middle("clue0"));
  input.Move(1, below);
  Do({"wait 0.5"});
  EXPECT_LT((Middle("clue0") - hole).Length(), 0.1f) << "a finger would hide it";
  const Vec2 aside{60, 0};
  input.Move(1, below + aside);
  // The wait is this short so that a clue that glides after the finger would still be too far
  // behind.
  Do({"wait 0.01"});
  EXPECT_LT((Middle("clue0") - hole - aside).Length(), 0.1f) << "it follows at once";
  // The place of the release counts, not that of the last move, which was 60 further aside. The
  // clue drops into the hole and clue 1 makes way.
  input.Release(1, below);
  Do({"wait 1"});
  EXPECT_EQ(PlaceOf(0), Hole);

  Carry("clue1", hole);
  Carry("clue1", {20, 20});
  EXPECT_EQ(PlaceOf(1), None) << "it was sent away";
  EXPECT_LT((Middle("clue1") - Node("clue1").Parent()->WorldBounds().Center()).Length(), 0.1f);
}

TEST_P(MathPuzzleTest, AClueOnItsWayDoesNotHideOthers) {
  Open();
  // Clue 2 is let go right over clue 1 and is still there when the taps come, as nothing waits in
  // between. The tap must reach clue 1 all the same.
  const Vec2 way = Middle("clue1") - Middle("clue2");
  Do({"drag clue2 " + std::to_string(way.X) + " " + std::to_string(way.Y) + " 0.3",
      "tap " + CellId(Hole), "tap clue1", "wait 1"});
  EXPECT_EQ(PlaceOf(1), Hole);
}

TEST_P(MathPuzzleTest, ItIsThereAfterASudoku) {
  SetGroups(R"("ab_onbrd_new":"","ab_math_new":"ab_math_new_list")");
  Start(GetParam());
  Do({"tap _startButton", "wait 1", "tap _easyRow", "wait 1", "solve", "wait 4", "tap _nextButton",
      "wait 1", "tap _buttonMathPuzzle", "wait 2", "tap _skipButton", "solve", "wait 3"});
  EXPECT_EQ(Play("text _description"), "") << "what the sudoku was praised for";
  Do({"tap _nextButton", "wait 1"});
  EXPECT_EQ(Play("text _title"), "Level 2");
}

TEST_P(MathPuzzleTest, WhoeverLeavesInTheMomentOfTheWinStillSeesIt) {
  Open();
  // The first Escape follows the last clue at once and the second 0.3 seconds later. Neither may
  // cancel the win.
  Do({"solve", "key Escape", "wait 0.3", "key Escape", "wait 3"});
  EXPECT_TRUE(IsSeen("_nextButton"));
}

TEST_P(MathPuzzleTest, WhoeverLetsGoOfAClueWithoutAnAimHasDoneNothing) {
  Open();
  Carry("clue0", Middle(CellId(Hole)));
  Input& input = Input::Get();
  const auto pickUp = [&] {
    input.Press(0, Middle("clue0"));
    Do({"wait 0.5"});
    EXPECT_EQ(PlaceOf(0), None) << "holding it is enough";
    input.Move(0, {100, 300});
    Do({"wait 1"});
    // No part of the world asks for an update within the next second, so a clue held still costs
    // no frames.
    EXPECT_GE(App().World().SecondsUntilDue(), 1) << "it hangs still";
  };
  pickUp();
  Do({"key Escape", "wait 0.5"});
  EXPECT_EQ(PlaceOf(0), Hole);
  // Escape put the clue back while the button was still down, so it is released before the next
  // press. After Cancel no release is needed.
  input.Release(0, {100, 300});
  pickUp();
  input.Cancel();
  Do({"wait 0.5"});
  EXPECT_EQ(PlaceOf(0), Hole) << "the window has lost the mouse";

  // A slow tap is one, too.
  Do({"tap " + CellId(OtherHole), "hold clue1 0.5", "wait 1"});
  EXPECT_EQ(PlaceOf(1), OtherHole);
}

TEST_P(MathPuzzleTest, ItCanBePlayedWithKeys) {
  Open();
  // The 1 is a clue by itself, but a 7 only 0.1 seconds later makes it 17, the clue with index 2.
  // Below, a whole second passes after the 1, so it stands alone.
  Do({"key Tab", "key 1", "wait 0.1", "key 7", "wait 1"});
  EXPECT_EQ(PlaceOf(2), Hole) << "17, and not 1";
  EXPECT_EQ(PlaceOf(0), None);
  Do({"key Backspace", "key 1", "wait 1", "key Down", "key 6", "wait 1"});
  EXPECT_EQ(PlaceOf(2), None);
  EXPECT_EQ(PlaceOf(0), Hole);
  EXPECT_EQ(PlaceOf(1), OtherHole);
}

TEST_P(MathPuzzleTest, LookingAtTheRulesAgainCountsNothing) {
  Open();
  Do({"solve 2"});
  const MathBoard::SavedData saved = Board().GetSavedData();
  // The rules are solved while a level is under way. That must neither raise the level number nor
  // touch the saved moves.
  Do({"tap _settingButton", "wait 1", "tap _howToPlayButton", "wait 1", "tap _skipButton", "solve",
      "wait 3"});
  auto& progress = Service<MathPuzzleProgress>();
  EXPECT_EQ(progress.LevelNum(), 1);
  EXPECT_EQ(progress.GetLevel()->SavedData, saved);
  Do({"tap _nextButton", "wait 1"});
  EXPECT_EQ(Board().GetSavedData(), saved) << "back at his own level";
}

TEST_P(MathPuzzleTest, NothingMovesWhileNobodyPlays) {
  Open();
  // A clue under the pointer and a chosen cell may look different, but must not keep the world
  // busy.
  Do({"solve 2", "hover clue0", "tap " + CellId(LastHole), "wait 3"});
  EXPECT_GE(App().World().SecondsUntilDue(), 10);
}

TEST_P(MathPuzzleTest, ALevelThatCannotBeOpenedMakesWay) {
  Start(GetParam());
  engine::Preferences::Get().SetText("mplvl", "1");
  // Written before the window is first opened, so unlike in Open nothing has to be reopened.
  engine::Preferences::Get().SetText("mplvlsave", R"({"Num":0,"Code":"AAAAAAAAAAAA"})");
  Do({"tap MathPuzzleBanner", "wait 1"});
  EXPECT_EQ(Play("text _title"), "Level 2");
  EXPECT_EQ(Board().Size(), 7);
}

}  // namespace
}  // namespace app
