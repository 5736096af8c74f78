#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/math.h"
#include "engine/base/motion.h"
#include "engine/draw/canvas/clip_stack.h"
#include "engine/draw/canvas/draw_order.h"
#include "engine/draw/canvas/drawn_triangles.h"
#include "engine/draw/gradient.h"
#include "engine/draw/pictures/sprite.h"

namespace engine {

class Atlas;
class Brush;
class TextLayout;
enum class AtlasEdge;
struct AtlasPlace;
struct FrameSpan;
struct Pixel;
struct PixelFrame;
struct Stroke;

// How much of a picture is seen.
struct FillPart {
  enum class Kind { Horizontal, Vertical, Radial } Way = Kind::Horizontal;
  float Amount = 1;  // 0 to 1
  // Horizontal: 0 from the left, 1 from the right. Vertical: 0 from the bottom, 1 from the top.
  // Radial: where it begins: 0 bottom, 1 right, 2 top, 3 left.
  int Origin = 0;
  bool IsClockwise = true;
};

// Collects everything that makes up one picture as triangles over one atlas. Components draw with
// it in the local coordinates of their node; opacity, clipping and order are already in force.
// Upright things are moved to whole pixels, unless they are on their way; all others have smooth
// edges.
class Painter {
 public:
  void Fill(const Rect& rect, const Color& color);
  void Fill(const Rect& rect, const Gradient& gradient);
  void RoundedRect(const Rect& rect, float radius, const Color& color);
  void RoundedRect(const Rect& rect, float radius, const Gradient& gradient);
  void Outline(const Rect& rect, float radius, float width, const Color& color);  // inside the edge
  // A covered one has no middle, where something opaque will lie over it.
  void Shadow(const Rect& rect, float radius, float blur, const Color& color,
              bool isCovered = false);
  void Ellipse(const Rect& rect, const Color& color);
  void Ellipse(const Rect& rect, const Gradient& gradient);
  void Arc(Vec2 center, float radius, float width, float fromDegrees, float toDegrees,
           const Color& color, bool hasRoundEnds = false);
  // A straight stroke with smooth edges. Round ends reach half the width beyond it.
  void Line(Vec2 from, Vec2 to, float width, const Color& start, const Color& end,
            bool hasRoundEnds = false);
  // A chain of strokes with round joins.
  void Path(std::span<const Vec2> points, float width, const Color& color, bool isClosed = false,
            bool hasRoundEnds = false);

  void Picture(const Sprite& sprite, const Rect& rect, const Color& tint = White);
  // Corners keep their size, edges stretch along. A multiplier of 2 makes the borders half as wide.
  void Sliced(const Sprite& sprite, const Rect& rect, const Color& tint = White,
              float pixelsPerUnitMultiplier = 1);
  void Filled(const Sprite& sprite, const Rect& rect, const FillPart& part,
              const Color& tint = White);
  // A page of one's own, whose pixels may be others in each picture.
  void Pixels(const std::shared_ptr<AtlasPage>& page, const Rect& rect, const Color& tint = White);
  void Text(const TextLayout& text, Vec2 topLeft, const Color& tint = White);

  // In force until the matching Pop; nested ones add up.
  void PushOpacity(float opacity);
  void PopOpacity();
  void PushClip(const Rect& rect);  // local; also turned ones are cut exactly
  void PushRoundedClip(const Rect& rect, float radius);
  void PushEllipseClip(const Rect& rect);
  void PopClip();
  bool IsAllClipped() const { return _clips.IsEmpty(); }  // nothing can be seen at all
  void PushTransform(const Matrix& toParent);             // within one OnDraw
  void PopTransform();
  // What comes is drawn before and after others by its order; see SortOrder and DrawScope.
  void PushOrder(int order, bool isGlobal = false);
  void PopOrder();
  void PushScope();
  void PopScope();

  float Opacity() const { return _opacities.back(); }
  const Matrix& Transform() const { return _transforms.back(); }  // local to pixels, y down
  // Pixels for one local unit; what is drawn should not be finer than this.
  float Density() const;
  // The density that letters and drawings are made for. While they grow or shrink it goes in steps,
  // and they are stretched a little in between.
  float Fineness() const;

  // A picture by itself -------------------------------------------------------------------------
  Painter();
  explicit Painter(std::shared_ptr<Atlas> atlas);  // shares it with another painter
  ~Painter();
  // Starts a new picture of this size; the world's canvas units go to its pixels.
  void Begin(Vec2 pixels, float pixelsPerUnit);
  void SetTransform(const Matrix& toPixels) { _transforms.back() = toPixels; }
  // How what comes next is moving.
  void SetMotion(Motion motion) { _motion = motion; }
  // Puts everything in order. Only then vertices, indices and batches make up the picture.
  void Finish();
  // Leaves out sprites that take long to make, and makes them meanwhile: the game need not wait.
  bool IsHasty = false;
  // How many were left out, so that the next picture will look different.
  int UnfinishedCount() const { return _unfinishedCount; }

  std::span<const Vertex> Vertices() const { return _triangles.Vertices(); }
  std::span<const int> Indices() const { return _indices; }
  std::span<const DrawBatch> Batches() const { return _batches; }
  const std::shared_ptr<Atlas>& GetAtlas() const { return _atlas; }

  // What comes again in the next picture ---------------------------------------------------------
  struct Stretch {
    DrawnPlace Begin, End;
    AtlasPage* Page = nullptr;  // the only one it needs
    bool IsRepeatable = false;
  };
  struct Moment {
    DrawnPlace Place;
    int Pieces, OwnPages;
  };
  Moment Now() const;
  // What was drawn since then.
  Stretch Since(const Moment& begin) const;
  // Draws a stretch of the picture before, further on than the last one. What is in force must be
  // the same as then. False when it has to be drawn anew.
  bool Repeat(const Stretch& stretch);
  // The pixels that hold all that was drawn anew, or is gone, since the picture with the number
  // before this one's.
  PixelArea News() const { return _triangles.News(); }
  long PictureNumber() const { return _pictureNumber; }

  // How much is in force. Back to it: what a failed component has left behind is taken away.
  struct Depths {
    std::size_t Opacities, Transforms, Clips, Orders;
  };
  Depths Present() const;
  void Restore(const Depths& depths);

 private:
  // A picture, cut into cells that stretch on their own.
  using Spans = std::span<const FrameSpan>;
  void Grid(const PixelFrame& frame, const AtlasPlace& place, const Brush& brush, Spans columns,
            Spans rows, bool isHollow = false);
  void Cell(const PixelFrame& frame, const AtlasPlace& place, const Brush& brush,
            const FrameSpan& column, const FrameSpan& row);
  PixelFrame FrameOf(const Rect& rect) const;
  Vec2 RadiusOf(const PixelFrame& frame, float radius) const;
  void RoundedShape(const PixelFrame& frame, Vec2 radius, float edgeWidth, const Brush& brush);
  void LargeOutline(const PixelFrame& frame, Vec2 radius, float edgeWidth, const Brush& brush);
  void DrawStroke(Stroke stroke, Pixel start, Pixel end);
  void DrawPicture(const Sprite& sprite, const PixelFrame& frame, const Brush& brush, Vec2 from,
                   Vec2 to);

  const AtlasPlace* PlaceOf(const Sprite& sprite, Vec2 pixels, AtlasEdge edge);
  bool IsOutOfSight(const PixelFrame& frame) const;

  // A convex polygon, less what is clipped away.
  void Add(AtlasPage* page, std::span<const Vertex> polygon);
  void Emit(AtlasPage* page, std::span<const Vertex> polygon) {
    _order.Use(page, int(_triangles.Indices().size()));
    _triangles.Add(polygon);
  }
  AtlasPlace WhitePlace() const;
  Pixel Faded(const Color& color) const;

  std::shared_ptr<Atlas> _atlas;
  std::vector<std::shared_ptr<AtlasPage>> _ownPages;  // needed as long as this picture is
  DrawnTriangles _triangles;
  long _pictureNumber = 0;
  int _lossCount = -1;        // of the atlas, when the picture before was finished
  std::vector<int> _indices;  // in order
  std::vector<DrawBatch> _batches;
  std::vector<float> _opacities;
  std::vector<Matrix> _transforms;
  Motion _motion;
  int _unfinishedCount = 0;
  ClipStack _clips;
  DrawOrder _order;
};

}  // namespace engine
