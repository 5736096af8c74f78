#pragma once
#include "engine/device/preferences.h"
#include "ui/themes/i_theme_manager.h"
#include "ui/themes/library/theme_manager.h"
#include "ui/themes/status_bar.h"

namespace ui {

// Keeps the player's theme and gives everything its colours: named ones, palettes, the modules'
// themes and the device's status bar. One for the whole run.
class ThemeManager : public IThemeManager {
 public:
  // Shows the stored theme; a number that is no theme is taken for White, and mended. The modules
  // keep the theme that they have stored themselves.
  explicit ThemeManager(themes::ThemeManager& modules,
                        engine::Preferences& preferences = engine::Preferences::Get(),
                        ThemeColors::All colors = ThemeColors::Load());

  ThemeState CurrentTheme() const override { return _currentTheme; }
  const IPalette& CurrentThemePalette() const override { return *_palettes.At(_currentTheme); }
  // White and Color are one theme for the modules.
  void SetTheme(ThemeState theme) override;

  bool SyncThemeSwitchValue() const override;
  void SetSyncThemeSwitchValue(bool isOn) override;

  const ui::PaletteDictionary& PaletteDictionary() const override { return _palettes; }

 private:
  ThemeState LoadThemeState();
  const ThemeColors& ColorsOf(ThemeState theme) const { return _colors[static_cast<int>(theme)]; }

  themes::ThemeManager& _modules;
  engine::Preferences& _preferences;
  ThemeColors::All _colors;
  ui::PaletteDictionary _palettes;
  ThemeState _currentTheme;
};

}  // namespace ui
