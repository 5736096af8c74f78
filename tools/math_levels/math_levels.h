#pragma once
#include <string>

#include "math_puzzle/generator/math_puzzle_generator.h"

namespace math_levels {

// A level as it can be read: a hole is "__", and below it stand the numbers for the holes.
std::string Draw(const math_puzzle::MpField& level);

}  // namespace math_levels
