#pragma once
#include <span>
#include <vector>

#include "engine/draw/canvas/polygon.h"

namespace engine {

// What may be seen of a picture: an upright rectangle of whole pixels, less what lies behind
// slanted edges. That is always convex, so whatever it cuts falls into few pieces.
class ClipStack {
 public:
  // Starts with the whole picture.
  void Begin(Vec2 pixels);

  // Each is in force together with those before, until the matching Pop.
  void Push(const Rect& pixels);
  // A convex outline in pixels, its corners in either direction.
  void Push(std::span<const Vec2> outline);
  // One side of a line through a point. The edge is smooth, unless another part of the same thing
  // goes on right behind it.
  void PushHalf(Vec2 point, Vec2 inwards, bool isSmooth);
  void Pop() { _clips.pop_back(); }
  std::size_t Depth() const { return _clips.size(); }

  // Whether nothing can be seen at all.
  bool IsEmpty() const;

  enum class Seen { All, Nothing, Parts };
  Seen Test(std::span<const Vertex> polygon) const;
  // The parts that are seen of a convex polygon.
  std::vector<Polygon> Cut(std::span<const Vertex> polygon) const;

 private:
  struct Edge {
    Vec2 Inwards;  // of length 1
    float Distance;
    bool IsSmooth;
    float Depth(Vec2 point) const { return point.X * Inwards.X + point.Y * Inwards.Y - Distance; }
  };
  struct Clip {
    Rect Bounds;  // from the upper left: Y is the first row
    std::vector<Edge> Edges;
  };

  std::vector<Polygon> CutAt(const Edge& edge, std::vector<Polygon> pieces) const;

  std::vector<Clip> _clips;
};

}  // namespace engine
