/*
 * Plays killer levels on a board and checks what is seen of them and what touches do. Every test
 * starts a level with Play and then acts through the model, the input, the settings, the themes or
 * the controller. Results are read from the cells, from Highlights, a string with one character
 * for each of the 81 cells, or from drawn pixels. Frame lets time pass, which animations need.
 */
#include "board/killer_board_view.h"

#include "board/board_fixture.h"
#include "engine/draw/renderer.h"
#include "puzzle/progress/user_profile_manager.h"

namespace board {
namespace {

using puzzle::CellState;
using ui::ThemeState;

class KillerBoardViewTest : public BoardFixture {
 protected:
  std::string TextOf(int x, int y) {
    const auto* text = Cell(x, y).Owner().GetInChildren<engine::Text>();
    return text->IsActive() ? text->GetText() : "";
  }
  // Whether a flash lies over a cell, told by the colour of a point without any line.
  bool IsFlashing(int x, int y) {
    engine::Renderer renderer;
    const engine::Image8 picture = renderer.Draw(Cell(x, y).Owner(), 78, 78);
    // The pixel (30, 20) of a picture 78 wide, at four bytes each with alpha last: (20 * 78 + 30)
    // * 4 + 3 = 6363. The cell is drawn alone, so alpha is above 0 only where something covers the
    // point.
    return picture.Rgba[(20 * 78 + 30) * 4 + 3] > 0;
  }
  // How bright a pixel of the whole board is, of 255.
  static int Red(const engine::Image8& board, int x, int y) {
    return board.Rgba[(y * board.Width + x) * 4];
  }
};

TEST_F(KillerBoardViewTest, ShowsWhatTheModelHolds) {
  auto level = Killer({{0, 1}});
  level.CellsVisibilityData[3] = level.CellsData[3];
  Play(level);
  EXPECT_EQ(Cell(3, 0).State(), CellState::Constant);
  EXPECT_EQ(TextOf(3, 0), "4");

  Model().ToggleEdit({5, 5}, 7, false);
  Model().ToggleEdit({5, 5}, 2, false);
  // Each note is the bit of its digit: 128 + 4 = 132. Entering a digit wipes them, and one undo
  // has to restore both.
  EXPECT_EQ(Cell(5, 5).Edits(), 1 << 7 | 1 << 2);
  EXPECT_EQ(TextOf(5, 5), "");
  Enter(5, 5, Answer(5, 5));
  EXPECT_EQ(Cell(5, 5).Edits(), 0);
  EXPECT_EQ(Cell(5, 5).State(), CellState::Ok);
  Model().Undo();
  EXPECT_EQ(Cell(5, 5).Edits(), 1 << 7 | 1 << 2) << "notes come back with the digit gone";
  EXPECT_EQ(TextOf(5, 5), "");
}

// A full cage with a wrong sum is judged as a whole; only its digits may look so.
TEST_F(KillerBoardViewTest, EmptyCellsOfAWrongCageStayEmpty) {
  Play(Killer({{0, 1, 2}}));
  Enter(0, 0, 9);
  Enter(1, 0, 9);
  EXPECT_EQ(Cell(0, 0).State(), CellState::Error);
  // Two nines make the cage wrong while its third cell is still free. That cell must not take over
  // the error.
  EXPECT_EQ(Cell(2, 0).State(), CellState::Empty);
  EXPECT_EQ(TextOf(2, 0), "");
}

TEST_F(KillerBoardViewTest, ACageIsBentRoundAllCornersOfACellThatItSurrounds) {
  // Cell 40 has all four neighbours in its cage and so no outline, but 30, 32, 48 and 50 lie
  // outside, which makes four bends. The selection goes to a far corner, so that its ground does
  // not fill the pixels looked at.
  Play(Killer({{31, 39, 40, 41, 49}}));  // a plus
  Tap(8, 8);
  engine::Renderer renderer;
  const engine::Image8 cell = renderer.Draw(Cell(4, 4).Owner(), 78, 78);
  for (const int x : {3, 74})
    for (const int y : {6, 71}) EXPECT_GT(cell.Rgba[(y * 78 + x) * 4 + 3], 100) << x << ", " << y;
}

TEST_F(KillerBoardViewTest, APausedBoardShowsNothingWhateverIsChanged) {
  Play(Killer());
  Enter(4, 4, Answer(4, 4));
  Tap(4, 4);
  const std::string selected = Highlights();
  controller->Pause();
  // Neither a new setting nor a new theme may bring back digits or highlights before Resume.
  settings.SetValue(Item::AutoCheckMistakes, false);
  themes->SetTheme(ThemeState::Black);
  EXPECT_EQ(TextOf(4, 4), "");
  EXPECT_EQ(Highlights(), std::string(81, '.'));

  controller->Resume();
  EXPECT_EQ(TextOf(4, 4), std::to_string(Answer(4, 4)));
  EXPECT_EQ(Highlights(), selected);
}

TEST_F(KillerBoardViewTest, TouchesFindTheirCells) {
  Play(Killer());
  const auto touch = [&](int x, int y) {
    engine::Pointer finger;
    finger.Position = Cell(x, y).Owner().WorldPosition() + engine::Vec2{15, -15};
    window->GameAreaInteractionProvider().PointerDown.Raise(&finger);
    return puzzle::GridPoint(Model().Data().SelectedCellPosition);
  };
  EXPECT_EQ(touch(7, 2), (puzzle::GridPoint{7, 2}));
  controller->MockPauseState(true);
  EXPECT_EQ(touch(1, 1), (puzzle::GridPoint{7, 2}));
}

TEST_F(KillerBoardViewTest, AWindowOverTheBoardEndsASlidingTouch) {
  Play(Killer());
  // With notes on and a number armed, a touch writes a note where it lands, so the edit bits tell
  // whether it was heard.
  Model().Data().EditEnabled = true;
  window->Input.Arm(5);
  GameAreaInteractionProvider& touches = window->GameAreaInteractionProvider();
  engine::Pointer finger;
  const auto writesInto = [&](int x, auto event) {
    finger.Position = Cell(x, 0).Owner().WorldPosition();
    (touches.Listener()->*event)(finger);
    return Model().GetEditsBits(x) != 0;
  };
  using Area = GameAreaInteractionProviderListener;
  EXPECT_TRUE(writesInto(0, &Area::OnPointerDown));
  EXPECT_TRUE(writesInto(1, &Area::OnDrag));
  touches.SetActive(false);
  EXPECT_FALSE(writesInto(2, &Area::OnDrag));
  EXPECT_TRUE(writesInto(3, &Area::OnPointerDown)) << "the next one is heard";
}

// Settings can be changed from a pause, and one of them puts the armed number away.
TEST_F(KillerBoardViewTest, ANumberPutAwayInAPauseMarksNothingBeforeItsEnd) {
  Play(Killer());
  Tap(4, 4);
  const std::string selected = Highlights();
  window->Input.Arm(1);
  controller->Pause();
  window->Input.Arm(std::nullopt);
  EXPECT_EQ(Highlights(), std::string(81, '.'));
  controller->Resume();
  EXPECT_EQ(Highlights(), selected);
}

// Boards are used again; what the last level left behind must not be seen.
TEST_F(KillerBoardViewTest, TheNextLevelStartsOnACleanBoard) {
  Play(Killer({{0, 1, 2}, {9, 18, 27}}));
  const engine::Node* cell = &Cell(4, 4).Owner();
  themes->SetTheme(ThemeState::Color);
  controller->Pause();
  // Cell 13 in the middle has its four sides and its diagonals 3, 5, 21 and 23 in the cage, so it
  // gets no piece. An empty list has to replace the old one as well.
  const auto next = Killer({{3, 4, 5, 12, 13, 14, 21, 22, 23}});  // one cell has no seam at all
  Play(next);
  // The same node, and still 81 children below: the cells were taken over and none was added.
  EXPECT_EQ(&Cell(4, 4).Owner(), cell);
  EXPECT_EQ(cell->Parent()->Children().size(), 81u);
  Enter(8, 8, Answer(8, 8));
  EXPECT_EQ(TextOf(8, 8), std::to_string(Answer(8, 8)));

  // It looks like a board that was never used before.
  engine::Renderer renderer;
  const auto used = renderer.Draw(view->Owner(), 706, 706);
  controller->Owner().Destroy();
  Frame();
  controller = nullptr;
  Play(next);
  Enter(8, 8, Answer(8, 8));
  Frame();
  EXPECT_TRUE(used.Rgba == renderer.Draw(view->Owner(), 706, 706).Rgba);
}

TEST_F(KillerBoardViewTest, TheViewGoesWithItsController) {
  Play(Killer());
  EXPECT_TRUE(view->Owner().IsBelow(window->GameArea()));
  controller->Owner().Destroy();
  Frame();
  EXPECT_TRUE(window->GameArea().Children().empty());
}

TEST_F(KillerBoardViewTest, AnArmedNumberIsHighlightedInsteadOfTheSelection) {
  Play(Killer());
  Enter(0, 0, 1);
  Enter(3, 3, 1);
  Tap(8, 8);
  window->Input.Arm(1);
  std::string wanted(81, '.');
  // Cell (3, 3) is 3 * 9 + 3 = 30. The selection at 80 has no mark while a number is armed, and
  // gets its 'S' back afterwards.
  wanted[0] = wanted[30] = 'I';
  EXPECT_EQ(Highlights(), wanted);
  Enter(3, 0, 1);  // twice in its row, and in its column
  wanted[3] = 'I';
  EXPECT_EQ(Highlights(), wanted);
  window->Input.Arm(std::nullopt);
  EXPECT_EQ(Highlights()[80], 'S');
}

TEST_F(KillerBoardViewTest, ACompletedCageFlashesFromTheLastCellOn) {
  Play(Killer({{0, 1, 2}}));
  // The middle cell comes last, so the flash starts at x = 1 and reaches x = 0 a step later: not
  // yet at 0.05 s, but at 0.15 s. At 0.75 s it is over.
  for (const int x : {0, 2, 1}) Enter(x, 0, Answer(x, 0));
  Tap(8, 8);
  Frame(0.05);
  EXPECT_TRUE(IsFlashing(1, 0));
  EXPECT_FALSE(IsFlashing(0, 0)) << "it follows a tenth of a second later";
  Frame(0.1);
  EXPECT_TRUE(IsFlashing(0, 0));
  Frame(0.3);
  Frame(0.3);
  EXPECT_FALSE(IsFlashing(0, 0));
  EXPECT_FALSE(IsFlashing(3, 0));
}

TEST_F(KillerBoardViewTest, AWinCanBeLookedAtWithEveryRightDigit) {
  Play(Killer());
  auto& player = core::ProjectContext::Instance().Bind<puzzle::UserProfileManager>(
      std::make_unique<puzzle::UserProfileManager>(storage));
  for (const bool isOn : {false, true}) {
    player.SetDebugWinAnimation(isOn);
    // The flag serves as the column too, so each round fills another cell. After 0.9 s the flash
    // has to show in the far corner.
    Enter(isOn, 0, Answer(isOn, 0));
    for (int i = 0; i < 9; ++i) Frame(0.1);
    EXPECT_EQ(IsFlashing(8, 8), isOn);
  }
}

// Without any check an animation would tell that the board is wrong, by not coming.
TEST_F(KillerBoardViewTest, AFullWrongBoardPlaysNoAnimationWithoutChecks) {
  for (const Item item : {Item::AutoCheckMistakes, Item::HighlightDuplicates})
    settings.SetValue(item, false);
  Play(Killer());
  // Two digits stand in each other's place; the last row is complete all the same.
  for (int i = 0; i < 80; ++i) Enter(i % 9, i / 9, i < 2 ? Answer(1 - i, 0) : Answer(i % 9, i / 9));
  Frame(0.3);
  // 3.3 s pass so that flashes from groups completed on the way are over. What shows at (8, 8)
  // after that comes from the last digit.
  for (int i = 0; i < 10; ++i) Frame(0.3);
  Enter(8, 8, Answer(8, 8));
  Frame(0.05);
  EXPECT_FALSE(IsFlashing(8, 8));
}

TEST_F(KillerBoardViewTest, AHintGrowsIntoItsPlace) {
  Play(Killer());
  Model().SetCell({4, 4}, Answer(4, 4), true, false);
  Frame();
  const engine::Node& digit = Cell(4, 4).Owner().GetInChildren<engine::Text>()->Owner();
  EXPECT_LT(digit.Scale().X, 0.6f);
  const engine::Vec2 middle = digit.WorldBounds().Center();
  for (int i = 0; i < 3; ++i) Frame(0.2);
  EXPECT_FLOAT_EQ(digit.Scale().X, 1);
  // The digit grows about its middle: scaled from its baseline, its centre would move up.
  EXPECT_NEAR(digit.WorldBounds().Center().Y, middle.Y, 0.01f);
}

// From the smallest windows on: no pixel of one row may touch the next.
TEST_F(KillerBoardViewTest, RowsOfNotesAreApartAtAnySize) {
  Play(Killer());
  for (int i = 0; i < 81; ++i) Cell(i % 9, i / 9).ChangeEdits(0b1111111110);
  view->ClearSelection(true);
  engine::Renderer renderer;
  for (int size = 160; size <= 500; size += 5) {
    const engine::Image8 board = renderer.Draw(view->Owner(), size, size);
    // The board is 353 units wide: nine cells of 39 and one unit at each end. At 706 pixels a unit
    // is 2 and a cell 78.
    const float unit = static_cast<float>(size) / 353;
    const auto pixel = [&](int cell, float inside) {
      return static_cast<int>((1 + 39 * static_cast<float>(cell) + inside) * unit);
    };
    for (int row = 0; row < 9; ++row) {
      // The middle of the second cell, between sum and seam.
      int rows = 0;
      bool wasEmpty = true;
      for (int y = pixel(row, 9.5f); y < pixel(row, 34); ++y) {
        bool isEmpty = true;
        for (int x = pixel(1, 8); x < pixel(1, 31); ++x) isEmpty &= Red(board, x, y) > 215;
        // Counts each step from an empty line of pixels to one with ink. Rows that touch have no
        // empty line between them and would count as one.
        rows += wasEmpty && !isEmpty;
        wasEmpty = isEmpty;
      }
      EXPECT_EQ(rows, 3) << "row " << row << " of a board of " << size;
    }
  }
}

TEST_F(KillerBoardViewTest, InFastInputTheActiveNumbersNotesLieOnADisc) {
  Play(Killer());
  Model().ToggleEdit({4, 4}, 5, false);
  engine::Renderer renderer;
  // Beside the note, which is in the middle of its cell.
  const auto groundWith = [&](int number) {
    window->Input.Arm(number);
    return Red(renderer.Draw(view->Owner(), 706, 706), 361, 359);
  };
  // Taken with 5 armed but fast mode off: the disc needs both the mode and the number of the note.
  const int usual = groundWith(5);
  Model().Data().FastMode = true;
  EXPECT_LT(groundWith(5), usual);
  EXPECT_EQ(groundWith(6), usual);
}

TEST_F(KillerBoardViewTest, APausedBoardKeepsItsLinesInEveryTheme) {
  Play(Killer());
  controller->Pause();
  engine::Renderer renderer;
  for (const ThemeState theme : {ThemeState::White, ThemeState::Black, ThemeState::Color}) {
    themes->SetTheme(theme);
    const engine::Image8 board = renderer.Draw(view->Owner(), 706, 706);
    // At 706 pixels the second cell begins at x = (1 + 39) * 2 = 80, while x = 40 is well inside
    // the first. The line has to differ from the ground.
    EXPECT_NE(Red(board, 80, 40), Red(board, 40, 40)) << engine::EnumName(theme);
  }
}

TEST_F(KillerBoardViewTest, TheFrameIsSeenOnlyWhereCagesHaveColors) {
  Play(Killer());
  const engine::Node* frame = view->Owner().Find("_multicolorOverlayCell");
  Tap(2, 3);
  EXPECT_FALSE(frame->IsActive());
  themes->SetTheme(ThemeState::Color);
  EXPECT_TRUE(frame->IsActive());
  // The cell was tapped while the frame was still off, and the frame has to be there all the same.
  EXPECT_EQ(frame->Position(), Cell(2, 3).Owner().Position());
  controller->Pause();
  EXPECT_FALSE(frame->IsActive());
  controller->Resume();
  EXPECT_TRUE(frame->IsActive());
  window->Input.Arm(3);
  EXPECT_FALSE(frame->IsActive());
}

// The lower edge lies on the board, but in no cell.
TEST_F(KillerBoardViewTest, AnExplanationHearsTapsOnCellsOnly) {
  Play(Killer());
  BoardExplanation& explanation = view->Explanation();
  std::vector<puzzle::GridPoint> tapped;
  explanation.Clicked.Add(&explanation, [&](puzzle::GridPoint cell) { tapped.push_back(cell); });
  const engine::Rect board = explanation.Owner().WorldBounds();
  // World Y grows upwards, so the lowest row is 8. At 0 the point is on the edge and no tap is
  // told; at 0.5 it is in cell (0, 8).
  for (const float above : {0.0f, 0.5f}) {
    engine::Pointer pointer;
    pointer.Position = {board.X, board.Y + above};
    explanation.OnPointerClick(pointer);
  }
  EXPECT_EQ(tapped, (std::vector<puzzle::GridPoint>{{0, 8}}));
}

}  // namespace
}  // namespace board
