#pragma once
#include <vector>

#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// Why a cell can be filled by itself: it is the last open one of a box, a row or a column. The last
// two name whole runs: the end of the board, and several cells in a row.
enum class AutocompleteType { Block, Row, Column, Final, Series };

// A box of cells, the end exclusive.
struct Nonet {
  GridPoint Start;
  GridPoint End;
};

struct AutocompleteSequenceItem {
  GridPoint CellPosition;
  AutocompleteType Type;
};

// Cells that fill themselves, one after the other.
class AutocompleteSequence {
 public:
  AutocompleteSequence(int nonetWidth, int nonetHeight)
      : _nonetWidth(nonetWidth), _nonetHeight(nonetHeight) {}

  bool IsLast = false;  // the board is complete after it
  const std::vector<AutocompleteSequenceItem>& Items() const { return _items; }
  int Count() const { return static_cast<int>(_items.size()); }

  void Add(GridPoint cell, AutocompleteType type) { _items.push_back({cell, type}); }
  bool Contain(GridPoint cell) const {
    for (const AutocompleteSequenceItem& item : _items)
      if (item.CellPosition == cell) return true;
    return false;
  }
  void Clear() {
    _items.clear();
    IsLast = false;
  }

  // The box that an item lies in.
  Nonet GetNonet(const AutocompleteSequenceItem& item) const {
    const GridPoint start{item.CellPosition.x / _nonetWidth * _nonetWidth,
                          item.CellPosition.y / _nonetHeight * _nonetHeight};
    return {start, {start.x + _nonetWidth, start.y + _nonetHeight}};
  }

 private:
  int _nonetWidth;
  int _nonetHeight;
  std::vector<AutocompleteSequenceItem> _items;
};

}  // namespace puzzle
