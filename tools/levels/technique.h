#pragma once
#include <vector>

#include "balance.h"
#include "notes.h"

namespace levels {

// The ways to get on without a guess, easier ones first.
enum class Technique {
  LastFreeCell,     // a house lacks one digit only
  LastCageCell,     // a cage lacks one digit only
  OnlyPlace,        // a digit fits one cell of a house
  OnlyDigit,        // a cell has one digit left
  CageCombination,  // digits that no combination of the cage's sum holds
  HouseSum,         // a house makes 45, and one cell at its border is open
  Pointing,         // a digit of one house lies where the house crosses another
  NakedPair,        // two cells share two digits
  CageClaim,        // a cage needs a digit and takes it from the cells around
  CageOrder,        // a digit fits the cage's sum, but not in this cell
  HouseSumOfMany,   // a house makes 45, and some cells at its border are open
  BlockSum,         // several houses make a multiple of 45, and one cell is open
  HiddenPair,       // two digits share two cells
  NakedTriple,
  CageInterplay,  // two cages in one house must not need the same digits
  BlockSumOfMany,
  HiddenTriple,
  NakedQuad,
};
inline constexpr int TechniqueCount = 18;

// One step on the way to the solution, with all that is needed to tell why it holds.
struct Step {
  Technique How{};

  // The reason: where it lies, the digits and houses it speaks of, the sum it weighs.
  CellSet Cells, OtherCells;
  Digits About = 0;
  int House = -1, OtherHouse = -1;
  int Block = -1;
  Balance Sum;

  // What follows: a digit is written, or digits are struck from the notes.
  int WrittenCell = -1, WrittenDigit = 0;
  struct Strike {
    int Cell;
    Digits Which;
  };
  std::vector<Strike> Struck;

  void Write(int cell, int digit) { WrittenCell = cell, WrittenDigit = digit; }

  // Strikes the digits from those of the cells that still have them.
  void StrikeFrom(const Notes& notes, const CellSet& cells, Digits digits);
};

// Looks for a place where a technique leads on, and fills in the step.
using Finder = bool (*)(const Notes& notes, const Scales& scales, Step& step);

struct TechniqueInfo {
  const char* Name;
  int Effort;  // how long a person takes to see it, the simplest step being 1
  Finder Find;
};
const TechniqueInfo& InfoOf(Technique technique);

}  // namespace levels
