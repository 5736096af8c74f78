/*
 * Draws rectangles, ellipses, shadows and strokes, and sets clips, with soft edges taken from
 * small pictures in the atlas. Filled and outlined shapes all end in RoundedShape, which chooses
 * between one plain cell, a cut outline and a grid that mirrors the picture of a single corner.
 * Lines, paths, arcs and very large outlines end in DrawStroke. Pictures are found by their
 * measures, so shapes with equal corners share one whatever their size. Each push of a clip needs
 * its PopClip.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/coverage.h"
#include "engine/draw/canvas/pixel_frame.h"
#include "engine/draw/canvas/stroke.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// What the pictures of shapes are found by. Lengths are kept in eighths of a pixel.
enum class ShapePicture : std::uint64_t { Corner = 1, StrokeEnd, Shadow };
// Steps in a pixel, so 1 / Eighth is 0.125 pixels.
constexpr float Eighth = 8;

// Lengths that round to the same eighth share a picture: 2.25 and 2.3 both become 18, and the one
// drawn first decides how it looks.
AtlasKey KeyOf(ShapePicture shape, std::array<float, 4> pixels) {
  AtlasKey key{std::uint64_t(shape), {}};
  for (std::size_t i = 0; i < 4; ++i) key.Measures[i] = int(std::lround(pixels[i] * Eighth));
  return key;
}

// Beyond this radius a picture of the corner would take too much room; its outline is cut instead.
constexpr float LargestRadius = 400;

// How a picture of a quarter lies along a side: itself, its last pixel as far as need be, its
// mirror image.
struct QuarterSide {
  float Reach;         // how far it stands out, in pixels
  float Inside;        // how far it goes inwards at most
  float TextureStart;  // where the side itself begins in the picture
  float Scale;         // pixels of the picture for one of the side
  float Last;          // the middle of its last pixel
};

// Gives the near end, the stretched middle and the far end of a side. When sharp, the halves meet
// on a whole pixel: a length of 101 is split into 50 and 51.
std::array<FrameSpan, 3> Spread(float length, const QuarterSide& quarter, bool isSharp) {
  const float half = isSharp ? std::floor(length / 2) : length / 2;
  // Neither end passes its half, so the ends never overlap; on short sides the middle just becomes
  // empty.
  const float near = std::min(quarter.Inside, half), far = std::min(quarter.Inside, length - half);
  const auto texture = [&](float inside) { return quarter.TextureStart + inside * quarter.Scale; };
  // The far end runs through the texture backwards, which mirrors it. The middle has the same
  // texture at both ends and so repeats one pixel.
  return {{{-quarter.Reach, near, texture(-quarter.Reach), texture(near)},
           {near, length - far, quarter.Last, quarter.Last},
           {length - far, length + quarter.Reach, texture(far), texture(-quarter.Reach)}}};
}

// So many straight steps look like an arc.
int StepsFor(float radius, float radians) {
  constexpr float Error = 0.1f, Most = 1000;  // of a pixel; steps
  // A chord over the angle s leaves its arc by r * (1 - cos(s / 2)), solved here for s. Radius 20
  // gives steps of 0.2 radians, so a quarter takes 8. The limit of 0.3 keeps the arc cosine in its
  // range for tiny radii.
  const float step = 2 * std::acos(1 - std::min(Error / std::max(radius, 0.01f), 0.3f));
  return std::max(1, int(std::ceil(std::min(Most, std::abs(radians) / step))));
}

// Points on the outline of a rounded rectangle.
std::vector<Vec2> OutlineOf(const PixelFrame& frame, Vec2 radius) {
  const float largest = std::max(radius.X, radius.Y);
  // Without a radius each corner is one point, and the outline is just the four corners.
  const int steps = largest > 0 ? StepsFor(largest, Pi / 2) : 0;
  std::vector<Vec2> points;
  // Corners go counterclockwise in the frame from the upper right, each starting at the angle
  // where the one before ended.
  for (int corner = 0; corner < 4; ++corner) {
    const bool isRight = corner == 0 || corner == 3, isTop = corner < 2;
    const Vec2 center{isRight ? frame.Width - radius.X : radius.X,
                      isTop ? frame.Height - radius.Y : radius.Y};
    for (int i = 0; i <= steps; ++i) {
      const float angle = (float(corner) + float(i) / float(std::max(steps, 1))) * Pi / 2;
      points.push_back(
          frame.At(center.X + radius.X * std::cos(angle), center.Y + radius.Y * std::sin(angle)));
    }
  }
  return points;
}

Pixel Between(Pixel from, Pixel to, float part) {
  const auto mix = [part](int first, int last) {
    // Adding a half rounds to the nearest value: halfway from 0 to 255 is 128.
    return std::uint8_t(float(first) + float(last - first) * part + 0.5f);
  };
  return {mix(from.R, to.R), mix(from.G, to.G), mix(from.B, to.B), mix(from.A, to.A)};
}

bool IsEmpty(const Rect& rect) { return rect.Width <= 0 || rect.Height <= 0; }

}  // namespace

// Rectangles and ellipses ------------------------------------------------------------------------

Vec2 Painter::RadiusOf(const PixelFrame& frame, float radius) const {
  // No radius passes half of the shorter side, so 99 on a frame of 60 by 40 becomes 20 and makes a
  // pill.
  const float pixels = std::min({radius * Density(), frame.Width / 2, frame.Height / 2});
  return {pixels, pixels};
}

void Painter::Fill(const Rect& rect, const Color& color) { RoundedRect(rect, 0, color); }
void Painter::Fill(const Rect& rect, const Gradient& gradient) { RoundedRect(rect, 0, gradient); }

void Painter::RoundedRect(const Rect& rect, float radius, const Color& color) {
  if (IsEmpty(rect)) return;
  const PixelFrame frame = FrameOf(rect);
  RoundedShape(frame, RadiusOf(frame, radius), 0, Brush(color, Opacity()));
}

void Painter::RoundedRect(const Rect& rect, float radius, const Gradient& gradient) {
  if (IsEmpty(rect)) return;
  const PixelFrame frame = FrameOf(rect);
  RoundedShape(frame, RadiusOf(frame, radius), 0, Brush(gradient, frame, Opacity()));
}

void Painter::Ellipse(const Rect& rect, const Color& color) {
  if (IsEmpty(rect)) return;
  const PixelFrame frame = FrameOf(rect);
  // An ellipse is a rounded rectangle whose corners use up both sides entirely.
  RoundedShape(frame, {frame.Width / 2, frame.Height / 2}, 0, Brush(color, Opacity()));
}

void Painter::Ellipse(const Rect& rect, const Gradient& gradient) {
  if (IsEmpty(rect)) return;
  const PixelFrame frame = FrameOf(rect);
  RoundedShape(frame, {frame.Width / 2, frame.Height / 2}, 0, Brush(gradient, frame, Opacity()));
}

void Painter::Outline(const Rect& rect, float radius, float width, const Color& color) {
  if (IsEmpty(rect) || width <= 0) return;
  const PixelFrame frame = FrameOf(rect);
  float edge = width * Density();
  // Upright outlines are whole pixels wide and at least one: 0.3 becomes 1 and 1.5 becomes 2.
  // Turned ones keep their fraction.
  if (frame.IsUpright) edge = std::max(1.0f, std::round(edge));
  RoundedShape(frame, RadiusOf(frame, radius), edge, Brush(color, Opacity()));
}

void Painter::RoundedShape(const PixelFrame& frame, Vec2 radius, float edgeWidth,
                           const Brush& brush) {
  if (brush.IsClear()) return;
  // An edge this wide leaves no hole, and 0 stands for a filled shape from here on: on 20 by 10
  // that begins at 5.
  if (edgeWidth >= std::min(frame.Width, frame.Height) / 2) edgeWidth = 0;

  // Step 1: most rectangles have no soft edge at all.
  const bool isHollow = edgeWidth > 0;
  if (frame.IsSharp && !isHollow && std::min(radius.X, radius.Y) < 1 / Eighth) {
    const FrameSpan across{0, frame.Width, 0, 0}, upwards{0, frame.Height, 0, 0};
    return Cell(frame, WhitePlace(), brush, across, upwards);
  }

  // Step 2: very large ones are cut out.
  if (std::max(radius.X, radius.Y) > LargestRadius) {
    // Only the edge is to be painted, which a stroke does without any clip.
    if (isHollow) return LargeOutline(frame, radius, edgeWidth, brush);
    _clips.Push(OutlineOf(frame, radius));
    // The cell is a pixel larger all around, so that the clip alone decides where the shape ends.
    const FrameSpan across{-1, frame.Width + 1, 0, 0}, upwards{-1, frame.Height + 1, 0, 0};
    Cell(frame, WhitePlace(), brush, across, upwards);
    _clips.Pop();
    return;
  }

  // Step 3: the others take their corners from a picture.
  const AtlasKey key = KeyOf(ShapePicture::Corner, {radius.X, radius.Y, edgeWidth, 0});
  const AtlasPlace* place = _atlas->Find(key);
  if (!place) place = &_atlas->Add(key, coverage::Corner(radius.X, radius.Y, edgeWidth));
  // The side begins one pixel into the picture. Soft frames stand out by that pixel, sharp ones
  // leave it away. In a picture of 14 pixels the inside goes up to 13, and the middle repeats the
  // pixel at 13.5.
  const auto side = [&](float length, int pixels) {
    const float reach = frame.IsSharp ? 0 : 1, last = float(pixels);
    return Spread(length, {reach, last - 1, 1, 1, last - 0.5f}, frame.IsSharp);
  };
  const auto columns = side(frame.Width, place->Width), rows = side(frame.Height, place->Height);
  if (isHollow || !frame.IsSharp) return Grid(frame, *place, brush, columns, rows, isHollow);
  // Between the corners all is one piece, from side to side.
  Grid(frame, *place, brush, columns, std::array{rows[0], rows[2]});
  // Sharp sides have no soft edge between the corners, so the texture of the middle column fits
  // the full width. One cell replaces three.
  Cell(frame, *place, brush, {0, frame.Width, columns[1].TextureFrom, columns[1].TextureTo},
       rows[1]);
}

void Painter::LargeOutline(const PixelFrame& frame, Vec2 radius, float edgeWidth,
                           const Brush& brush) {
  PixelFrame middle = frame;
  // A stroke is centred on its path, so the path is moved inwards by half the edge: 980 by 880
  // with radius 440 and an edge of 6 gives 974 by 874 with 437.
  middle.Corner = frame.At(edgeWidth / 2, edgeWidth / 2);
  middle.Width -= edgeWidth, middle.Height -= edgeWidth;
  const Vec2 inner{std::max(0.0f, radius.X - edgeWidth / 2),
                   std::max(0.0f, radius.Y - edgeWidth / 2)};
  // One colour serves the whole stroke. Outline, where edge widths come from, only makes brushes
  // of a plain colour.
  const Pixel color = brush.At(frame.Corner);
  DrawStroke({OutlineOf(middle, inner), edgeWidth, true}, color, color);
}

void Painter::Shadow(const Rect& rect, float radius, float blur, const Color& color,
                     bool isCovered) {
  const Brush brush(color, Opacity());
  if (IsEmpty(rect) || brush.IsClear()) return;
  const PixelFrame frame = FrameOf(rect);
  const float pixels = RadiusOf(frame, radius).X;
  const float spread = blur * Density(), reach = coverage::ShadowReach(spread);
  // Beyond this distance from a corner the sides look the same everywhere.
  const float halfWidth = std::min(frame.Width / 2, reach + pixels);
  const float halfHeight = std::min(frame.Height / 2, reach + pixels);

  const AtlasKey key = KeyOf(ShapePicture::Shadow, {halfWidth, halfHeight, pixels, spread});
  const AtlasPlace* place = _atlas->Find(key);
  if (!place) place = &_atlas->Add(key, coverage::Shadow(halfWidth, halfHeight, pixels, spread));
  const auto side = [&](float length, float half, int size) {
    // The picture can be coarser than the shadow: 25 pixels for a reach of 20 and a half of 30
    // give a scale of 0.5, and the side begins at 10 in it.
    const float scale = float(size) / (reach + half);
    return Spread(length, {reach, half, reach * scale, scale, float(size) - 0.5f}, false);
  };
  Grid(frame, *place, brush, side(frame.Width, halfWidth, place->Width),
       side(frame.Height, halfHeight, place->Height), isCovered);
}

// Clipping ---------------------------------------------------------------------------------------

void Painter::PushClip(const Rect& rect) {
  // Negative sizes count as zero. The clip is pushed all the same, so that the caller's PopClip
  // finds it.
  const PixelFrame frame =
      FrameOf({rect.X, rect.Y, std::max(rect.Width, 0.0f), std::max(rect.Height, 0.0f)});
  if (!frame.IsSharp) return _clips.Push(OutlineOf(frame, {}));
  // In a mirrored frame or one turned by a quarter, the corner may lie right of or above the
  // opposite one, so the two are sorted.
  const Vec2 a = frame.Corner, b = frame.At(frame.Width, frame.Height);
  _clips.Push(Rect::Between({std::min(a.X, b.X), std::min(a.Y, b.Y)},
                            {std::max(a.X, b.X), std::max(a.Y, b.Y)}));
}

void Painter::PushRoundedClip(const Rect& rect, float radius) {
  // Falling back instead of returning keeps one clip on the stack for each push.
  if (radius <= 0 || IsEmpty(rect)) return PushClip(rect);
  const PixelFrame frame = FrameOf(rect);
  _clips.Push(OutlineOf(frame, RadiusOf(frame, radius)));
}

void Painter::PushEllipseClip(const Rect& rect) {
  if (IsEmpty(rect)) return PushClip(rect);
  const PixelFrame frame = FrameOf(rect);
  _clips.Push(OutlineOf(frame, {frame.Width / 2, frame.Height / 2}));
}

void Painter::PopClip() { _clips.Pop(); }

// Strokes ----------------------------------------------------------------------------------------

void Painter::Line(Vec2 from, Vec2 to, float width, const Color& start, const Color& end,
                   bool hasRoundEnds) {
  // The points go through the transform but the width only through Density(), so a scaled parent
  // makes a line longer and not thicker.
  Stroke stroke{{Transform() * from, Transform() * to}, width * Density(), false, hasRoundEnds};
  stroke.Snap(_motion);
  DrawStroke(std::move(stroke), Faded(start), Faded(end));
}

void Painter::Path(std::span<const Vec2> points, float width, const Color& color, bool isClosed,
                   bool hasRoundEnds) {
  Stroke stroke{{}, width * Density(), isClosed, hasRoundEnds};
  for (const Vec2 point : points) stroke.Points.push_back(Transform() * point);
  stroke.Snap(_motion);
  DrawStroke(std::move(stroke), Faded(color), Faded(color));
}

void Painter::Arc(Vec2 center, float radius, float width, float fromDegrees, float toDegrees,
                  const Color& color, bool hasRoundEnds) {
  // More than a whole turn would paint over itself, so it is cut to 360 degrees either way;
  // negative turns run clockwise.
  const float turn = std::clamp(toDegrees - fromDegrees, -360.0f, 360.0f) * Pi / 180;
  if (turn == 0 || radius <= 0) return;
  const bool isClosed = std::abs(toDegrees - fromDegrees) >= 360;
  // The outer edge strays furthest from its arc, so it sets the steps: radius 25 and width 5 over
  // 270 degrees need 28.
  const int steps = std::max(2, StepsFor((radius + width / 2) * Density(), turn));
  Stroke stroke{{}, width * Density(), isClosed, hasRoundEnds};
  // A closed arc leaves out the last point, which would repeat the first; an open one needs it as
  // its end.
  for (int i = 0; i < (isClosed ? steps : steps + 1); ++i) {
    const float angle = fromDegrees * Pi / 180 + turn * float(i) / float(steps);
    const Vec2 point = center + Vec2{std::cos(angle), std::sin(angle)} * radius;
    stroke.Points.push_back(Transform() * point);
  }
  DrawStroke(std::move(stroke), Faded(color), Faded(color));
}

void Painter::DrawStroke(Stroke stroke, Pixel start, Pixel end) {
  if (start.A == 0 && end.A == 0) return;
  // The picture and what is cut for it must be of the very same width.
  constexpr float Widest = 2048;  // its end is a picture
  // Rounded as in the key, so any picture found there fits exactly: 1.644 becomes 1.625.
  stroke.Width = std::min(std::round(stroke.Width * Eighth) / Eighth, Widest);
  // Widths under a sixteenth of a pixel have become 0 by now. Written this way the test also turns
  // away a width that is not a number.
  if (!(stroke.Width > 0)) return;
  // A closed stroke has no ends, so it shares the picture of the flat ones.
  const bool isRound = stroke.HasRoundEnds && !stroke.IsClosed;
  const AtlasKey key = KeyOf(ShapePicture::StrokeEnd, {stroke.Width, isRound ? 1.0f : 0.0f, 0, 0});
  const AtlasPlace* place = _atlas->Find(key);
  if (!place) place = &_atlas->Add(key, coverage::StrokeEnd(stroke.Width, isRound));
  std::array<Vertex, 4> vertices;
  stroke.Cut([&](std::span<const Stroke::Corner> corners) {
    std::ranges::transform(corners, vertices.begin(), [&](const Stroke::Corner& corner) {
      // Colours are mixed at the corners of each piece, by how far along the stroke they lie.
      const Pixel color = start == end ? start : Between(start, end, corner.Part);
      // Stroke counts texture from the corner of its picture, so the place in the atlas is added.
      return Vertex{corner.Place, color, Vec2{float(place->X), float(place->Y)} + corner.Texture};
    });
    // A piece has at most four corners, and only those written for this one are passed on.
    Add(place->Page, std::span(vertices).first(corners.size()));
  });
}

}  // namespace engine
