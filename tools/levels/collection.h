#pragma once
#include <array>
#include <string>
#include <vector>

#include "difficulty.h"

namespace levels {

// A file of the collection.
struct Shelf {
  std::string File;  // seen from the collection's folder: "daily/easy.txt"
  Difficulty Grade;
  int Count;
};
const std::vector<Shelf>& Shelves();

// The seed of the levels that come with the game.
inline constexpr std::uint64_t ShippedSeed = 2026;

// Makes the levels of a shelf wave by wave. Each wave has a random stream of its own, so that the
// levels are the same on any number of threads.
std::vector<Level> MakeShelf(int shelf, std::uint64_t seed, int threads);
std::vector<Level> MakeShelfWave(int shelf, int wave, std::uint64_t seed);

// What an examination found out about a level.
struct Result {
  Level Examined;
  std::string Fault;  // empty when all is well
  Technique Hardest{};
  int Effort = 0;
  std::array<int, TechniqueCount> Steps{};  // how often each technique led on
};

// The examined levels of all shelves, and all that is wrong with them.
struct Examination {
  std::vector<std::vector<Result>> Shelves;
  std::vector<std::string> Faults;
};

// Proves each level in the folder anew: that it is sound, has one solution, belongs to its
// difficulty, stands in its place, and that no two boards are alike.
Examination Examine(const std::string& folder, int threads);

}  // namespace levels
