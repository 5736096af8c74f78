/*
 * Holds the limits of each difficulty and measures a solved level against them. MisfitOf goes
 * through the solving path and then the givens in a fixed order and reports the first limit that
 * is broken, with PlaceInWave as its test of the effort.
 */
#include "difficulty.h"

namespace levels {

// The rows must stand in the order of the enum Difficulty, whose value is the index.
const Profile& ProfileOf(Difficulty difficulty) {
  using enum Technique;
  // clang-format off
  static const Profile profiles[DifficultyCount] = {
      // Name    sizes of cages, lonely ones  givens  floor and ceiling               effort    stall
      {"Easy",   {{2, 2, 3, 2, 3}, 2},        16, 24, OnlyPlace, CageCombination,     68, 92,   2},
      {"Medium", {{2, 2, 3, 3, 4}, 2},        5, 8,   HouseSum, NakedPair,            135, 205, 12},
      {"Hard",   {{2, 2, 3, 3, 4, 4, 5}, 1},  3, 5,   CageClaim, HouseSumOfMany,      205, 355, 25},
      {"Expert", {{2, 2, 3, 3, 4, 4, 5}, 0},  0, 2,   HouseSumOfMany, NakedTriple,    310, 460, 35},
      {"Evil",   {{2, 3, 3, 4, 4, 5}, 0},     0, 0,   CageInterplay, NakedQuad,       400, 600, 45},
  };
  // clang-format on
  return profiles[static_cast<int>(difficulty)];
}

int PlaceInWave(const Profile& profile, int effort) {
  if (effort < profile.Lightest || effort > profile.Heaviest) return -1;
  // The + 1 counts both ends and keeps the heaviest effort in the last place: for Easy, 68 to 92
  // are 25 values, so 68 gives 0 and 92 gives 24 * 5 / 25 = 4.
  return (effort - profile.Lightest) * WaveLength / (profile.Heaviest - profile.Lightest + 1);
}

std::string MisfitOf(const Profile& profile, const Level& level, const SolvingPath& path) {
  // Comes first, since the other numbers of an unsolved path describe only part of the way.
  if (!path.IsSolved) return "it needs a guess or a technique beyond its difficulty";
  if (path.Hardest() < profile.Floor || path.Hardest() > profile.Ceiling)
    return std::string("its hardest technique is ") + InfoOf(path.Hardest()).Name;
  if (PlaceInWave(profile, path.Effort) < 0) return "its effort is " + std::to_string(path.Effort);
  if (path.LongestStall() > profile.LongestStall)
    return "it stalls for " + std::to_string(path.LongestStall()) + " steps";
  const int givens = level.Givens.Count();
  if (givens < profile.FewestGivens || givens > profile.MostGivens)
    return "it has " + std::to_string(givens) + " givens";
  return {};
}

}  // namespace levels
