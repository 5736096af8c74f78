#pragma once
#include "cage_pattern.h"
#include "solved_board.h"

namespace levels {

// A sound level with cages of up to five cells; unless many cells are given it mostly has more
// than one solution.
inline Level RandomLevel(Random& random, int givens, Symmetry symmetry = Symmetry::None) {
  Level level;
  level.Id = 1;
  level.Solution = MakeSolvedBoard(random);
  level.Cages = Renumber(CagePattern(level.Solution, {{2, 3, 4, 5}, 3}, symmetry, random).Cages());
  while (level.Givens.Count() < givens) level.Givens.Add(random.Below(CellCount));
  return level;
}

}  // namespace levels
