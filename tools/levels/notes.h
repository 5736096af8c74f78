#pragma once
#include <vector>

#include "digits.h"
#include "level.h"

namespace levels {

// The board of somebody who solves a level by hand: the digits found so far, and for the other
// cells the digits that are still possible. A found digit is struck from its houses and its cage.
class Notes {
 public:
  explicit Notes(const Level& level);

  Digits Possible(int cell) const { return _possible[cell]; }
  Digits PossibleIn(const CellSet& cells) const;
  CellSet CellsWith(int digit, const CellSet& cells) const;

  const Grid& Found() const { return _found; }
  const CellSet& Known() const { return _known; }
  bool IsSolved() const { return _known.Count() == CellCount; }

  const std::vector<Cage>& Cages() const { return _cages; }
  int CageOf(int cell) const { return _cageOf[cell]; }

  // The unknown cells of a cage, and what their digits make together.
  Cage Rest(const Cage& cage) const;

  // The cells that cannot hold the same digit as this one.
  const CellSet& Rivals(int cell) const { return _rivals[cell]; }
  CellSet CommonRivals(const CellSet& cells) const;

  void Write(int cell, int digit);
  void Strike(int cell, Digits digits) { _possible[cell] &= ~digits; }

 private:
  std::array<Digits, CellCount> _possible;
  Grid _found{};
  CellSet _known;
  std::vector<Cage> _cages;
  CageMap _cageOf;
  std::array<CellSet, CellCount> _rivals;
};

}  // namespace levels
