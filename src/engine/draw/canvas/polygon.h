#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/draw/canvas/bitmap.h"

namespace engine {

// A corner of a triangle: a place in pixels from the upper left, a colour, and a place in an atlas
// page, in its pixels.
struct Vertex {
  Vec2 Place;
  Pixel Color;
  Vec2 Texture;
  bool operator==(const Vertex&) const = default;
};

// A convex outline that is cut into pieces.
class Polygon {
 public:
  struct Corner {
    Vec2 Place, Texture;
    std::array<float, 4> Color;
    float Cover = 1;  // how much of it an edge nearby leaves
  };

  Polygon() = default;
  explicit Polygon(std::span<const Vertex> corners);
  // Its corners again, with their colours under their cover.
  std::vector<Vertex> Vertices() const;

  std::vector<Corner> Corners;
  bool IsEmpty() const { return Corners.size() < 3; }

  // Parts it along the line where a value is 0. The value is given at each corner and changes
  // evenly between them. Neighbours that share an edge are cut in the very same point of it.
  struct Parts;
  template <class Value>
  Parts Split(Value value) const;

 private:
  static Corner Between(const Corner& corner, const Corner& other, float value, float otherValue);
};

struct Polygon::Parts {
  Polygon Above, Below;  // where the value is above 0, and below
};

// ------------------------------------------------------------------------------------------------

template <class Value>
Polygon::Parts Polygon::Split(Value value) const {
  Parts parts;
  for (std::size_t i = 0; i < Corners.size(); ++i) {
    const Corner& corner = Corners[i];
    const Corner& next = Corners[i + 1 < Corners.size() ? i + 1 : 0];
    const float here = value(corner), there = value(next);
    if (here >= 0) parts.Above.Corners.push_back(corner);
    if (here <= 0) parts.Below.Corners.push_back(corner);
    if ((here > 0 && there < 0) || (here < 0 && there > 0)) {
      const Corner cut = Between(corner, next, here, there);
      parts.Above.Corners.push_back(cut);
      parts.Below.Corners.push_back(cut);
    }
  }
  return parts;
}

}  // namespace engine
