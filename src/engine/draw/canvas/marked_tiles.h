#pragma once
#include <vector>

#include "engine/draw/canvas/bitmap.h"

namespace engine {

// Marks parts of a picture, in small squares, and tells them as a few rectangles.
class MarkedTiles {
 public:
  MarkedTiles(const Bitmap& picture, int side);

  int Columns() const { return _columns; }
  int Rows() const { return _rows; }
  PixelArea At(int column, int row) const { return Between(column, row, column + 1, row + 1); }
  void Mark(int column, int row) { _isMarked[std::size_t(row) * _columns + column] = true; }

  // They cover every marked square and nothing else, and do not overlap.
  std::vector<PixelArea> Areas() const;

 private:
  PixelArea Between(int column, int row, int endColumn, int endRow) const;

  PixelArea _picture;
  int _side, _columns, _rows;
  std::vector<bool> _isMarked;
};

}  // namespace engine
