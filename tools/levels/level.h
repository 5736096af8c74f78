#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "board.h"

namespace levels {

// The number of the cage each cell lies in, counted from 0 in reading order.
using CageMap = std::array<std::uint8_t, CellCount>;

// A killer level: what the cells hold, which of them are shown from the start, and the cages.
struct Level {
  Grid Solution{};
  CellSet Givens;
  CageMap Cages{};
  int Id = 0;

  bool operator==(const Level&) const = default;
};

struct Cage {
  CellSet Cells;
  int Sum = 0;
};

// The cages of a level by their numbers.
std::vector<Cage> CagesOf(const Level& level);

// Counts the cages anew in reading order, without gaps.
CageMap Renumber(const CageMap& cages);

// The line "<81 digits> <81 times 0 or 1> <81 cage marks> <id>" and back.
// Throws std::invalid_argument with the reason for a line that is none.
Level ParseLevel(std::string_view line);
std::string ToText(const Level& level);

// The levels of a file, one a line. Throws std::runtime_error with file and line.
std::vector<Level> ReadLevels(const std::string& path);
void WriteLevels(const std::string& path, const std::vector<Level>& levels);

// What is wrong with the level's build, in words: a house that lacks a digit, a cage that falls
// apart, repeats a digit or is too large. Empty when all is well.
std::string FaultOf(const Level& level);

inline constexpr int LargestCage = 5;

}  // namespace levels
