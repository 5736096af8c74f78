#pragma once
#include "board.h"
#include "random.h"

namespace levels {

// A random board in which every house holds each digit once.
Grid MakeSolvedBoard(Random& random);

}  // namespace levels
