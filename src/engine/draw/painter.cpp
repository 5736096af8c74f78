/*
 * Keeps what is in force while a picture is drawn, and turns textured cells into clipped
 * triangles. Begin resets the stacks and lists, cells then go from Grid through Cell and Add to
 * Emit, and Finish puts the indices in order and makes the batches. Now and Since mark out a
 * stretch of what was drawn, which Repeat can take over into the next picture. Opacities and
 * transforms are stored already combined with those below them, so the top entry is enough to draw
 * with.
 */
#include "engine/draw/painter.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/pixel_frame.h"

namespace engine {

Painter::Painter() : Painter(std::make_shared<Atlas>()) {}
// Begin fills the bottom entries of the stacks, so that Opacity and Transform have one to read
// from the start.
Painter::Painter(std::shared_ptr<Atlas> atlas) : _atlas(std::move(atlas)) { Begin({1, 1}, 1); }
Painter::~Painter() = default;

void Painter::Begin(Vec2 pixels, float pixelsPerUnit) {
  ++_pictureNumber;
  _triangles.Begin();
  _batches.clear();
  _ownPages.clear();
  _opacities = {1};
  // Units count upwards, pixels downwards: in a picture 100 pixels high at 2 pixels per unit, y =
  // 10 lands at 100 - 20 = 80.
  _transforms = {{pixelsPerUnit, 0, 0, -pixelsPerUnit, 0, pixels.Y}};
  _motion = {};
  _unfinishedCount = 0;
  _clips.Begin(pixels);
  _order.Begin();
}

void Painter::Finish() {
  _triangles.Finish();
  // This copy is put in order; the triangles keep theirs as drawn, which moments and stretches
  // count by.
  _indices = _triangles.Indices();
  _batches = _order.Finish(_indices);
  _lossCount = _atlas->LossCount();
}

// What comes again -------------------------------------------------------------------------------

Painter::Moment Painter::Now() const {
  const DrawnPlace place{int(_triangles.Vertices().size()), int(_triangles.Indices().size()),
                         _atlas->UseCount()};
  return {place, _order.PieceCount(), int(_ownPages.size())};
}

Painter::Stretch Painter::Since(const Moment& begin) const {
  const Moment end = Now();
  const bool isPlain =
      end.OwnPages == begin.OwnPages && _order.IsPlainSince(begin.Pieces, begin.Place.Index);
  return {begin.Place, end.Place, _order.Page(), isPlain};
}

bool Painter::Repeat(const Stretch& stretch) {
  // What the atlas has lost since the last Finish may be what the old vertices point to.
  if (!stretch.IsRepeatable || _atlas->LossCount() != _lossCount) return false;
  const auto& [begin, end, page, isRepeatable] = stretch;
  // Comes before the early return, as a stretch without triangles may still have used the atlas.
  _atlas->UseAgain(begin.AtlasUse, end.AtlasUse);
  if (begin.Index == end.Index) return true;
  _order.Use(page, int(_triangles.Indices().size()));
  _triangles.Repeat(begin, end);
  return true;
}

// What is in force -------------------------------------------------------------------------------

void Painter::PushOpacity(float opacity) {
  _opacities.push_back(_opacities.back() * std::clamp(opacity, 0.0f, 1.0f));
}
void Painter::PopOpacity() { _opacities.pop_back(); }

void Painter::PushTransform(const Matrix& toParent) {
  _transforms.push_back(_transforms.back() * toParent);
}
void Painter::PopTransform() { _transforms.pop_back(); }

void Painter::PushOrder(int order, bool isGlobal) { _order.PushOrder(order, isGlobal); }
void Painter::PopOrder() { _order.Pop(); }
void Painter::PushScope() { _order.PushScope(); }
void Painter::PopScope() { _order.Pop(); }

float Painter::Fineness() const {
  constexpr float StepsPerDoubling = 8;
  if (!_motion.Scale) return Density();
  // A density of 1.5 has the binary logarithm 0.585, or 4.68 steps; rounded to 5 steps it becomes
  // 2 to the power of 0.625, about 1.54.
  return std::exp2(std::round(std::log2(Density()) * StepsPerDoubling) / StepsPerDoubling);
}
PixelFrame Painter::FrameOf(const Rect& rect) const { return {rect, Transform(), _motion}; }
// The determinant is the factor for areas, so its root is the one for lengths. It is negative
// where y is flipped.
float Painter::Density() const { return std::sqrt(std::abs(Transform().Determinant())); }

Painter::Depths Painter::Present() const {
  return {_opacities.size(), _transforms.size(), _clips.Depth(), _order.Depth()};
}

// Only takes away, down to the given depths. PopOrder removes scopes as well, since both lie on
// one stack.
void Painter::Restore(const Depths& depths) {
  while (_opacities.size() > depths.Opacities) PopOpacity();
  while (_transforms.size() > depths.Transforms) PopTransform();
  while (_clips.Depth() > depths.Clips) PopClip();
  while (_order.Depth() > depths.Orders) PopOrder();
}

// Triangles --------------------------------------------------------------------------------------

void Painter::Grid(const PixelFrame& frame, const AtlasPlace& place, const Brush& brush,
                   Spans columns, Spans rows, bool isHollow) {
  for (std::size_t y = 0; y < rows.size(); ++y)
    for (std::size_t x = 0; x < columns.size(); ++x)
      if (!isHollow || x != 1 || y != 1) Cell(frame, place, brush, columns[x], rows[y]);
}

void Painter::Cell(const PixelFrame& frame, const AtlasPlace& place, const Brush& brush,
                   const FrameSpan& column, const FrameSpan& row) {
  if (column.From >= column.To || row.From >= row.To) return;
  const auto corner = [&](float x, float y, float u, float v) {
    const Vec2 pixel = frame.At(x, y);
    return Vertex{pixel, brush.At(pixel), {place.X + u, place.Y + v}};
  };
  const std::array corners{
      corner(column.From, row.From, column.TextureFrom, row.TextureFrom),
      corner(column.From, row.To, column.TextureFrom, row.TextureTo),
      corner(column.To, row.To, column.TextureTo, row.TextureTo),
      corner(column.To, row.From, column.TextureTo, row.TextureFrom),
  };
  if (!brush.HasMiddle()) return Add(place.Page, corners);

  // The colours have a bend: each side of it gets its own triangles.
  auto [above, below] =
      Polygon(corners).Split([&](const Polygon::Corner& each) { return brush.SideOf(each.Place); });
  for (const Polygon& part : {above, below}) {
    std::vector<Vertex> vertices = part.Vertices();
    // The cut makes new corners at the bend, and these need the brush's colour at their own place.
    for (Vertex& vertex : vertices) vertex.Color = brush.At(vertex.Place);
    if (!part.IsEmpty()) Add(place.Page, vertices);
  }
}

void Painter::Add(AtlasPage* page, std::span<const Vertex> polygon) {
  switch (_clips.Test(polygon)) {
    case ClipStack::Seen::Nothing:
      break;
    case ClipStack::Seen::All:
      Emit(page, polygon);
      break;
    case ClipStack::Seen::Parts:
      for (const Polygon& part : _clips.Cut(polygon)) Emit(page, part.Vertices());
  }
}

Pixel Painter::Faded(const Color& color) const {
  return Pixel::Of(color.WithAlpha(color.A * Opacity()));
}

AtlasPlace Painter::WhitePlace() const {
  // Every shared page has some white, so plain colours go along with whatever was drawn before.
  AtlasPage* page = _order.Page();
  // With no page in use yet, or one whose White is negative, the atlas's first page is taken.
  if (!page || page->White < 0) page = &_atlas->FirstPage();
  return {page, page->White, page->White, 0, 0};
}

}  // namespace engine
