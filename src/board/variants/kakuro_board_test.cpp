/*
 * Checks kakuro boards built from a drawn solution, where the sums are worked out from the digits.
 * The tests cover the highlighted sums, dark cells that refuse selection and hints, the screen
 * width that combinations need, and number keys that stay available however often a digit is used.
 */
#include "board/board_fixture.h"
#include "board/variants/kakuro_cell.h"

namespace board {
namespace {

class KakuroBoardTest : public BoardFixture {
 protected:
  const char* Board() const override { return "board/kakuro_board"; }

  // From the solution: a point is a dark cell.
  static puzzle::KakuroLevelConfig Kakuro(const std::vector<std::string>& rows) {
    puzzle::KakuroLevelConfig level;
    level.Mode = puzzle::GameMode::Kakuro;
    level.LevelId = 1;
    level.Height = int(rows.size());
    level.Width = int(rows[0].size());
    level.MaxNumber = 9;
    for (const std::string& row : rows)
      for (const char cell : row) level.CellsData.push_back(cell == '.' ? 0 : cell - '0');
    // Zero throughout: no digit is given at the start, and white cells keep zero as their sums.
    level.CellsVisibilityData = level.CellsKeysHorizontalData = level.CellsKeysVerticalData =
        std::vector(level.CellCount(), 0);
    // Adds up digits from `first` until a dark cell or `last`, which is excluded. It gives 0 when
    // the run is empty, as when two dark cells are neighbours.
    const auto sum = [&](int first, int last, int step) {
      int all = 0;
      for (int i = first; i < last && level.CellsData[i] != 0; i += step) all += level.CellsData[i];
      return all;
    };
    for (int i = 0; i < level.CellCount(); ++i) {
      if (level.CellsData[i] != 0) continue;
      level.DeadPoints.push_back(i);
      // The bound is the start of the next row, so a run can't go on there. In Small, cell 10 sums
      // cells 11 to 14: 3 + 1 + 4 = 8, ending at the dark cell 14.
      level.CellsKeysHorizontalData[i] = sum(i + 1, (i / level.Width + 1) * level.Width, 1);
      // A step of one width goes down the column. In Small, cell 2 sums cells 7, 12, 17 and 22: 2
      // + 1 + 2 + 3 = 8.
      level.CellsKeysVerticalData[i] = sum(i + level.Width, level.CellCount(), level.Width);
    }
    return level;
  }
  const puzzle::KakuroLevelConfig Small = Kakuro({".....",  //
                                                  ".12..",  //
                                                  ".314.",  //
                                                  "..213",  //
                                                  ".13.1"});

  // Which halves of dark cells are highlighted, as "right 0 2, bottom 2 0".
  std::string Sums() {
    std::string all;
    // Goes by index, row by row, so the text names a half in a higher row first whichever kind it
    // is.
    for (int i = 0; i < Model().Config().CellCount(); ++i) {
      const puzzle::GridPoint at = Model().GetInverseFlattenIndex(i);
      const auto half = dynamic_cast<KakuroCell&>(Cell(at.x, at.y)).Selection();
      if (half == KakuroCell::SelectionType::None) continue;
      if (!all.empty()) all += ", ";
      all += half == KakuroCell::SelectionType::Right ? "right " : "bottom ";
      all += std::to_string(at.x) + ' ' + std::to_string(at.y);
    }
    return all;
  }
};

TEST_F(KakuroBoardTest, ALevelLeavesNothingBehind) {
  // The second board is 7 by 7, so the size changes along with the dark cells.
  ExpectNothingIsLeft(
      Small, Kakuro({".......", ".12.13.", ".3142..", "..213..", ".13.12.", ".......", "....12."}));
}

TEST_F(KakuroBoardTest, RunsAreHighlightedWithTheirSums) {
  Play(Small);
  Tap(2, 2);
  // The row run covers x from 1 to 3 and the column run y from 1 to 4, so the sums stand at (0, 2)
  // and (2, 0).
  EXPECT_EQ(Sums(), "bottom 2 0, right 0 2");
  Tap(4, 4);
  // The row run here is this one cell, as (3, 4) beside it is dark.
  EXPECT_EQ(Sums(), "bottom 4 2, right 3 4");
  // The same digit beyond a dark cell is no mistake.
  Enter(2, 4, 5);
  Enter(4, 4, 5);
  EXPECT_EQ(Cell(2, 4).Modifier(), CellModifier::SameNumber);
  Enter(4, 3, 5);
  EXPECT_EQ(Cell(4, 3).Modifier(), CellModifier::Error);

  // A pause and the areas setting both clear the sums without moving the selection.
  controller->Pause();
  EXPECT_EQ(Sums(), "");
  controller->Resume();
  EXPECT_EQ(Sums(), "bottom 4 2, right 3 4");
  settings.SetValue(Item::HighlightAreas, false);
  EXPECT_EQ(Sums(), "");
}

TEST_F(KakuroBoardTest, DarkCellsTakeNothing) {
  Play(Small);
  Tap(1, 1);
  Tap(0, 0);
  // The tap on the dark cell has left the selection where it was.
  EXPECT_EQ(Model().Data().SelectedCellPosition, puzzle::SelectedCellPosition(1, 1));
  const auto before = Model().Data().Cells;
  const int hints = Model().Data().HintsCount();
  // Written straight into the model, since a tap can't select a dark cell. The hint must then
  // neither change a cell nor be spent.
  Model().Data().SelectedCellPosition = {0, 0};
  window->Input.HintPressed.Raise(true);
  EXPECT_EQ(Model().Data().Cells, before);
  EXPECT_EQ(Model().Data().HintsCount(), hints);
  EXPECT_EQ(window->Bubble, "");
}

// Small screens have no room for combinations.
TEST_F(KakuroBoardTest, CombinationsNeedAWideScreen) {
  // The wide screen comes first: the controller sets the hiding flag on a narrow one but doesn't
  // clear it on a wide one.
  for (const int width : {700, 699}) {
    engine::DeviceProfile screen = engine::DeviceProfile::Current();
    screen.Width = width;
    engine::DeviceProfile::Choose(screen);
    // Turned on before the level starts, so that finding it off at 699 is the controller's doing.
    settings.SetValue(Item::KakuroCombinations, true);
    Play(Small);
    EXPECT_TRUE(window->Input.Combinations) << "they have a place in any case";
    EXPECT_EQ(settings.GetValue(Item::KakuroCombinations), width == 700);
    EXPECT_EQ(settings.GetHideInSettingsPanelValue(Item::KakuroCombinations), width == 699);
  }
}

TEST_F(KakuroBoardTest, NoNumberIsEverUsedUp) {
  // With this setting on, a number could otherwise be taken away once used up.
  settings.SetValue(Item::DisableUsedNumbers, true);
  settings.SetValue(Item::AutoCheckMistakes, false);
  window->Input.Unavailable = {4};  // as the level before has left it
  Play(Small);
  EXPECT_TRUE(window->Input.Unavailable.empty());
  // Puts a 7 into the eleven white cells. Small is 5 wide, so index 13 is x = 3, y = 2.
  for (int i = 0; i < Small.CellCount(); ++i)
    if (Small.CellsData[i] != 0) Enter(i % 5, i / 5, 7);
  EXPECT_TRUE(window->Input.Unavailable.empty());
}

}  // namespace
}  // namespace board
