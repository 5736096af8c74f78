/*
 * Keeps a stack of clips, each a box and a list of edges, and cuts polygons to the topmost one. A
 * new clip starts from the one below it, so the top alone holds all limits and the others need not
 * be looked at. Begin must come first, as everything else reads the top. Test tells cheaply
 * whether a polygon is out, in or between, and Cut does the work for the last case, passing the
 * pieces from edge to edge.
 */
#include "engine/draw/canvas/clip_stack.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// A smooth edge fades over one pixel, half of it on either side.
constexpr float Half = 0.5f;

struct Bounds {
  float Left, Top, Right, Bottom;

  // Needs at least one corner. Right and Bottom copy Left and Top, which works because those are
  // declared first.
  explicit Bounds(std::span<const Vertex> polygon)
      : Left(polygon[0].Place.X), Top(polygon[0].Place.Y), Right(Left), Bottom(Top) {
    for (const Vertex& corner : polygon.subspan(1)) {
      Left = std::min(Left, corner.Place.X), Right = std::max(Right, corner.Place.X);
      Top = std::min(Top, corner.Place.Y), Bottom = std::max(Bottom, corner.Place.Y);
    }
  }
};

}  // namespace

void ClipStack::Begin(Vec2 pixels) { _clips = {{{0, 0, pixels.X, pixels.Y}, {}}}; }

void ClipStack::Push(const Rect& pixels) {
  _clips.push_back({_clips.back().Bounds.Common(pixels), _clips.back().Edges});
}

// The sign of the area tells which way round the outline runs, so either way will do: for (0, 0),
// (10, 0), (10, 10), (0, 10) it is positive, and the first edge faces {0, 1}, into the square.
// Each edge cuts off a whole half plane, so the outline must be convex.
void ClipStack::Push(std::span<const Vec2> outline) {
  Clip clip = _clips.back();
  float area = 0;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Vec2 from = outline[i], to = outline[(i + 1) % outline.size()];
    area += from.X * to.Y - to.X * from.Y;
  }
  if (area == 0) clip.Bounds = {};
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Vec2 from = outline[i], along = outline[(i + 1) % outline.size()] - from;
    const float length = along.Length();
    // Points that coincide give no direction, and the division below would fail.
    if (length < 0.001f) continue;
    const Vec2 inwards = Vec2{-along.Y, along.X} * ((area > 0 ? 1 : -1) / length);
    clip.Edges.push_back({inwards, from.X * inwards.X + from.Y * inwards.Y, true});
  }
  _clips.push_back(std::move(clip));
}

// For a smooth edge inwards must have length 1, since its depth is compared with half a pixel.
void ClipStack::PushHalf(Vec2 point, Vec2 inwards, bool isSmooth) {
  Clip clip = _clips.back();
  clip.Edges.push_back({inwards, point.X * inwards.X + point.Y * inwards.Y, isSmooth});
  _clips.push_back(std::move(clip));
}

bool ClipStack::IsEmpty() const {
  return _clips.back().Bounds.Width <= 0 || _clips.back().Bounds.Height <= 0;
}

// Nothing is only told when all corners lie beyond one side or edge. A polygon that passes a
// corner of the clip outside still counts as Parts, and Cut then leaves no piece of it.
ClipStack::Seen ClipStack::Test(std::span<const Vertex> polygon) const {
  const Clip& clip = _clips.back();
  const Bounds bounds(polygon);
  // Here y runs downwards, so Top() of the box, its larger y, is compared with the bottom of the
  // polygon.
  if (bounds.Right <= clip.Bounds.X || bounds.Left >= clip.Bounds.Right() ||
      bounds.Bottom <= clip.Bounds.Y || bounds.Top >= clip.Bounds.Top())
    return Seen::Nothing;
  // What hangs over the edge of the picture itself needs no cutting.
  bool isWhole =
      _clips.size() == 1 || (bounds.Left >= clip.Bounds.X && bounds.Right <= clip.Bounds.Right() &&
                             bounds.Top >= clip.Bounds.Y && bounds.Bottom <= clip.Bounds.Top());
  for (const Edge& edge : clip.Edges) {
    const float margin = edge.IsSmooth ? Half : 0;
    bool isAnyIn = false;
    for (const Vertex& corner : polygon) {
      const float depth = edge.Depth(corner.Place);
      isAnyIn |= depth > -margin;
      isWhole &= depth >= margin;
    }
    if (!isAnyIn) return Seen::Nothing;
  }
  return isWhole ? Seen::All : Seen::Parts;
}

std::vector<Polygon> ClipStack::Cut(std::span<const Vertex> polygon) const {
  const Clip& clip = _clips.back();
  const Rect& box = clip.Bounds;
  std::vector<Polygon> pieces{Polygon(polygon)};
  const auto cutAt = [&](const Edge& edge) {
    const auto isInside = [&](const Vertex& corner) {
      return edge.Depth(corner.Place) >= (edge.IsSmooth ? Half : 0);
    };
    // Asks the whole polygon, not the pieces: they lie within it, so where it is inside they are
    // too.
    if (!std::ranges::all_of(polygon, isInside)) pieces = CutAt(edge, std::move(pieces));
  };
  cutAt({{1, 0}, box.X, false});
  cutAt({{-1, 0}, -box.Right(), false});
  cutAt({{0, 1}, box.Y, false});
  cutAt({{0, -1}, -box.Top(), false});
  for (const Edge& edge : clip.Edges) cutAt(edge);
  return pieces;
}

std::vector<Polygon> ClipStack::CutAt(const Edge& edge, std::vector<Polygon> pieces) const {
  const auto depth = [&](const Polygon::Corner& corner) { return edge.Depth(corner.Place); };
  const float margin = edge.IsSmooth ? Half : 0;
  std::vector<Polygon> kept;
  for (Polygon& piece : pieces) {
    if (std::ranges::all_of(piece.Corners,
                            [&](const auto& each) { return depth(each) >= margin; })) {
      kept.push_back(std::move(piece));
      continue;
    }
    const auto keep = [&](Polygon part) {
      if (!part.IsEmpty()) kept.push_back(std::move(part));
    };
    if (!edge.IsSmooth) {
      keep(piece.Split(depth).Above);
      continue;
    }

    // Step 1: leave away what is a half pixel outside, and keep what is as far inside.
    const Polygon seen =
        piece.Split([&](const auto& corner) { return depth(corner) + Half; }).Above;
    // One piece can become three: the inside, and a strip one pixel wide that is split once more.
    auto [inside, strip] = seen.Split([&](const auto& corner) { return depth(corner) - Half; });
    keep(std::move(inside));

    // Step 2: between both it fades. Where another edge has faded it more already, that one counts:
    // multiplied, the corners of an outline would look eaten.
    auto [fading, faded] =
        strip.Split([&](const auto& corner) { return corner.Cover - (depth(corner) + Half); });
    // Cover runs from 0 at half a pixel outside over 0.5 on the edge to 1 at half a pixel inside.
    // The clamp catches rounding at the cuts.
    for (Polygon::Corner& corner : fading.Corners)
      corner.Cover = std::clamp(depth(corner) + Half, 0.0f, 1.0f);
    keep(std::move(fading));
    keep(std::move(faded));
  }
  return kept;
}

}  // namespace engine
