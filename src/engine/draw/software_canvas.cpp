/*
 * Paints a painter's triangles into a bitmap, in colours already multiplied by their opacity.
 * DrawInMemory takes the indices three at a time and hands them to DrawTriangle, which brings the
 * corners into one sense of turning and lets three sides narrow each row to a run of pixels.
 * Triangle::DrawRow then fills that run from the image and the corner colours. Batches go in their
 * order over what the picture already holds, so later ones cover earlier ones.
 */
#include "engine/draw/software_canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/atlas.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

// Corners lie on a grid this much finer than the pixels.
constexpr std::int64_t Fine = 256;

// Rounds up on both sides of zero, as plain division cuts towards it: 7 / 2 gives 4 and -7 / 2
// gives -3.
int DivideUp(std::int64_t a, std::int64_t b) {  // b > 0
  return int(a >= 0 ? (a + b - 1) / b : -(-a / b));
}

// One side of a triangle. A pixel whose middle lies right on it belongs to the triangle on the right,
// or below: so neighbours neither overlap nor leave a gap.
class Side {
 public:
  Side(std::int64_t x, std::int64_t y, std::int64_t toX, std::int64_t toY)
      : _x(x), _y(y), _width(toX - x), _height(toY - y) {
    // A side that goes up has the inside on its right, a level one that goes right has it below;
    // these two keep the pixels right on them. The others demand 1 more, which in whole numbers
    // means strictly inside.
    _least = _height < 0 || (_height == 0 && _width > 0) ? 0 : 1;
  }

  // Narrows a row to the pixels on the inner side. False when there are none.
  bool Narrow(int row, int& first, int& end) const {
    const std::int64_t middle = row * Fine + Fine / 2;
    // Pixel x is inside when atZero + step * x is at least 0. In 64 bits, since products of two
    // fine coordinates soon outgrow 32.
    const std::int64_t atZero = _width * (middle - _y) - _height * (Fine / 2 - _x) - _least;
    const std::int64_t step = -_height * Fine;
    // An upright side at 2.5 pixels, 4 pixels long: going up, atZero is -524288 and step 262144,
    // so first becomes 2. Going down, atZero is 524287 and step -262144, so end becomes 2. Pixel
    // 2, whose middle is right on it, falls to the right-hand triangle alone.
    if (step > 0) first = std::max<std::int64_t>(first, DivideUp(-atZero, step));
    else if (step < 0) end = std::min<std::int64_t>(end, -DivideUp(-atZero, -step) + 1);
    else if (atZero < 0) return false;
    return first < end;
  }

 private:
  std::int64_t _x, _y, _width, _height, _least;
};

// A number that changes evenly over a triangle, in 65536ths.
struct Slope {
  std::int64_t Step = 0;  // from one pixel to the next in a row

  Slope(const Vertex& a, const Vertex& b, const Vertex& c, float atA, float atB, float atC) {
    const double x1 = b.X - a.X, y1 = b.Y - a.Y, x2 = c.X - a.X, y2 = c.Y - a.Y;
    // Dividing the area by 65536 brings both slopes straight into 65536ths.
    const double area = (x1 * y2 - x2 * y1) / 65536;
    _acrossX = ((atB - atA) * y2 - (atC - atA) * y1) / area;
    _acrossY = ((atC - atA) * x1 - (atB - atA) * x2) / area;
    // The half pixel makes At(x, y) give the value at the middle of that pixel, not at its corner.
    _start = atA * 65536.0 - _acrossX * (a.X - 0.5) - _acrossY * (a.Y - 0.5);
    Step = std::llround(_acrossX);
  }
  bool IsFlat() const { return _acrossX == 0 && _acrossY == 0; }
  std::int64_t At(int x, int y) const {
    return std::llround(_start + _acrossX * x + _acrossY * y);
  }

 private:
  double _acrossX, _acrossY, _start;
};

// Divides by 255 without a division: 255 * 200 gives 51128 with the 128, then (51128 + 199) >> 8,
// which is 200.
int Multiply(int a, int b) {  // of 255 each, rounded
  const int product = a * b + 128;
  return (product + (product >> 8)) >> 8;
}

Pixel Tinted(Pixel pixel, Pixel color) {
  return {std::uint8_t(Multiply(pixel.R, color.R)), std::uint8_t(Multiply(pixel.G, color.G)),
          std::uint8_t(Multiply(pixel.B, color.B)), std::uint8_t(Multiply(pixel.A, color.A))};
}

void PutOver(Pixel& below, Pixel above) {
  const int rest = 255 - above.A;
  // No part of a colour is above its opacity, so that the sum fits.
  below.R = std::uint8_t(above.R + Multiply(below.R, rest));
  below.G = std::uint8_t(above.G + Multiply(below.G, rest));
  below.B = std::uint8_t(above.B + Multiply(below.B, rest));
  below.A = std::uint8_t(above.A + Multiply(below.A, rest));
}

void FillRow(Pixel* first, Pixel* end, Pixel color) {
  // An opaque colour hides all below it and needs no blending; one without opacity changes
  // nothing.
  if (color.A == 255) std::fill(first, end, color);
  else if (color.A != 0)
    for (; first < end; ++first) PutOver(*first, color);
}

// The colour between four pixels; the place is in 65536ths, from the middle of the first pixel.
Pixel Sample(const Bitmap& image, std::int64_t u, std::int64_t v) {
  // Rounded to 256ths of a pixel. The shifts round down, so a place before the first middle works
  // too: u = -32768 gives fineX -128, thus x -1 and partX 128, and the clamp in `at` repeats the
  // edge pixel.
  const int fineX = int((u + 128) >> 8), fineY = int((v + 128) >> 8);
  const int x = fineX >> 8, y = fineY >> 8, partX = fineX & 255, partY = fineY & 255;
  const auto at = [&](int atX, int atY) {
    return image.At(std::clamp(atX, 0, image.Width - 1), std::clamp(atY, 0, image.Height - 1));
  };
  const Pixel a = at(x, y);
  if (partX == 0 && partY == 0) return a;
  const Pixel b = at(x + 1, y), c = at(x, y + 1), d = at(x + 1, y + 1);
  const auto mix = [&](int first, int second, int third, int fourth) {
    const int upper = first * (256 - partX) + second * partX;
    const int lower = third * (256 - partX) + fourth * partX;
    // The four weights add up to 65536, so adding half of that before the shift rounds to the
    // nearest.
    return std::uint8_t((upper * (256 - partY) + lower * partY + 32768) >> 16);
  };
  return {mix(a.R, b.R, c.R, d.R), mix(a.G, b.G, c.G, d.G), mix(a.B, b.B, c.B, d.B),
          mix(a.A, b.A, c.A, d.A)};
}

class Triangle {
 public:
  Triangle(const Vertex& a, const Vertex& b, const Vertex& c, const Bitmap& image)
      : _image(image),
        _u(a, b, c, a.U - 0.5f, b.U - 0.5f, c.U - 0.5f),
        _v(a, b, c, a.V - 0.5f, b.V - 0.5f, c.V - 0.5f),
        _red(a, b, c, a.R, b.R, c.R),
        _green(a, b, c, a.G, b.G, c.G),
        _blue(a, b, c, a.B, b.B, c.B),
        _alpha(a, b, c, a.A, b.A, c.A) {
    // Only steps along a row count here: a colour that changes from row to row still qualifies, as
    // DrawRow works it out anew for each row.
    _isOneColorAcross = _red.Step == 0 && _green.Step == 0 && _blue.Step == 0 && _alpha.Step == 0;
    _isOnePixel = _u.IsFlat() && _v.IsFlat();
    // Used only when both places are flat, where any pixel of the triangle would give the same
    // sample.
    _pixel = Sample(image, _u.At(0, 0), _v.At(0, 0));
  }

  void DrawRow(Pixel* row, int y, int first, int end) const {
    // Each row starts from the exact value, so the rounding error of the steps can't pile up from
    // one row to the next.
    std::int64_t red = _red.At(first, y), green = _green.At(first, y), blue = _blue.At(first, y);
    std::int64_t alpha = _alpha.At(first, y);
    const auto color = [&] {
      const std::uint8_t most = Byte(alpha);  // a hair above it would run over
      return Pixel{std::min(Byte(red), most), std::min(Byte(green), most), std::min(Byte(blue), most),
                   most};
    };
    if (_isOnePixel && _isOneColorAcross)
      return FillRow(row + first, row + end, Tinted(_pixel, color()));

    const Pixel firstColor = color();
    std::int64_t u = _u.At(first, y), v = _v.At(first, y);
    for (int x = first; x < end; ++x, u += _u.Step, v += _v.Step) {
      const Pixel pixel = _isOnePixel ? _pixel : Sample(_image, u, v);
      // A clear pixel skips the blending only; the colours below must still advance.
      if (pixel.A != 0) PutOver(row[x], Tinted(pixel, _isOneColorAcross ? firstColor : color()));
      red += _red.Step, green += _green.Step, blue += _blue.Step, alpha += _alpha.Step;
    }
  }

 private:
  static std::uint8_t Byte(std::int64_t value) {
    return std::uint8_t(std::clamp<std::int64_t>((value + 32768) >> 16, 0, 255));
  }

  const Bitmap& _image;
  Slope _u, _v, _red, _green, _blue, _alpha;
  Pixel _pixel;
  bool _isOneColorAcross, _isOnePixel;
};

void DrawTriangle(const Vertex& a, const Vertex& b, const Vertex& c, const Bitmap& image,
                  Bitmap& picture) {
  // Corners are rounded before anything is compared, so that triangles sharing a corner get the
  // same whole numbers and their common side fits exactly.
  const auto fine = [](float pixel) { return std::int64_t(std::llround(pixel * Fine)); };
  const std::int64_t ax = fine(a.X), ay = fine(a.Y), bx = fine(b.X), by = fine(b.Y);
  const std::int64_t cx = fine(c.X), cy = fine(c.Y);
  const std::int64_t area = (bx - ax) * (cy - ay) - (cx - ax) * (by - ay);
  if (area == 0) return;
  // Swapping two corners turns the sign of the area, so this calls itself once at most. Side
  // relies on a positive area to have the inside on its inner side.
  if (area < 0) return DrawTriangle(a, c, b, image, picture);

  const Side sides[]{{ax, ay, bx, by}, {bx, by, cx, cy}, {cx, cy, ax, ay}};
  // These rows may include one whose middle the triangle misses; the sides then leave no pixels in
  // it.
  const int top = std::max<std::int64_t>(0, std::min({ay, by, cy}) / Fine);
  const int bottom = std::min<std::int64_t>(picture.Height - 1, std::max({ay, by, cy}) / Fine);
  const Triangle triangle(a, b, c, image);
  for (int y = top; y <= bottom; ++y) {
    int first = 0, end = picture.Width;
    if (sides[0].Narrow(y, first, end) && sides[1].Narrow(y, first, end) &&
        sides[2].Narrow(y, first, end))
      triangle.DrawRow(&picture.At(0, y), y, first, end);
  }
}

}  // namespace

void DrawInMemory(const Painter& painter, Bitmap& picture) {
  const auto vertices = painter.Vertices();
  const auto indices = painter.Indices();
  for (const DrawBatch& batch : painter.Batches())
    for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3)
      DrawTriangle(vertices[indices[std::size_t(i)]],
                   vertices[indices[std::size_t(i + 1)]],
                   vertices[indices[std::size_t(i + 2)]], batch.Page->Image, picture);
}

}  // namespace engine
