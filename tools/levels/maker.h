#pragma once
#include "difficulty.h"

namespace levels {

// Makes a level of the difficulty from the random stream; its id decides on its part of the wave.
Level MakeLevel(Difficulty difficulty, int id, Random random);

}  // namespace levels
