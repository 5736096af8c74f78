/*
 * Draws a row of whole stitches over part of the node's width, as pictures side by side with the
 * last one filled in part.
 */
#include "tournaments/lists/score_seam.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"

namespace tournaments {

void ScoreSeam::SetPart(float part) {
  _part = std::clamp(part, 0.0f, 1.0f);
  Redraw();
}

void ScoreSeam::OnDraw(engine::Painter& painter) {
  constexpr float Most = 1000;  // whatever a download says
  const engine::Rect room = Owner().LocalRect();
  const float length = room.Width + gap, picture = static_cast<float>(std::max(stitches, 1));
  // A width of 111.6 with the usual fields gives 116 / 11.6 = 10 stitches and pictures 92.8 wide.
  // Half of it is 5 stitches: one picture filled to 5/8.
  const float all = std::clamp(std::round(length / step), 1.0f, Most);
  const float width = length / all * picture;
  float left = _part > 0 ? std::max(std::round(all * _part), 1.0f) : 0;
  for (float x = room.X; left > 0; x += width, left -= picture)
    painter.Filled(sprite, {x, room.Y, width, room.Height},
                   {.Amount = std::min(left / picture, 1.0f)}, CurrentColor());
}

}  // namespace tournaments
