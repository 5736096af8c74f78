#include "board/cell_touches.h"

#include <gtest/gtest.h>

namespace board {
namespace {

using Cell = CellTouches::Cell;
const Cell One = puzzle::GridPoint{1, 1}, Two = puzzle::GridPoint{2, 1}, None;

TEST(CellTouchesTest, APressTapsAtOnceAndSoDoesSlidingOn) {
  CellTouches touches;
  EXPECT_EQ(touches.Press(One, 1), One);
  EXPECT_EQ(touches.Move(One), None);
  EXPECT_EQ(touches.Move(Two), Two);
  EXPECT_EQ(touches.Move(None), None);
  EXPECT_EQ(touches.Move(Two), Two) << "back on the board";
  EXPECT_EQ(touches.Release(Two, 0), None);
}

TEST(CellTouchesTest, OnAZoomedBoardOnlyAShortTouchTaps) {
  struct {
    const char* Story;
    Cell Released;
    float Inches;
    int Fingers;
    Cell Tapped;
  } const cases[] = {
      {"a tap", One, 0.1f, 1, One},
      {"lifted over another cell", Two, 0.1f, 1, None},
      {"a finger that has moved the board", One, 0.5f, 1, None},
      {"the first finger of a pinch to be lifted", One, 0.1f, 2, None},
  };
  for (const auto& each : cases) {
    CellTouches touches(true);
    EXPECT_EQ(touches.Press(One, each.Fingers), None) << each.Story;
    EXPECT_EQ(touches.Release(each.Released, each.Inches), each.Tapped) << each.Story;
  }
}

TEST(CellTouchesTest, AfterAPinchTheNextTouchTapsAgain) {
  CellTouches touches(true);
  touches.Press(One, 1);
  touches.Press(Two, 2);
  EXPECT_EQ(touches.Release(Two, 0), None);
  touches.Cancel();  // the other finger slid off the screen
  touches.Press(One, 1);
  EXPECT_EQ(touches.Release(One, 0), One);
}

}  // namespace
}  // namespace board
