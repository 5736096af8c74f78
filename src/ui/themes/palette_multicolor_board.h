#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "ui/themes/palette.h"

namespace ui {

// A theme in which cages are told apart by colour: each has the number of a colour set, from 1 on.
// All but the cells looks as in any other palette.
class PaletteMulticolorBoard : public IPalette {
 public:
  explicit PaletteMulticolorBoard(const ThemeColors& colors, int setCount = 7);

  // A cell's colour in a set; where the set has none, as without one.
  engine::Color GetColor(PaletteColors paletteColor, std::uint8_t colorSet) const;
  // A cell's colour in the first set; for all other places, that of the palette beneath.
  engine::Color GetColor(PaletteColors paletteColor) const override;
  // Nothing for places that are no cell's, and for a set that does not exist.
  std::optional<engine::Color> GetColorValue(PaletteColors paletteColor,
                                             std::uint8_t colorSet) const;

  const BoardColors& BoardPalette() const override { return _basePalette.BoardPalette(); }
  const GameButtons& ButtonsPalette() const override { return _basePalette.ButtonsPalette(); }
  const AutocompleteColors& AutocompletePalette() const override {
    return _basePalette.AutocompletePalette();
  }
  const PopupsColors& PopupsPalette() const override { return _basePalette.PopupsPalette(); }

 private:
  // What the sets differ in; the rest is that of the palette beneath.
  struct Tints {
    engine::Color Default, NearSelected, NumberSelected;
  };

  Palette _basePalette;
  std::vector<Tints> _colorSets;
};

}  // namespace ui
