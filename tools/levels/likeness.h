#pragma once
#include "board.h"

namespace levels {

// The same grid for all solved boards that differ only by rotation, reflection or the names of
// their digits. Levels on boards that differ here cannot be alike, whatever their cages.
Grid CanonicalBoard(const Grid& solution);

}  // namespace levels
