/*
 * Resolves the looks and places of the files into one flat map for each theme, so that Get finds
 * both kinds of name in the same way.
 */
#include "ui/themes/theme_colors.h"

#include "engine/base/log.h"
#include "engine/draw/palette.h"
#include "engine/scene/settings.h"
#include "ui/themes/library/module_keys.h"

namespace ui {

ThemeColors::All ThemeColors::Load() { return Load(themes::ModuleKeys::Load()); }

ThemeColors::All ThemeColors::Load(const std::vector<themes::ModuleKeys>& modules) {
  using Looks = std::map<std::string, std::array<engine::Color, ThemeCount>>;
  using Places = std::map<std::string, std::string>;
  const Looks looks = engine::LoadSettings<Looks>("themes/named_colors.json").value_or(Looks());
  Places places = engine::LoadSettings<Places>("themes/palette.json").value_or(Places());
  // What is already there is kept, so palette.json wins over a module, and an earlier module over
  // a later one.
  for (const themes::ModuleKeys& module : modules)
    places.insert(module.Colors.begin(), module.Colors.end());

  All themes;
  for (int i = 0; i < ThemeCount; ++i) {
    // Looks go in first, because the places are resolved against them.
    for (const auto& [name, colors] : looks) themes[i]._colors[name] = colors[i];
    for (const auto& [place, color] : places) themes[i]._colors[place] = themes[i].Get(color);
  }
  return themes;
}

engine::Color ThemeColors::Get(std::string_view text) const {
  // In "shadow 14%" the blank is at 6, and opacity keeps it, ready to be appended to the named
  // colour. Without a blank, opacity is empty.
  const std::size_t blank = std::min(text.find(' '), text.size());
  const std::string_view opacity = text.substr(blank);
  const auto named = _colors.find(text.substr(0, blank));
  if (named != _colors.end() && opacity.empty()) return named->second;
  const auto color = engine::Color::Parse(
      named == _colors.end() ? text : named->second.ToText().append(opacity));
  if (color) return *color;
  engine::LogError("no theme has the colour '" + std::string(text) + "'");
  return {1, 0, 1, 1};
}

void ThemeColors::Show() const {
  for (const auto& [name, color] : _colors) engine::palette::Set(name, color);
}

}  // namespace ui
