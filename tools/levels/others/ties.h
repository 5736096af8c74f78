#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "../random.h"

namespace levels {

// What each cell may hold: bit n for the digit n.
using Choices = std::vector<std::uint32_t>;

// What ties the cells of a board together, whatever its size and its rules.
struct Ties {
  struct Sum {
    std::vector<int> Cells;  // different digits
    int Total = 0;
  };

  int MaxDigit = 9;
  std::vector<std::vector<int>> Areas;       // no digit stands twice in one
  std::vector<std::pair<int, int>> Greater;  // the first cell holds more than the second
  std::vector<Sum> Sums;

  std::uint32_t AllDigits() const { return (2u << MaxDigit) - 2; }

  // Strikes out what can't be, as long as one step leads to the next. False when a cell has no
  // digit left.
  bool Narrow(Choices& choices) const;
  // The same, and nothing else, leads to one solution: whoever solves it needs no guess.
  bool IsPlain(Choices choices) const;

  // Solutions, up to so many. With a random stream they are any; it gives up after some tries.
  std::vector<Choices> Solve(const Choices& choices, int most, Random* random = nullptr) const;

 private:
  struct Search;

  bool NarrowArea(const std::vector<int>& area, Choices& choices) const;
  bool NarrowSum(const Sum& sum, Choices& choices) const;
};

}  // namespace levels
