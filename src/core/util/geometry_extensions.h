#pragma once
#include "engine/base/math.h"

namespace core {

// Whether two rectangles touch or overlap; the second may be shifted first.
bool IntersectsXY(const engine::Rect& first, const engine::Rect& second, engine::Vec2 shift = {});

// How far `moving` may go, so that it comes up to `standing` with a small gap, when it is about to
// be shifted right, left, up or down. Zero when it would not reach it, and for any other direction.
engine::Vec2 AllowableDistanceXY(const engine::Rect& standing, const engine::Rect& moving,
                                 engine::Vec2 shift, engine::Vec2 direction);

// Whether both coordinates differ by less than a tolerance.
bool EqualsXY(engine::Vec2 first, engine::Vec2 second, float epsilon = 0.00001f);

}  // namespace core
