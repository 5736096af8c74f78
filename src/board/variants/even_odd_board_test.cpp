/*
 * Checks even-odd play on a whole board: which number keys are offered for the selected cell,
 * where a mistake is coloured, and that marks change with the level. Levels are built from the
 * fixture's killer level, and colours are read from a drawn cell and compared with named paints.
 */
#include "board/variants/even_odd_board_controller.h"

#include "board/board_fixture.h"
#include "engine/ui/input/input.h"

namespace board {
namespace {

class EvenOddBoardTest : public BoardFixture {
 protected:
  const char* Board() const override { return "board/even_odd_board"; }

  static puzzle::EvenOddLevelConfig Level() {
    puzzle::EvenOddLevelConfig level;
    // Copies just the classic part of the killer level, so the mode has to be set afterwards.
    static_cast<puzzle::ClassicLikeLevelConfig&>(level) = Killer();
    level.Mode = puzzle::GameMode::EvenOdd;
    // The marks are derived from the solution, so they agree with the parity the controller tests.
    for (int i = 0; i < 81; ++i)
      if (level.CellsData[i] % 2 == 0) level.EvenCells.push_back(i);
    return level;
  }

  // The colours of a cell: beside the mark that an even one has, and on it.
  std::string ColorsOf(int x, int y) {
    engine::Renderer renderer;
    const engine::Image8 cell = renderer.Draw(Cell(x, y).Owner(), 78, 78);
    // Four bytes to a pixel: (39, 10) starts at (10 * 78 + 39) * 4 = 3276. The corner point (3, 3)
    // lies outside the ellipse of the mark.
    const auto at = [&](int column, int row) {
      const std::uint8_t* pixel = &cell.Rgba[(row * 78 + column) * 4];
      return engine::Color::FromRgb(pixel[0] << 16 | pixel[1] << 8 | pixel[2]).ToText();
    };
    return at(3, 3) + ' ' + at(39, 10);
  }
  static std::string Colors(const char* ground, const char* mark) {
    return engine::Paint::Named(ground).Get().ToText() + ' ' +
           engine::Paint::Named(mark).Get().ToText();
  }
};

TEST_F(EvenOddBoardTest, KeysFollowTheSelectedCell) {
  Play(Level());
  const std::set<int> even{2, 4, 6, 8}, odd{1, 3, 5, 7, 9};
  for (const bool areNotesOn : {false, true}) {
    window->Input.EditsPressed.Raise(areNotesOn);
    Tap(0, 0);
    EXPECT_EQ(window->Input.Unavailable, even);
    Tap(1, 0);
    EXPECT_EQ(window->Input.Unavailable, odd);
  }
  window->Input.Arm(2);
  // Moves on from (1, 0) to (2, 0), whose answer is odd, so the keys must follow the keyboard as
  // they do a tap.
  engine::Input::Get().Key("Right", true);
  EXPECT_EQ(window->Input.Unavailable, even);
  window->Input.FastModePressed.Raise(true);
  EXPECT_TRUE(window->Input.Unavailable.empty()) << "who picks a number first has no cell yet";
}

TEST_F(EvenOddBoardTest, AMistakeColorsTheMarkAndNotTheCell) {
  Play(Level());
  Enter(0, 0, 3);
  Enter(1, 0, 6);
  Tap(1, 0);
  EXPECT_EQ(ColorsOf(1, 0), Colors("select", "linenSelect"));
  Tap(5, 0);
  // A second 6 in the row makes (1, 0) a mistake: its mark turns, while its ground stays that of a
  // cell near the selection.
  Enter(5, 0, 6);
  EXPECT_EQ(ColorsOf(1, 0), Colors("near", "errorCell"));
  Tap(2, 0);
  Enter(2, 0, 3);
  // An odd cell has no mark, so both points show the ground, which carries the mistake itself.
  EXPECT_EQ(ColorsOf(0, 0), Colors("errorCell", "errorCell"));
  EXPECT_EQ(ColorsOf(1, 0), Colors("near", "linenNear"));
}

TEST_F(EvenOddBoardTest, TheNextLevelHasItsOwnMarks) {
  Play(Level());
  puzzle::EvenOddLevelConfig next = Level();
  // The digits stay and just the marks differ: cell 0 has an odd answer and was unmarked before.
  next.EvenCells = {0, 80};
  EXPECT_TRUE(StartsClean(next));
}

}  // namespace
}  // namespace board
