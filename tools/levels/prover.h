#pragma once
#include <optional>

#include "level.h"

namespace levels {

// Looks for a solution besides the level's own that has the same givens and cage sums.
//
// Digits may repeat inside a cage here. Whoever forbids that only takes solutions away, and never
// the level's own, so a level without a second solution is unique under both rules.
std::optional<Grid> FindOtherSolution(const Level& level);

}  // namespace levels
