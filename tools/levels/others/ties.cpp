/*
 * Solves boards whose rules are areas, sums and comparisons, with the digits of each cell held as
 * a set of bits. Narrow strikes what cannot be until nothing changes any more, and IsPlain asks
 * whether that alone settles every cell. Solve adds trial: Search narrows, picks an open cell and
 * follows each of its digits.
 */
#include "ties.h"

#include <algorithm>
#include <bit>

#include "../digits.h"

namespace levels {
namespace {

bool IsKnown(std::uint32_t digits) { return std::has_single_bit(digits); }

}  // namespace

// By reason --------------------------------------------------------------------------------------

bool Ties::NarrowArea(const std::vector<int>& area, Choices& choices) const {
  // Digits seen in at least one cell, and in at least two. In a full area of three cells with
  // {1,2}, {1,2} and {1,2,3}, the digit 3 is never seen twice, so the last cell becomes 3.
  std::uint32_t once = 0, twice = 0;
  for (const int cell : area) {
    if (IsKnown(choices[cell]))
      for (const int other : area)
        if (other != cell) choices[other] &= ~choices[cell];
  }
  for (const int cell : area) {
    if (!choices[cell]) return false;
    twice |= once & choices[cell];
    once |= choices[cell];
  }
  // Where an area holds every digit, one that fits into a single cell stands there.
  if (static_cast<int>(area.size()) < MaxDigit) return true;
  // A digit that has no cell left is a contradiction.
  if (once != AllDigits()) return false;
  for (const int cell : area)
    if (const std::uint32_t only = choices[cell] & ~twice) choices[cell] = only;
  return true;
}

// Only digits of sets that have the right sum can be there.
bool Ties::NarrowSum(const Sum& sum, Choices& choices) const {
  // Collects the digits of every set that each cell could still draw from. Two cells with the sum
  // 4 keep just 1 and 3.
  std::uint32_t possible = 0;
  for (const Digits digits : Combinations(static_cast<int>(sum.Cells.size()), sum.Total))
    if (std::ranges::all_of(sum.Cells, [&](int cell) { return (choices[cell] & digits) != 0; }))
      possible |= digits;
  for (const int cell : sum.Cells)
    if (!(choices[cell] &= possible)) return false;
  return true;
}

bool Ties::Narrow(Choices& choices) const {
  // One strike can enable another anywhere, so all rules are repeated until a round changes
  // nothing. Digits are only ever removed, so this ends.
  for (Choices before; before != choices;) {
    before = choices;
    for (const auto& area : Areas)
      if (!NarrowArea(area, choices)) return false;
    for (const Sum& sum : Sums)
      if (!NarrowSum(sum, choices)) return false;
    for (const auto& [more, less] : Greater) {
      // If the smaller cell has {3,5}, its lowest bit is 8, and the mask 15 takes all digits up to
      // 3 from the larger one.
      const std::uint32_t lowest = choices[less] & -choices[less];
      choices[more] &= ~(2 * lowest - 1);
      // If the larger cell has {4,7}, its highest bit is 128, and 127 leaves the smaller one the
      // digits below 7.
      choices[less] &= std::bit_floor(choices[more]) - 1;
      if (!choices[more] || !choices[less]) return false;
    }
  }
  return true;
}

bool Ties::IsPlain(Choices choices) const {
  return Narrow(choices) && std::ranges::all_of(choices, IsKnown);
}

// By trial ---------------------------------------------------------------------------------------

struct Ties::Search {
  const Ties& Board;
  int Most;
  Random* Stream;
  std::vector<Choices> Found = {};
  int Tries = 0;

  bool IsOver() const {
    constexpr int MostTries = 20000;
    // The limit on tries holds only with a random stream, where giving up is allowed. Without one
    // the search is complete, so its count of solutions can serve as proof.
    return static_cast<int>(Found.size()) >= Most || (Stream && Tries > MostTries);
  }

  // Takes a copy, so what one branch strikes does not reach the others.
  void Run(Choices choices) {
    ++Tries;
    if (IsOver() || !Board.Narrow(choices)) return;
    int best = -1;
    // The cell with the fewest digits keeps the number of branches small.
    for (int cell = 0; cell < static_cast<int>(choices.size()); ++cell)
      if (!IsKnown(choices[cell]) &&
          (best < 0 || std::popcount(choices[cell]) < std::popcount(choices[best])))
        best = cell;
    if (best < 0) return Found.push_back(choices);

    std::vector<std::uint32_t> digits;
    // Splits the set into single bits, the lowest first: {2,5} gives 4, then 32.
    for (std::uint32_t rest = choices[best]; rest; rest &= rest - 1) digits.push_back(rest & -rest);
    if (Stream) Stream->Shuffle(digits);
    for (const std::uint32_t digit : digits) {
      choices[best] = digit;
      Run(choices);
    }
  }
};

std::vector<Choices> Ties::Solve(const Choices& choices, int most, Random* random) const {
  Search search{*this, most, random};
  search.Run(choices);
  return search.Found;
}

}  // namespace levels
