#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/fingerprint.h"
#include "engine/draw/canvas/pixel_frame.h"
#include "engine/draw/painter.h"
#include "engine/draw/text/font_library.h"
#include "engine/draw/text/text_layout.h"

namespace engine {
namespace {

// What they are found by in the atlas.
constexpr std::uint64_t Letters = std::uint64_t{1} << 62, Runs = std::uint64_t{1} << 61;

// A letter, or several that were put together, as it stands in a text.
struct Letter {
  AtlasKey Key;
  const AtlasPlace* Place;
  Vec2 Corner;  // the upper left one, in pixels from that of the text; Y points up

  // The pixels that it takes, Y pointing down.
  PixelArea Area() const {
    return {int(std::lround(Corner.X)), int(std::lround(-Corner.Y)), Place->Width, Place->Height};
  }
  int CoverageAt(int x, int y) const {
    const PixelArea area = Area();
    return Place->Page->Image.At(Place->X + x - area.X, Place->Y + y - area.Y).A;
  }
};

Letter LetterFor(Atlas& atlas, const TextLayout::Glyph& glyph, float density) {
  constexpr float Finest = 16;  // sizes are told apart to a sixteenth of a pixel
  const int size = int(std::lround(glyph.Size * density * Finest));
  const AtlasKey key{Letters | std::uint64_t{glyph.Font} << 32 | glyph.Index, {size, 0, 0, 0}};
  if (const AtlasPlace* place = atlas.Find(key)) return {key, place, {}};
  const FontLibrary::Shape shape =
      FontLibrary::Get().Rasterise(glyph.Font, glyph.Index, float(size) / Finest);
  Bitmap bitmap(shape.Width, shape.Height);
  std::ranges::transform(shape.Coverage, bitmap.Pixels.begin(), Pixel::Covered);
  AtlasPlace& place = atlas.Add(key, bitmap, AtlasEdge::Clear);
  place.Left = shape.Left;
  place.Top = shape.Top;
  return {key, &place, {}};
}

// Whether two letters cover more than all of a pixel. Those that merely touch do not.
bool Overlap(const Letter& letter, const Letter& other) {
  const PixelArea common = letter.Area().Common(other.Area());
  for (int y = common.Y; y < common.Bottom(); ++y)
    for (int x = common.X; x < common.Right(); ++x)
      if (letter.CoverageAt(x, y) + other.CoverageAt(x, y) > 255) return true;
  return false;
}

// Letters that overlap, as one.
Letter PutTogether(Atlas& atlas, const std::vector<Letter>& letters) {
  if (letters.size() == 1) return letters[0];
  // Step 1: how much room they take, and what they are called together.
  PixelArea all = letters[0].Area();
  for (const Letter& letter : letters) all = all.Around(letter.Area());
  Fingerprint print;
  for (const Letter& letter : letters) {
    print.Add(letter.Key.What);
    print.Add(std::uint64_t(letter.Key.Measures[0]));
    print.Add(Vec2{float(letter.Area().X - all.X), float(letter.Area().Y - all.Y)});
  }
  const AtlasKey key{Runs | print.Value >> 3, {all.Width, all.Height, 0, 0}};
  const Vec2 corner{float(all.X), float(-all.Y)};
  if (const AtlasPlace* place = atlas.Find(key)) return {key, place, corner};

  // Step 2: one over the other, as if they were opaque.
  Bitmap bitmap(all.Width, all.Height);
  for (const Letter& letter : letters) {
    const PixelArea area = letter.Area();
    for (int y = area.Y; y < area.Bottom(); ++y)
      for (int x = area.X; x < area.Right(); ++x) {
        Pixel& pixel = bitmap.At(x - all.X, y - all.Y);
        pixel = Pixel::Covered(pixel.A + letter.CoverageAt(x, y) * (255 - pixel.A) / 255);
      }
  }
  return {key, &atlas.Add(key, bitmap, AtlasEdge::Clear), corner};
}

}  // namespace

void Painter::Text(const TextLayout& text, Vec2 topLeft, const Color& tint) {
  const float density = Fineness();
  if (density <= 0 || tint.A * Opacity() <= 0) return;
  for (const TextLayout::Ground& ground : text.Grounds()) {
    const Color color = ground.Color.Get();
    const Vec2 corner = topLeft + ground.Area.Min();
    RoundedRect({corner.X, corner.Y, ground.Area.Width, ground.Area.Height}, ground.Radius,
                color.WithAlpha(color.A * tint.A));
  }
  // Letters that are as wide as they are high stand on whole pixels, at least from each other.
  // Others are stretched.
  PixelFrame frame = FrameOf({topLeft.X, topLeft.Y, 1, 1});
  const Matrix& matrix = Transform();
  const Vec2 right = Vec2{matrix.A, matrix.B} / density, up = Vec2{matrix.C, matrix.D} / density;
  const bool isWhole = frame.IsUpright && !_motion.Scale && std::abs(right.Length() - 1) < 0.01f;
  if (!isWhole) frame.Corner = matrix * topLeft, frame.Right = right, frame.Up = up;

  const float fade = isWhole && frame.IsSharp ? 0 : 0.5f;  // pixels of the letter's picture
  const auto draw = [&](const Letter& letter, const Brush& brush) {
    const auto width = float(letter.Place->Width), height = float(letter.Place->Height);
    const Vec2 corner = letter.Corner;
    Cell(frame, *letter.Place, brush,
         {corner.X - fade, corner.X + width + fade, -fade, width + fade},
         {corner.Y - height - fade, corner.Y + fade, height + fade, -fade});
  };

  // Where letters overlap, as Arabic ones do to join, half clear ones would be darker: such a run
  // is put together first.
  std::vector<Letter> run;
  Brush runBrush(tint, 0);
  const auto drawRun = [&] {
    if (!run.empty()) draw(PutTogether(*_atlas, run), runBrush);
    run.clear();
  };
  for (const TextLayout::Glyph& glyph : text.Glyphs()) {
    const Brush brush(glyph.In(tint), Opacity());
    if (brush.IsClear()) continue;
    Letter letter = LetterFor(*_atlas, glyph, density);
    if (letter.Place->Width == 0) continue;
    Vec2 pen = glyph.Position * density;
    if (isWhole) pen = {PixelFrame::Snap(pen.X), PixelFrame::Snap(pen.Y)};
    letter.Corner = pen + Vec2{float(letter.Place->Left), float(letter.Place->Top)};
    const Pixel color = brush.At({});
    const bool isMark = glyph.Advance == 0;  // may stand between two that overlap
    const auto overlaps = [&](const Letter& other) { return Overlap(letter, other); };
    if (color != runBrush.At({}) || !(isMark || std::ranges::any_of(run, overlaps))) drawRun();
    if (color.A == 255) {
      draw(letter, brush);
    } else {
      run.push_back(letter);
      runBrush = brush;
    }
  }
  drawRun();
}

}  // namespace engine
