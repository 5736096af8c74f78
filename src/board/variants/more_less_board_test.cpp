/*
 * Checks the signs between neighbouring cells: how they are read from the level's text, which way
 * they point and where they lie, what ground they take from the highlights, and how they behave on
 * a pause, a new level and a change of theme.
 */
#include "board/variants/more_less_board_controller.h"

#include "board/board_fixture.h"
#include "board/variants/more_less_signs.h"

namespace board {
namespace {

class MoreLessBoardTest : public BoardFixture {
 protected:
  const char* Board() const override { return "board/more_less_board"; }

  static puzzle::MoreLessLevelConfig Level(std::string signs) {
    puzzle::MoreLessLevelConfig level;
    // Copies just the classic part of the killer level; the mode and signs are set on top.
    static_cast<puzzle::ClassicLikeLevelConfig&>(level) = Killer();
    level.Mode = puzzle::GameMode::MoreLess;
    level.SignsInfo = std::move(signs);
    return level;
  }
  // With all signs there can be.
  static puzzle::MoreLessLevelConfig Full() {
    std::string signs;
    // Four characters to a cell, the last two being the signs to its right and below it.
    for (int i = 0; i < 81; ++i) signs += "--><";
    return Level(signs);
  }

  MoreLessSigns& Signs() { return *view->Owner().GetInChildren<MoreLessSigns>(); }
  // The ground of the sign between two cells: one letter as in Highlights.
  char GroundBetween(int cell, int next) {
    // The letters follow the order of the ground's enum values, so a new value needs a letter
    // here. A pair with no sign gives '?', which no case expects.
    for (const MoreLessSign& sign : Signs().Signs())
      if (sign.Cell == cell && sign.Next == next) return ".SNIEC"[int(sign.Ground)];
    return '?';
  }
};

TEST_F(MoreLessBoardTest, SignsPointToTheSmallerDigit) {
  // What stands for none, what is missing, and what would compare a cell with nothing.
  Play(Level("<><>--v " + std::string(6 * 4, '-') + "-->>--"));
  const std::vector<MoreLessSign>& signs = Signs().Signs();
  // Cell 0 gives two signs, cell 1 has characters that are no signs, and cells 2 to 7 are dashes.
  // Cell 8 gives just the lower one, as nothing lies to its right, and the text ends within cell
  // 9.
  ASSERT_EQ(signs.size(), 3u);
  EXPECT_EQ(signs[0].SmallerDigit, (engine::Vec2{-1, 0}));
  // Halfway between the centres of cells 0 and 1, at -156 and -117. The y axis points up, so the
  // sign below cell 0 has the smaller y.
  EXPECT_EQ(signs[0].Place, (engine::Vec2{-136.5f, 156}));
  EXPECT_EQ(signs[1].SmallerDigit, (engine::Vec2{0, -1}));
  EXPECT_EQ(signs[1].Place, (engine::Vec2{-156, 136.5f}));
  EXPECT_EQ(signs[2].Next, 17) << "below the last cell of the row";
}

TEST_F(MoreLessBoardTest, SignsLieOnTheColorOfTheirCells) {
  Play(Full());
  Enter(8, 8, 2);
  Enter(4, 4, 2);  // neither is right
  Tap(4, 4);
  // Cells count row by row in nines: (8, 8) is 80, and the selected (4, 4) is 40.
  EXPECT_EQ(Highlights()[80], 'E') << "all mistakes with the digit are marked";
  // Next is Cell + 1 for a sign to the right and Cell + 9 for one below. Direction matters at the
  // box: 32 to 33 leaves it and 29 to 30 enters it, with different grounds.
  struct {
    int Cell, Next;
    char Ground;
    const char* Why;
  } const cases[] = {
      {39, 40, 'S', "left of the selected cell"},
      {40, 49, 'S', "below it"},
      {36, 37, 'N', "in its row"},
      {4, 13, 'N', "in its column"},
      {4, 5, '.', "from its column to the next"},
      {32, 33, 'N', "from its box to the next"},
      {29, 30, '.', "from another box to its own"},
      {79, 80, 'E', "beside an equal digit"},
      {0, 1, '.', "elsewhere"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(GroundBetween(each.Cell, each.Next), each.Ground) << each.Why;
}

TEST_F(MoreLessBoardTest, APauseHidesTheSignsAndTheNextLevelHasItsOwn) {
  Play(Full());
  controller->Pause();
  EXPECT_FALSE(Signs().Owner().IsActive());
  controller->Resume();
  EXPECT_TRUE(Signs().Owner().IsActive());
  // Paused again, so that the next level has to bring hidden signs back.
  controller->Pause();
  EXPECT_TRUE(StartsClean(Level("-->")));
}

TEST_F(MoreLessBoardTest, AnotherThemeColorsAllOfIt) {
  Play(Full());
  themes->SetTheme(ui::ThemeState::Black);
  // Taken from the board that was recoloured while in play, to compare with one started under the
  // new theme.
  const auto changed = Picture();
  Play(Full());
  EXPECT_TRUE(changed == Picture());
}

}  // namespace
}  // namespace board
