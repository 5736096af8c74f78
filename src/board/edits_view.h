#pragma once
#include "board/cell_config.h"
#include "engine/base/color.h"
#include "engine/base/math.h"

namespace engine {
class Painter;
}

namespace board {

// A cell's notes: a small grid of digits in which each has its own place. Masks have bit n for
// note n.
class EditsView {
 public:
  engine::Color DefaultColor, HighlightColor;
  engine::Color BackgroundColor = engine::Clear;  // of the disc that highlighted notes lie on

  // Their places: as much of a square as so many numbers need.
  static int ColumnsFor(int maxValue);
  static int RowsFor(int maxValue);

  virtual ~EditsView() = default;
  virtual void Initialize(int maxValue, const CellEditConfig& config);

  int Visible() const { return _visible; }
  int Highlighted() const { return _highlighted; }
  // True when that changes what is seen.
  bool SetVisible(int mask);
  bool SetHighlighted(int mask);

  // In a cell of this rectangle.
  virtual void Draw(engine::Painter& painter, const engine::Rect& cell) const;

 private:
  int _maxValue = 0;
  int _columns = 0, _rows = 0;
  CellEditConfig _config;
  int _visible = 0;
  int _highlighted = 0;
};

}  // namespace board
