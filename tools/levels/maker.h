#pragma once
#include "difficulty.h"

namespace levels {

// Makes the level with this id: the same one for the same seed, whatever else is made.
Level MakeLevel(Difficulty difficulty, int id, std::uint64_t seed);

}  // namespace levels
