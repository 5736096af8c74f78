/*
 * Tells whether two flat rectangles meet and how far one may move towards another. Nothing is
 * stored between calls, and Top is the edge with the larger Y.
 */
#include "core/util/geometry_extensions.h"

#include <cmath>

namespace core {

using engine::Rect;
using engine::Vec2;

bool IntersectsXY(const Rect& first, const Rect& second, Vec2 shift) {
  return first.X <= second.Right() + shift.X && first.Right() >= second.X + shift.X &&
         first.Y <= second.Top() + shift.Y && first.Top() >= second.Y + shift.Y;
}

Vec2 AllowableDistanceXY(const Rect& standing, const Rect& moving, Vec2 shift, Vec2 direction) {
  constexpr float gap = 0.0085f;
  // The squared distance is compared, so a direction must lie within 0.00001 of a unit vector.
  const auto goes = [&](Vec2 unit) {
    const Vec2 difference = direction - unit;
    return difference.X * difference.X + difference.Y * difference.Y < 1e-10f;
  };
  // Only the axis of the movement is compared. With a right edge at 3, a shift of 3 and `standing`
  // at 5, the result is 1.9915.
  if (goes({1, 0}) && standing.X <= shift.X + moving.Right())
    return {standing.X - gap - moving.Right(), 0};
  if (goes({-1, 0}) && standing.Right() >= shift.X + moving.X)
    return {standing.Right() + gap - moving.X, 0};
  if (goes({0, 1}) && standing.Y <= shift.Y + moving.Top())
    return {0, standing.Y - gap - moving.Top()};
  if (goes({0, -1}) && standing.Top() >= shift.Y + moving.Y)
    return {0, standing.Top() + gap - moving.Y};
  return {};
}

bool EqualsXY(Vec2 first, Vec2 second, float epsilon) {
  return std::abs(first.X - second.X) < epsilon && std::abs(first.Y - second.Y) < epsilon;
}

}  // namespace core
