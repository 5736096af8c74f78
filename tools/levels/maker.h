#pragma once
#include "difficulty.h"

namespace levels {

// Makes the levels of one wave, lighter ones first, with ids from the first one on. All of them
// come out of this one random stream.
std::vector<Level> MakeWave(Difficulty difficulty, int firstId, Random random);

}  // namespace levels
