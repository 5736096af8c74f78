#pragma once
#include "puzzle.h"

namespace levels {

// Boards that are solved step by step, without a guess.
std::vector<Puzzle> MakePuzzles(const Batch& batch, Random random);

}  // namespace levels
