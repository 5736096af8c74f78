/*
 * Draws one line whose width is rounded to whole pixels, and fades its end colours. The setters
 * ask for a redraw only when a value differs, so setting the same one again costs no new picture.
 */
#include "engine/draw/line_renderer.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace engine {

void LineRenderer::SetPoints(Vec2 from, Vec2 to) {
  if (start == from && end == to) return;
  start = from, end = to;
  Redraw();
}

void LineRenderer::SetPaints(const Paint& from, const Paint& to) {
  if (startColor == from && endColor == to) return;
  startColor = from, endColor = to;
  Redraw();
}

void LineRenderer::SetStartWidth(float width) {
  if (startWidth == width) return;
  startWidth = width;
  Redraw();
}

void LineRenderer::SetWidthMultiplier(float multiplier) {
  if (widthMultiplier == multiplier) return;
  widthMultiplier = multiplier;
  Redraw();
}

void LineRenderer::SetOrder(std::optional<int> value) {
  if (order == value) return;
  order = value;
  Redraw();
}

void LineRenderer::OnDraw(Painter& painter) {
  const float width = startWidth * widthMultiplier, density = painter.Density();
  if (width <= 0 || density <= 0) return;
  // A width of 2 at density 1.3 is 2.6 pixels, rounded to 3 and handed on as 3 / 1.3 units.
  // Anything thinner than a pixel becomes one.
  const float pixels = std::max(1.0f, std::round(width * density));
  if (order) painter.PushOrder(*order);
  painter.Line(start, end, pixels / density, startColor.Get(), endColor.Get(), hasRoundEnds);
  if (order) painter.PopOrder();
}

Tween ColorsTo(LineRenderer& line, const Color& start, const Color& end, float seconds) {
  // The colours it has when the tween begins are not known before.
  struct Colors {
    Color Start, End;
  };
  // Shared by both functions below: the first fills it in when it is called, the second blends
  // from it.
  auto from = std::make_shared<Colors>();
  return Tween::Value(
      &line,
      [&line, from]() -> float {
        *from = {line.StartPaint().Get(), line.EndPaint().Get()};
        return 0;
      },
      1, seconds,
      [&line, from, start, end](float part) {
        line.SetPaints(Lerp(from->Start, start, part), Lerp(from->End, end, part));
      });
}

}  // namespace engine
