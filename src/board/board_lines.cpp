/*
 * Draws the lines of a board and its edge, with widths fitted to whole pixels at the time of
 * drawing. The setters only store a value and ask for a redraw. Thin lines go first, so bold ones
 * and the edge cover them where they cross.
 */
#include "board/board_lines.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace board {

void BoardLines::Show(std::vector<BoardLine> thin, std::vector<BoardLine> bold) {
  _thin = std::move(thin);
  _bold = std::move(bold);
  // New lines start opaque, even if the ones before were faded out.
  _boldAlpha = 1;
  Redraw();
}

void BoardLines::SetRadius(float value) {
  radius = value;
  Redraw();
}

void BoardLines::SetColors(const engine::Color& thin, const engine::Color& bold,
                           const engine::Color& edge) {
  _thinColor = thin;
  _boldColor = bold;
  _edgeColor = edge;
  Redraw();
}

void BoardLines::SetBoardScale(float scale) {
  _boardScale = scale;
  Redraw();
}

void BoardLines::SetBoldAlpha(float alpha) {
  _boldAlpha = alpha;
  Redraw();
}

// Widths are whole pixels, as lengths on the board. Bold lines are rounded up; what was a whole
// number before it was scaled may be a hair more by now.
constexpr float Hair = 0.01f;

void BoardLines::OnDraw(engine::Painter& painter) {
  const float density = painter.Density();
  if (density <= 0) return;
  // A width of 1.25 at density 4 and scale 2 is 2.5 pixels, rounded to 3 and drawn as 0.75. The
  // hair keeps halves rounding up; below, no line gets thinner than one pixel.
  const float thin = std::round(thinWidth.Value() * density / _boardScale + Hair);
  DrawLines(painter, _thin, std::max(thin, 1.0f) / density, _thinColor);
  DrawBold(painter);
}

void BoardLines::DrawBold(engine::Painter& painter) const {
  const float density = painter.Density();
  const auto whole = [&](float width) {
    // Without the hair, 5.0001 pixels would become 6.
    return std::ceil(width * density / _boardScale - Hair) / density;
  };
  const float edge = whole(boldWidth.Value());
  const float inner = _boldColor == _edgeColor ? edge : whole(linenWidth.Value());
  const auto faded = [this](const engine::Color& color) {
    return color.WithAlpha(color.A * _boldAlpha);
  };
  DrawLines(painter, _bold, inner, faded(_boldColor));
  // Rectangle and radius both grow by half an edge, so the rounding keeps its centre: with an edge
  // of 2, radius 5 becomes 6.
  const float out = -edge / 2;
  painter.Outline(Owner().LocalRect().Shrunk({out, out, out, out}), radius + edge / 2, edge,
                  faded(_edgeColor));
}

void BoardLines::DrawLines(engine::Painter& painter, const std::vector<BoardLine>& lines,
                           float width, const engine::Color& color) const {
  // Half a width longer at both ends, so that corners close.
  for (const BoardLine& line : lines) {
    // The direction is found by dividing by the length, so a line must not be empty.
    const engine::Vec2 way = line.To - line.From, end = way / way.Length() * (width / 2);
    painter.Line(line.From - end, line.To + end, width, color, color);
  }
}

engine::Tween FadeBoldTo(BoardLines& lines, float alpha, float seconds) {
  return engine::Tween::Value(
      &lines, [&lines] { return lines.BoldAlpha(); }, alpha, seconds,
      [&lines](float value) { lines.SetBoldAlpha(value); });
}

}  // namespace board
