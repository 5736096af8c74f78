/*
 * Rounds a share of progress to whole stitches and hands the ring white ones followed by clear
 * ones.
 */
#include "liveops/screens/radial_progress_bar.h"

#include <algorithm>
#include <cmath>

namespace liveops {

void RadialProgressBar::SetProgress(float value) {
  constexpr float Unsolved = 1e-4f;
  const int all = std::max(count, 1);
  int sewn = static_cast<int>(std::lround(std::clamp(value, 0.0f, 1.0f) * static_cast<float>(all)));
  if (value > 0) sewn = std::max(sewn, 1);
  // Of 16 stitches, 0.98 rounds to 16 and is cut to 15, so the ring stays open.
  if (value < 1 - Unsolved) sewn = std::min(sewn, all - 1);
  std::vector<engine::Paint> stitches(static_cast<std::size_t>(all), engine::Clear);
  std::fill_n(stitches.begin(), sewn, engine::Paint(engine::White));
  SetStitches(std::move(stitches));
}

}  // namespace liveops
