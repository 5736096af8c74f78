/*
 * Turns a solved level from separate tiles into a sewn quilt. Show cuts the level into pieces and
 * keeps their rectangles, symbols and tints; OnDraw paints from these alone and draws nothing
 * while there are no pieces. Two measures drive the change: _bound closes the gaps between the
 * tiles and brings in the cloth, while the sewn part of each patch blends in its tint, its seam
 * and the colour of its symbols.
 */
#include "math_puzzle/board/math_quilt.h"

#include <algorithm>

#include "board/group_sprites.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "math_puzzle/board/math_frame.h"
#include "math_puzzle/board/math_look.h"
#include "math_puzzle/board/math_patches.h"

namespace math_puzzle {

using engine::Paint;
using engine::Rect;

void MathQuilt::Show(const MathBoard& level) {
  // The patches are needed only here. What drawing uses is copied, with places worked out from the
  // node's rectangle as it is at this call.
  const MathPatches patches(level);
  _tints = patches.Tints;
  _pieces.clear();
  for (const MathPatches::Piece& part : patches.Pieces) {
    Piece& piece = _pieces.emplace_back(Piece{.Patch = part.Patch});
    for (const int cell : part.Cells) piece.Cells.push_back(MakeCell(level, cell));
    // They lie in a row, to the right or down.
    const Rect first = piece.Cells.front().Place, last = piece.Cells.back().Place;
    // Y grows upwards, so the lower left corner comes from the last cell and the upper right one
    // takes its top from the first. This holds for a row as well as for a column.
    piece.Place = Rect::Between({first.X, last.Y}, {last.Right(), first.Top()});
  }
  Redraw();
}

MathQuilt::Cell MathQuilt::MakeCell(const MathBoard& level, int index) const {
  // The frame gives places as shares of the whole, which are scaled to the node here.
  const Rect part = MathFrame(level).PlaceOf(level.CoordOf(index)), whole = Owner().LocalRect();
  const MathBoard::Cell& cell = level.Cells()[index];
  const bool isEntered = cell.Type == MathBoard::CellType::Space;
  // A hole shows the value of the clue that lies in it, so its clue index has to be valid: the
  // level must be filled in.
  const int value = isEntered ? level.Clues()[cell.Clue].Value : cell.Value;
  return {.Place = {whole.X + part.X * whole.Width, whole.Y + part.Y * whole.Height,
                    part.Width * whole.Width, part.Height * whole.Height},
          .Symbol = cell.IsSign() ? MathSymbol::Sign(char16_t(value)) : MathSymbol::Number(value),
          .IsEntered = isEntered};
}

// Drawing -----------------------------------------------------------------------------------------

void MathQuilt::OnDraw(engine::Painter& painter) {
  if (_pieces.empty()) return;
  // A shadow lies only around what hides its inside.
  const float cloth = std::min(2 * _bound, 1.0f);
  DrawQuiltShadow(painter, std::max(2 * _bound - 1, 0.0f));
  painter.RoundedRect(Quilt(), Radius(), Paint::Named("button", cloth).Get());
  WinQuilt::DrawSeam(painter);
  // Within a piece all grounds come before the seam and the seam before the symbols, or a later
  // cell would cover them.
  for (const Piece& piece : _pieces) {
    for (const Cell& cell : piece.Cells) DrawGround(painter, piece, cell);
    DrawSeam(painter, piece);
    for (const Cell& cell : piece.Cells) DrawSymbol(painter, piece, cell);
  }
}

Paint MathQuilt::TintOf(const Piece& piece, const char* kind, float alpha) const {
  // Tint 3 with the kind "Seam" gives the colour name "patch3Seam".
  return Paint::Named("patch" + std::to_string(_tints[piece.Patch]) + kind, alpha);
}

// At first they are tiles of their own, as in the game.
void MathQuilt::DrawGround(engine::Painter& painter, const Piece& piece, const Cell& cell) const {
  const MathLook look = MathLook::Given().Right();
  // As apart falls from 1 to 0, inset and corner radius shrink to nothing, so the cells of a piece
  // meet without gaps.
  const float height = cell.Place.Height, apart = 1 - _bound;
  const float inset = look.Inset.In(height) * apart, radius = look.Radius.In(height) * apart;
  const Rect tile = cell.Place.Shrunk({inset, inset, inset, inset});
  painter.RoundedRect(tile, radius,
                      engine::Lerp(look.Ground.Get(), TintOf(piece).Get(), PartOf(piece)));
  if (apart <= 0) return;
  const engine::Color edge = look.Edge.Get();
  painter.Outline(tile, radius, 1, edge.WithAlpha(edge.A * apart));
}

void MathQuilt::DrawSeam(engine::Painter& painter, const Piece& piece) const {
  const float sewn = PartOf(piece);
  if (sewn <= 0) return;
  constexpr float Inset = 3.2f;
  board::GroupSprites::SewAround(painter, piece.Place.Shrunk({Inset, Inset, Inset, Inset}), 1.1f, 1,
                                 TintOf(piece, "Seam", SeamAlpha * sewn).Get());
}

void MathQuilt::DrawSymbol(engine::Painter& painter, const Piece& piece, const Cell& cell) const {
  const MathLook look = cell.IsEntered ? MathLook::Entered() : MathLook::Given();
  // Bold letters cannot fade into regular ones, so the weight switches once, when the ink is
  // halfway to its new colour.
  const float height = cell.Place.Height, inked = InkedPartOf(PartOf(piece));
  cell.Symbol.Draw(painter, cell.Place.Center(),
                   {height, look.TextSize.In(height), look.IsBold && inked < 0.5f},
                   engine::Lerp(look.Text.Get(), Paint::Named("onPatch").Get(), inked));
}

}  // namespace math_puzzle
