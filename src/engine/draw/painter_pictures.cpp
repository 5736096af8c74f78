/*
 * Draws sprites in three shapes: whole or partly filled, cut into nine pieces, and as wedges of a
 * circle. PlaceOf turns a sprite and the pixels it takes into a place in the atlas, making the
 * bitmap only when that size and edge are not there yet. Picture and Filled go on to DrawPicture,
 * which paints the parts worth painting, while Sliced lays a grid itself. Pixels goes around the
 * atlas with a page of the caller's. Clear or hidden things return before a bitmap is asked for.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/marked_tiles.h"
#include "engine/draw/canvas/pixel_frame.h"
#include "engine/draw/painter.h"
#include "engine/draw/pictures/sprite_content.h"

namespace engine {
namespace {

// The highest bit keeps these keys apart from those of the shapes, which are small numbers in the
// same atlas.
constexpr std::uint64_t Sprites = std::uint64_t{1} << 63;  // what they are found by in the atlas

// Frames are mostly air: their sides alone are less to paint.
std::vector<PixelArea> SeenPartsOf(const Bitmap& bitmap) {
  constexpr int Side = 8;
  constexpr std::size_t Most = 12;
  // An empty list means that the picture is drawn as one piece.
  if (std::max(bitmap.Width, bitmap.Height) > Atlas::LargestShared) return {};
  MarkedTiles tiles(bitmap, Side);
  for (int row = 0; row < tiles.Rows(); ++row)
    for (int column = 0; column < tiles.Columns(); ++column) {
      // Drawn larger, a pixel also shines into its neighbours.
      const PixelArea tile = tiles.At(column, row);
      // A tile at (8, 8) looks at 10 by 10 pixels from (7, 7). At the border the area is cut back
      // to the bitmap, since the rows are read through plain pointers.
      const PixelArea reach =
          bitmap.Whole().Common({tile.X - 1, tile.Y - 1, tile.Width + 2, tile.Height + 2});
      bool isSeen = false;
      for (int y = reach.Y; y < reach.Bottom() && !isSeen; ++y)
        isSeen = std::any_of(&bitmap.At(reach.X, y), &bitmap.At(reach.X, y) + reach.Width,
                             [](Pixel pixel) { return pixel.A > 0; });
      if (isSeen) tiles.Mark(column, row);
    }
  std::vector<PixelArea> parts = tiles.Areas();
  int seen = 0;
  for (const PixelArea& part : parts) seen += part.Width * part.Height;
  // Many parts, or parts covering over two thirds, save too little. Of the 64 tiles in a 64 by 64
  // bitmap, 42 are still worth it (8064 against 8192), 43 are not (8256).
  if (parts.size() > Most || seen * 3 > bitmap.Width * bitmap.Height * 2) return {};
  return parts;
}

}  // namespace

// Sprites ----------------------------------------------------------------------------------------

// Where a sprite lies when it takes this much room on the screen; null when there is nothing to
// draw.
const AtlasPlace* Painter::PlaceOf(const Sprite& sprite, Vec2 pixels, AtlasEdge edge) {
  if (!sprite) return nullptr;
  SpriteContent& content = *sprite.Content();
  content.Load();
  if (content.IsEmpty()) return nullptr;
  // The edge belongs to the key, so a sprite drawn both upright and turned has two entries of the
  // same size.
  const auto keyFor = [&](SpriteContent::Size size) {
    return AtlasKey{Sprites | content.Id, {size.Width, size.Height, int(edge), 0}};
  };
  const SpriteContent::Size size = content.SizeFor(pixels.X, pixels.Y);
  const AtlasPlace* place = _atlas->Find(keyFor(size));
  if (!place) {
    const std::optional<Bitmap> bitmap = IsHasty ? content.MakeMeanwhile(size) : content.Make(size);
    if (!bitmap) {
      // Without a bitmap the picture of the last size stands in, if the atlas has it with this
      // edge. LastSize stays as it is here, so that it goes on naming a size that was really
      // reached.
      ++_unfinishedCount;
      return _atlas->Find(keyFor(content.LastSize));
    }
    AtlasPlace& added = _atlas->Add(keyFor(size), *bitmap, edge);
    // The parts are kept with the place, so the bitmap is searched once when added and not at each
    // drawing.
    added.Parts = SeenPartsOf(*bitmap);
    place = &added;
  }
  content.LastSize = size;
  // DrawPicture divides by the width, so a place without any counts as nothing to draw.
  return place->Width > 0 ? place : nullptr;
}

// The frame is tested one pixel larger on each side, because soft edges stand out beyond it: 100
// by 20 is tested from (-1, -1) to (101, 21).
bool Painter::IsOutOfSight(const PixelFrame& frame) const {
  const auto corner = [&](float x, float y) { return Vertex{frame.At(x, y), {}, {}}; };
  const float right = frame.Width + 1, top = frame.Height + 1;
  return _clips.Test(std::array{corner(-1, -1), corner(right, -1), corner(right, top),
                                corner(-1, top)}) == ClipStack::Seen::Nothing;
}

void Painter::Picture(const Sprite& sprite, const Rect& rect, const Color& tint) {
  const PixelFrame frame = FrameOf(rect);
  DrawPicture(sprite, frame, Brush(tint, Opacity()), {0, 0}, {1, 1});
}

// The part of a picture between two of its points, each from (0, 0) in the lower left to (1, 1).
void Painter::DrawPicture(const Sprite& sprite, const PixelFrame& frame, const Brush& brush,
                          Vec2 from, Vec2 to) {
  if (brush.IsClear() || frame.Width <= 0 || frame.Height <= 0 || IsOutOfSight(frame)) return;
  // Turned pictures fade out over the last pixel; upright ones end with it.
  const AtlasEdge edge = frame.IsUpright ? AtlasEdge::Repeated : AtlasEdge::Clear;
  // The frame is measured with Density() in it, which is exchanged for Fineness() here: 40 pixels
  // at density 2 and fineness 3 ask for a picture 60 wide.
  const Vec2 pixels = Vec2{frame.Width, frame.Height} * (Fineness() / Density());
  const AtlasPlace* place = PlaceOf(sprite, pixels, edge);
  if (!place) return;
  const auto span = [&](float length, float start, float end, float texture, bool isDown) {
    FrameSpan side{length * start, length * end, 0, 0};
    // Rounding comes before the texture is worked out, so the picture stays in place under the
    // moved ends, and parts with a common end still meet.
    if (frame.IsSharp) side.From = std::round(side.From), side.To = std::round(side.To);
    const float reach = 0.5f * length / texture;  // half a pixel of the picture
    // Only the outer ends grow; inner ones would overlap the next part. With 50 picture pixels on
    // a length of 100 the reach is 1, and the texture starts at -0.5.
    if (!frame.IsUpright && start == 0) side.From -= reach;
    if (!frame.IsUpright && end == 1) side.To += reach;
    const auto textureAt = [=](float place) {
      return isDown ? texture - place / length * texture : place / length * texture;
    };
    side.TextureFrom = textureAt(side.From), side.TextureTo = textureAt(side.To);
    return side;
  };
  const auto width = float(place->Width), height = float(place->Height);
  const auto draw = [&](Vec2 start, Vec2 end) {
    Cell(frame, *place, brush, span(frame.Width, start.X, end.X, width, false),
         span(frame.Height, start.Y, end.Y, height, true));
  };
  if (place->Parts.empty()) return draw(from, to);
  // Parts count from the top, the frame from the bottom: rows 8 to 24 of 64 become 0.625 to 0.875.
  for (const PixelArea& part : place->Parts)
    draw({std::max(from.X, float(part.X) / width),
          std::max(from.Y, 1 - float(part.Bottom()) / height)},
         {std::min(to.X, float(part.Right()) / width), std::min(to.Y, 1 - float(part.Y) / height)});
}

void Painter::Pixels(const std::shared_ptr<AtlasPage>& page, const Rect& rect, const Color& tint) {
  const Brush brush(tint, Opacity());
  const PixelFrame frame = FrameOf(rect);
  const int width = page->Image.Width, height = page->Image.Height;
  if (brush.IsClear() || std::min(width, height) < 2 || IsOutOfSight(frame)) return;
  // The cell holds a bare pointer to the page, so the painter shares its ownership.
  _ownPages.push_back(page);
  Cell(frame, {page.get(), 0, 0, width, height}, brush, {0, frame.Width, 0, float(width)},
       {0, frame.Height, float(height), 0});
}

void Painter::Sliced(const Sprite& sprite, const Rect& rect, const Color& tint,
                     float pixelsPerUnitMultiplier) {
  const Brush brush(tint, Opacity());
  const PixelFrame frame = FrameOf(rect);
  if (brush.IsClear() || frame.Width <= 0 || frame.Height <= 0 || IsOutOfSight(frame)) return;
  const Vec2 native = sprite.NativeSize();
  const Edges borders = sprite.Borders();
  const float scale = Density() / std::max(pixelsPerUnitMultiplier, 0.01f);
  // The size asked for follows from the native size and not from the rectangle, so stretching the
  // rectangle needs no new picture.
  const AtlasPlace* place =
      PlaceOf(sprite, native * (scale * Fineness() / Density()), AtlasEdge::Repeated);
  if (!place) return;

  // Borders that do not fit get smaller together.
  const auto spans = [&](float length, float first, float last, float whole, float texture) {
    // Borders of 10 and 10 at scale 2 need 40 pixels; on a length of 30 they shrink by 0.75 to 15
    // each, and the middle vanishes. The lower limit keeps the division defined without borders.
    const float fit = std::min(1.0f, length / std::max((first + last) * scale, 0.001f));
    float near = first * scale * fit, far = length - last * scale * fit;
    if (frame.IsSharp) near = std::round(near), far = std::round(far);
    // The texture uses the borders before shrinking, so corners are squeezed and not cropped.
    const float textureNear = first / whole * texture,
                textureFar = texture - last / whole * texture;
    return std::array<FrameSpan, 3>{{{0, near, 0, textureNear},
                                     {near, far, textureNear, textureFar},
                                     {far, length, textureFar, texture}}};
  };
  const auto columns =
      spans(frame.Width, borders.Left, borders.Right, native.X, float(place->Width));
  auto rows = spans(frame.Height, borders.Bottom, borders.Top, native.Y, float(place->Height));
  // Rows run upwards but the picture's own rows run down, so the texture is turned over.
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
  const PixelFrame frame = FrameOf(rect);
  const Brush brush(tint, Opacity());
  // Origin 0 fills from the left or the bottom, others from the far end: an amount of 0.25 then
  // covers 0.75 to 1.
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
  // Origins 0 to 3 start below, right, above and left. Each wedge takes half of the turn: an
  // amount of 0.75 gives twice 135 degrees, and none passes 180.
  const float first = float(part.Origin) * 90 - 90, half = (part.IsClockwise ? -180 : 180) * amount;
  const float inwards = part.IsClockwise ? -90 : 90;
  for (const int wedge : {0, 1}) {
    const float from = first + half * float(wedge), to = from + half;
    // Each wedge is what two half planes through the center have in common. From 0 to 45 degrees
    // their inward directions are 90 and -45. The flag is true for the two outer edges and false
    // for the one the wedges share.
    _clips.PushHalf(center, toward(from + inwards), wedge == 0);
    _clips.PushHalf(center, toward(to - inwards), wedge == 1);
    DrawPicture(sprite, frame, brush, {0, 0}, {1, 1});
    _clips.Pop();
    _clips.Pop();
  }
}

}  // namespace engine
