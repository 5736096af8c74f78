/*
 * Works out where a rectangle lies in pixels and which colours fill it. The frame turns three
 * corners into an origin, two directions and two lengths, snapped to whole pixels if the sides are
 * upright. A gradient brush uses that frame to lay its colours across the rectangle, and MixedAt
 * then finds the colour for a single pixel.
 */
#include "engine/draw/canvas/pixel_frame.h"

#include <numbers>

namespace engine {
namespace {

constexpr float PixelHair = 0.001f;
constexpr float SmallestSeen = 0.25f;  // of a pixel: from here on it takes a whole one

struct PixelSide {
  Vec2 Step;
  float Length;
};

PixelSide SideOf(Vec2 along) {
  const float length = along.Length();
  // A side without length gets a zero step instead of a division by zero.
  return {length > 0 ? along / length : Vec2{}, length};
}

// The same between two points that were moved to whole pixels.
PixelSide SnappedSide(Vec2 along, Vec2 snapped) {
  const PixelSide exact = SideOf(along);
  const Vec2 step{std::round(exact.Step.X), std::round(exact.Step.Y)};
  const float length = snapped.X * step.X + snapped.Y * step.Y;
  // A side 0.3 pixels long whose ends snap to the same pixel becomes 1 long; one of 0.2 stays at
  // 0.
  return {step, length < 1 && exact.Length >= SmallestSeen ? 1 : length};
}

// Multiplied by alpha before mixing, so that a clear end of a gradient does not tint the colours
// between.
Color Multiplied(const Color& color, float opacity) {
  const float alpha = color.A * opacity;
  return {color.R * alpha, color.G * alpha, color.B * alpha, alpha};
}

}  // namespace

PixelFrame::PixelFrame(const Rect& rect, const Matrix& toPixels, Motion motion)
    : Corner(toPixels * rect.Min()) {
  const auto isZero = [](float value) { return std::abs(value) < PixelHair; };
  // Quarter turns count as upright too: then the other two entries are zero.
  IsUpright =
      (isZero(toPixels.B) && isZero(toPixels.C)) || (isZero(toPixels.A) && isZero(toPixels.D));
  IsSharp = IsUpright && !motion;
  const Vec2 lowerRight = toPixels * Vec2{rect.Right(), rect.Y};
  const Vec2 upperLeft = toPixels * Vec2{rect.X, rect.Top()};
  PixelSide across = SideOf(lowerRight - Corner), upwards = SideOf(upperLeft - Corner);
  if (IsUpright) {
    // Kept because Corner is overwritten, while directions and the smallest size are judged by the
    // unsnapped points.
    const Vec2 exact = Corner;
    Corner = Snap(exact, motion);
    across = SnappedSide(lowerRight - exact, Snap(lowerRight, motion) - Corner);
    upwards = SnappedSide(upperLeft - exact, Snap(upperLeft, motion) - Corner);
  }
  Right = across.Step, Width = across.Length;
  Up = upwards.Step, Height = upwards.Length;
}

Brush::Brush(const Color& color, float opacity)
    : _plain(Pixel::Of(color.WithAlpha(color.A * opacity))), _isClear(_plain.A == 0) {}

Brush::Brush(const Gradient& gradient, const PixelFrame& frame, float opacity)
    : _isPlain(false),
      _colors{Multiplied(gradient.From, opacity), Multiplied(gradient.To, opacity)} {
  if (gradient.Middle) _colors.Middle = Multiplied(*gradient.Middle, opacity);
  // The middle is checked as well, since a gradient may be clear at both ends and still be seen
  // there.
  _isClear = _colors.From.A <= 0 && _colors.To.A <= 0 && ColorWithin(_colors, 0.5f).A <= 0;

  // The colours begin and end in the two corners that lie farthest along the angle.
  const float angle = gradient.Angle * std::numbers::pi_v<float> / 180;
  const Vec2 along{std::cos(angle), std::sin(angle)};
  const float length = std::abs(along.X) * frame.Width + std::abs(along.Y) * frame.Height;
  if (length <= 0) return;
  _step = (frame.Right * along.X + frame.Up * along.Y) / length;
  const Vec2 center = frame.At(frame.Width / 2, frame.Height / 2);
  // Makes the centre come out at one half. At angle 0, with a width of 200 from x = 100, the step
  // is 0.005 and the start -0.5, so x = 100 gives 0 and x = 300 gives 1.
  _start = 0.5f - (center.X * _step.X + center.Y * _step.Y);
}

Pixel Brush::MixedAt(Vec2 pixel) const {
  // Pixels beyond either end take the colour of that end.
  const Color color = ColorWithin(_colors, std::clamp(PartAt(pixel), 0.0f, 1.0f));
  const auto byte = [](float value) {
    return std::uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
  };
  return {byte(color.R), byte(color.G), byte(color.B), byte(color.A)};
}

}  // namespace engine
