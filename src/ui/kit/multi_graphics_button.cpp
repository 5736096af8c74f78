/*
 * Passes a button's tint on to two groups of graphics, the second with its alpha swapped.
 */
#include "ui/kit/multi_graphics_button.h"

#include <cmath>

namespace ui {
namespace {

// Swaps just the two ends: 0 gives 1 and 0.995 gives 0, but 0.5 stays 0.5.
float Flipped(float alpha) {
  if (alpha == 0) return 1;
  return std::abs(alpha - 1) < 0.01f ? 0 : alpha;
}

}  // namespace

void MultiGraphicsButton::CrossFade(const engine::Tint& tint, float seconds) {
  const engine::Color color = tint.Get();
  for (const auto& graphic : _graphics) graphic->CrossFade(tint, seconds, colors.multiplier);
  for (const auto& graphic : _flippedAlphaGraphics)
    graphic->CrossFade(color.WithAlpha(Flipped(color.A)), seconds, colors.multiplier);
}

}  // namespace ui
