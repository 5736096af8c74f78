#include "ui/controls/stitches.h"

#include "engine/draw/painter.h"

namespace ui {

void Stitches::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  const float y = room.Center().Y;
  for (float x = room.X; x < room.Right(); x += length + gap)
    painter.Line({x, y}, {std::min(x + length, room.Right()), y}, width, CurrentColor(),
                 CurrentColor(), true);
}

}  // namespace ui
