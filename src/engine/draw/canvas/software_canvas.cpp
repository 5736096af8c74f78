#include "engine/draw/canvas/software_canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/painter.h"

namespace engine {
namespace {

// Corners lie on a grid this much finer than the pixels.
constexpr std::int64_t Fine = 256;

int DivideUp(std::int64_t a, std::int64_t b) {  // b > 0
  return int(a >= 0 ? (a + b - 1) / b : -(-a / b));
}

// One side of a triangle. A pixel whose middle lies right on it belongs to the triangle on the
// right, or below: so neighbours neither overlap nor leave a gap.
class Side {
 public:
  Side(std::int64_t x, std::int64_t y, std::int64_t toX, std::int64_t toY)
      : _x(x), _y(y), _width(toX - x), _height(toY - y) {
    _least = _height < 0 || (_height == 0 && _width > 0) ? 0 : 1;
  }

  // Narrows a row to the pixels on the inner side. False when there are none.
  bool Narrow(int row, int& first, int& end) const {
    const std::int64_t middle = row * Fine + Fine / 2;
    const std::int64_t atZero = _width * (middle - _y) - _height * (Fine / 2 - _x) - _least;
    const std::int64_t step = -_height * Fine;
    if (step > 0)
      first = std::max<std::int64_t>(first, DivideUp(-atZero, step));
    else if (step < 0)
      end = std::min<std::int64_t>(end, -DivideUp(-atZero, -step) + 1);
    else if (atZero < 0)
      return false;
    return first < end;
  }

 private:
  std::int64_t _x, _y, _width, _height, _least;
};

// A number that changes evenly over a triangle, in 65536ths.
struct Slope {
  std::int64_t Step = 0;  // from one pixel to the next in a row

  Slope(const Vertex& a, const Vertex& b, const Vertex& c, float atA, float atB, float atC) {
    const double x1 = b.Place.X - a.Place.X, y1 = b.Place.Y - a.Place.Y;
    const double x2 = c.Place.X - a.Place.X, y2 = c.Place.Y - a.Place.Y;
    const double area = (x1 * y2 - x2 * y1) / 65536;
    _acrossX = ((atB - atA) * y2 - (atC - atA) * y1) / area;
    _acrossY = ((atC - atA) * x1 - (atB - atA) * x2) / area;
    _start = atA * 65536.0 - _acrossX * (a.Place.X - 0.5) - _acrossY * (a.Place.Y - 0.5);
    Step = std::llround(_acrossX);
  }
  bool IsFlat() const { return _acrossX == 0 && _acrossY == 0; }
  std::int64_t At(int x, int y) const { return std::llround(_start + _acrossX * x + _acrossY * y); }

 private:
  double _acrossX, _acrossY, _start;
};

// A pixel of the atlas in the colour it is drawn in. It is not rounded yet, or faint shadows would
// have steps.
struct Ink {
  static constexpr std::uint32_t Full = 255 * 255;
  std::uint32_t R, G, B, A;

  Ink(Pixel pixel, Pixel color)
      : R(pixel.R * color.R), G(pixel.G * color.G), B(pixel.B * color.B), A(pixel.A * color.A) {}

  void PutOver(Pixel& below) const {
    const auto mix = [this](std::uint8_t under, std::uint32_t over) {
      return std::uint8_t((over * 255 + under * (Full - A) + Full / 2) / Full);
    };
    below = {mix(below.R, R), mix(below.G, G), mix(below.B, B), mix(below.A, A)};
  }
};

void FillRow(Pixel* first, Pixel* end, const Ink& ink) {
  if (ink.A == 0 || first == end) return;
  if (ink.A < Ink::Full)
    for (; first < end; ++first) ink.PutOver(*first);
  else
    ink.PutOver(*first), std::fill(first + 1, end, *first);
}

// The colour between four pixels; the place is in 65536ths, from the middle of the first pixel.
Pixel Sample(const Bitmap& image, std::int64_t u, std::int64_t v) {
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
    return std::uint8_t((upper * (256 - partY) + lower * partY + 32768) >> 16);
  };
  return {mix(a.R, b.R, c.R, d.R), mix(a.G, b.G, c.G, d.G), mix(a.B, b.B, c.B, d.B),
          mix(a.A, b.A, c.A, d.A)};
}

class Triangle {
 public:
  Triangle(const Vertex& a, const Vertex& b, const Vertex& c, const Bitmap& image)
      : _image(image),
        _u(a, b, c, a.Texture.X - 0.5f, b.Texture.X - 0.5f, c.Texture.X - 0.5f),
        _v(a, b, c, a.Texture.Y - 0.5f, b.Texture.Y - 0.5f, c.Texture.Y - 0.5f),
        _red(a, b, c, a.Color.R, b.Color.R, c.Color.R),
        _green(a, b, c, a.Color.G, b.Color.G, c.Color.G),
        _blue(a, b, c, a.Color.B, b.Color.B, c.Color.B),
        _alpha(a, b, c, a.Color.A, b.Color.A, c.Color.A) {
    _isOneColorAcross = _red.Step == 0 && _green.Step == 0 && _blue.Step == 0 && _alpha.Step == 0;
    _isOnePixel = _u.IsFlat() && _v.IsFlat();
    _pixel = Sample(image, _u.At(0, 0), _v.At(0, 0));
  }

  void DrawRow(Pixel* row, int y, int first, int end) const {
    std::int64_t red = _red.At(first, y), green = _green.At(first, y), blue = _blue.At(first, y);
    std::int64_t alpha = _alpha.At(first, y);
    const auto color = [&] {
      const std::uint8_t most = Byte(alpha);  // a part that is a hair above it would run over
      return Pixel{std::min(Byte(red), most), std::min(Byte(green), most),
                   std::min(Byte(blue), most), most};
    };
    if (_isOnePixel && _isOneColorAcross)
      return FillRow(row + first, row + end, Ink(_pixel, color()));

    const Pixel firstColor = color();
    std::int64_t u = _u.At(first, y), v = _v.At(first, y);
    for (int x = first; x < end; ++x, u += _u.Step, v += _v.Step) {
      const Pixel pixel = _isOnePixel ? _pixel : Sample(_image, u, v);
      if (pixel.A != 0) Ink(pixel, _isOneColorAcross ? firstColor : color()).PutOver(row[x]);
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
  const auto fine = [](float pixel) { return std::int64_t(std::llround(pixel * Fine)); };
  const std::int64_t ax = fine(a.Place.X), ay = fine(a.Place.Y);
  const std::int64_t bx = fine(b.Place.X), by = fine(b.Place.Y);
  const std::int64_t cx = fine(c.Place.X), cy = fine(c.Place.Y);
  const std::int64_t area = (bx - ax) * (cy - ay) - (cx - ax) * (by - ay);
  if (area == 0) return;
  if (area < 0) return DrawTriangle(a, c, b, image, picture);

  const Side sides[]{{ax, ay, bx, by}, {bx, by, cx, cy}, {cx, cy, ax, ay}};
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
      DrawTriangle(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]],
                   batch.Page->Image, picture);
}

}  // namespace engine
