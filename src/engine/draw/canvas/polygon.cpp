/*
 * Turns triangle corners into a convex outline with float colours, and back into vertices with
 * byte colours. In between, Split in the header cuts the outline and calls Between for each edge
 * whose two values have opposite signs.
 */
#include "engine/draw/canvas/polygon.h"

#include <algorithm>
#include <tuple>

namespace engine {

Polygon::Polygon(std::span<const Vertex> corners) {
  Corners.reserve(corners.size() + 2);
  for (const auto& [place, color, texture] : corners)
    Corners.push_back(
        {place, texture, {float(color.R), float(color.G), float(color.B), float(color.A)}});
}

std::vector<Vertex> Polygon::Vertices() const {
  std::vector<Vertex> vertices;
  vertices.reserve(Corners.size());
  for (const Corner& corner : Corners) {
    const auto byte = [&](int part) {
      // Cover scales all four parts, alpha too, and adding 0.5 rounds to the nearest: 200 at cover
      // 0.25 becomes 50.
      return std::uint8_t(std::clamp(corner.Color[part] * corner.Cover + 0.5f, 0.0f, 255.0f));
    };
    vertices.push_back({corner.Place, {byte(0), byte(1), byte(2), byte(3)}, corner.Texture});
  }
  return vertices;
}

// The corner where the value is 0. It is always counted from the same end of the edge, whichever
// way round the edge is walked.
Polygon::Corner Polygon::Between(const Corner& corner, const Corner& other, float value,
                                 float otherValue) {
  // The comparison is strict, so corners at the same place don't swap forever.
  if (std::tie(other.Place.X, other.Place.Y) < std::tie(corner.Place.X, corner.Place.Y))
    return Between(other, corner, otherValue, value);
  // The signs differ, so the divisor is never 0: values 3 and -1 cut at 0.75.
  const float part = value / (value - otherValue);
  Corner cut{Lerp(corner.Place, other.Place, part),
             Lerp(corner.Texture, other.Texture, part),
             {},
             Lerp(corner.Cover, other.Cover, part)};
  for (std::size_t i = 0; i < cut.Color.size(); ++i)
    cut.Color[i] = Lerp(corner.Color[i], other.Color[i], part);
  return cut;
}

}  // namespace engine
