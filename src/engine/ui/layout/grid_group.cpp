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

int GridGroup::ColumnCount() const {
  if (columns > 0) return columns;
  const float room = Owner().Size().X - padding.Width() + spacing.X;
  const float step = cellSize.X + spacing.X;
  // A little more than the room is enough: sums of fractions are never exact.
  return step > 0 ? std::max(1, static_cast<int>(room / step + 0.001f)) : 1;
}

int GridGroup::RowCount() const {
  const int count = static_cast<int>(Children().size());
  return (count + ColumnCount() - 1) / ColumnCount();
}

float GridGroup::CellWidth() const {
  if (cellSize.X > 0 && !expandsWidth) return cellSize.X;
  const int count = ColumnCount();
  const float room = Owner().Size().X - padding.Width() - spacing.X * static_cast<float>(count - 1);
  return std::max(room / static_cast<float>(count), 0.0f);
}

Component::Wish GridGroup::Measure(Axis axis) {
  const auto lengthOf = [](int cells, float cell, float gap) {
    return cells > 0 ? static_cast<float>(cells) * (cell + gap) - gap : 0;
  };
  if (axis == Axis::Vertical) {
    const float height = padding.Height() + lengthOf(RowCount(), cellSize.Y, spacing.Y);
    return {height, height, 0};
  }
  // Without a fixed number of columns, one row is preferred and one column is enough.
  const int all = static_cast<int>(Children().size());
  const int fewest = columns > 0 ? columns : std::min(all, 1);
  const int preferred = columns > 0 ? columns : all;
  return {padding.Width() + lengthOf(fewest, cellSize.X, spacing.X),
          padding.Width() + lengthOf(preferred, cellSize.X, spacing.X), 0};
}

void GridGroup::Place(Axis axis) {
  const int count = static_cast<int>(Children().size());
  if (count == 0) return;
  const bool isAcross = axis == Axis::Horizontal;
  const float cell = isAcross ? CellWidth() : cellSize.Y;
  const float step = cell + Along(spacing, axis);
  const int cells = isAcross ? std::min(ColumnCount(), count) : RowCount();
  const float taken = static_cast<float>(cells) * step - Along(spacing, axis);
  const float around = isAcross ? padding.Width() : padding.Height();
  const float start = (isAcross ? padding.Left : padding.Top) +
                      (Along(Owner().Size(), axis) - around - taken) * SpareBefore(alignment, axis);
  for (int i = 0; i < count; ++i) {
    const Child& child = Children()[isReversed ? count - 1 - i : i];
    const int place = isAcross ? i % ColumnCount() : i / ColumnCount();
    PlaceChild(child, axis, start + static_cast<float>(place) * step, cell);
  }
}

}  // namespace engine
