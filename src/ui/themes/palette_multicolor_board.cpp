/*
 * Lays numbered colour sets for the cages over a plain palette. The constructor reads the tints of
 * the sets by name, and GetColorValue answers for the places of the multicolor board. The two
 * forms of GetColor fall back in steps, from the wanted set to the first and from there to the
 * plain palette, which throws for a multicolor place.
 */
#include "ui/themes/palette_multicolor_board.h"

#include "ui/themes/theme_colors.h"

namespace ui {

PaletteMulticolorBoard::PaletteMulticolorBoard(const ThemeColors& colors, int setCount)
    : _basePalette(colors) {
  // Names count from 1 but the vector from 0: patch2, patch2Near and patch2Same become
  // _colorSets[1].
  for (int set = 1; set <= setCount; ++set) {
    const std::string patch = "patch" + std::to_string(set);
    _colorSets.push_back(
        {colors.Get(patch), colors.Get(patch + "Near"), colors.Get(patch + "Same")});
  }
}

std::optional<engine::Color> PaletteMulticolorBoard::GetColorValue(PaletteColors paletteColor,
                                                                   std::uint8_t colorSet) const {
  // Tested before 1 is subtracted, since set 0 would index outside the vector.
  if (colorSet < 1 || colorSet > _colorSets.size()) return std::nullopt;
  const Tints& tints = _colorSets[colorSet - 1];
  const CellsColors& cells = BoardPalette().CellsColors;
  switch (paletteColor) {
    case PaletteColors::MulticolorPalette_Board_Default: return tints.Default;
    case PaletteColors::MulticolorPalette_Board_NearSelected: return tints.NearSelected;
    case PaletteColors::MulticolorPalette_Board_NumberSelected: return tints.NumberSelected;
    // From here on the colour is the same in all sets, yet a missing set still gives nothing.
    case PaletteColors::MulticolorPalette_Board_Selected: return cells.Selected;
    case PaletteColors::MulticolorPalette_Board_Lines: return cells.Lines;
    case PaletteColors::MulticolorPalette_Board_ZoomPopover: return cells.ZoomPopover;
    case PaletteColors::MulticolorPalette_Board_Error: return BoardPalette().NumberColors.Error;
    default: return std::nullopt;
  }
}

engine::Color PaletteMulticolorBoard::GetColor(PaletteColors paletteColor) const {
  const auto color = GetColorValue(paletteColor, 1);
  return color ? *color : _basePalette.GetColor(paletteColor);
}

engine::Color PaletteMulticolorBoard::GetColor(PaletteColors paletteColor,
                                               std::uint8_t colorSet) const {
  const auto color = GetColorValue(paletteColor, colorSet);
  return color ? *color : GetColor(paletteColor);
}

}  // namespace ui
