#pragma once
#include <array>
#include <vector>

#include "level.h"
#include "random.h"

namespace levels {

// How the two halves of a pattern answer each other.
enum class Symmetry { None, HalfTurn, LeftRight, TopBottom, Diagonal };

// The cell that answers this one.
int MirrorOf(Symmetry symmetry, int cell);

// What the cages of a difficulty look like.
struct CageStyle {
  std::vector<int> Sizes;  // dealt like a deck of cards, so that no size comes in long runs
  int MostLonely = 0;      // how many cages may have a single cell
};

// Divides a solved board into cages: connected, without a repeated digit, symmetrical if wished.
class CagePattern {
 public:
  CagePattern(const Grid& solution, const CageStyle& style, Symmetry symmetry, Random& random);

  const CageMap& Cages() const { return _cages; }

  // Moves a cell to the cage of its neighbour, and its mirror cell likewise. False, and nothing
  // happens, when that would break a cage.
  bool Move(int cell, int neighbour);

  // Whether few cells are lonely and every part of the board has about as many cages.
  bool IsEven() const;

 private:
  int NextSeed(Random& random) const;
  void Grow(int seed, int size, Random& random);
  void JoinLonelyCells(Random& random);
  void Put(int cell, int cage);
  bool Fits(int cell, int cage) const;
  bool IsSound(int cage) const;

  Grid _solution;
  int _largest, _mostLonely;
  Symmetry _symmetry;
  CageMap _cages{};
  std::array<CellSet, CellCount + 1> _cells;  // by cage; cage 0 holds what is not divided yet
  int _lastCage = 0;
};

}  // namespace levels
