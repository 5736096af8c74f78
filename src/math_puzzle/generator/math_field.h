#pragma once
#include <array>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace math_puzzle {

using puzzle::GridPoint;

// Equations are read to the right and down.
inline constexpr std::array<GridPoint, 2> Directions{GridPoint{1, 0}, GridPoint{0, 1}};

// So many steps further on; fewer than none go back.
constexpr GridPoint Further(GridPoint cell, GridPoint direction, int steps) {
  return {cell.x + steps * direction.x, cell.y + steps * direction.y};
}

// The square that a level is made in: a character for each cell, row by row from the upper left.
// The number n is the character 65 + n. Large ones look like signs, so what stands in a cell of a
// finished level follows from its place: numbers have both coordinates even.
class MathField {
 public:
  enum Mark : char16_t {
    Empty = u' ',
    OpenNumber = u'0',  // to be filled in
    OpenSign = u'#',
    Equal = u'=',
    Hole = u'.',     // the player fills it in
    Outside = u'!',  // there is no such cell
  };
  static constexpr int FirstNumber = 65;

  explicit MathField(int size) : _cells(std::size_t(size) * size, Empty), _size(size) {}

  int Size() const { return _size; }
  int Count() const { return _size * _size; }
  const std::u16string& Text() const { return _cells; }

  char16_t GetVal(GridPoint cell) const {
    const int index = GetCoordIndex(cell);
    return index < 0 ? char16_t(Outside) : _cells[index];
  }
  void SetVal(GridPoint cell, char16_t value) {
    const int index = GetCoordIndex(cell);
    if (index >= 0) _cells[index] = value;
  }
  bool IsEmpty(GridPoint cell) const {
    const char16_t value = GetVal(cell);
    return value == Empty || value == Outside;
  }

  GridPoint CoordFromIndex(int index) const { return {index % _size, index / _size}; }
  int GetCoordIndex(GridPoint cell) const {  // -1: it is outside
    const bool isInside = cell.x >= 0 && cell.x < _size && cell.y >= 0 && cell.y < _size;
    return isInside ? cell.x + cell.y * _size : -1;
  }
  // The cell opposite, over the middle between left and right, between top and bottom, or both.
  GridPoint SetGetSymCoord(GridPoint cell, bool mirrorX, bool mirrorY) const {
    return {mirrorX ? _size - 1 - cell.x : cell.x, mirrorY ? _size - 1 - cell.y : cell.y};
  }

 private:
  std::u16string _cells;
  int _size;
};

}  // namespace math_puzzle
