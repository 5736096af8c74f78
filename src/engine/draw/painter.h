#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/math.h"
#include "engine/draw/sprite.h"

namespace engine {

class TextLayout;

// Two to four colours over a rectangle.
struct Gradient {
  Color From, To;
  float Angle = 90;                 // degrees; 90 runs from the bottom to the top
  std::optional<Color> Middle = {};  // halfway
};

// How much of a picture is seen.
struct FillPart {
  enum class Kind { Horizontal, Vertical, Radial } Way = Kind::Horizontal;
  float Amount = 1;       // 0 to 1
  // Horizontal: 0 from the left, 1 from the right. Vertical: 0 from the bottom, 1 from the top.
  // Radial: where it begins: 0 bottom, 1 right, 2 top, 3 left.
  int Origin = 0;
  bool IsClockwise = true;
};

// Collects everything that makes up one picture as triangles over one atlas. Components draw with it
// in the local coordinates of their node; opacity, clipping and order are already in force.
class Painter {
 public:
  void Fill(const Rect& rect, const Color& color);
  void Fill(const Rect& rect, const Gradient& gradient);
  void RoundedRect(const Rect& rect, float radius, const Color& color);
  void RoundedRect(const Rect& rect, float radius, const Gradient& gradient);
  void Outline(const Rect& rect, float radius, float width, const Color& color);  // inside the edge
  void Shadow(const Rect& rect, float radius, float blur, const Color& color);
  void Ellipse(const Rect& rect, const Color& color);
  void Arc(Vec2 center, float radius, float width, float fromDegrees, float toDegrees,
           const Color& color);
  // A straight stroke with smooth edges, round ends if asked for.
  void Line(Vec2 from, Vec2 to, float width, const Color& start, const Color& end,
            bool hasRoundEnds = false);
  // A chain of strokes that join at their bends.
  void Path(std::span<const Vec2> points, float width, const Color& color, bool isClosed = false);

  void Picture(const Sprite& sprite, const Rect& rect, const Color& tint = White);
  // Corners keep their size, edges stretch along. A multiplier of 2 makes the borders half as wide.
  void Sliced(const Sprite& sprite, const Rect& rect, const Color& tint = White,
              float pixelsPerUnitMultiplier = 1);
  void Filled(const Sprite& sprite, const Rect& rect, const FillPart& part, const Color& tint = White);
  void Text(const TextLayout& text, Vec2 topLeft, const Color& tint = White);

  // In force until the matching Pop; nested ones add up.
  void PushOpacity(float opacity);
  void PopOpacity();
  void PushClip(const Rect& rect);     // local; also turned ones are cut exactly
  void PopClip();
  void PushTransform(const Matrix& toParent);
  void PopTransform();

  float Opacity() const { return _opacities.back(); }
  const Matrix& Transform() const { return _transforms.back(); }  // local to pixels, y down
  // Pixels for one local unit; what is drawn should not be finer than this.
  float Density() const;

  // One corner of a triangle: a place in pixels, a place in the atlas, a colour.
  struct Vertex {
    float X, Y;
    std::uint8_t R, G, B, A;
    float U, V;
  };
  std::span<const Vertex> Vertices() const { return _vertices; }
  std::span<const int> Indices() const { return _indices; }

  Painter();
  // Starts a new picture of this size; the world's canvas units go to its pixels.
  void Begin(Vec2 pixels, float pixelsPerUnit);

 private:
  friend class DrawOrder;
  void Quad(const Vec2 (&corners)[4], const Rect& texture, const Color (&colors)[4]);
  void Triangle(const Vertex& a, const Vertex& b, const Vertex& c);

  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
  std::vector<float> _opacities;
  std::vector<Matrix> _transforms;
  std::vector<std::vector<Vec2>> _clips;  // convex outlines in pixels
};

}  // namespace engine
