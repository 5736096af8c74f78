/*
 * Draws a kakuro cell, which is an ordinary one until it is given sums. From then on its ground
 * ignores modifiers, and it shows a diagonal, its numbers and perhaps a highlighted half.
 */
#include "board/variants/kakuro_cell.h"

#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace board {

void KakuroCell::Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) {
  // A cell used again may have been dark, so it is made ordinary before the base sets it up.
  _sums.reset();
  _selection = SelectionType::None;
  Cell::Initialize(maxValue, config, palette);
}

void KakuroCell::ShowSums(int right, int bottom) {
  _sums.emplace(right, bottom);
  // Needed to turn the ground dark at once, since the modifier itself hasn't changed.
  OnModifierUpdate();
}

void KakuroCell::SetSelection(SelectionType selection) {
  // The view sets this for all cells at each update, so only a real change redraws.
  if (std::exchange(_selection, selection) != selection) Redraw();
}

void KakuroCell::OnModifierUpdate() {
  if (!_sums) return Cell::OnModifierUpdate();
  ShowGround(Palette().BoardPalette().KakuroColors.DeadPointFill);
}

void KakuroCell::OnDraw(engine::Painter& painter) {
  Cell::OnDraw(painter);
  if (!_sums) return;
  const engine::Rect cell = Owner().LocalRect();
  if (_selection != SelectionType::None)
    painter.Picture(_selection == SelectionType::Right ? rightHalf : bottomHalf, cell,
                    engine::Paint::Named("linenSum").Get());
  _sums->DrawDiagonal(painter, cell);
  // A hidden cell keeps its diagonal but not its numbers.
  if (!IsHidden()) _sums->DrawNumbers(painter, cell);
}

}  // namespace board
