#pragma once
#include <string>
#include <vector>

#include "level.h"

namespace levels {

// Some neighbouring rows, columns or boxes. As each of them sums to 45, the whole does to a
// multiple of it.
struct Block {
  CellSet Cells;
  int FirstHouse = 0, LastHouse = 0;
  int HouseCount = 1;

  // "row 3", "columns 1 to 4", "boxes 1 to 5" for the square of the boxes 1, 2, 4 and 5.
  std::string Name() const;
};

// All blocks, smaller ones first.
const std::vector<Block>& Blocks();

// What follows from a block's sum for the cells at its border: the digits in Inside less those in
// Outside make Total. Cells that stick out of the block and cells that stick in meet in one rule.
struct Balance {
  CellSet Inside, Outside;
  int Total = 0;

  CellSet Cells() const { return Inside | Outside; }
};

// Weighs the blocks of one level.
class Scales {
 public:
  explicit Scales(const std::vector<Cage>& cages);

  // For each cage that crosses the border the side with fewer unknown cells is taken.
  Balance Weigh(int block, const CellSet& known, const Grid& digits) const;

 private:
  std::vector<Cage> _cages;
  std::vector<int> _rests;              // what the cages wholly inside leave of each block's sum
  std::vector<std::uint8_t> _crossing;  // the other cages of all blocks, one after the other
  std::vector<std::size_t> _crossingEnds;
};

}  // namespace levels
