/*
 * Plays classic levels on a real board and watches what the player would see. One group of tests
 * lets cells of the first row fill themselves and steps through frames, pauses, skips and losses
 * of focus. The others check that a new level starts clean, that zooming keeps the right part in
 * sight, and when the magnifier is shown.
 */
#include "board/variants/classic_board_controller.h"

#include "board/board_fixture.h"
#include "board/variants/autocomplete_animation_item.h"
#include "engine/ui/input/input.h"

namespace board {
namespace {

using puzzle::AutocompleteType;
using puzzle::GridPoint;

class ClassicBoardTest : public BoardFixture {
 protected:
  const char* Board() const override { return "board/classic_board"; }

  // Without givens; rows are shifted so that boxes of this size hold every digit.
  static puzzle::ClassicLevelConfig Classic(int boxWidth, int boxHeight) {
    puzzle::ClassicLevelConfig level;
    level.Difficulty = puzzle::LevelDifficulty::Easy;
    level.MaxMistakesCount = 3;
    level.LevelId = 1;
    level.NonetWidth = boxWidth;
    level.NonetHeight = boxHeight;
    level.Width = level.Height = level.MaxNumber = boxWidth * boxHeight;
    // With boxes of 3 by 3, the first row starts with 1, the second with 4 and the fourth with 2:
    // each row moves on by a box width, and each row of boxes by one more.
    for (int y = 0; y < level.Height; ++y)
      for (int x = 0; x < level.Width; ++x)
        level.CellsData.push_back((y * boxWidth + y / boxHeight + x) % level.Width + 1);
    level.CellsVisibilityData.assign(level.CellCount(), 0);
    return level;
  }

  // Lets the last cells of the first row fill themselves.
  void FillRow(int from, bool isLast) {
    puzzle::AutocompleteSequence sequence(3, 3);
    for (int x = from; x < 9; ++x) sequence.Add({x, 0}, AutocompleteType::Row);
    sequence.IsLast = isLast;
    dynamic_cast<IAutocompletePlayer&>(*controller).PlayAutocompleteAnimation(sequence);
  }
  // Looks at the first row only, the one FillRow works on.
  int CountFilled() {
    int count = 0;
    for (int x = 0; x < 9; ++x) count += Model().GetCell(x) != 0;
    return count;
  }
  bool IsFilling() { return Model().BoardState() != puzzle::BoardState::None; }
  engine::Node& Magnifier() { return *view->Owner().Find("_squareZoomedCell"); }
  void WriteNote(int x, int y) {
    Tap(x, y);
    // With this on, the number is written as a note and not as the digit.
    Model().Data().EditEnabled = true;
    window->Input.NumberClick.Raise(16);
  }
};

// What is on the board of the last level must not be seen in the next one, whatever its size.
TEST_F(ClassicBoardTest, ASmallerAndALargerLevelStartOnACleanBoard) {
  // From 16 by 16 to 6 by 6, and the other way round.
  for (const auto& [first, second] :
       {std::pair(Classic(4, 4), Classic(3, 2)), std::pair(Classic(3, 2), Classic(4, 4))}) {
    Play(first);
    // The note goes into the last cell and the digit into the first, so both ends of the board
    // have something to leave behind.
    WriteNote(first.Width - 1, first.Height - 1);
    Enter(0, 0, 1);
    EXPECT_TRUE(StartsClean(second)) << second.Width;
  }
}

TEST_F(ClassicBoardTest, CellsFillOneAfterTheOtherWhileThePlayerWatches) {
  Play(Classic(3, 3));
  FillRow(6, false);
  EXPECT_TRUE(window->Input.IsFilling && !controller->IsInteractive());
  EXPECT_FALSE(window->Input.IsSkipButtonShown) << "that is for the end of a level";
  Frame(0.1);
  EXPECT_EQ(CountFilled(), 1);
  controller->Pause();
  // Two seconds pass during the pause, and the raised cell is hidden too.
  for (int i = 0; i < 10; ++i) Frame(0.2);
  EXPECT_EQ(CountFilled(), 1);
  EXPECT_FALSE(view->Owner().GetInChildren<AutocompleteAnimationItem>()->IsActive());
  controller->Resume();
  for (int i = 0; i < 10; ++i) Frame(0.2);
  EXPECT_EQ(CountFilled(), 3);
  EXPECT_TRUE(controller->IsInteractive() && !window->Input.IsFilling);
  EXPECT_EQ(window->Streak, 3);
  EXPECT_TRUE(IsFilling()) << "nothing follows before the player has read it";

  // He may go on at once, and so may the board.
  FillRow(5, false);
  window->OnStreakClosed();
  EXPECT_TRUE(IsFilling());
  for (int i = 0; i < 20; ++i) Frame(0.2);
  window->OnStreakClosed();
  EXPECT_FALSE(IsFilling());
  EXPECT_FALSE(view->Owner().GetInChildren<AutocompleteAnimationItem>());
}

TEST_F(ClassicBoardTest, TheEndCanBeSkipped) {
  Play(Classic(3, 3));
  FillRow(2, true);
  EXPECT_TRUE(window->Input.IsSkipButtonShown);
  Frame(0.3);
  window->Input.AutocompletePressed.Raise();
  // Cells 2 to 8 are seven, whether the animation had reached them or not.
  EXPECT_EQ(CountFilled(), 7);
  EXPECT_FALSE(IsFilling() || window->Input.IsFilling || window->Input.IsSkipButtonShown);
  // The stopped animation must not report its end later, which would show a streak.
  for (int i = 0; i < 20; ++i) Frame(0.2);
  EXPECT_EQ(window->Streak, 0) << "and nothing of it comes later";
}

TEST_F(ClassicBoardTest, WhoLooksElsewhereFindsItFilled) {
  Play(Classic(3, 3));
  // The second round starts at cell 2, so cells 6 to 8 are already filled from the first and seven
  // are filled in the end.
  for (const bool isPaused : {false, true}) {
    FillRow(isPaused ? 2 : 6, false);
    Frame(0.3);
    controller->OnFocus(false);
    EXPECT_EQ(CountFilled(), isPaused ? 7 : 3);
    EXPECT_TRUE(IsFilling());
    // The pause begins while the player is away, so coming back is not enough: Resume has to
    // finish it.
    if (isPaused) controller->Pause();
    controller->OnFocus(true);
    EXPECT_EQ(IsFilling(), isPaused) << "a pause is still to end";
    if (isPaused) controller->Resume();
    EXPECT_FALSE(IsFilling());
  }
}

TEST_F(ClassicBoardTest, ASolvedBoardIsSeenAsAWhole) {
  Play(Classic(4, 4));
  const engine::Rect cell = Cell(0, 0).Owner().WorldBounds();
  // Zoomed in, the cell lies elsewhere. Once all 256 cells are right, it must be back where it was
  // at the start.
  window->ZoomablePan()->SetZoom(2);
  EXPECT_NE(Cell(0, 0).Owner().WorldBounds(), cell);
  for (int i = 0; i < 256; ++i) Enter(i % 16, i / 16, Answer(i % 16, i / 16));
  for (int i = 0; i < 10; ++i) Frame(0.1);
  EXPECT_EQ(Cell(0, 0).Owner().WorldBounds(), cell);
}

TEST_F(ClassicBoardTest, TheSelectedCellIsInSight) {
  Play(Classic(4, 4));
  Tap(0, 0);
  window->ZoomablePan()->SetZoom(2);
  const engine::Rect area = window->GameArea().WorldBounds();
  // Fifteen steps each way lead once around the edge of the board, where the enlarged view has to
  // move furthest.
  for (const char* way : {"Right", "Down", "Left", "Up"})
    for (int i = 1; i < 16; ++i) {
      engine::Input::Get().Key(way, true);
      const puzzle::GridPoint at = Model().Data().SelectedCellPosition;
      const engine::Rect cell = Cell(at.x, at.y).Owner().WorldBounds();
      // What the area and the cell have in common is as large as the cell, so no part of it is cut
      // off.
      ASSERT_NEAR(area.Common(cell).Width, cell.Width, 0.01f) << way << i;
      ASSERT_NEAR(area.Common(cell).Height, cell.Height, 0.01f) << way << i;
    }
}

TEST_F(ClassicBoardTest, NotesOfALargeBoardAreMagnified) {
  auto level = Classic(4, 4);
  // Cell 1 of the first row becomes a given, for the last check below.
  level.CellsVisibilityData[1] = level.CellsData[1];
  Play(level);
  WriteNote(0, 15);
  EXPECT_TRUE(Magnifier().IsActive());
  const engine::Rect area = window->GameArea().WorldBounds();
  // The cell is in the first column, so the magnifier is held back at the edge, with its 4 of
  // overhang.
  EXPECT_FLOAT_EQ(Magnifier().WorldBounds().X, area.X - 4) << "hardly over the edge";
  Tap(8, 8);
  EXPECT_NEAR(Magnifier().WorldPosition().X, Cell(8, 8).Owner().WorldPosition().X, 0.01f);

  controller->Pause();
  EXPECT_FALSE(Magnifier().IsActive());
  controller->Resume();
  EXPECT_TRUE(Magnifier().IsActive());
  // A cell with a digit has no small notes left to magnify.
  Model().SetCell({8, 8}, 3, true, false);
  EXPECT_FALSE(Magnifier().IsActive());

  // Near the middle nothing holds the magnifier back, so its centre is that of the cell. At 1.5 it
  // still follows; 1.8 is beyond the limit of 1.75.
  Tap(9, 9);
  window->ZoomablePan()->SetZoom(1.5f);
  Frame();
  EXPECT_NEAR(Magnifier().WorldPosition().X, Cell(9, 9).Owner().WorldPosition().X, 0.01f);
  window->ZoomablePan()->SetZoom(1.8f);
  EXPECT_FALSE(Magnifier().IsActive()) << "now they can be read";

  window->ZoomablePan()->SetZoom(1);
  window->Input.Arm(2);
  Tap(10, 10);
  EXPECT_TRUE(Magnifier().IsActive());
  Tap(1, 0);
  EXPECT_FALSE(Magnifier().IsActive()) << "that one was given";
}

}  // namespace
}  // namespace board
