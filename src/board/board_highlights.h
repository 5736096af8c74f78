#pragma once
#include <functional>
#include <vector>

#include "board/cell_modifier.h"
#include "puzzle/contract/puzzle_types.h"

namespace board {

// Cells in which no digit may stand twice: a row, a column, a box.
using Area = std::vector<int>;

// Works out which cells of a board are highlighted, and how. It knows the board by what its cells
// show. Cells are told by their index, or by column and row; x = -1 is no cell.
class BoardHighlights {
 public:
  using AreasOfCell = std::function<std::vector<Area>(int index)>;

  struct Settings {
    bool Areas = true;             // the selected cell's row, column and so on
    bool IdenticalNumbers = true;  // all cells with its digit
    bool Duplicates = true;        // those of them that stand in one of its areas
  };

  BoardHighlights() = default;
  // Of equal digits only the selected one is marked as a mistake, or else every one that is.
  BoardHighlights(int width, int height, AreasOfCell areasOf, bool marksEveryMistake = false);

  // What a cell shows now; 0 is nothing. `isWrong`: it is drawn as a mistake.
  void Show(int index, int number, bool isWrong);

  void Clear();
  void Select(int x, int y, const Settings& settings);
  void HighlightSameNumbers(int x, int y, int number);
  void HighlightRepeatErrorNumbers(int x, int y, int number);

  // Whether a digit stands more than once in an area of the cell.
  bool IsHasMistake(int x, int y, int number) const;
  // The cells in its areas that show a digit.
  std::vector<int> FindRepeatNumbers(int x, int y, int number) const;

  // The outcome.
  CellModifier At(int index) const;
  // The same, whatever digits there are.
  CellModifier WithoutDigits(int index) const;
  int HighlightedNote() const { return _highlightedNote; }  // 0: none

 private:
  std::vector<Area> AreasOf(int x, int y) const;

  struct ShownDigit {
    int Number = 0;
    bool IsWrong = false;
  };

  int _width = 0;
  AreasOfCell _areasOf;
  bool _marksEveryMistake = false;
  std::vector<ShownDigit> _shown;
  std::vector<CellModifier> _modifiers;  // for their digits
  std::vector<bool> _isNear;
  int _selected = -1;  // whatever else it is
  int _highlightedNote = 0;
};

}  // namespace board
