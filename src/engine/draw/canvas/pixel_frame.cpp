#include "engine/draw/canvas/pixel_frame.h"

#include <numbers>

#include "engine/draw/painter.h"

namespace engine {
namespace {

constexpr float Hair = 0.001f;
constexpr float SmallestSeen = 0.25f;  // of a pixel: from here on it takes a whole one

struct Side {
  Vec2 Step;
  float Length;
};

Side SideOf(Vec2 along) {
  const float length = along.Length();
  return {length > 0 ? along / length : Vec2{}, length};
}

// The same from whole pixel to whole pixel.
Side SnappedSide(Vec2 from, Vec2 to, Vec2 snappedFrom) {
  const Side exact = SideOf(to - from);
  const Vec2 step{std::round(exact.Step.X), std::round(exact.Step.Y)};
  const Vec2 snapped = Vec2{PixelFrame::Snap(to.X), PixelFrame::Snap(to.Y)} - snappedFrom;
  const float length = snapped.X * step.X + snapped.Y * step.Y;
  return {step, length < 1 && exact.Length >= SmallestSeen ? 1 : length};
}

Color Multiplied(const Color& color, float opacity) {
  const float alpha = color.A * opacity;
  return {color.R * alpha, color.G * alpha, color.B * alpha, alpha};
}

}  // namespace

bool PixelFrame::IsUpright(const Matrix& toPixels) {
  const auto isZero = [](float value) { return std::abs(value) < Hair; };
  return (isZero(toPixels.B) && isZero(toPixels.C)) || (isZero(toPixels.A) && isZero(toPixels.D));
}

PixelFrame::PixelFrame(const Rect& rect, const Matrix& toPixels)
    : Corner(toPixels * rect.Min()), IsSharp(IsUpright(toPixels)) {
  const Vec2 lowerRight = toPixels * Vec2{rect.Right(), rect.Y};
  const Vec2 upperLeft = toPixels * Vec2{rect.X, rect.Top()};
  Side across = SideOf(lowerRight - Corner), upwards = SideOf(upperLeft - Corner);
  if (IsSharp) {
    const Vec2 exact = Corner;
    Corner = {Snap(Corner.X), Snap(Corner.Y)};
    across = SnappedSide(exact, lowerRight, Corner);
    upwards = SnappedSide(exact, upperLeft, Corner);
  }
  Right = across.Step, Width = across.Length;
  Up = upwards.Step, Height = upwards.Length;
}

Brush::Brush(const Color& color, float opacity)
    : _plain(Pixel::Of(color.WithAlpha(color.A * opacity))), _isClear(_plain.A == 0) {}

Brush::Brush(const Gradient& gradient, const PixelFrame& frame, float opacity)
    : _isPlain(false),
      _hasMiddle(gradient.Middle.has_value()),
      _from(Multiplied(gradient.From, opacity)),
      _to(Multiplied(gradient.To, opacity)) {
  if (gradient.Middle) _middle = Multiplied(*gradient.Middle, opacity);
  _isClear = _from.A <= 0 && _to.A <= 0 && (!_hasMiddle || _middle.A <= 0);

  // The colours begin and end in the two corners that lie farthest along the angle.
  const float angle = gradient.Angle * std::numbers::pi_v<float> / 180;
  const Vec2 along{std::cos(angle), std::sin(angle)};
  const float length = std::abs(along.X) * frame.Width + std::abs(along.Y) * frame.Height;
  if (length <= 0) return;
  _step = (frame.Right * along.X + frame.Up * along.Y) / length;
  const Vec2 center = frame.At(frame.Width / 2, frame.Height / 2);
  _start = 0.5f - (center.X * _step.X + center.Y * _step.Y);
}

Pixel Brush::MixedAt(Vec2 pixel) const {
  const float part = std::clamp(PartAt(pixel), 0.0f, 1.0f);
  const Color color = !_hasMiddle   ? Lerp(_from, _to, part)
                      : part < 0.5f ? Lerp(_from, _middle, part * 2)
                                    : Lerp(_middle, _to, part * 2 - 1);
  const auto byte = [](float value) {
    return std::uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
  };
  return {byte(color.R), byte(color.G), byte(color.B), byte(color.A)};
}

}  // namespace engine
