/*
 * Divides a picture into squares, remembers which are marked and turns them into rectangles. Areas
 * walks row by row, gathers neighbours into runs and lengthens an area above where a run fits
 * exactly below it.
 */
#include "engine/draw/canvas/marked_tiles.h"

#include <algorithm>

namespace engine {

// Rounded up, so 200 pixels in squares of 16 make 13 columns. Between cuts the last one down to 8
// pixels.
MarkedTiles::MarkedTiles(const Bitmap& picture, int side)
    : _picture(picture.Whole()),
      _side(side),
      _columns((picture.Width + side - 1) / side),
      _rows((picture.Height + side - 1) / side),
      _isMarked(std::size_t(_columns) * std::size_t(_rows)) {}

PixelArea MarkedTiles::Between(int column, int row, int endColumn, int endRow) const {
  return _picture.Common(
      {column * _side, row * _side, (endColumn - column) * _side, (endRow - row) * _side});
}

std::vector<PixelArea> MarkedTiles::Areas() const {
  std::vector<PixelArea> areas;
  const auto isMarked = [this](int column, int row) {
    // The check of the column ends a run at the picture's edge; without it the run would go on
    // into the next row.
    return column < _columns && _isMarked[std::size_t(row) * _columns + column];
  };
  for (int row = 0; row < _rows; ++row)
    for (int column = 0; column < _columns; ++column) {
      if (!isMarked(column, row)) continue;
      const int first = column;
      while (isMarked(column, row)) ++column;
      // What goes on from the row above becomes one area with it.
      const PixelArea run = Between(first, row, column, row + 1);
      // Only a run with the same left edge and width is joined, which keeps each area a rectangle.
      const auto above = std::ranges::find_if(areas, [&](const PixelArea& area) {
        return area.X == run.X && area.Width == run.Width && area.Bottom() == run.Y;
      });
      if (above != areas.end())
        above->Height += run.Height;
      else
        areas.push_back(run);
    }
  return areas;
}

}  // namespace engine
