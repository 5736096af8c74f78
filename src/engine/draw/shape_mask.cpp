/*
 * Turns a node's size and growth into a clip. GrownRect is the one source of its extent:
 * OnDrawBegin pushes it for drawing and Shows tests points against it, so both follow the same
 * growth. OnDrawEnd takes the clip down again.
 */
#include "engine/draw/shape_mask.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace engine {

void ShapeMask::SetGrowth(float value) {
  if (growth == value) return;
  growth = value;
  Redraw();
}

Rect ShapeMask::GrownRect() const {
  const Rect rect = Owner().LocalRect();
  const Vec2 middle = rect.Min() + rect.Size() * center;
  const Vec2 size = rect.Size() * std::max(growth, 0.0f);
  return Rect::Between(middle - size / 2, middle + size / 2);
}

bool ShapeMask::Shows(Vec2 localPoint) const {
  const Rect rect = GrownRect();
  if (!rect.Contains(localPoint)) return false;
  // How far the point lies in the part of a corner that is cut off, in radii.
  const Vec2 half = rect.Size() / 2, fromCenter = localPoint - rect.Center();
  // A radius larger than half a side is cut down: 80 in a rect of 100 by 60 becomes 30.
  const float round = std::min({radius, half.X, half.Y});
  const Vec2 radii = shape == Shape::Ellipse ? half : Vec2{round, round};
  const float x = std::abs(fromCenter.X) - (half.X - radii.X);
  const float y = std::abs(fromCenter.Y) - (half.Y - radii.Y);
  return x <= 0 || y <= 0 || std::hypot(x / radii.X, y / radii.Y) <= 1;
}

bool ShapeMask::OnDrawBegin(Painter& painter) {
  const Rect rect = GrownRect();
  // After a refusal the walk skips the node and its children and calls no OnDrawEnd, so no clip
  // may be pushed before this.
  if (rect.Width <= 0 || rect.Height <= 0) return false;
  if (shape == Shape::Ellipse)
    painter.PushEllipseClip(rect);
  else
    painter.PushRoundedClip(rect, radius);
  return true;
}

void ShapeMask::OnDrawEnd(Painter& painter) { painter.PopClip(); }

Tween GrowTo(ShapeMask& mask, float growth, float seconds) {
  return Tween::Value(
      &mask, [&mask] { return mask.Growth(); }, growth, seconds,
      [&mask](float value) { mask.SetGrowth(value); });
}

}  // namespace engine
