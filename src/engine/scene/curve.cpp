#include "engine/scene/curve.h"

namespace engine {

// The curve runs steadily to the right, so halving finds the place.
float CurveAt(const std::array<Vec2, 2>& controls, float x) {
  if (x <= 0) return 0;
  if (x >= 1) return 1;
  const auto point = [](float a, float b, float t) {
    return 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t;
  };
  float low = 0, high = 1;
  for (int i = 0; i < 20; ++i) {
    const float middle = (low + high) / 2;
    (point(controls[0].X, controls[1].X, middle) < x ? low : high) = middle;
  }
  return point(controls[0].Y, controls[1].Y, (low + high) / 2);
}

}  // namespace engine
