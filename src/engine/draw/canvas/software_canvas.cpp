#include "engine/draw/canvas/software_canvas.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <deque>
#include <optional>

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/canvas/ink.h"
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

// A number, or the parts of a colour, that change evenly over a triangle.
template <class Number, class Factor>
class Slope {
 public:
  Slope(const Vertex& a, const Vertex& b, const Vertex& c, Number atA, Number atB, Number atC)
      : _corner(a.Place - Vec2{0.5f, 0.5f}), _atCorner(atA) {
    const Vec2 first = b.Place - a.Place, second = c.Place - a.Place;
    const auto area = Factor(double(first.X) * second.Y - double(second.X) * first.Y);
    Across = ((atB - atA) * Factor(second.Y) - (atC - atA) * Factor(first.Y)) / area;
    _down = ((atC - atA) * Factor(first.X) - (atB - atA) * Factor(second.X)) / area;
  }
  // In the middle of a pixel.
  Number At(int x, int y) const {
    return _atCorner + Across * Factor(float(x) - _corner.X) + _down * Factor(float(y) - _corner.Y);
  }

  Number Across;  // from one pixel to the next in a row

 private:
  Vec2 _corner;
  Number _atCorner, _down;
};

// Fills a triangle from a page of the atlas.
class Triangle {
 public:
  Triangle(const Vertex& a, const Vertex& b, const Vertex& c, const Bitmap& page)
      : _page(page),
        _u(a, b, c, a.Texture.X, b.Texture.X, c.Texture.X),
        _v(a, b, c, a.Texture.Y, b.Texture.Y, c.Texture.Y),
        _color(a, b, c, PartsOf(a.Color), PartsOf(b.Color), PartsOf(c.Color)),
        _stepU(Rounded(_u.Across * One)),
        _stepV(Rounded(_v.Across * One)) {
    const ColorParts& change = _color.Across;
    _isOneColor = change[0] == 0 && change[1] == 0 && change[2] == 0 && change[3] == 0;
  }

  // Draws the pixels between two of a row. The triangle's own first one in it is where counting
  // begins, so that a pixel looks the same however much is drawn around it.
  void DrawRow(Pixel* row, int y, int start, int first, int end) const {
    // From the middle of the page's first pixel.
    std::int64_t u = Rounded((_u.At(start, y) - 0.5) * One) + _stepU * (first - start);
    std::int64_t v = Rounded((_v.At(start, y) - 0.5) * One) + _stepV * (first - start);
    const ColorParts color = ColorAt(first, y);
    if (_isOneColor && _stepU == 0 && _stepV == 0)
      return Ink(Sample(u, v), color).PutOver(row + first, row + end);

    // Letters and icons mostly lie pixel for pixel, and much of them is clear.
    if (_isOneColor && std::abs(_stepU) == One && _stepV == 0 &&
        ((ToFine(u) | ToFine(v)) & 255) == 0) {
      const Pixel* from = &_page.At(ToFine(u) >> 8, ToFine(v) >> 8);
      const Pixel plain = PixelOf(color);
      if (plain == Pixel::Covered(255))
        return _stepU == One ? PutOver<1>(from, row + first, row + end)
                             : PutOver<-1>(from, row + first, row + end);
      for (int x = first; x < end; ++x, from += _stepU / One)
        if (plain.A == 255 && *from == Pixel::Covered(255))
          row[x] = plain;
        else if (from->A > 0)
          Ink(PartsOf(*from), color).PutOver(row[x]);
      return;
    }
    for (int x = first; x < end; ++x, u += _stepU, v += _stepV)
      Ink(Sample(u, v), _isOneColor ? color : ColorAt(x, y)).PutOver(row[x]);
  }

 private:
  // Places on the page are counted in 65536ths of a pixel, and told apart to 256ths.
  static constexpr int One = 1 << 16;
  static int ToFine(std::int64_t place) { return int((place + 128) >> 8); }
  static std::int64_t Rounded(double value) {
    return std::int64_t(value + (value < 0 ? -0.5 : 0.5));
  }

  ColorParts ColorAt(int x, int y) const {
    const ColorParts parts = Whole(_color.At(x, y) + 0.5f);
    // A part that is a hair above the opacity would run over.
    const float most = std::clamp(parts[3], 0.0f, 255.0f);
    return parts < 0 ? ColorParts{} : parts > most ? ColorParts{} + most : parts;
  }

  // Puts a part of a picture over others as it is, forwards or backwards. Nearly all of a scene is
  // opaque, so it goes block by block.
  template <int Step>
  static void PutOver(const Pixel* from, Pixel* to, Pixel* end) {
    constexpr int Block = 16;
    const ColorParts white = PartsOf(Pixel::Covered(255));
    while (to < end) {
      const int count = int(std::min<std::ptrdiff_t>(end - to, Block));
      std::uint32_t all = count == Block ? ~0u : 0;
      if (all)
        for (int i = 0; i < Block; ++i) all &= std::bit_cast<std::uint32_t>(from[i * Step]);
      if (all >> 24 == 255)
        for (int i = 0; i < Block; ++i) to[i] = from[i * Step];
      else
        for (int i = 0; i < count; ++i)
          if (from[i * Step].A > 0) Ink(PartsOf(from[i * Step]), white).PutOver(to[i]);
      from += count * Step, to += count;
    }
  }

  // The colour between four pixels.
  __attribute__((always_inline)) ColorParts Sample(std::int64_t u, std::int64_t v) const {
    const int fineX = std::clamp(ToFine(u), 0, _page.Width * 256 - 257);
    const int fineY = std::clamp(ToFine(v), 0, _page.Height * 256 - 257);
    const int partX = fineX & 255, partY = fineY & 255;
    const Pixel* upper = &_page.At(fineX >> 8, fineY >> 8);
    if (partX == 0 && partY == 0) return PartsOf(*upper);
    const Pixel* lower = upper + _page.Width;
    const auto mix = [](const ColorParts& from, const ColorParts& to, int part) {
      return from * float(256 - part) + to * float(part);
    };
    const ColorParts mixed = mix(mix(PartsOf(upper[0]), PartsOf(upper[1]), partX),
                                 mix(PartsOf(lower[0]), PartsOf(lower[1]), partX), partY);
    return Whole((mixed + 32768) / 65536);
  }

  const Bitmap& _page;
  const Slope<double, double> _u, _v;
  const Slope<ColorParts, float> _color;
  const std::int64_t _stepU, _stepV;
  bool _isOneColor;
};

// One picture being painted.
class Painting {
 public:
  Painting(const Painter& painter, Bitmap& picture, std::span<const PixelArea> areas)
      : _vertices(painter.Vertices()),
        _indices(painter.Indices()),
        _batches(painter.Batches()),
        _picture(picture),
        _areas(areas) {
    if (areas.empty()) return;
    PixelArea all = areas[0];
    for (const PixelArea& area : areas) all = all.Around(area);
    _reach = {float(all.X), float(all.Y), float(all.Width), float(all.Height)};
  }

  void Draw() {
    if (_areas.empty()) return;
    for (const DrawBatch& batch : _batches) FindCovers(batch);
    for (const DrawBatch& batch : _batches)
      for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3) {
        while (!_covers.empty() && _covers.front().Index <= i) _covers.pop_front();
        const Vertex &a = CornerAt(i), &b = CornerAt(i + 1), &c = CornerAt(i + 2);
        if (IsOutOfReach(a.Place, b.Place, c.Place)) continue;
        const PixelArea even = EvenRectangle(i, batch);
        if (even.IsEmpty()) {
          Draw(a, b, c, batch.Page->Image);
        } else {
          Draw(even, Triangle(a, b, c, batch.Page->Image));
          i += 3;
        }
      }
  }

 private:
  // A large opaque rectangle: what comes before it need not be drawn there at all.
  struct Cover {
    int Index;  // of its first corner
    PixelArea Area;
  };

  const Vertex& CornerAt(int index) const { return _vertices[_indices[index]]; }

  // Most triangles are nowhere near what is painted.
  bool IsOutOfReach(Vec2 a, Vec2 b, Vec2 c) const {
    return std::max({a.X, b.X, c.X}) <= _reach.X || std::min({a.X, b.X, c.X}) >= _reach.Right() ||
           std::max({a.Y, b.Y, c.Y}) <= _reach.Y || std::min({a.Y, b.Y, c.Y}) >= _reach.Top();
  }

  void FindCovers(const DrawBatch& batch) {
    const int smallest = int(_picture.Pixels.size() / 50);  // smaller ones save too little
    for (int i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3) {
      const Vec2 size = CornerAt(i + 2).Place - CornerAt(i).Place;
      if (std::abs(size.X * size.Y) < float(smallest)) continue;
      const PixelArea area = Rectangle(i, batch);
      if (area.IsEmpty() || area.Width * area.Height < smallest) continue;
      const Vec2 texture = CornerAt(i).Texture;
      const bool isOpaque =
          std::ranges::all_of(std::array{i, i + 1, i + 2, i + 5},
                              [&](int index) { return CornerAt(index).Color.A == 255; }) &&
          batch.Page->Image.At(int(texture.X), int(texture.Y)).A == 255;
      if (isOpaque) _covers.push_back({i, area});
    }
  }

  // What is seen of a triangle and the next one, when they are a rectangle that stands on whole
  // pixels and is filled from a single one of the page; else nothing.
  PixelArea Rectangle(int i, const DrawBatch& batch) const {
    if (i + 5 >= batch.FirstIndex + batch.IndexCount || _indices[i] != _indices[i + 3] ||
        _indices[i + 2] != _indices[i + 4])
      return {};
    const Vec2 from = CornerAt(i).Place, to = CornerAt(i + 2).Place, texture = CornerAt(i).Texture;
    const auto isWhole = [](Vec2 place) {
      return place.X == std::floor(place.X) && place.Y == std::floor(place.Y);
    };
    if (CornerAt(i + 1).Texture != texture || CornerAt(i + 2).Texture != texture ||
        CornerAt(i + 5).Texture != texture || !isWhole(from) || !isWhole(to))
      return {};
    const Vec2 b = CornerAt(i + 1).Place, d = CornerAt(i + 5).Place;
    const Vec2 across{to.X, from.Y}, upwards{from.X, to.Y};
    if (!(b == across && d == upwards) && !(b == upwards && d == across)) return {};
    const Rect rect = Rect::Between({std::min(from.X, to.X), std::min(from.Y, to.Y)},
                                    {std::max(from.X, to.X), std::max(from.Y, to.Y)});
    const Rect seen = rect.Common({0, 0, float(_picture.Width), float(_picture.Height)});
    return {int(seen.X), int(seen.Y), int(seen.Width), int(seen.Height)};
  }
  // The same, when it also has one colour.
  PixelArea EvenRectangle(int i, const DrawBatch& batch) const {
    const Pixel color = CornerAt(i).Color;
    const PixelArea area = Rectangle(i, batch);
    const bool isEven = !area.IsEmpty() && CornerAt(i + 1).Color == color &&
                        CornerAt(i + 2).Color == color && CornerAt(i + 5).Color == color;
    return isEven ? area : PixelArea{};
  }

  void Draw(const PixelArea& rectangle, const Triangle& half) {
    for (const PixelArea& area : _areas) {
      const PixelArea seen = area.Common(rectangle);
      for (int y = seen.Y; y < seen.Bottom(); ++y) {
        int first = seen.X, end = seen.Right();
        LeaveOutCovered(y, first, end);
        if (first < end) half.DrawRow(&_picture.At(0, y), y, first, first, end);
      }
    }
  }

  void Draw(const Vertex& a, const Vertex& b, const Vertex& c, const Bitmap& image) {
    const auto fine = [](float pixel) { return std::int64_t(std::lrint(pixel * Fine)); };
    const std::int64_t ax = fine(a.Place.X), ay = fine(a.Place.Y);
    const std::int64_t bx = fine(b.Place.X), by = fine(b.Place.Y);
    const std::int64_t cx = fine(c.Place.X), cy = fine(c.Place.Y);
    const std::int64_t area = (bx - ax) * (cy - ay) - (cx - ax) * (by - ay);
    if (area == 0) return;
    if (area < 0) return Draw(a, c, b, image);

    const auto clamped = [](std::int64_t pixel, int end) {
      return int(std::clamp<std::int64_t>(pixel, 0, end));
    };
    const int left = clamped(std::min({ax, bx, cx}) / Fine, _picture.Width);
    const int right = clamped(std::max({ax, bx, cx}) / Fine + 1, _picture.Width);
    const int top = clamped(std::min({ay, by, cy}) / Fine, _picture.Height);
    const int bottom = clamped(std::max({ay, by, cy}) / Fine + 1, _picture.Height);
    const Side sides[]{{ax, ay, bx, by}, {bx, by, cx, cy}, {cx, cy, ax, ay}};
    std::optional<Triangle> triangle;
    for (const PixelArea& whole : _areas) {
      const PixelArea seen = whole.Common({left, top, right - left, bottom - top});
      if (seen.IsEmpty()) continue;
      if (!triangle) triangle.emplace(a, b, c, image);
      for (int y = seen.Y; y < seen.Bottom(); ++y) {
        int start = 0, end = _picture.Width;
        if (!sides[0].Narrow(y, start, end) || !sides[1].Narrow(y, start, end) ||
            !sides[2].Narrow(y, start, end))
          continue;
        int first = std::max(start, seen.X);
        end = std::min(end, seen.Right());
        LeaveOutCovered(y, first, end);
        if (first < end) triangle->DrawRow(&_picture.At(0, y), y, start, first, end);
      }
    }
  }

  void LeaveOutCovered(int y, int& first, int& end) const {
    for (const auto& [index, area] : _covers) {
      if (y < area.Y || y >= area.Bottom()) continue;
      if (first >= area.X)
        first = std::max(first, std::min(area.Right(), end));
      else if (end <= area.Right())
        end = std::min(end, area.X);
    }
  }

  const std::span<const Vertex> _vertices;
  const std::span<const int> _indices;
  const std::span<const DrawBatch> _batches;
  Bitmap& _picture;
  const std::span<const PixelArea> _areas;
  Rect _reach;                // holds all areas; from the upper left
  std::deque<Cover> _covers;  // those that are still to be drawn
};

}  // namespace

void DrawInMemory(const Painter& painter, Bitmap& picture, std::span<const PixelArea> areas) {
  Painting(painter, picture, areas).Draw();
}

void DrawInMemory(const Painter& painter, Bitmap& picture) {
  const PixelArea whole = picture.Whole();
  DrawInMemory(painter, picture, std::span(&whole, 1));
}

}  // namespace engine
