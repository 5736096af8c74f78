/*
 * Draws a cell with an optional ellipse whose colour follows the cell's modifier. The modifier
 * picks the mark's colour, and drawing puts the mark over the base ground.
 */
#include "board/variants/even_odd_cell.h"

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace board {

void EvenOddCell::Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) {
  // A cell used again starts unmarked, so SetEven has to come after this.
  _isEven = false;
  Cell::Initialize(maxValue, config, palette);
}

void EvenOddCell::SetEven(bool isEven) {
  _isEven = isEven;
  // Picks the mark's colour for the present modifier, which may not change again before drawing.
  OnModifierUpdate();
  Redraw();
}

void EvenOddCell::OnModifierUpdate() {
  // A marked cell in error keeps the ground it had, so the view sets the modifier without digits
  // first and Error after it.
  if (!_isEven || Modifier() != CellModifier::Error) Cell::OnModifierUpdate();
  const ui::EvenOddCellsMarkColors& colors = Palette().BoardPalette().EvenCellsMarkColors;
  switch (Modifier()) {
    case CellModifier::None:
      _markColor = colors.Default;
      break;
    case CellModifier::Selected:
      _markColor = colors.Selected;
      break;
    case CellModifier::NearSelected:
      _markColor = colors.NearSelected;
      break;
    case CellModifier::SameNumber:
      _markColor = colors.NumberSelected;
      break;
    case CellModifier::Error:
      _markColor = colors.Error;
      break;
    case CellModifier::Custom:
      break;
  }
  if (_isEven) Redraw();
}

void EvenOddCell::DrawGround(engine::Painter& painter) const {
  Cell::DrawGround(painter);
  if (_isEven) DrawMark(painter, Owner().LocalRect(), _markColor);
}

void EvenOddCell::DrawMark(engine::Painter& painter, const engine::Rect& cell,
                           const engine::Color& color) {
  constexpr float Margin = 3.5f / CellConfig::CellSize;
  const float margin = cell.Width * Margin;
  painter.Ellipse(cell.Shrunk({margin, margin, margin, margin}), color);
}

}  // namespace board
