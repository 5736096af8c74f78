#pragma once
#include <string>

#include "cage_pattern.h"
#include "solving_path.h"

namespace levels {

enum class Difficulty { Easy, Medium, Hard, Expert, Evil };
inline constexpr int DifficultyCount = 5;

// What makes a level belong to a difficulty: not how it looks, but how it is solved.
struct Profile {
  const char* Name;
  CageStyle Style;
  int FewestGivens, MostGivens;
  Technique Floor, Ceiling;  // between these lies the hardest technique a level asks for
  int Lightest, Heaviest;    // the effort of the whole level
  int LongestStall;          // steps in a row that only strike digits and write none
};
const Profile& ProfileOf(Difficulty difficulty);

// Levels come in waves that rise from light to heavy, so that whoever plays them in order is
// challenged and then gets a rest.
inline constexpr int WaveLength = 5;

// Where an effort belongs in a wave, from 0; -1 when it is too light or heavy for the difficulty.
int PlaceInWave(const Profile& profile, int effort);

// Why the level does not belong to the difficulty, in words; empty when it does.
std::string MisfitOf(const Profile& profile, const Level& level, const SolvingPath& path);

}  // namespace levels
