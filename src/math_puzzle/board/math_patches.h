#pragma once
#include "math_puzzle/board/math_board.h"

namespace math_puzzle {

// The equations of a level as patches of a quilt, the longest first. A number that two of them
// share belongs to the first one, so others may come in several pieces.
struct MathPatches {
  explicit MathPatches(const MathBoard& level);

  struct Piece {
    int Patch = 0;
    std::vector<int> Cells;  // in a row
  };
  std::vector<Piece> Pieces;
  std::vector<std::uint8_t> Tints;  // of each patch; those that touch have different ones
};

}  // namespace math_puzzle
