#pragma once
#include <functional>
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/motion.h"

namespace engine {

// A chain of strokes, in pixels.
struct Stroke {
  std::vector<Vec2> Points;
  float Width = 1;
  bool IsClosed = false;
  bool HasRoundEnds = false;

  // Moves upright parts to whole pixels, so that they are sharp, and the rest along with them; but
  // not along an axis on which it is moving.
  void Snap(Motion motion = {});

  // What it is made of: convex pieces that do not overlap, to be filled from the picture of a
  // stroke's end (see coverage::StrokeEnd).
  struct Corner {
    Vec2 Place;
    Vec2 Texture;  // in that picture
    float Part;    // of the way from the first point to the last
  };
  using Taker = std::function<void(std::span<const Corner>)>;
  void Cut(const Taker& take) const;
};

}  // namespace engine
