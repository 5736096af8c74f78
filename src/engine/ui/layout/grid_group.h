#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_group.h"

namespace engine {

// Places children in rows and columns of equal cells, row by row from the upper left.
//
//   <GridGroup columns="7" cellSize="0 44" spacing="4"/>
class GridGroup : public LayoutGroup {
 public:
  Vec2 CellSize() const { return cellSize; }
  void SetCellSize(Vec2 size);
  int Columns() const { return columns; }
  void SetColumns(int count);

 protected:
  Wish Measure(Axis axis) override;
  void Place(Axis axis) override;

  Edges padding;
  Vec2 spacing;
  Vec2 cellSize{100, 100};                   // a width of 0 shares the room among the columns
  int columns = 0;                           // 0: as many as there is room for
  bool expandsWidth = false;                 // they take what is left of it, too
  Alignment alignment = Alignment::TopLeft;  // of the whole grid
  bool isReversed = false;                   // the last child stands first

 private:
  int ColumnCount() const;
  int RowCount() const;
  float CellWidth() const;

 public:
  using Described =
      Fields<&GridGroup::padding, &GridGroup::spacing, &GridGroup::cellSize, &GridGroup::columns,
             &GridGroup::expandsWidth, &GridGroup::alignment, &GridGroup::isReversed>;
};
inline const bool GridGroupKnown = Know<GridGroup>();

}  // namespace engine
