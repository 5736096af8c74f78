/*
 * Draws one cell of the board enlarged, as its digit or its notes. Show takes the cell and what is
 * in it, Follow puts the magnifier over it or hides it, and OnDraw paints it. The last zoom is
 * kept, so a newly shown cell obeys it at once.
 */
#include "board/square_zoomed_cell_controller.h"

#include <algorithm>

#include "board/baseline_text.h"
#include "board/board_number_formatter.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"

namespace board {

using engine::Vec2;

void SquareZoomedCellController::Show(const engine::Node& cell, int maxNumber, int digit,
                                      int notes) {
  _cell = &cell;
  _digit = digit;
  _notes.Initialize(maxNumber,
                    CellEditConfig::InMiddle(maxNumber, Owner().Size().X, noteSize, noteDistance));
  _notes.SetVisible(notes);
  Follow(_zoom);
  Redraw();
}

void SquareZoomedCellController::Hide() {
  _cell = nullptr;
  Owner().SetActive(false);
}

void SquareZoomedCellController::Follow(float zoom) {
  _zoom = zoom;
  // After Hide there is no cell, and Follow may still be called as the board moves.
  Owner().SetActive(_cell && zoom < _hideOnZoom);
  if (!Owner().IsActiveSelf()) return;
  // The middle of the board's area is (0, 0).
  const Vec2 place = Owner().Parent()->ToLocal(_cell->WorldBounds().Center());
  // In an area 300 wide, a magnifier of 100 keeps its centre within 104 of the middle: 100, and 4
  // for the overhang.
  const Vec2 most = (Owner().Parent()->Size() - Owner().Size()) / 2 + Vec2{overhang, overhang};
  Owner().SetPosition({std::clamp(place.X, -most.X, most.X), std::clamp(place.Y, -most.Y, most.Y)});
}

void SquareZoomedCellController::OnDraw(engine::Painter& painter) {
  const engine::Rect cell = Owner().LocalRect();
  _notes.DefaultColor = engine::Paint::Named("given").Get();
  if (_digit == 0) return _notes.Draw(painter, cell);
  engine::TextStyle style = engine::text_styles::Get("GivenDigit");
  style.Size = digitSize;
  const BaselineText text(BoardNumberFormatter::ToString(_digit), style);
  text.Draw(
      painter,
      {cell.Center().X - text.Width() / 2, cell.Top() - MiddleBaseline(cell.Height, digitSize)},
      _notes.DefaultColor);
}

}  // namespace board
