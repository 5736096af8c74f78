/*
 * Draws a sprite, or a plain rectangle without one, around the middle of its node. The setters ask
 * for a redraw only when a value really changes, so setting the same one repeatedly costs nothing.
 * OnDraw and WorldBounds share DrawnRect, so what is drawn and what is reported agree.
 */
#include "engine/draw/sprite_renderer.h"

#include <algorithm>

#include "engine/draw/painter.h"

namespace engine {

void SpriteRenderer::SetSprite(const Sprite& value) {
  if (sprite == value) return;
  sprite = value;
  Redraw();
}

void SpriteRenderer::SetPaint(const Paint& paint) {
  if (color == paint) return;
  color = paint;
  Redraw();
}

void SpriteRenderer::SetAlpha(float alpha) {
  if (_alpha == alpha) return;
  _alpha = alpha;
  Redraw();
}

void SpriteRenderer::SetFlip(bool x, bool y) {
  if (flipX == x && flipY == y) return;
  flipX = x, flipY = y;
  Redraw();
}

void SpriteRenderer::SetDrawnSize(Vec2 size) {
  if (drawnSize == size) return;
  drawnSize = size;
  Redraw();
}

void SpriteRenderer::SetOrder(std::optional<int> value) {
  if (order == value) return;
  order = value;
  Redraw();
}

Rect SpriteRenderer::DrawnRect() const {
  const Vec2 size = DrawnSize(), middle = Owner().LocalRect().Center();
  return Rect::Between(middle - size / 2, middle + size / 2);
}

Rect SpriteRenderer::WorldBounds() const {
  // Flipping needs no care here: it goes around the middle and maps the rectangle onto itself.
  const Rect rect = DrawnRect();
  const Matrix& toWorld = Owner().ToWorld();
  Vec2 min = toWorld * rect.Min(), max = min;
  // All four corners count, since in a turned node any of them can be the outermost.
  for (const Vec2 corner : {rect.Max(), Vec2{rect.X, rect.Top()}, Vec2{rect.Right(), rect.Y}}) {
    const Vec2 point = toWorld * corner;
    min = {std::min(min.X, point.X), std::min(min.Y, point.Y)};
    max = {std::max(max.X, point.X), std::max(max.Y, point.Y)};
  }
  return Rect::Between(min, max);
}

void SpriteRenderer::OnDraw(Painter& painter) {
  Color tint = color.Get();
  tint.A *= _alpha;
  // Asks whether there is an order, not whether it is 0: an order of 0 is pushed as well.
  if (order) painter.PushOrder(*order);
  const Rect rect = DrawnRect();
  const Vec2 middle = rect.Center();
  // Applied from right to left: with the middle at 10, a point at 12 goes to 2, then -2, then 8.
  const Matrix flip = Matrix::Move(middle) *
                      Matrix::Scale({flipX ? -1.0f : 1.0f, flipY ? -1.0f : 1.0f}) *
                      Matrix::Move(-middle);
  painter.PushTransform(flip);
  if (sprite)
    painter.Picture(sprite, rect, tint);
  else
    painter.Fill(rect, tint);
  painter.PopTransform();
  if (order) painter.PopOrder();
}

// The functions hold the sprite by reference, so it must still exist whenever the tween calls
// them.
Tween FadeTo(SpriteRenderer& sprite, float alpha, float seconds) {
  return Tween::Value(
      &sprite, [&sprite] { return sprite.Alpha(); }, alpha, seconds,
      [&sprite](float value) { sprite.SetAlpha(value); });
}

// Starts from the colour the paint gives now and then replaces the paint by plain colours; the
// separate alpha stays as it is.
Tween ColorTo(SpriteRenderer& sprite, const Color& color, float seconds) {
  return Tween::Value(
      &sprite, [&sprite] { return sprite.GetPaint().Get(); }, color, seconds,
      [&sprite](const Color& value) { sprite.SetColor(value); });
}

}  // namespace engine
