/*
 * Checks boards with irregular regions, built from rows of letters: that one level leaves no trace
 * in the next, and that a region counts for highlights and mistakes.
 */
#include "board/board_fixture.h"

namespace board {
namespace {

class JigsawBoardTest : public BoardFixture {
 protected:
  const char* Board() const override { return "board/jigsaw_board"; }

  // From its regions: a letter for each cell. Rows are shifted by one.
  static puzzle::JigsawLevelConfig Jigsaw(int pattern, const std::vector<std::string>& rows) {
    puzzle::JigsawLevelConfig level;
    level.Mode = puzzle::GameMode::Jigsaw;
    level.LevelId = 1;
    level.PatternId = pattern;
    level.Width = level.Height = level.MaxNumber = int(rows.size());
    level.Groups.resize(level.Width);
    for (int y = 0; y < level.Height; ++y)
      for (int x = 0; x < level.Width; ++x) {
        // The letter gives the region, 'A' being 0, and the size before the push is the index of
        // this cell.
        level.Groups[rows[y][x] - 'A'].push_back(int(level.CellsData.size()));
        // For width 4, row 0 is 1 2 3 4 and row 1 is 2 3 4 1.
        level.CellsData.push_back((x + y) % level.Width + 1);
      }
    level.CellsVisibilityData.assign(level.CellCount(), 0);
    return level;
  }
};

TEST_F(JigsawBoardTest, ALevelLeavesNothingBehind) {
  // The pattern ids differ because the view keeps lines by id.
  ExpectNothingIsLeft(Jigsaw(101, {"AAB", "ABB", "CCC"}),
                      Jigsaw(102, {"AAAB", "ACBB", "CCDB", "CDDD"}));
}

TEST_F(JigsawBoardTest, ARegionHoldsEachDigitOnce) {
  Play(Jigsaw(103, {"AAAB", "ACBB", "CCDB", "CDDD"}));
  Tap(0, 1);
  EXPECT_EQ(Cell(1, 0).Modifier(), CellModifier::NearSelected) << "neither its row nor its column";
  EXPECT_EQ(Cell(2, 2).Modifier(), CellModifier::None);
  Enter(1, 0, 3);
  // This cell is in region D and shares no row, column or region with (0, 1).
  Enter(2, 2, 3);
  Enter(0, 1, 3);
  EXPECT_EQ(Cell(1, 0).Modifier(), CellModifier::Error);
  EXPECT_EQ(Cell(2, 2).Modifier(), CellModifier::SameNumber);
}

}  // namespace
}  // namespace board
