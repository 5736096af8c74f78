#pragma once
#include <optional>
#include <string_view>
#include <vector>

namespace migration {

// Boards as the earlier Android edition has written them. Whatever makes no sense is nothing.

struct CellData {
  int Value = 0;          // 0: empty
  std::vector<int> Note;  // digits, in the order of the text
  bool Editable = false;
  bool Selected = false;
};

// The sizes that there were, and into how many boxes a row and a column are divided.
struct BoardType {
  int Size = 0, CountSectorsH = 0, CountSectorsV = 0;
  int CountCells() const { return Size * Size; }

  static const BoardType Values[3];
};

struct CellsCollection {
  BoardType Type;
  std::vector<CellData> Cells;           // row by row
  std::vector<std::vector<int>> Groups;  // the cages of a killer board, by the cells' indexes
};

// A board that was begun has a field for each cell, "(7|1,3|1|0)(0||1|0)...": its value, its notes,
// whether it may be changed, and how it was filled. One more may name the selected cell. A board
// that was not begun has a digit for each.
struct CellCollectionConverter {
  static std::optional<CellsCollection> Parse(std::string_view text);
};

// The same, and behind a line the cages, "0,1,9|2,3". A board that was not begun has none.
struct CellCollectionKillerConverter {
  static std::optional<CellsCollection> Parse(std::string_view text);
};

// "5,3,4" or "534".
struct SolutionConverter {
  static std::optional<std::vector<int>> Parse(std::string_view text);
};

}  // namespace migration
