/*
 * Draws a number or sign on its ground and lets its look and size change over time. SetLook and
 * Punch start tweens that write a single number and ask for a redraw, and OnDraw works out the
 * blended look from those numbers. Sizes come from the node's height, so a cell keeps its
 * proportions at any size.
 */
#include "math_puzzle/board/cell_math_puzzle.h"

#include <cmath>
#include <numbers>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/dashed_outline.h"

namespace math_puzzle {

using engine::Color;
using engine::Rect;

void CellMathPuzzle::SetSymbol(MathSymbol symbol) {
  _symbol = std::move(symbol);
  Redraw();
}

void CellMathPuzzle::SetLook(const MathLook& look, float seconds) {
  if (look == _look) return;
  // The former fade would go on writing the same share of change as the new one.
  _fade.Kill();
  // A fade cut short at 0.4 goes on from the blend seen at that moment, without a jump. This has
  // to be worked out before the target and the share are overwritten.
  _lookBefore = MathLook::Between(_lookBefore, _look, _change);
  _look = look;
  _change = 0;
  const auto step = [this](float part) {
    _change = part;
    Redraw();
  };
  if (seconds > 0)
    _fade = engine::Tween::Value(this, 0, 1, seconds, step);
  else
    step(1);
}

void CellMathPuzzle::Punch(int mark) {
  constexpr float Seconds = 0.3f, Strength = 0.15f;
  if (mark == 0) return;
  engine::Tween::Value(this, 0, std::numbers::pi_v<float>, Seconds, [this, mark](float angle) {
    // Half a sine wave begins and ends at 0, so the text returns to its size. In the middle a mark
    // of 1 makes it 1.15 times as large, and -1 makes it 0.85.
    _punch = float(mark) * Strength * std::sin(angle);
    Redraw();
  });
}

// Drawing -----------------------------------------------------------------------------------------

void CellMathPuzzle::OnDraw(engine::Painter& painter) {
  const MathLook look = _change < 1 ? MathLook::Between(_lookBefore, _look, _change) : _look;
  const float height = Owner().Size().Y, inset = look.Inset.In(height);
  const Rect shape = Owner().LocalRect().Shrunk({inset, inset, inset, inset});
  const float radius = look.Radius.In(height);

  if (const Color shadow = look.Shadow.Get(); shadow.A > 0) {
    constexpr float Drop = 10, Blur = 32;
    painter.Shadow({shape.X, shape.Y - Drop, shape.Width, shape.Height}, radius, Blur, shadow);
  }
  if (const Color ground = look.Ground.Get(); ground.A > 0)
    painter.RoundedRect(shape, radius, ground);
  if (const Color edge = look.Edge.Get(); edge.A > 0) painter.Outline(shape, radius, 1, edge);
  if (const Color seam = look.Seam.Get(); seam.A > 0) {
    const float in = look.SeamInset * height;
    engine::DashedOutline{radius - in, look.SeamWidth * height, 0.115f * height, 0.075f * height}
        .Draw(painter, shape.Shrunk({in, in, in, in}), seam);
  }
  // Numbers are upright in every language.
  const float side = Owner().IsMirrored() ? -1 : 1;
  // A mirrored node would flip the symbol too. A second flip about the centre of the cell undoes
  // that.
  painter.PushTransform(engine::Matrix::Move(shape.Center()) * engine::Matrix::Scale({side, 1}));
  _symbol.Draw(painter, {}, {height, look.TextSize.In(height) * (1 + _punch), look.IsBold},
               look.Text.Get());
  painter.PopTransform();
}

}  // namespace math_puzzle
