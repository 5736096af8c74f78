#include "engine/ui/graphics/dashed_outline.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

// A quarter of the way round: from the middle of the upper edge to that of the right one. The other
// three are its mirror images.
struct Quarter {
  Quarter(const Rect& rect, float width, float radius)
      : Half((rect.Size() - Vec2{width, width}) / 2),
        Radius(std::clamp(radius - width / 2, 0.0f, std::max(0.0f, std::min(Half.X, Half.Y)))) {}

  Vec2 Half;  // from the middle to the edges
  float Radius;

  float Across() const { return Half.X - Radius; }
  float Bend() const { return Radius * std::numbers::pi_v<float> / 2; }
  float Length() const { return Across() + Bend() + Half.Y - Radius; }
  float Corner() const { return Across() + Bend() / 2; }

  Vec2 At(float way) const {
    if (way <= Across()) return {way, Half.Y};
    way -= Across();
    if (way >= Bend()) return {Half.X, Half.Y - Radius - (way - Bend())};
    const float angle = way / Radius;
    return Half - Vec2{Radius, Radius} + Vec2{std::sin(angle), std::cos(angle)} * Radius;
  }

  // Any point, clockwise.
  Vec2 Around(float way) const {
    const float passed = std::floor(way / Length());
    const float rest = way - passed * Length();
    const int quarter = static_cast<int>(std::max(0.0f, std::fmod(passed, 4.0f) + 4)) % 4;
    const Vec2 point = At(quarter % 2 == 0 ? rest : Length() - rest);
    return {quarter < 2 ? point.X : -point.X, quarter % 3 == 0 ? point.Y : -point.Y};
  }
};

void DrawDash(Painter& painter, std::span<const Vec2> points, float width, const Color& color) {
  const Vec2 from = points.front(), to = points.back();
  const bool isStraight = ((from + to) / 2 - points[points.size() / 2]).Length() < 0.01f;
  if (isStraight)
    painter.Line(from, to, width, color, color, true);
  else
    painter.Path(points, width, color, false, true);
}

}  // namespace

void DashedOutline::Draw(Painter& painter, const Rect& rect, const Color& color) const {
  // Whole pixels, so that straight dashes and bent ones look equally strong.
  const float width = std::max(1.0f, std::round(Width * painter.Density())) / painter.Density();
  const Quarter quarter(rect, width, Radius);
  if (quarter.Half.X <= 0 || quarter.Half.Y <= 0 || Dash + Gap <= 0) return;

  constexpr float Most = 1000;  // on a side

  // Each side runs from the middle of one corner to that of the next.
  const float corner = quarter.Corner();
  const float end = quarter.Length();
  const float last = 4 * end * Part - corner;
  for (const auto& [start, length] : {std::pair{-corner, 2 * corner},
                                      {corner, 2 * (end - corner)},
                                      {2 * end - corner, 2 * corner},
                                      {2 * end + corner, 2 * (end - corner)}}) {
    const float room = std::min(length / (Dash + Gap), Most);
    const int count = std::max(1, static_cast<int>(std::lround(room)));
    for (int i = 0; i < count; ++i) {
      const float middle = start + length * static_cast<float>(i) / static_cast<float>(count);
      if (middle >= last) return;
      std::array<Vec2, 5> points;
      for (int step = 0; step < 5; ++step)
        points[step] =
            rect.Center() + quarter.Around(middle + Dash * (static_cast<float>(step) / 4 - 0.5f));
      DrawDash(painter, points, width, color);
    }
  }
}

Vec2 DashedOutline::PointAt(const Rect& rect, float part) const {
  const Quarter quarter(rect, Width, Radius);
  if (quarter.Half.X <= 0 || quarter.Half.Y <= 0) return rect.Center();
  return rect.Center() + quarter.Around(4 * quarter.Length() * part - quarter.Corner());
}

}  // namespace engine
