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

// Levels come in waves: each of these parts of the effort follows on the next lighter one, then
// it begins anew. So a player who takes them in order is challenged and gets a rest.
inline constexpr int WaveLength = 5;
int WavePartOf(const Profile& profile, int effort);

// Why the level does not belong to the difficulty, in words; empty when it does.
std::string MisfitOf(const Profile& profile, const Level& level, const SolvingPath& path);

}  // namespace levels
