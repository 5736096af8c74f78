#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/text/font_library.h"
#include "engine/draw/painter.h"
#include "engine/draw/canvas/pixel_frame.h"
#include "engine/draw/pictures/sprite_picture.h"
#include "engine/draw/text/text_layout.h"

namespace engine {
namespace {

// What letters and sprites are found by in the atlas; shapes have the small numbers.
constexpr std::uint64_t Letters = std::uint64_t{1} << 62, Sprites = std::uint64_t{1} << 63;

// Where a sprite lies when it takes this much room on the screen; null when there is none.
const AtlasPlace* PlaceOf(Atlas& atlas, const Sprite& sprite, Vec2 pixels, AtlasEdge edge) {
  if (!sprite) return nullptr;
  Sprite::Picture& picture = *sprite.Content();
  picture.Load();
  if (picture.IsEmpty()) return nullptr;
  const Sprite::Picture::Size size = picture.SizeFor(pixels.X, pixels.Y);
  const AtlasKey key{Sprites | picture.Id, {size.Width, size.Height, int(edge), 0}};
  const AtlasPlace* place = atlas.Find(key);
  if (!place) place = &atlas.Add(key, picture.Make(size), edge);
  return place->Width > 0 ? place : nullptr;
}

}  // namespace

// Sprites ----------------------------------------------------------------------------------------

void Painter::Picture(const Sprite& sprite, const Rect& rect, const Color& tint) {
  const PixelFrame frame(rect, Transform());
  DrawPicture(sprite, frame, Brush(tint, Opacity()), {0, 0}, {1, 1});
}

// The part of a picture between two of its points, each from (0, 0) in the lower left to (1, 1).
void Painter::DrawPicture(const Sprite& sprite, const PixelFrame& frame, const Brush& brush,
                          Vec2 from, Vec2 to) {
  if (brush.IsClear() || frame.Width <= 0 || frame.Height <= 0) return;
  // Turned pictures fade out over the last pixel; upright ones end with it.
  const AtlasEdge edge = frame.IsSharp ? AtlasEdge::Repeated : AtlasEdge::Clear;
  const AtlasPlace* place = PlaceOf(*_atlas, sprite, {frame.Width, frame.Height}, edge);
  if (!place) return;
  const auto span = [&](float length, float start, float end, float texture, bool isDown) {
    FrameSpan side{length * start, length * end, texture * start, texture * end};
    if (frame.IsSharp) side.From = std::round(side.From), side.To = std::round(side.To);
    constexpr float Fade = 0.5f;  // pixels of the picture
    const float reach = Fade * length / texture;
    if (!frame.IsSharp && start == 0) side.From -= reach, side.TextureFrom -= Fade;
    if (!frame.IsSharp && end == 1) side.To += reach, side.TextureTo += Fade;
    if (isDown)
      side.TextureFrom = texture - side.TextureFrom, side.TextureTo = texture - side.TextureTo;
    return side;
  };
  Cell(frame, *place, brush, span(frame.Width, from.X, to.X, float(place->Width), false),
       span(frame.Height, from.Y, to.Y, float(place->Height), true));
}

void Painter::Sliced(const Sprite& sprite, const Rect& rect, const Color& tint,
                     float pixelsPerUnitMultiplier) {
  const Brush brush(tint, Opacity());
  const PixelFrame frame(rect, Transform());
  if (brush.IsClear() || frame.Width <= 0 || frame.Height <= 0) return;
  const Vec2 native = sprite.NativeSize();
  const Edges borders = sprite.Borders();
  const float scale = Density() / std::max(pixelsPerUnitMultiplier, 0.01f);
  const AtlasPlace* place = PlaceOf(*_atlas, sprite, native * scale, AtlasEdge::Repeated);
  if (!place) return;

  // Borders that do not fit get smaller together.
  const auto spans = [&](float length, float first, float last, float whole, float texture) {
    const float fit = std::min(1.0f, length / std::max((first + last) * scale, 0.001f));
    float near = first * scale * fit, far = length - last * scale * fit;
    if (frame.IsSharp) near = std::round(near), far = std::round(far);
    const float textureNear = first / whole * texture,
                textureFar = texture - last / whole * texture;
    return std::array<FrameSpan, 3>{{{0, near, 0, textureNear},
                                     {near, far, textureNear, textureFar},
                                     {far, length, textureFar, texture}}};
  };
  const auto columns =
      spans(frame.Width, borders.Left, borders.Right, native.X, float(place->Width));
  auto rows = spans(frame.Height, borders.Bottom, borders.Top, native.Y, float(place->Height));
  for (FrameSpan& row : rows) {
    row.TextureFrom = float(place->Height) - row.TextureFrom;
    row.TextureTo = float(place->Height) - row.TextureTo;
  }
  Grid(frame, *place, brush, columns, rows);
}

void Painter::Filled(const Sprite& sprite, const Rect& rect, const FillPart& part,
                     const Color& tint) {
  const float amount = std::clamp(part.Amount, 0.0f, 1.0f);
  if (amount == 0) return;
  const PixelFrame frame(rect, Transform());
  const Brush brush(tint, Opacity());
  const float start = part.Origin == 0 ? 0 : 1 - amount, end = part.Origin == 0 ? amount : 1;
  if (amount == 1) return DrawPicture(sprite, frame, brush, {0, 0}, {1, 1});
  switch (part.Way) {
    case FillPart::Kind::Horizontal:
      return DrawPicture(sprite, frame, brush, {start, 0}, {end, 1});
    case FillPart::Kind::Vertical:
      return DrawPicture(sprite, frame, brush, {0, start}, {1, end});
    case FillPart::Kind::Radial:
      break;
  }

  // Two wedges side by side, so that each is convex whatever the amount.
  const Vec2 center = frame.At(frame.Width / 2, frame.Height / 2);
  const auto toward = [&](float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return frame.Right * std::cos(angle) + frame.Up * std::sin(angle);
  };
  const float first = float(part.Origin) * 90 - 90, half = (part.IsClockwise ? -180 : 180) * amount;
  const float inwards = part.IsClockwise ? -90 : 90;
  for (const int wedge : {0, 1}) {
    const float from = first + half * float(wedge), to = from + half;
    _clips.PushHalf(center, toward(from + inwards), wedge == 0);
    _clips.PushHalf(center, toward(to - inwards), wedge == 1);
    DrawPicture(sprite, frame, brush, {0, 0}, {1, 1});
    _clips.Pop();
    _clips.Pop();
  }
}

// Letters ----------------------------------------------------------------------------------------

namespace {

const AtlasPlace& PlaceOf(Atlas& atlas, const TextLayout::Glyph& glyph, float density) {
  constexpr float Finest = 16;  // sizes are told apart to a sixteenth of a pixel
  const int size = int(std::lround(glyph.Size * density * Finest));
  const AtlasKey key{Letters | std::uint64_t{glyph.Font} << 32 | glyph.Index, {size, 0, 0, 0}};
  if (const AtlasPlace* place = atlas.Find(key)) return *place;
  FontLibrary::Bitmap letter =
      FontLibrary::Get().Rasterise(glyph.Font, glyph.Index, float(size) / Finest);
  Bitmap bitmap(letter.Width, letter.Height);
  std::ranges::transform(letter.Coverage, bitmap.Pixels.begin(), Pixel::Covered);
  AtlasPlace& place = atlas.Add(key, bitmap, AtlasEdge::Clear);
  place.Left = letter.Left;
  place.Top = letter.Top;
  return place;
}

}  // namespace

void Painter::Text(const TextLayout& text, Vec2 topLeft, const Color& tint) {
  const float density = Density();
  if (density <= 0 || tint.A * Opacity() <= 0) return;
  // Letters that are as wide as they are high stand on whole pixels. Others are stretched.
  PixelFrame frame({topLeft.X, topLeft.Y, 1, 1}, Transform());
  const Matrix& matrix = Transform();
  const Vec2 right = Vec2{matrix.A, matrix.B} / density, up = Vec2{matrix.C, matrix.D} / density;
  const bool isSharp = frame.IsSharp && std::abs(right.Length() - 1) < 0.01f;
  if (!isSharp) frame.Corner = matrix * topLeft, frame.Right = right, frame.Up = up;

  const float fade = isSharp ? 0 : 0.5f;  // pixels of the letter's picture
  for (const TextLayout::Glyph& glyph : text.Glyphs()) {
    const Brush brush(glyph.In(tint), Opacity());
    if (brush.IsClear()) continue;
    const AtlasPlace& place = PlaceOf(*_atlas, glyph, density);
    if (place.Width == 0) continue;
    Vec2 pen = glyph.Position * density;
    if (isSharp) pen = {PixelFrame::Snap(pen.X), PixelFrame::Snap(pen.Y)};
    const float left = pen.X + float(place.Left), top = pen.Y + float(place.Top);
    const float width = float(place.Width), height = float(place.Height);
    Cell(frame, place, brush, {left - fade, left + width + fade, -fade, width + fade},
         {top - height - fade, top + fade, height + fade, -fade});
  }
}

}  // namespace engine
