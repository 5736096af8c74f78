#pragma once
#include <string>

#include "technique.h"

namespace levels {

// The step in plain words: "In box 3 only r1c9 can hold 5: r1c9 is 5."
std::string Explain(const Step& step);

// The board as a drawing of lines and letters: givens, and each cage's sum in its first cell.
std::string Draw(const Level& level);

}  // namespace levels
