/*
 * Paints a theme card in the colours of its own theme and ties its on state to the theme in use.
 * OnCreate dresses the card once, then links both ways: switching the card on sets the theme, and
 * a theme change from elsewhere switches the matching card on.
 */
#include "ui/controls/toggle_view.h"

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "ui/themes/palette_multicolor_board.h"

namespace ui {

void ToggleView::OnCreate() {
  auto& themes = core::Service<IThemeManager>();
  // The dictionary must have a palette for this theme, as the result is used unchecked.
  Dress(*themes.PaletteDictionary().At(theme));
  _name->SetKey("theme_" + core::ToLower(engine::EnumName(theme)));
  // The state is set before the handler below is added, so creating a card doesn't set the theme.
  SetOnSilently(themes.CurrentTheme() == theme);
  themes.ThemeChanged.Add<&ToggleView::OnThemeChanged>(this);
  Changed.Add(this, [this, &themes](bool isOn) {
    if (isOn) themes.SetTheme(theme);
  });
}

// It may have been chosen elsewhere.
void ToggleView::OnThemeChanged(const IPalette&) {
  const auto& themes = core::Service<IThemeManager>();
  // This only switches on; a card of another theme is left as it is.
  if (themes.CurrentTheme() == theme) SetOnSilently(true);
}

void ToggleView::Dress(const IPalette& palette) {
  const BoardColors& colors = palette.BoardPalette();
  const auto* multicolor = dynamic_cast<const PaletteMulticolorBoard*>(&palette);
  _ground->SetGradient({palette.GetColor(PaletteColors::BackgroundBottomColor),
                        palette.GetColor(PaletteColors::BackgroundTopColor)});
  // A cage takes its own colour only if the palette is multicolour and cageSets has an entry for
  // it. With four cages and two entries, the last two get the default cell colour.
  for (std::size_t i = 0; i < _cages.size(); ++i)
    _cages[i]->SetColor(multicolor && i < cageSets.size()
                            ? multicolor->GetColor(PaletteColors::MulticolorPalette_Board_Default,
                                                   static_cast<std::uint8_t>(cageSets[i]))
                            : colors.CellsColors.Default);
  _selectedCell->SetColor(colors.CellsColors.Selected);
  for (const auto& line : _lines) line->SetColor(colors.CellsColors.Lines);
  for (const auto& seam : _seams) seam->SetEdge(0.9f, colors.KillerCageColors.CageColor);
  for (const auto& digit : _given) digit->SetColor(colors.NumberColors.Const);
  for (const auto& digit : _entered) digit->SetColor(colors.NumberColors.Ok);
  if (_border) _border->SetEdge(1, colors.CellsColors.Border);
  if (_tray) _tray->SetColor(palette.GetColor(PaletteColors::Settings_HeaderColor));
  for (const auto& key : _keys)
    key->SetColor(palette.GetColor(PaletteColors::Popups_ContentBackgroundColor));
}

void ToggleView::Show(float seconds) {
  // The base handles its part first, then the name follows IsOn().
  Toggle::Show(seconds);
  _name->SetPaint(engine::Paint::Named(IsOn() ? "accent" : "inkSoft"));
  _name->SetStyle(IsOn() ? "FootnoteBold" : "FootnoteDefault");
}

}  // namespace ui
