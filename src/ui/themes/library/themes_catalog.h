#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/fields.h"
#include "engine/draw/pictures/sprite.h"
#include "ui/themes/theme_colors.h"

namespace ui::themes {

// What the modules' screens look like in one theme: colours, pictures and switches by key. Events
// bring theirs along in the same form.
struct ThemeStringKeysSetting {
  std::string SettingName;  // the theme's
  std::map<std::string, engine::Color, std::less<>> Colors = {};
  std::map<std::string, engine::Sprite, std::less<>> Sprites = {};
  std::map<std::string, bool, std::less<>> States = {};

  // Nothing for an unknown key.
  std::optional<engine::Color> GetColor(std::string_view key) const;
  std::optional<engine::Sprite> GetSprite(std::string_view key) const;
  std::optional<bool> GetState(std::string_view key) const;

  using Described =
      engine::Fields<&ThemeStringKeysSetting::SettingName, &ThemeStringKeysSetting::Colors,
                     &ThemeStringKeysSetting::Sprites, &ThemeStringKeysSetting::States>;
};

// All themes that the modules know; they are told apart by their place in the list. A key that a
// theme lacks is looked up in the default one.
//
// Each module has a file in assets/themes/modules. Its colours are written as in
// themes/palette.json, so that one file serves for all themes:
//
//   {"Colors": {"stats_progress_up": "positive"}, "Sprites": {"stats_cup": "icons/trophy"}}
struct ThemesCatalog {
  std::vector<ThemeStringKeysSetting> Themes;
  int DefaultThemeIndex = 0;

  // White, Sepia and Black, with what all modules have.
  static ThemesCatalog Load();
  static ThemesCatalog Of(const std::vector<ModuleKeys>& modules, const ThemeColors::All& colors);

  const ThemeStringKeysSetting* Find(int themeIndex) const;  // null when there is none
  std::optional<engine::Color> GetColor(int themeIndex, std::string_view key) const;
  std::optional<engine::Sprite> GetSprite(int themeIndex, std::string_view key) const;
  std::optional<bool> GetState(int themeIndex, std::string_view key) const;
};

// The keys that all modules share.
enum class CommonThemeColor {
  None,
  MainColor = 10,
  Separator,
  Background = 30,
  Background2,
  Label = 50,
  Label2,
  Label3,
  Label4,
  CalloutText,
  LumoBlue = 70,
  LumoGray,
  LumoOrange,
  LumoGreen,
  LumoRed,
  LumoPink,
  LumoIndigo,
  LumoYellow,
  LumoGray1 = 90,
  LumoGray2,
  LumoGray3,
  LumoGray4,
  LumoGray5,
  BackgroundTransparent = 110,
};
enum class CommonThemeSprite { None, Background = 30, Background2 };

}  // namespace ui::themes
