/*
 * Draws rounds of radial lines that move outwards and gain opacity as `_part` goes from 0 to 1.
 * The setters store a value and ask for a redraw, and OnDraw computes everything anew from
 * `count`, `rounds` and `_part`.
 */
#include "ui/controls/stitch_rays.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/painter.h"

namespace ui {
namespace {

constexpr float Ring = 122;

}  // namespace

void StitchRays::SetCount(int stitches) {
  count = stitches;
  Redraw();
}

void StitchRays::SetPart(float part) {
  _part = part;
  Redraw();
}

// The stitches of a round stand between those of the one before.
void StitchRays::OnDraw(engine::Painter& painter) {
  std::array<engine::Color, 7> tints;
  for (std::size_t i = 0; i < tints.size(); ++i)
    tints[i] =
        engine::Paint::Named("patch" + std::to_string(i + 1) + "Same").Get() * CurrentColor();
  // A count of 0 makes this infinite, but the inner loop then draws nothing.
  const float step = 2 * std::numbers::pi_v<float> / static_cast<float>(count);
  for (int round = 0; round < static_cast<int>(rounds.size()); ++round) {
    const auto& [start, length, width, opacity] = rounds[round];
    // At a part of 0.5 the round that ends at 146 begins at 134 when it comes from the ring, or at
    // 73 from the middle.
    const float from = std::lerp(isFromMiddle ? 0 : Ring, start, _part);
    for (int i = 0; i < count; ++i) {
      // With 12 stitches the step is 30 degrees: even rounds stand at 15, 45 and so on, odd ones
      // at 30, 60.
      const float angle = step * (static_cast<float>(i) + (round % 2 ? 1.0f : 0.5f));
      const engine::Vec2 way{std::sin(angle), std::cos(angle)};
      // Steps of 3 through 7 tints visit each one before any repeats, and the next round is
      // shifted by 2.
      const engine::Color& tint = tints[(2 * round + 3 * i) % tints.size()];
      const engine::Color color = tint.WithAlpha(tint.A * opacity * _part);
      painter.Line(way * from, way * (from + length), width, color, color, true);
    }
  }
}

}  // namespace ui
