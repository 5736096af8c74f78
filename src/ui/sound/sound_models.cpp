/*
 * Draws random indices and pitches from one generator, seeded on first use.
 */
#include "ui/sound/sound_models.h"

#include <random>

namespace ui {
namespace {

std::mt19937& Random() {
  static std::mt19937 random(std::random_device{}());
  return random;
}

}  // namespace

std::size_t RandomIndex(std::size_t count) {
  // Both bounds are inclusive, hence the minus one; a count of 0 would wrap round to a huge range.
  return std::uniform_int_distribution<std::size_t>(0, count - 1)(Random());
}

float AudioClipModel::GetRandomPitchBetweenMinAndMax() const {
  // Equal or reversed bounds give the minimum without a draw.
  if (MinPitch >= MaxPitch) return MinPitch;
  return std::uniform_real_distribution<float>(MinPitch, MaxPitch)(Random());
}

}  // namespace ui
