/*
 * Builds one table of keys per theme from the modules' files and answers lookups in it. Of makes
 * the three themes and then lets each module add its colours, pictures and switches to all of
 * them; a colour's written form is resolved against the colours of the theme in question. Lookups
 * go by the theme's index, with the default theme as the second place to look.
 */
#include "ui/themes/library/themes_catalog.h"

#include "engine/base/log.h"
#include "engine/base/type_info.h"
#include "ui/themes/library/module_keys.h"

namespace ui::themes {
namespace {

// Two modules with the same key would take each other's colours.
template <class Values, class Key, class Value>
void AddOnce(Values& values, const Key& key, const Value& value) {
  // emplace keeps the value that is there, so the first module wins. A clash between two modules
  // is logged once for each theme.
  if (!values.emplace(key, value).second)
    engine::LogError("two modules have the theme key '" + key + "'");
}

void AddModule(ThemeStringKeysSetting& theme, const ThemeColors& colors, const ModuleKeys& module) {
  // Only colours depend on the theme; pictures and states go into every theme unchanged.
  for (const auto& [key, color] : module.Colors) AddOnce(theme.Colors, key, colors.Get(color));
  for (const auto& [key, sprite] : module.Sprites) AddOnce(theme.Sprites, key, sprite);
  for (const auto& [key, state] : module.States) AddOnce(theme.States, key, state);
}

template <class Value>
std::optional<Value> Find(const std::map<std::string, Value, std::less<>>& values,
                          std::string_view key) {
  // The maps compare with std::less<>, so a string_view is looked up without making a string of
  // it.
  const auto found = values.find(key);
  return found == values.end() ? std::nullopt : std::optional(found->second);
}

// Puts the question to a theme, then to the default one.
template <class Question>
auto Ask(const ThemesCatalog& catalog, int themeIndex, Question question) {
  const ThemeStringKeysSetting* theme = catalog.Find(themeIndex);
  // An index without a theme gives an empty answer of the right type.
  auto answer = theme ? question(*theme) : decltype(question(*theme))();
  // The default theme stands in for a missing key, not for a missing theme: with two themes, index
  // 1 falls back to theme 0, but index 2 gets nothing. DefaultThemeIndex must be a place in the
  // list, or at() throws.
  return answer || !theme ? answer : question(catalog.Themes.at(catalog.DefaultThemeIndex));
}

}  // namespace

std::optional<engine::Color> ThemeStringKeysSetting::GetColor(std::string_view key) const {
  return Find(Colors, key);
}
std::optional<engine::Sprite> ThemeStringKeysSetting::GetSprite(std::string_view key) const {
  return Find(Sprites, key);
}
std::optional<bool> ThemeStringKeysSetting::GetState(std::string_view key) const {
  return Find(States, key);
}

const ThemeStringKeysSetting* ThemesCatalog::Find(int themeIndex) const {
  // The size is cast to int so that the comparison stays signed.
  const bool isThere = themeIndex >= 0 && themeIndex < static_cast<int>(Themes.size());
  // Points into Themes, so it holds only until that list is changed or destroyed.
  return isThere ? &Themes[themeIndex] : nullptr;
}

std::optional<engine::Color> ThemesCatalog::GetColor(int themeIndex, std::string_view key) const {
  return Ask(*this, themeIndex, [key](const auto& theme) { return theme.GetColor(key); });
}
std::optional<engine::Sprite> ThemesCatalog::GetSprite(int themeIndex, std::string_view key) const {
  return Ask(*this, themeIndex, [key](const auto& theme) { return theme.GetSprite(key); });
}
std::optional<bool> ThemesCatalog::GetState(int themeIndex, std::string_view key) const {
  return Ask(*this, themeIndex, [key](const auto& theme) { return theme.GetState(key); });
}

ThemesCatalog ThemesCatalog::Load() {
  const auto modules = ModuleKeys::Load();
  // The same modules serve for both, so the files are read once.
  return Of(modules, ThemeColors::Load(modules));
}

ThemesCatalog ThemesCatalog::Of(const std::vector<ModuleKeys>& modules,
                                const ThemeColors::All& colors) {
  ThemesCatalog catalog;
  // The order matters twice: colors[i] below is taken by the same place, and ThemeManager stores
  // the place as the theme's number. Another order would give saved numbers another meaning.
  for (const ThemeState theme : {ThemeState::White, ThemeState::Sepia, ThemeState::Black})
    catalog.Themes.push_back({.SettingName = engine::EnumName(theme)});
  for (const ModuleKeys& module : modules)
    for (std::size_t i = 0; i < catalog.Themes.size(); ++i)
      AddModule(catalog.Themes[i], colors[i], module);
  return catalog;
}

}  // namespace ui::themes
