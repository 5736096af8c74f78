/*
 * Draws a cell with its share of a cage: first what Cell draws, then seam pieces and sum, and a
 * small disc for errors where the palette is multicoloured. ShowCage and SetCageAlpha store what
 * OnDraw reads later. The ground goes another way: with such a palette OnModifierUpdate picks it
 * anew from modifier, cage colour and hidden state.
 */
#include "board/killer_cell.h"

#include "board/group_sprites.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"
#include "engine/ui/graphics/text_style.h"

namespace board {

using engine::Color;
using engine::Rect;
using engine::Vec2;
using ui::PaletteColors;

void KillerCell::Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) {
  // Cleared before the base starts, so that nothing it calls can meet the cage of an earlier
  // level.
  _pieces.clear();
  _sum.reset();
  _groupColorIndex = 0;
  _seamAlpha = _sumAlpha = 1;
  Cell::Initialize(maxValue, config, palette);
}

void KillerCell::ShowCage(std::vector<PlacedPiece> pieces, int sum) {
  _pieces = std::move(pieces);
  _sum.reset();
  if (sum > 0) _sum.emplace(std::to_string(sum), engine::text_styles::Get("CageSum"));
  Redraw();
}

// Both values multiply the alpha of the palette's colour: 0.8 with a seam of 0.5 is drawn at 0.4.
void KillerCell::SetCageAlpha(float seam, float sum) {
  _seamAlpha = seam;
  _sumAlpha = sum;
  Redraw();
}

void KillerCell::SetGroupColorIndex(std::uint8_t index) {
  _groupColorIndex = index;
  OnModifierUpdate();
}

void KillerCell::HideCell() {
  Cell::HideCell();
  // Comes after the base, because the choice of ground asks IsHidden().
  OnModifierUpdate();
}

void KillerCell::ShowCell() {
  Cell::ShowCell();
  OnModifierUpdate();
}

void KillerCell::ChangeTheme(const ui::IPalette& palette) {
  // Null for other palettes, which switches off all that depends on colour sets. Set before the
  // base runs, so that overrides called from there use the new palette; the pointer owns nothing.
  _colorfulPalette = dynamic_cast<const ui::PaletteMulticolorBoard*>(&palette);
  Cell::ChangeTheme(palette);
}

void KillerCell::OnModifierUpdate() {
  if (!_colorfulPalette) return Cell::OnModifierUpdate();
  const auto show = [this](PaletteColors place) {
    ShowGround(_colorfulPalette->GetColor(place, _groupColorIndex));
  };
  switch (Modifier()) {
    case CellModifier::None:
      // Its lines are as white as the board, and would not be seen on it.
      if (IsHidden()) return ShowGround(engine::Paint::Named("sunk").Get());
      return show(PaletteColors::MulticolorPalette_Board_Default);
    case CellModifier::Selected:
      return show(PaletteColors::MulticolorPalette_Board_Selected);
    case CellModifier::SameNumber:
      return ShowGround(NumberSelectedColor());
    // Errors land here too: they get the ground of a near cell, and the disc from
    // DrawDuplicateSign sets them apart.
    default:
      return show(PaletteColors::MulticolorPalette_Board_NearSelected);
  }
}

Color KillerCell::NumberSelectedColor() const {
  if (!_colorfulPalette) return Cell::NumberSelectedColor();
  return _colorfulPalette->GetColor(PaletteColors::MulticolorPalette_Board_NumberSelected,
                                    _groupColorIndex);
}

// Drawing ---------------------------------------------------------------------------------------

void KillerCell::OnDraw(engine::Painter& painter) {
  Cell::OnDraw(painter);
  if (IsHidden()) return;
  for (const PlacedPiece& piece : _pieces) DrawPiece(painter, piece);
  if (_sum) {
    constexpr Vec2 Place{2.2f, -9.3f};  // of the baseline, from the upper left
    const Rect cell = Owner().LocalRect();
    const Color& color = Palette().BoardPalette().KillerCageColors.SumColor;
    _sum->Draw(painter, Vec2{cell.X, cell.Top()} + Place, color.WithAlpha(color.A * _sumAlpha));
  }
  if (_colorfulPalette && Modifier() == CellModifier::Error) DrawDuplicateSign(painter);
}

void KillerCell::DrawPiece(engine::Painter& painter, const PlacedPiece& piece) const {
  const Rect cell = Owner().LocalRect();
  const Color& color = Palette().BoardPalette().KillerCageColors.CageColor;
  // Has to be popped again for each piece, or the next one would be turned on top of it.
  painter.PushTransform(piece.Around(cell.Center()));
  painter.Picture(GroupSprites::Get(piece.Piece), cell, color.WithAlpha(color.A * _seamAlpha));
  painter.PopTransform();
}

void KillerCell::DrawDuplicateSign(engine::Painter& painter) const {
  constexpr float Size = 5, FromEdge = 4.4f;
  const Rect cell = Owner().LocalRect();
  painter.Ellipse(
      {cell.Right() - FromEdge - Size, cell.Y + FromEdge, Size, Size},
      _colorfulPalette->GetColor(PaletteColors::MulticolorPalette_Board_Error, _groupColorIndex));
}

}  // namespace board
