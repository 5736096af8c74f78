#pragma once
#include <memory>

#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "ui/themes/palette.h"
#include "ui/themes/theme_colors.h"

namespace ui {

// The palettes of all themes, in the order in which they are offered.
using PaletteDictionary = engine::OrderedMap<ThemeState, std::shared_ptr<const IPalette>>;

// The player's theme. Screens need not ask: a template names its colours ("ink",
// "Popups_HeaderColor") and follows the theme by itself. Code that draws in colours of its own
// takes them from the palette:
//
//   _themes = &core::Service<ui::IThemeManager>();
//   _themes->ThemeChanged.Add<&BoardView::ChangeTheme>(this);
//   ChangeTheme(_themes->CurrentThemePalette());
class IThemeManager : public engine::Trackable {
 public:
  virtual ThemeState CurrentTheme() const = 0;
  virtual const IPalette& CurrentThemePalette() const = 0;
  virtual void SetTheme(ThemeState theme) = 0;
  engine::Event<const IPalette&> ThemeChanged;

  // The player's wish that the theme follow the system's. It is only kept here.
  virtual bool SyncThemeSwitchValue() const = 0;
  virtual void SetSyncThemeSwitchValue(bool isOn) = 0;

  virtual const ui::PaletteDictionary& PaletteDictionary() const = 0;
};

}  // namespace ui
