/*
 * Builds a palette for each theme at the start and then only switches between them. SetTheme
 * stores the choice and hands the modules their own number for it. On a real change it shows the
 * named colours before it raises ThemeChanged, so listeners find them up to date.
 */
#include "ui/themes/theme_manager.h"

#include "core/container/project_context.h"
#include "ui/themes/palette_multicolor_board.h"

namespace ui {
namespace {

constexpr std::string_view ThemeKey = "Theme";
constexpr std::string_view SyncKey = "SyncThemeSwitch";

// What the modules show in White, Sepia, Black and Color.
constexpr std::array<int, ThemeColors::ThemeCount> ModulesThemes{0, 1, 2, 0};

std::shared_ptr<const IPalette> MakePalette(ThemeState theme, const ThemeColors& colors) {
  if (theme == ThemeState::Color) return std::make_shared<PaletteMulticolorBoard>(colors);
  return std::make_shared<Palette>(colors);
}

}  // namespace

ThemeManager::ThemeManager(themes::ThemeManager& modules, engine::Preferences& preferences,
                           ThemeColors::All colors)
    : _modules(modules), _preferences(preferences), _colors(std::move(colors)) {
  // LoadThemeState checks the stored number against _palettes, so these have to be filled first.
  for (const ThemeState theme : engine::EnumValues<ThemeState>())
    _palettes[theme] = MakePalette(theme, ColorsOf(theme));
  _currentTheme = LoadThemeState();
  ColorsOf(_currentTheme).Show();
}

ThemeState ThemeManager::LoadThemeState() {
  // The number may belong to no theme, as 7 does; then 0 is written back.
  const auto stored = static_cast<ThemeState>(_preferences.GetInteger(ThemeKey));
  if (_palettes.Contains(stored)) return stored;
  _preferences.SetInteger(ThemeKey, 0);
  _preferences.Save();
  return ThemeState::White;
}

void ThemeManager::SetTheme(ThemeState theme) {
  const IPalette& palette = *_palettes.At(theme);
  // The new theme is current before anyone is told, so a listener that asks for it gets the right
  // one.
  const bool isChange = std::exchange(_currentTheme, theme) != theme;
  _preferences.SetInteger(ThemeKey, static_cast<int>(theme));
  _modules.SetTheme(ModulesThemes[static_cast<int>(theme)]);
  _preferences.Save();

  if (isChange) {
    ColorsOf(theme).Show();
    ThemeChanged.Raise(palette);
  }
  // Also done when the theme stays the same, and left out where no bar is bound.
  if (auto* bar = core::FindService<IStatusBar>())
    bar->SetStatusBar(theme == ThemeState::Black ? StatusBarStyle::Light : StatusBarStyle::Dark);
}

bool ThemeManager::SyncThemeSwitchValue() const { return _preferences.GetInteger(SyncKey) == 1; }

void ThemeManager::SetSyncThemeSwitchValue(bool isOn) {
  _preferences.SetInteger(SyncKey, isOn ? 1 : 0);
  _preferences.Save();
}

}  // namespace ui
