/*
 * Paints a small board in the colours of one theme and lets the player choose that theme. On
 * creation the card takes its palette, its name and its state from the theme manager, and from
 * then on being switched on sets the theme.
 */
#include "ui/gallery/theme_card.h"

#include "core/container/project_context.h"
#include "ui/themes/palette_multicolor_board.h"

namespace ui::gallery {

void ThemeCard::OnCreate() {
  auto& themes = *core::ProjectContext::GetInstance<IThemeManager>();
  Dress(*themes.PaletteDictionary().At(theme));
  _name->SetText(engine::EnumName(theme));
  // Set silently and before the handler is added, so that making the cards does not set a theme.
  SetOnSilently(themes.CurrentTheme() == theme);
  // The reference is to the manager itself, not to a local of OnCreate, so it holds after this
  // method returns. A card that goes off does nothing: the one that comes on sets the theme.
  Changed.Add(this, [this, &themes](bool isOn) {
    if (isOn) themes.SetTheme(theme);
  });
}

void ThemeCard::Dress(const IPalette& palette) {
  const BoardColors& colors = palette.BoardPalette();
  // Null for a palette of another class; then cell() gives the one default colour whatever set is
  // asked for.
  const auto* multicolor = dynamic_cast<const PaletteMulticolorBoard*>(&palette);
  const auto cell = [&](std::uint8_t set) {
    return multicolor ? multicolor->GetColor(PaletteColors::MulticolorPalette_Board_Default, set)
                      : colors.CellsColors.Default;
  };
  _ground->SetGradient({palette.GetColor(PaletteColors::BackgroundBottomColor),
                        palette.GetColor(PaletteColors::BackgroundTopColor)});
  _otherCell->SetColor(cell(1));
  _longCage->SetColor(cell(4));
  _selectedCell->SetColor(colors.CellsColors.Selected);
  for (const auto& seam : _seams) seam->SetEdge(0.9f, colors.KillerCageColors.CageColor);
  for (const auto& digit : _given) digit->SetColor(colors.NumberColors.Const);
  for (const auto& digit : _entered) digit->SetColor(colors.NumberColors.Ok);
}

void ThemeCard::Show(float seconds) {
  Toggle::Show(seconds);
  _name->SetPaint(engine::Paint::Named(IsOn() ? "accent" : "inkSoft"));
  _name->SetStyle(IsOn() ? "FootnoteBold" : "FootnoteDefault");
}

}  // namespace ui::gallery
