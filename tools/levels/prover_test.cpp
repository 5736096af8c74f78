/*
 * Checks FindOtherSolution on random levels from fixed seeds, in two ways. A brute-force count
 * judges whether a level is unique, and a second solution, where one is shown, is held against the
 * houses, the givens and the cage sums.
 */
#include "prover.h"

#include <gtest/gtest.h>

#include "random_level_for_tests.h"

namespace {

using namespace levels;

// Tries every digit in every cell, in order; slow, but with nothing in it that could be wrong.
class PlainSearch {
 public:
  explicit PlainSearch(const Level& level) : _level(level), _cages(CagesOf(level)) {}

  // Exact only for none and one: the loop stops once two are found, so a larger number just means
  // several.
  int CountSolutions(int cell = 0) {
    if (cell == CellCount) return 1;
    int count = 0;
    for (int digit = 1; digit <= 9 && count < 2; ++digit) {
      if (_level.Givens.Has(cell) && digit != _level.Solution[cell]) continue;
      _digits[cell] = static_cast<std::uint8_t>(digit);
      if (IsPossible(cell)) count += CountSolutions(cell + 1);
    }
    return count;
  }

 private:
  bool IsPossible(int cell) const {
    // Cells are filled in index order, so digits after this cell are leftovers of earlier tries
    // and must not be read.
    for (int peer : Peers(cell))
      if (peer < cell && _digits[peer] == _digits[cell]) return false;
    const Cage& cage = _cages[_level.Cages[cell]];
    int sum = 0;
    bool isFull = true;
    for (int other : cage.Cells)
      if (other <= cell)
        sum += _digits[other];
      else
        isFull = false;
    // An open cell adds at least 1, so 4 and 6 in an unfinished cage of 10 already fail.
    return isFull ? sum == cage.Sum : sum < cage.Sum;
  }

  const Level& _level;
  std::vector<Cage> _cages;
  Grid _digits{};
};

TEST(Prover, AgreesWithAPlainSearch) {
  Random random{1};
  int unique = 0;
  for (int round = 0; round < 100; ++round) {
    const Level level = RandomLevel(random, 24 + round % 14);
    const bool isUnique = PlainSearch(level).CountSolutions() == 1;
    EXPECT_EQ(!FindOtherSolution(level), isUnique) << ToText(level);
    unique += isUnique;
  }
  // Both kinds must turn up at least 11 times, or the comparison would say little about one of
  // them.
  EXPECT_GT(unique, 10);
  EXPECT_LT(unique, 90);
}

TEST(Prover, ShowsASolutionThatKeepsGivensAndSums) {
  Random random{2};
  for (int round = 0; round < 50; ++round) {
    const Level level = RandomLevel(random, 3);
    const auto other = FindOtherSolution(level);
    if (!other) continue;
    EXPECT_NE(*other, level.Solution);
    Level changed = level;
    changed.Solution = *other;
    for (int house = 0; house < HouseCount; ++house) {
      int digits = 0;
      for (int cell : House(house)) digits |= 1 << (*other)[cell];
      EXPECT_EQ(digits, 0b1111111110);
    }
    for (int cell : level.Givens) EXPECT_EQ((*other)[cell], level.Solution[cell]);
    for (std::size_t cage = 0; cage < CagesOf(level).size(); ++cage)
      EXPECT_EQ(CagesOf(changed)[cage].Sum, CagesOf(level)[cage].Sum);
  }
}

}  // namespace
