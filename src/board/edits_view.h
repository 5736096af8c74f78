#pragma once
#include "board/cell_config.h"
#include "engine/base/color.h"
#include "engine/base/math.h"

namespace engine {
class Painter;
}

namespace board {

// Notes that an explanation speaks of. Masks have bit n for note n.
struct EditMarks {
  int Bold = 0;     // without a patch
  int Reasons = 0;  // they prove something
  int Added = 0;    // they will be written, so they need not be visible yet
  int Removed = 0;  // they will go, and pulse until then
  int Coming = 0;   // those of the others that are not marked at once

  int All() const { return Bold | Reasons | Added | Removed; }
};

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

  EditMarks Marks;
  float ComingAlpha = 1, RemovedAlpha = 1;  // of the marks

  // In a cell of this rectangle.
  virtual void Draw(engine::Painter& painter, const engine::Rect& cell) const;

 private:
  // These stand on the middle of the note's baseline.
  void DrawNote(engine::Painter& painter, int number, engine::Vec2 place) const;
  void DrawMarked(engine::Painter& painter, int number, engine::Vec2 place) const;
  void Write(engine::Painter& painter, int number, bool isBold, engine::Vec2 place,
             const engine::Color& color) const;
  engine::Vec2 MiddleOf(engine::Vec2 place) const;

  int _maxValue = 0;
  int _columns = 0, _rows = 0;
  CellEditConfig _config;
  int _visible = 0;
  int _highlighted = 0;
};

}  // namespace board
