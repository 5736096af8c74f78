/*
 * Draws a rounded rectangle from back to front: shadow, filling, then the edge as a solid or a
 * dashed line. The setters ask for a redraw only if something differs, and the sizes are taken
 * from the node's rectangle at each draw.
 */
#include "engine/ui/graphics/box.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/graphics/dashed_outline.h"

namespace engine {

void Box::SetRadius(float value) {
  if (radius == value) return;
  radius = value;
  Redraw();
}

void Box::SetGradient(const GradientPaint& value) {
  if (gradient == value) return;
  gradient = value;
  Redraw();
}

void Box::SetEdge(float width, const Paint& paint) {
  if (edgeWidth == width && edgeColor == paint) return;
  edgeWidth = width;
  edgeColor = paint;
  Redraw();
}

void Box::SetEdgePart(float part) {
  if (edgePart == part) return;
  edgePart = part;
  Redraw();
}

Vec2 Box::EdgePoint(float part) const {
  // The same inset as in OnDraw, but not rounded to pixels, so the point can be a fraction of a
  // pixel off the drawn line.
  const Rect edge = Owner().LocalRect().Shrunk({edgeInset, edgeInset, edgeInset, edgeInset});
  return DashedOutline{radius - edgeInset, edgeWidth}.PointAt(edge, part);
}

void Box::OnDraw(Painter& painter) {
  const Rect rect = Owner().LocalRect();
  // Half the shorter side at most: a radius of 50 on 100 by 40 becomes 20.
  const float round = std::min({radius, rect.Width / 2, rect.Height / 2});
  // Shadow and edge take only the opacity of the graphic: they fade along with it, but a control's
  // tint doesn't recolour them.
  const auto faded = [this](const Paint& paint) {
    const Color own = paint.Get();
    return own.WithAlpha(own.A * CurrentOpacity());
  };

  if (const Color dark = faded(shadow); dark.A > 0) {
    const Rect below{rect.X + shadowOffset.X, rect.Y + shadowOffset.Y, rect.Width, rect.Height};
    painter.Shadow(below, round, shadowBlur, dark);
  }
  if (gradient)
    painter.RoundedRect(rect, round, gradient.Get(CurrentColor()));
  else
    painter.RoundedRect(rect, round, CurrentColor());
  if (edgeWidth <= 0) return;
  // Whole pixels: 5.3 at a density of 2 is 10.6, so 11 pixels or 5.5 units.
  const float inset = std::round(edgeInset * painter.Density()) / painter.Density();
  const Rect edge = rect.Shrunk({inset, inset, inset, inset});
  // Keeps the edge parallel to the outside: a radius of 20 with an inset of 5 bends by 15.
  const float bend = std::max(round - inset, 0.0f);
  if (edgeDash == Vec2())
    painter.Outline(edge, bend, edgeWidth, faded(edgeColor));
  else
    DashedOutline{bend, edgeWidth, edgeDash.X, edgeDash.Y, edgePart}.Draw(painter, edge,
                                                                          faded(edgeColor));
}

}  // namespace engine
