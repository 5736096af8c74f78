/*
 * Draws how far a wait has come, as a percentage, a filled image and a row of stitches, which
 * ShowShare feeds from one clamped value.
 */
#include "menus/support/progress_windows.h"

#include "engine/base/math.h"
#include "engine/draw/painter.h"

namespace menus {

void SewnStitches::SetShare(float share) {
  _share = share;
  Owner().Redraw();
}

// The stitch that is being sewn has its own colour.
void SewnStitches::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  // One gap is added because none follows the last stitch: 20 stitches with a gap of 4.5 in a
  // width of 195.5 give a step of 10, and the last round end touches the edge.
  const float step = (room.Width + gap) / static_cast<float>(count);
  // Cut, not rounded: 0.52 of 20 stitches gives 10 sewn ones, and the eleventh is the one being
  // sewn.
  const int done = static_cast<int>(_share * static_cast<float>(count));
  for (int i = 0; i < count; ++i) {
    const engine::Color color =
        i < done ? CurrentColor() : (i == done && _share > 0 ? next : open).Get();
    const float x = room.X + width / 2 + step * static_cast<float>(i);
    painter.Line({x, room.Center().Y}, {x + step - gap - width, room.Center().Y}, width, color,
                 color, true);
  }
}

void ProgressWindow::ShowShare(float value) {
  value = std::clamp(value, 0.0f, 1.0f);
  _percent->SetKey("statistics_percent", static_cast<int>(engine::RoundHalfEven(value * 100)));
  _thread->SetFillAmount(value);
  _stitches->SetShare(value);
}

void DataTransferWindowController::OnUpdate() {
  if (IsThere()) return;
  // Each update covers four fifths of what is left: on the way from 0 to 1 it shows 0.8, 0.96,
  // 0.992, 0.9984 and 0.99968. There IsThere holds and it stops, which still rounds to 100
  // percent.
  _value += (_targetValue - _value) * 0.8f;
  ShowShare(_value);
}

}  // namespace menus
