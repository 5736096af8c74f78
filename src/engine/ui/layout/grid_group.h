#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_group.h"

namespace engine {

// Places children in rows and columns of equal cells: row by row from the upper left, or from
// another corner, or column by column.
//
//   <GridGroup columns="7" cellSize="0 44" spacing="4"/>
//   <GridGroup rows="2" cellSize="80 44" startCorner="TopRight" startAxis="Vertical"/>
class GridGroup : public LayoutGroup {
 public:
  enum class Corner { TopLeft, TopRight, BottomLeft, BottomRight };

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
  int columns = 0, rows = 0;                 // one of them; 0 for both: as there is room
  bool expandsWidth = false;                 // they take what is left of it, too
  Alignment alignment = Alignment::TopLeft;  // of the whole grid
  Corner startCorner = Corner::TopLeft;      // where the first child stands
  Axis startAxis = Axis::Horizontal;         // along which the next one stands

 private:
  struct Cells {
    int Columns, Rows;
  };
  Cells Count() const;
  float CellWidth() const;

 public:
  using Described = Fields<&GridGroup::padding, &GridGroup::spacing, &GridGroup::cellSize,
                           &GridGroup::columns, &GridGroup::rows, &GridGroup::expandsWidth,
                           &GridGroup::alignment, &GridGroup::startCorner, &GridGroup::startAxis>;
};
inline const bool GridGroupKnown = Know<GridGroup>();

}  // namespace engine
