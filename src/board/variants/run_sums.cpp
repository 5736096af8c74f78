/*
 * Prepares the texts of up to two sums once and then draws them with their diagonal at a given
 * strength. Draw maps a cell of any size onto the usual one and calls the other two methods, which
 * can also be called on their own.
 */
#include "board/variants/run_sums.h"

#include "board/cell_config.h"
#include "engine/draw/painter.h"
#include "engine/draw/palette.h"
#include "engine/ui/graphics/text_style.h"

namespace board {

using engine::Paint;
using engine::Rect;

RunSums::RunSums(int right, int bottom) {
  const engine::TextStyle& style = engine::text_styles::Get("RunSum");
  if (right > 0) _right.emplace(std::to_string(right), style);
  if (bottom > 0) _bottom.emplace(std::to_string(bottom), style);
  if (_right || _bottom) _diagonal = engine::Sprite::Named("board/kakuro/diagonal");
}

void RunSums::Draw(engine::Painter& painter, const Rect& cell, float alpha) const {
  constexpr float Size = CellConfig::CellSize;
  const Rect usual{-Size / 2, -Size / 2, Size, Size};
  // The centre of the cell becomes the origin, so a cell twice the usual size is drawn at scale 2
  // with the same distances inside.
  painter.PushTransform(engine::Matrix::Move(cell.Center()) *
                        engine::Matrix::Scale(cell.Size() / Size));
  DrawDiagonal(painter, usual, alpha);
  DrawNumbers(painter, usual, alpha);
  painter.PopTransform();
}

void RunSums::DrawDiagonal(engine::Painter& painter, const Rect& cell, float alpha) const {
  painter.Picture(_diagonal, cell, Paint::Named("linenEdge", alpha).Get());
}

void RunSums::DrawNumbers(engine::Painter& painter, const Rect& cell, float alpha) const {
  constexpr float FromSide = 3.7f, FromTop = 13.7f, FromBottom = 4.5f;  // to the baseline
  const engine::Color color = Paint::Named("sum", alpha).Get();
  // The text is aligned to the right: with a width of 10 in a cell whose right side is at 39, it
  // starts at 25.3.
  if (_right)
    _right->Draw(painter, {cell.Right() - FromSide - _right->Width(), cell.Top() - FromTop}, color);
  if (_bottom) _bottom->Draw(painter, {cell.X + FromSide, cell.Y + FromBottom}, color);
}

}  // namespace board
