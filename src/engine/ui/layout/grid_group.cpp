#include "engine/ui/layout/grid_group.h"

#include <algorithm>

namespace engine {

void GridGroup::SetCellSize(Vec2 size) {
  if (cellSize == size) return;
  cellSize = size;
  Relayout();
}

void GridGroup::SetColumns(int count) {
  if (columns == count) return;
  columns = count;
  Relayout();
}

GridGroup::Cells GridGroup::Count() const {
  const int all = static_cast<int>(Children().size());
  const auto linesOf = [all](int length) { return (all + length - 1) / length; };
  if (columns > 0) return {columns, linesOf(columns)};
  if (rows > 0) return {linesOf(rows), rows};

  // Lines are as long as there is room for.
  const bool isDown = startAxis == Axis::Vertical;
  const float gap = Along(spacing, startAxis), step = Along(cellSize, startAxis) + gap;
  const float room =
      Along(Owner().Size(), startAxis) + gap - (isDown ? padding.Height() : padding.Width());
  constexpr float Most = 10'000;
  // A little more than the room is enough: sums of fractions are never exact.
  const int length =
      step > 0 ? std::max(1, static_cast<int>(std::min(room / step + 0.001f, Most))) : 1;
  return isDown ? Cells{linesOf(length), length} : Cells{length, linesOf(length)};
}

float GridGroup::CellWidth() const {
  if (cellSize.X > 0 && !expandsWidth) return cellSize.X;
  const int count = std::max(Count().Columns, 1);
  const float room = Owner().Size().X - padding.Width() - spacing.X * static_cast<float>(count - 1);
  return std::max(room / static_cast<float>(count), 0.0f);
}

Component::Wish GridGroup::Measure(Axis axis) {
  const bool isAcross = axis == Axis::Horizontal;
  const float gap = Along(spacing, axis), cell = Along(cellSize, axis);
  const auto lengthOf = [&](int cells) {
    return (isAcross ? padding.Width() : padding.Height()) +
           (cells > 0 ? static_cast<float>(cells) * (cell + gap) - gap : 0);
  };
  int fewest = isAcross ? Count().Columns : Count().Rows, preferred = fewest;
  // Where the room decides how long lines are, one of all is preferred and one cell is enough.
  if (columns == 0 && rows == 0 && axis == startAxis) {
    preferred = static_cast<int>(Children().size());
    fewest = std::min(preferred, 1);
  }
  return {lengthOf(fewest), lengthOf(preferred), 0};
}

void GridGroup::Place(Axis axis) {
  const int count = static_cast<int>(Children().size());
  if (count == 0) return;
  // How many stand in a column is known with the height only.
  const bool isAcross = axis == Axis::Horizontal;
  if (!isAcross && startAxis == Axis::Vertical) Place(Axis::Horizontal);

  // Step 1: the room that all cells take together.
  const int length = startAxis == Axis::Horizontal ? Count().Columns : Count().Rows;
  const int cells = axis == startAxis ? std::min(length, count) : (count + length - 1) / length;
  const float cell = isAcross ? CellWidth() : cellSize.Y;
  const float step = cell + Along(spacing, axis);
  const float taken = static_cast<float>(cells) * step - Along(spacing, axis);
  const float around = isAcross ? padding.Width() : padding.Height();
  const float start = (isAcross ? padding.Left : padding.Top) +
                      (Along(Owner().Size(), axis) - around - taken) * SpareBefore(alignment, axis);

  // Step 2: one after the other, from the corner.
  const bool isRight = startCorner == Corner::TopRight || startCorner == Corner::BottomRight;
  const bool isLow = startCorner == Corner::BottomLeft || startCorner == Corner::BottomRight;
  for (int i = 0; i < count; ++i) {
    int place = axis == startAxis ? i % length : i / length;
    if (isAcross ? isRight : isLow) place = cells - 1 - place;
    PlaceChild(Children()[i], axis, start + static_cast<float>(place) * step, cell);
  }
}

}  // namespace engine
