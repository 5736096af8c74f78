#pragma once
#include <functional>

#include "engine/draw/canvas/software_canvas.h"
#include "engine/draw/painter.h"

namespace engine {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

// What something draws on a clear ground, one unit a pixel unless said otherwise. For tests.
inline Bitmap Drawn(int width, int height, const std::function<void(Painter&)>& draw,
                    float pixelsPerUnit = 1) {
  Painter painter;
  painter.Begin({float(width), float(height)}, pixelsPerUnit);
  draw(painter);
  painter.Finish();
  Bitmap picture(width, height);
  DrawInMemory(painter, picture);
  return picture;
}

// How many whole pixels the covered ones make up together.
inline double CoveredArea(const Bitmap& picture) {
  double sum = 0;
  for (const Pixel& pixel : picture.Pixels) sum += pixel.A / 255.0;
  return sum;
}

}  // namespace engine
