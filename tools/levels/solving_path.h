#pragma once
#include <array>
#include <vector>

#include "technique.h"

namespace levels {

// How a person solves a level: always with the easiest technique that leads on, never by a guess.
struct SolvingPath {
  std::vector<Step> Steps;
  bool IsSolved = false;
  int Effort = 0;

  Technique Hardest() const;
  int CountOf(Technique technique) const;

  // The most steps in a row that only strike digits and write none.
  int LongestStall() const;
};

// Gives up where only techniques beyond the hardest allowed one would lead on.
SolvingPath SolveByReason(const Level& level, Technique hardest = Technique::NakedQuad);

}  // namespace levels
