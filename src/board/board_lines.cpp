#include "board/board_lines.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace board {

void BoardLines::Show(std::vector<BoardLine> thin, std::vector<BoardLine> bold) {
  _thin = std::move(thin);
  _bold = std::move(bold);
  _boldAlpha = 1;
  Redraw();
}

void BoardLines::SetColors(const engine::Color& thin, const engine::Color& bold) {
  _thinColor = thin;
  _boldColor = bold;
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
  const float thin = std::round(thinWidth.Value() * density / _boardScale + Hair);
  DrawLines(painter, _thin, std::max(thin, 1.0f) / density, _thinColor);
  DrawBold(painter);
}

void BoardLines::DrawBold(engine::Painter& painter) const {
  const float density = painter.Density();
  const float bold = std::ceil(boldWidth.Value() * density / _boardScale - Hair) / density;
  const engine::Color color = _boldColor.WithAlpha(_boldColor.A * _boldAlpha);
  DrawLines(painter, _bold, bold, color);
  const float out = -bold / 2;
  painter.Outline(Owner().LocalRect().Shrunk({out, out, out, out}), radius + bold / 2, bold, color);
}

void BoardLines::DrawLines(engine::Painter& painter, const std::vector<BoardLine>& lines,
                           float width, const engine::Color& color) const {
  // Half a width longer at both ends, so that corners close.
  for (const BoardLine& line : lines) {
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
