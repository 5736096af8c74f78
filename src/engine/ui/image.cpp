/*
 * Draws a sprite or a plain colour over the rectangle of a node, with a single call to the
 * painter. The gradient colours only the plain fill; a sprite takes the tint alone.
 */
#include "engine/ui/image.h"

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
  // An amount of -0.2 becomes 0 first, so on an empty image it changes nothing.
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

void Image::SetPixelsPerUnitMultiplier(float value) {
  if (pixelsPerUnitMultiplier == value) return;
  pixelsPerUnitMultiplier = value;
  Redraw();
}

Rect Image::PictureRect() const {
  const Rect rect = Owner().LocalRect();
  if (!keepsAspect) return rect;
  const Vec2 native = sprite.NativeSize();
  if (native.X <= 0 || native.Y <= 0) return rect;
  // For 64 x 32 in 100 x 100 the ratios are 1.5625 and 3.125; the smaller gives 100 x 50, with 25
  // free above and below.
  const Vec2 size = native * std::min(rect.Width / native.X, rect.Height / native.Y);
  return {rect.Center().X - size.X / 2, rect.Center().Y - size.Y / 2, size.X, size.Y};
}

void Image::OnDraw(Painter& painter) {
  const Color color = CurrentColor();
  if (color.A <= 0) return;
  if (!sprite) {
    if (gradient) painter.Fill(Owner().LocalRect(), gradient.Get(color));
    else painter.Fill(Owner().LocalRect(), color);
    // Type and fill amount concern sprites only, so a plain fill covers the whole rectangle.
    return;
  }
  switch (type) {
    case Type::Simple: painter.Picture(sprite, PictureRect(), color); break;
    case Type::Sliced:
      // Takes the whole rectangle, so keepsAspect has no effect on a sliced picture.
      painter.Sliced(sprite, Owner().LocalRect(), color, pixelsPerUnitMultiplier);
      break;
    case Type::Filled:
      painter.Filled(sprite, PictureRect(), {fillWay, fillAmount, fillOrigin, isClockwise}, color);
      break;
  }
}

// Goes through SetFillAmount, so values beyond 0 and 1 are clamped on the way.
Tween FillTo(Image& image, float amount, float seconds) {
  return Tween::Value(&image, [&image] { return image.FillAmount(); }, amount, seconds,
                      [&image](float value) { image.SetFillAmount(value); });
}

}  // namespace engine
