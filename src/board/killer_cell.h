#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "board/baseline_text.h"
#include "board/cell.h"
#include "board/killer_board_view_helper.h"
#include "ui/themes/palette_multicolor_board.h"

namespace board {

// A cell of a killer board: it also shows its part of the cage around it, and the cage's sum. Where
// the theme tells cages apart by colour, its ground is that of its cage.
class KillerCell : public Cell {
 public:
  void Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) override;

  // The seam of the cage as it runs through this cell, and the sum where it is not 0.
  void ShowCage(std::vector<PlacedPiece> pieces, int sum);
  // How much is seen of seam and sum, where only some cages matter.
  void SetCageAlpha(float seam, float sum);

  // The colour set of the cage; 0 until it has one.
  std::uint8_t GroupColorIndex() const { return _groupColorIndex; }
  void SetGroupColorIndex(std::uint8_t index);

  void HideCell() override;
  void ShowCell() override;
  void ChangeTheme(const ui::IPalette& palette) override;
  void OnDraw(engine::Painter& painter) override;

 protected:
  engine::Color NumberSelectedColor() const override;
  void OnModifierUpdate() override;

 private:
  void DrawPiece(engine::Painter& painter, const PlacedPiece& piece) const;
  void DrawDuplicateSign(engine::Painter& painter) const;

  std::vector<PlacedPiece> _pieces;
  std::optional<BaselineText> _sum;
  float _seamAlpha = 1, _sumAlpha = 1;
  std::uint8_t _groupColorIndex = 0;
  const ui::PaletteMulticolorBoard* _colorfulPalette = nullptr;  // where there is one

 public:
  using Described = engine::Extends<Cell>;
};
inline const bool KillerCellKnown = engine::Know<KillerCell>();

}  // namespace board
