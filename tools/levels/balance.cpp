/*
 * Lists the blocks of the board and derives from each a rule for the cells at its border. Scales
 * sorts the cages once per block into those wholly inside, whose sums are taken off, and those
 * that cross; Weigh then picks a side of each crossing cage and moves known digits into the total.
 * Blocks are referred to by their place in Blocks(), and every cell has to lie in a cage, or its
 * digit would be missing from the rule.
 */
#include "balance.h"

#include <algorithm>

namespace levels {
namespace {

void AddLines(std::vector<Block>& blocks, int firstLine) {
  for (int first = 0; first < 9; ++first) {
    Block block{{}, firstLine + first, 0, 0};
    // Stops at eight lines, as nine would be the whole board, which has no border.
    for (int last = first; last < 9 && block.HouseCount < 8; ++last) {
      block.Cells |= House(firstLine + last);
      block.LastHouse = firstLine + last;
      ++block.HouseCount;
      blocks.push_back(block);
    }
  }
}

// Rectangles of boxes; those over a full row or column of boxes are blocks of lines already.
void AddBoxes(std::vector<Block>& blocks) {
  for (int first = 0; first < 9; ++first)
    for (int last = first; last < 9; ++last) {
      const int height = last / 3 - first / 3 + 1, width = last % 3 - first % 3 + 1;
      // A width below 1 means that the last box lies left of the first. Boxes 0 and 4 give a
      // square of four, and the loop below leaves out box 2 between them.
      if (width < 1 || width > 2 || height > 2) continue;
      Block block{{}, 18 + first, 18 + last, width * height};
      for (int box = first; box <= last; ++box)
        if (box % 3 >= first % 3 && box % 3 <= last % 3) block.Cells |= House(18 + box);
      blocks.push_back(block);
    }
}

}  // namespace

std::string Block::Name() const {
  const std::string first = NameOfHouse(FirstHouse), last = NameOfHouse(LastHouse);
  if (HouseCount == 1) return first;
  const auto blank = first.find(' ');
  const std::string kind = first[0] == 'b' ? "boxes" : first.substr(0, blank) + "s";
  return kind + first.substr(blank) + (HouseCount == 2 ? " and" : " to") +
         last.substr(last.find(' '));
}

const std::vector<Block>& Blocks() {
  static const auto blocks = [] {
    std::vector<Block> all;
    AddLines(all, 0);
    AddLines(all, 9);
    AddBoxes(all);
    // Stable, so that among blocks of one size rows stay before columns and columns before boxes.
    std::ranges::stable_sort(all, {}, &Block::HouseCount);
    return all;
  }();
  return blocks;
}

Scales::Scales(const std::vector<Cage>& cages) : _cages(cages) {
  _rests.reserve(Blocks().size());
  _crossingEnds.reserve(Blocks().size());
  _crossing.reserve(Blocks().size() * cages.size() / 2);
  for (const Block& block : Blocks()) {
    int rest = 45 * block.HouseCount;
    for (std::size_t cage = 0; cage < cages.size(); ++cage) {
      if ((cages[cage].Cells & block.Cells).IsEmpty()) continue;
      if (cages[cage].Cells.IsWithin(block.Cells))
        rest -= cages[cage].Sum;
      else
        _crossing.push_back(static_cast<std::uint8_t>(cage));
    }
    _rests.push_back(rest);
    _crossingEnds.push_back(_crossing.size());
  }
}

Balance Scales::Weigh(int block, const CellSet& known, const Grid& digits) const {
  const CellSet& cells = Blocks()[block].Cells;
  Balance balance{{}, {}, _rests[block]};
  for (std::size_t i = block ? _crossingEnds[block - 1] : 0; i < _crossingEnds[block]; ++i) {
    const Cage& cage = _cages[_crossing[i]];
    const CellSet inside = cage.Cells & cells, outside = cage.Cells - cells;
    // The inside of a cage is its sum less its outside, so taking the outside moves the sum to the
    // total. With a rest of 20 and a cage of 12 that has 9 inside and 3 outside, the other inside
    // cells make 11, and 11 - 3 is 20 - 12.
    if ((inside - known).Count() <= (outside - known).Count()) {
      balance.Inside |= inside;
    } else {
      balance.Outside |= outside;
      balance.Total -= cage.Sum;
    }
  }
  // Must come before the known cells are removed from both sets. Digits of unknown cells are not
  // read.
  for (int cell : balance.Inside& known) balance.Total -= digits[cell];
  for (int cell : balance.Outside& known) balance.Total += digits[cell];
  balance.Inside = balance.Inside - known;
  balance.Outside = balance.Outside - known;
  return balance;
}

}  // namespace levels
