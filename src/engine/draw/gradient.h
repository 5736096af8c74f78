#pragma once
#include <optional>

#include "engine/base/color.h"

namespace engine {

// Two or three colours over a rectangle.
struct Gradient {
  Color From, To;
  float Angle = 90;                  // degrees; 90 runs from the bottom to the top
  std::optional<Color> Middle = {};  // halfway
};

// The colour at a part of the way through a gradient.
inline Color ColorWithin(const Gradient& gradient, float part) {
  if (!gradient.Middle) return Lerp(gradient.From, gradient.To, part);
  return part < 0.5f ? Lerp(gradient.From, *gradient.Middle, part * 2)
                     : Lerp(*gradient.Middle, gradient.To, part * 2 - 1);
}

}  // namespace engine
