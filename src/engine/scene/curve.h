#pragma once
#include <array>

#include "engine/base/math.h"

namespace engine {

// The height of the cubic curve from (0, 0) to (1, 1) at a place across. Beyond its ends it stays
// 0 and 1.
float CurveAt(const std::array<Vec2, 2>& controls, float x);

}  // namespace engine
