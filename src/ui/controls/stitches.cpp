/*
 * Draws dashes from the left edge and cuts the last one off at the right: with the default sizes,
 * a node 25 wide gets 0 to 6, 11 to 17 and 22 to 25.
 */
#include "ui/controls/stitches.h"

#include "engine/draw/painter.h"

namespace ui {

void Stitches::OnDraw(engine::Painter& painter) {
  constexpr int Most = 1000;  // whatever a download says
  const engine::Rect room = Owner().LocalRect();
  const float y = room.Center().Y;
  float x = room.X;
  // The count also ends the loop when length and gap add up to zero and x stands still.
  for (int i = 0; i < Most && x < room.Right(); ++i, x += length + gap)
    painter.Line({x, y}, {std::min(x + length, room.Right()), y}, width, CurrentColor(),
                 CurrentColor(), true);
}

}  // namespace ui
