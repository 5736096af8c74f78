/*
 * Holds the progress of a board on its way to a quilt and places it on the screen. The setters
 * store a value and ask for a redraw; the drawing helpers derive the outline, corners, seam and
 * shadows from these values. MoveTo sets the start of the way, and GoHome animates to the same
 * place and scale that MoveHome sets at once.
 */
#include "board/win_quilt.h"

#include <algorithm>

#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/dashed_outline.h"

namespace board {

using engine::Color;
using engine::Paint;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr float Binding = 10.4f, BindingRadius = 12.4f;

}  // namespace

void WinQuilt::SetBound(float part) {
  _bound = part;
  Redraw();
}

void WinQuilt::SetSewn(float part) {
  _sewn = part;
  Redraw();
}

void WinQuilt::SetSeam(float part) {
  _seam = part;
  Redraw();
}

void WinQuilt::SetShadow(const Paint& paint) {
  _shadow = paint;
  Redraw();
}

// Its place ---------------------------------------------------------------------------------------

void WinQuilt::MoveTo(const Rect& cellsOnScreen) {
  Owner().SetScale(cellsOnScreen.Width / Owner().Size().X);
  Owner().SetWorldPosition(cellsOnScreen.Center());
}

void WinQuilt::MoveHome() {
  Owner().SetScale(HomeScale());
  Owner().SetPosition({});
}

engine::Tween WinQuilt::GoHome(float seconds) {
  return engine::Sequence(this)
      .Append(engine::MoveTo(Owner(), {}, seconds).Curve({0.64f, 0.04f}, {0.35f, 1}))
      .Join(engine::ScaleTo(Owner(), HomeScale(), seconds).Curve({0.64f, 0.04f}, {0.35f, 1}));
}

float WinQuilt::HomeScale() const {
  const Vec2 cells = Owner().Size(), home = Owner().Parent()->Size();
  // The binding adds 10.4 on both sides: cells of 351 need 371.8, so a parent whose shorter side
  // is 743.6 gives a scale of 2.
  return std::min(home.X, home.Y) / (std::max(cells.X, cells.Y) + 2 * Binding);
}

Rect WinQuilt::PlaceOnScreen() const {
  // The negative amount makes Shrunk grow the bounds. The full binding counts here, whatever
  // _bound is.
  const float out = -Binding * Owner().Scale().Y;
  return Owner().WorldBounds().Shrunk({out, out, out, out});
}

// Drawing -----------------------------------------------------------------------------------------

Rect WinQuilt::Quilt() const {
  const float out = -Binding * _bound;
  return Owner().LocalRect().Shrunk({out, out, out, out});
}

void WinQuilt::DrawQuiltShadow(engine::Painter& painter, float alpha) const {
  const Color shadow = _shadow.Get();
  DrawShadow(painter, {BindingRadius, 10, 32}, HomeScale(), shadow.WithAlpha(shadow.A * alpha));
}

void WinQuilt::DrawShadow(engine::Painter& painter, const ShadowShape& shape, float scale,
                          const Color& color) const {
  if (color.A <= 0) return;
  const float present = Owner().Scale().Y;
  // The transform replaces the node's present scale with the given one, and the sizes below are
  // multiplied by the inverse, so the shadow keeps its place while its radius, drop and blur stay
  // constant in units of the given scale.
  painter.PushTransform(engine::Matrix::Scale({scale / present, scale / present}));
  const float size = present / scale;
  const Rect quilt = Quilt();
  painter.Shadow(
      {quilt.X * size, quilt.Y * size - shape.Drop, quilt.Width * size, quilt.Height * size},
      shape.Radius, shape.Blur, color, true);
  painter.PopTransform();
}

float WinQuilt::Radius() const { return engine::Lerp(BoardRadius, BindingRadius, _bound); }

void WinQuilt::DrawSeam(engine::Painter& painter) const {
  if (_bound <= 0) return;
  constexpr float Width = 1.6f;
  // Centres the thread in the binding: at full width the inset is (10.4 - 1.6) / 2 = 4.4.
  const float inset = (Binding * _bound - Width) / 2;
  const Color thread = Paint::Named("onButton", SeamAlpha * _bound).Get();
  engine::DashedOutline{std::max(Radius() - inset, 0.0f), Width, 4.2f, 4.4f, _seam}.Draw(
      painter, Quilt().Shrunk({inset, inset, inset, inset}), thread);
}

float WinQuilt::SewnPartOf(int patch, int count) const {
  constexpr float Share = 0.3f;  // of the whole time, for each
  // Starts are spread over the first 0.7 of the time, so that even the last patch is done when
  // _sewn is 1. Of 10 patches, number 5 runs from 0.35 to 0.65. The count must not be 0.
  const float start = (1 - Share) * float(patch) / float(count);
  return std::clamp((_sewn - start) / Share, 0.0f, 1.0f);
}

float WinQuilt::InkedPartOf(float sewn) { return std::clamp((sewn - 0.4f) / 0.2f, 0.0f, 1.0f); }

}  // namespace board
