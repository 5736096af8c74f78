/*
 * Feeds presses, moves and releases to CellTouches and checks which cell each call reports as
 * tapped, first on plain boards, then on zoomable ones.
 */
#include "board/cell_touches.h"

#include <gtest/gtest.h>

namespace board {
namespace {

using Cell = CellTouches::Cell;
const Cell One = puzzle::GridPoint{1, 1}, Two = puzzle::GridPoint{2, 1}, None;

TEST(CellTouchesTest, APressTapsAtOnceAndSoDoesSlidingOn) {
  CellTouches touches;
  EXPECT_EQ(touches.Press(One, 1, 1), One);
  EXPECT_EQ(touches.Move(One, 1), None);
  EXPECT_EQ(touches.Move(Two, 1), Two);
  EXPECT_EQ(touches.Move(None, 1), None);
  EXPECT_EQ(touches.Move(Two, 1), Two) << "back on the board";
  // The press has tapped already, so lifting the finger must not do it twice.
  EXPECT_EQ(touches.Release(Two, 1, 0), None);
}

// With an armed number each tap fills a cell, or empties it.
TEST(CellTouchesTest, OfTwoFingersTheLastIsFollowed) {
  CellTouches touches;
  touches.Press(One, 1, 1);
  EXPECT_EQ(touches.Press(Two, 2, 2), Two);
  EXPECT_EQ(touches.Move(One, 1), None);
  EXPECT_EQ(touches.Move(Two, 2), None);
  EXPECT_EQ(touches.Move(One, 2), One);
  touches.Release(One, 2, 0);
  // Finger 1 is still down, but lifting finger 2 left none that is followed. It has to be pressed
  // anew before it taps.
  EXPECT_EQ(touches.Move(Two, 1), None);
  EXPECT_EQ(touches.Press(Two, 1, 1), Two);
}

TEST(CellTouchesTest, OnAZoomedBoardOnlyAShortTouchTaps) {
  // The tolerance is 0.4 inches: the second case fails by its cell alone, the third by its
  // distance alone.
  struct {
    const char* Story;
    Cell Released;
    float Inches;
    Cell Tapped;
  } const cases[] = {
      {"a tap", One, 0.1f, One},
      {"lifted over another cell", Two, 0.1f, None},
      {"a finger that has moved the board", One, 0.5f, None},
  };
  // One object serves all cases, because each release forgets the finger.
  CellTouches touches(true);
  for (const auto& each : cases) {
    EXPECT_EQ(touches.Press(One, 1, 1), None) << each.Story;
    EXPECT_EQ(touches.Release(each.Released, 1, each.Inches), each.Tapped) << each.Story;
  }
}

TEST(CellTouchesTest, APinchTapsNothingHoweverItEnds) {
  CellTouches touches(true);
  // Lifts the two fingers in either order; 3 - first is the other one.
  for (const int first : {1, 2}) {
    touches.Press(One, 1, 1);
    touches.Press(Two, 2, 2);
    EXPECT_EQ(touches.Release(first == 1 ? One : Two, first, 0), None);
    EXPECT_EQ(touches.Release(first == 1 ? Two : One, 3 - first, 0), None);
    touches.Press(One, 1, 1);
    EXPECT_EQ(touches.Release(One, 1, 0), One) << "the next touch taps again";
  }
}

}  // namespace
}  // namespace board
