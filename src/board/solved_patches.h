#pragma once
#include <cstdint>

#include "puzzle/model/level_config.h"

namespace board {

// A solved board as a quilt: its patches are the cages, or what divides the board where there are
// none.
struct SolvedPatches {
  explicit SolvedPatches(const puzzle::LevelConfig& level);

  puzzle::KillerLevelConfig Cages;  // the board, as if they were cages
  std::vector<std::uint8_t> Tints;  // one for each; neighbours have different ones
};

}  // namespace board
