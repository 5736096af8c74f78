/*
 * Copies a theme's colours once, in the constructor: single places go into a map by enum value,
 * and groups are walked through their descriptions, with the path of field names as key. A few
 * colours stand outside those descriptions and are taken from the map afterwards, so the map is
 * filled first.
 */
#include "ui/themes/palette.h"

#include <stdexcept>

#include "ui/themes/theme_colors.h"

namespace ui {
namespace {

bool IsMulticolor(std::string_view name) { return name.starts_with("MulticolorPalette_"); }

// Gives every colour of a group the one that is called by its place.
void Fill(void* group, const engine::TypeInfo& type, const std::string& place,
          const ThemeColors& colors) {
  for (const engine::FieldInfo& field : type.Fields) {
    const std::string name = place + "_" + std::string(field.Name);
    void* value = field.Address(group);
    // The name grows with the depth: CellsColors within Board, then Border, gives
    // Board_CellsColors_Border. What is no record is written as a Color without a check, so a
    // description may list nothing but records and colours.
    if (field.Type().Kind == engine::Kind::Record) Fill(value, field.Type(), name, colors);
    else *static_cast<engine::Color*>(value) = colors.Get(name);
  }
}

template <class Group>
void Fill(Group& group, const std::string& place, const ThemeColors& colors) {
  Fill(&group, engine::TypeOf<Group>(), place, colors);
}

}  // namespace

Palette::Palette(const ThemeColors& colors) {
  for (const auto& [name, value] : engine::TypeOf<PaletteColors>().Members)
    if (!IsMulticolor(name)) _colors[static_cast<PaletteColors>(value)] = colors.Get(name);

  Fill(_board, "Board", colors);
  Fill(_board.MathPuzzle, "MathPuzzle", colors);
  Fill(_buttons, "Buttons", colors);
  _buttons.WinBackColor = GetColor(PaletteColors::WinScreen_WinButton_BackColor);
  _buttons.WinTextColor = GetColor(PaletteColors::WinScreen_WinButton_TextColor);
  Fill(_autocomplete, "Autocomplete", colors);
  Fill(_popups, "Popups", colors);
  _popups.SmartHintMessageTextColor = GetColor(PaletteColors::SmartHint_MessageTextColor);
}

engine::Color Palette::GetColor(PaletteColors paletteColor) const {
  const auto found = _colors.find(paletteColor);
  if (found == _colors.end())
    throw std::out_of_range("paletteColor: " + engine::EnumName(paletteColor));
  return found->second;
}

}  // namespace ui
