/*
 * Draws a sprite, or a plain colour where there is none, over the rectangle of a node. Setters
 * compare first and ask for a redraw only when the value differs. OnDraw then takes one of three
 * ways: a plain fill, one tinted picture, or, with a gradient, the same picture again and again
 * through narrow clips.
 */
#include "engine/ui/graphics/image.h"

#include <algorithm>

namespace engine {

void Image::SetSprite(const Sprite& value) {
  if (sprite == value) return;
  sprite = value;
  Redraw();
}

void Image::SetNativeSize() {
  if (sprite) Owner().SetSize(sprite.NativeSize());
}

void Image::SetFillAmount(float amount) {
  // Clamped before the comparison, so 1.2 on a full image becomes 1 and causes no redraw.
  amount = std::clamp(amount, 0.0f, 1.0f);
  if (fillAmount == amount) return;
  fillAmount = amount;
  Redraw();
}

void Image::SetGradient(const GradientPaint& value) {
  if (gradient == value) return;
  gradient = value;
  Redraw();
}

Rect Image::PictureRect() const {
  const Rect rect = Owner().LocalRect();
  if (!keepsAspect) return rect;
  const Vec2 native = sprite.NativeSize();
  // A native side of 0 would be divided by below.
  if (native.X <= 0 || native.Y <= 0) return rect;
  // The smaller ratio fits both sides: 100 x 50 in 200 x 200 gives min(2, 4) = 2, so 200 x 100.
  const Vec2 size = native * std::min(rect.Width / native.X, rect.Height / native.Y);
  return {rect.Center().X - size.X / 2, rect.Center().Y - size.Y / 2, size.X, size.Y};
}

void Image::OnDraw(Painter& painter) {
  const Color tint = CurrentColor();
  if (tint.A <= 0) return;
  if (!sprite) DrawPlain(painter, tint);
  else if (gradient) DrawInBands(painter, gradient.Get(tint));
  else DrawPicture(painter, tint);
}

void Image::DrawPicture(Painter& painter, const Color& tint) const {
  switch (type) {
    case Type::Simple: painter.Picture(sprite, PictureRect(), tint); break;
    case Type::Sliced:
      painter.Sliced(sprite, Owner().LocalRect(), tint, pixelsPerUnitMultiplier);
      break;
    case Type::Filled:
      painter.Filled(sprite, PictureRect(), {fillWay, fillAmount, fillOrigin, isClockwise}, tint);
      break;
  }
}

void Image::DrawPlain(Painter& painter, const Color& tint) const {
  Rect rect = Owner().LocalRect();
  if (type == Type::Filled && fillWay == FillPart::Kind::Horizontal) {
    // Origin 1 keeps the far edge in place. At width 200 and amount 0.3, X moves by 140 and the
    // width becomes 60; X goes first because it needs the full width.
    if (fillOrigin == 1) rect.X += rect.Width * (1 - fillAmount);
    rect.Width *= fillAmount;
  } else if (type == Type::Filled && fillWay == FillPart::Kind::Vertical) {
    if (fillOrigin == 1) rect.Y += rect.Height * (1 - fillAmount);
    rect.Height *= fillAmount;
  }
  if (gradient) painter.Fill(rect, gradient.Get(tint));
  else painter.Fill(rect, tint);
}

// A picture takes one tint, so each narrow band of it is drawn in its own.
void Image::DrawInBands(Painter& painter, const Gradient& colors) const {
  constexpr int Bands = 32;
  const Rect rect = Owner().LocalRect();
  // Turned like this, the colours run from the bottom to the top.
  const Matrix turn = Matrix::Move(rect.Center()) * Matrix::Turn(colors.Angle - 90);
  const Matrix back = turn.Inverse();
  const float reach = (rect.Max() - rect.Min()).Length();
  float height = 0;
  // Two neighbouring corners are enough, as the others mirror them through the centre. At angle 90
  // nothing is turned, so a rectangle 100 high gives 100, and bands of 3.125.
  for (const Vec2 corner : {rect.Max(), Vec2{rect.X, rect.Top()}})
    height = std::max(height, 2 * std::abs((back * corner).Y));
  for (int band = 0; band < Bands; ++band) {
    const float from = (static_cast<float>(band) / Bands - 0.5f) * height;
    painter.PushTransform(turn);
    painter.PushClip({-reach, from, 2 * reach, height / Bands});
    // Undoes the turn after the clip is set, so only the band is slanted and the picture stays
    // upright.
    painter.PushTransform(back);
    DrawPicture(painter, ColorWithin(colors, (static_cast<float>(band) + 0.5f) / Bands));
    painter.PopTransform();
    painter.PopClip();
    painter.PopTransform();
  }
}

// Both functions hold the image by reference, so they may run only while it lives.
Tween FillTo(Image& image, float amount, float seconds) {
  return Tween::Value(&image, [&image] { return image.FillAmount(); }, amount, seconds,
                      [&image](float value) { image.SetFillAmount(value); });
}

}  // namespace engine
