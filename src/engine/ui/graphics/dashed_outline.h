#pragma once
#include "engine/draw/painter.h"

namespace engine {

// A line of dashes along the inner edge of a rounded rectangle. Every corner has one, and the gaps
// are stretched as that needs: so the line closes, and looks the same from all sides.
struct DashedOutline {
  float Radius = 0;
  float Width = 1;
  float Dash = 0, Gap = 0;  // the round ends reach into the gaps
  float Part = 1;           // how much of it there is, clockwise from the upper left corner

  void Draw(Painter& painter, const Rect& rect, const Color& color) const;
  // Where so much of it ends, on its way round.
  Vec2 PointAt(const Rect& rect, float part) const;
};

}  // namespace engine
