#pragma once
#include "engine/base/math.h"

namespace engine {

// What a touch can hit: graphics that are told to be touchable, controls, touch areas. A component
// that is one of these makes the rectangle of its node count.
struct TouchTarget {
  // Asked only for points within the rectangle; the point is in the node's local coordinates.
  virtual bool IsHit(Vec2 localPoint) const = 0;
  virtual ~TouchTarget() = default;
};

}  // namespace engine
