/*
 * Draws a dashed line whose stitches each stand for an equal share of the progress, although each
 * part leaves some room free at its end. SetProgress stores its values and asks for a redraw;
 * OnDraw works out from them how much of each stitch is sewn and in which colour.
 */
#include "ui/controls/stitch_bar.h"

#include <algorithm>

#include "engine/draw/painter.h"

namespace ui {

using engine::Color;
using engine::Paint;

void StitchBar::SetProgress(float progress, float settled, float dye) {
  _progress = progress;
  _settled = settled;
  _dye = dye;
  Redraw();
}

// The stitch that is being sewn is there in part.
void StitchBar::OnDraw(engine::Painter& painter) {
  constexpr float Gap = 0.3f;  // as a part of a stitch's place, beside its round ends
  const engine::Rect area = Owner().LocalRect();
  const float partWidth = area.Width / float(parts);
  const float step = (partWidth - room) / float(stitches);
  // The round ends reach half a width beyond the line on both sides, hence the subtraction. With
  // an area of 300, 3 parts, 8 stitches, a room of 38 and a width of 3, the step is 7.75 and the
  // length about 2.4.
  const float length = step * (1 - Gap) - width;

  const Color tint = CurrentColor();
  const Color open = Paint::Named("line").Get() * tint;
  const Color done = Paint::Named("accent").Get() * tint;
  const Color fresh = engine::Lerp(Paint::Named("hero").Get() * tint, done, _dye);
  constexpr int Most = 1000;  // whatever a download says
  for (int stitch = 0; stitch < std::min(parts * stitches, Most); ++stitch) {
    // The quotient is the part, the remainder the stitch within it; half a width keeps the first
    // round end inside.
    const float x =
        area.X + partWidth * float(stitch / stitches) + step * float(stitch % stitches) + width / 2;
    const auto sew = [&](float to, const Color& color) {
      const float y = area.Center().Y;
      painter.Line({x, y}, {x + length * to, y}, width, color, color, true);
    };
    const float count = float(parts * stitches), start = float(stitch) / count;
    // With 24 stitches and a progress of 0.52, stitch 12 starts at 0.5 and is sewn to 0.48 of its
    // length.
    const float sewn = std::clamp((_progress - start) * count, 0.0f, 1.0f);
    if (sewn < 1) sew(1, open);
    // The start decides for the whole stitch, so one that `_settled` falls into is already drawn
    // as done.
    if (sewn > 0) sew(sewn, start < _settled ? done : fresh);
  }
}

}  // namespace ui
