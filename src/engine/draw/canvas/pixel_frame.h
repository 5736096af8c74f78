#pragma once
#include "engine/base/color.h"
#include "engine/base/math.h"
#include "engine/base/motion.h"
#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/gradient.h"

namespace engine {

// A local rectangle as it lies on the pixels: a corner and the steps along its sides. Upright ones
// are moved to whole pixels, so that they are sharp and neighbours touch without a gap; but not
// along an axis on which they are moving.
struct PixelFrame {
  Vec2 Corner;                  // the local lower left one; pixels count from the upper left
  Vec2 Right, Up;               // one pixel along the sides, as the rectangle sees them
  float Width = 0, Height = 0;  // pixels
  bool IsUpright = false;
  bool IsSharp = false;  // all sides lie between pixels

  PixelFrame(const Rect& rect, const Matrix& toPixels, Motion motion = {});
  Vec2 At(float x, float y) const { return Corner + Right * x + Up * y; }

  // The nearest whole pixel. A hair above a half still counts as one: neighbours that were computed
  // in different ways must end up in the same place.
  static float Snap(float pixel) { return std::floor(pixel + 0.5f + 1.0f / 64); }
  static Vec2 Snap(Vec2 point, Motion motion) {
    return {motion.X ? point.X : Snap(point.X), motion.Y ? point.Y : Snap(point.Y)};
  }
};

// A part of a frame's side, and the part of a picture that lies there.
struct FrameSpan {
  float From, To;                // pixels
  float TextureFrom, TextureTo;  // pixels of the picture
};

// A colour, or colours that run into each other, over a frame.
class Brush {
 public:
  Brush(const Color& color, float opacity);
  Brush(const Gradient& gradient, const PixelFrame& frame, float opacity);

  bool IsClear() const { return _isClear; }
  Pixel At(Vec2 pixel) const { return _isPlain ? _plain : MixedAt(pixel); }
  // Between two points with different signs there is a colour of its own.
  bool HasMiddle() const { return _colors.Middle.has_value(); }
  float SideOf(Vec2 pixel) const { return PartAt(pixel) - 0.5f; }

 private:
  float PartAt(Vec2 pixel) const { return pixel.X * _step.X + pixel.Y * _step.Y + _start; }
  Pixel MixedAt(Vec2 pixel) const;

  Pixel _plain;
  bool _isPlain = true, _isClear = false;
  Gradient _colors;  // multiplied with their opacity
  Vec2 _step;
  float _start = 0;
};

}  // namespace engine
