/*
 * Plays levels on the board of BoardFixture and checks what the fast mode controller tells of
 * taps, entries and undo, and which cell it selects for a number. The handler added in the
 * constructor writes each event into one string as its type and value. AfterTap empties that
 * string first, so a test compares just what one tap has caused.
 */
#include "game_screen/fast_mode/fast_mode_controller.h"

#include "board/board_fixture.h"

namespace game_screen {
namespace {

using board::BoardUpdateType;

class FastModeControllerTest : public board::BoardFixture {
 protected:
  FastModeControllerTest() {
    settings.SetValue(Item::AutoRemoveNotes, true);
    // Events are joined by a space, so a second one for the same tap would show, as in "SetValue1
    // Select1".
    fastMode.BoardUpdated.Add(&fastMode, [this](int value, int, BoardUpdateType type) {
      if (!said.empty()) said += ' ';
      said += engine::EnumName(type) + std::to_string(value);
    });
  }
  std::string AfterTap(int x, int y) {
    said.clear();
    Tap(x, y);
    return said;
  }

  FastModeController fastMode;
  std::string said;
};

TEST_F(FastModeControllerTest, ATapIsToldOnceWithWhatHasComeOfIt) {
  Play(Killer({{0, 1, 9}}));
  fastMode.Initialize(*controller);
  EXPECT_EQ(AfterTap(0, 0), "Select0");

  // A note 1 beside the cell that gets the 1: with AutoRemoveNotes on, the entry changes this
  // neighbour too.
  Model().ToggleEdit({1, 0}, 1, false);
  window->Input.Arm(1);
  EXPECT_EQ(AfterTap(0, 0).substr(0, 9), "SetValue1");
  EXPECT_EQ(said.find("Select"), std::string::npos);
  EXPECT_EQ(Model().GetEditsBits(1), 0) << "the note beside it has gone";
  EXPECT_EQ(AfterTap(0, 0), "Select1") << "it holds its right digit, and keeps it";

  // What was only drawn again, or lost a note, can be tapped like any other cell.
  window->Input.Arm({});
  for (const puzzle::GridPoint cell : {puzzle::GridPoint{1, 0}, {0, 1}})
    EXPECT_EQ(AfterTap(cell.x, cell.y), "Select0") << cell.x;

  Tap(0, 0);
  said.clear();
  // Takes back all moves; the last event has to report the selected cell as empty again.
  while (Model().Undo()) {
  }
  EXPECT_TRUE(said.ends_with("Undo0")) << said;

  fastMode.Unsubscribe();
  EXPECT_EQ(AfterTap(5, 5), "");
  EXPECT_EQ(fastMode.SelectedCellValue(), 0);
}

TEST_F(FastModeControllerTest, ANumberSelectsItsFirstCell) {
  Play(Killer());
  fastMode.SaveSelectedCell(5);  // without a board
  fastMode.Initialize(*controller);
  Enter(7, 3, 5);
  Enter(2, 6, 5);
  Tap(4, 4);
  // No cell holds a 6 yet, so the selection has to stay at (4, 4).
  fastMode.SaveSelectedCell(6);
  EXPECT_EQ(puzzle::GridPoint(Model().Data().SelectedCellPosition), (puzzle::GridPoint{4, 4}));
  fastMode.SaveSelectedCell(5);
  EXPECT_EQ(puzzle::GridPoint(Model().Data().SelectedCellPosition), (puzzle::GridPoint{7, 3}));
  EXPECT_EQ(fastMode.SelectedCellValue(), 5);

  // Whoever goes back to a cell that has just been filled wants its number.
  Tap(4, 4);
  Enter(4, 4, 6);
  fastMode.SaveSelectedCell(5);
  EXPECT_EQ(AfterTap(4, 4), "Select6");
}

}  // namespace
}  // namespace game_screen
