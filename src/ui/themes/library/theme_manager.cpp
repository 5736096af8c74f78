/*
 * Keeps the number of the current theme, stores it, and answers the modules' questions about
 * colours, pictures and switches. The static functions go to the manager that was initialised
 * last, and then to the registered providers. Init has to run before they give any values. The
 * providers' list is static too, so it is independent of any one manager's life.
 */
#include "ui/themes/library/theme_manager.h"

#include <algorithm>

#include "engine/draw/palette.h"

namespace ui::themes {

ThemeManager::~ThemeManager() {
  // A later manager may have taken the place by its own Init, and that one has to stay.
  if (_instance == this) _instance = nullptr;
}

void ThemeManager::Init(core::IDataProvider* dataProvider, ThemesCatalog catalog) {
  _dataProvider = dataProvider;
  _catalog = std::move(catalog);
  _instance = this;
  // Read before ShowColors, which looks up the theme by this number. No event is raised here, so
  // whoever listens already hears only of the next change.
  _data = _dataProvider->GetValue<ThemeManagerData>(DataKey);
  ShowColors();
}

void ThemeManager::SetTheme(int index) {
  // Choosing the current theme again neither stores nor tells anything.
  if (index == _data.CurrentTheme) return;
  _data.CurrentTheme = index;
  _dataProvider->SetValue(DataKey, _data);
  // The palette is filled before anybody is told, so listeners that look up a colour by name find
  // the new one.
  ShowColors();
  // A number outside the catalogue is still stored and raised below, but has no name to tell the
  // providers. They are called from a copy of the list, as one may register or unregister in its
  // answer.
  if (const ThemeStringKeysSetting* theme = _catalog.Find(index))
    for (IThemeProvider* provider : std::vector(_themeProviders))
      provider->ThemeChanged(theme->SettingName);
  OnThemeChanged.Raise();
}

void ThemeManager::ShowColors() const {
  // Sets only the keys that this theme has itself; a key it lacks keeps what was set before.
  if (const ThemeStringKeysSetting* theme = _catalog.Find(Theme()))
    for (const auto& [key, color] : theme->Colors) engine::palette::Set(key, color);
}

std::optional<engine::Color> ThemeManager::GetColor(std::string_view key) const {
  return _catalog.GetColor(Theme(), key);
}
std::optional<engine::Sprite> ThemeManager::GetSprite(std::string_view key) const {
  return _catalog.GetSprite(Theme(), key);
}
std::optional<bool> ThemeManager::GetState(std::string_view key) const {
  return _catalog.GetState(Theme(), key);
}

// For everybody ---------------------------------------------------------------------------------

void ThemeManager::SetThemeStatic(int index) {
  if (_instance) _instance->SetTheme(index);
}

int ThemeManager::ThemeCount() {
  return _instance ? static_cast<int>(_instance->_catalog.Themes.size()) : -1;
}

std::optional<std::string> ThemeManager::ThemeName() {
  const auto* theme = _instance ? _instance->_catalog.Find(_instance->Theme()) : nullptr;
  return theme ? std::optional(theme->SettingName) : std::nullopt;
}

// Puts the question to the manager, then to the providers, until one has an answer.
template <class Question>
auto ThemeManager::Ask(Question question) {
  // What counts is whether there is an answer, not its value: a state of false ends the search
  // just as true does. Without a manager the providers aren't asked either.
  auto answer = _instance ? question(*_instance) : decltype(question(*_instance))();
  if (_instance)
    for (std::size_t i = 0; !answer && i < _themeProviders.size(); ++i)
      answer = question(*_themeProviders[i]);
  return answer;
}

std::optional<engine::Color> ThemeManager::GetColorStatic(std::string_view key) {
  return Ask([key](auto& source) { return source.GetColor(key); });
}
std::optional<engine::Sprite> ThemeManager::GetSpriteStatic(std::string_view key) {
  return Ask([key](auto& source) { return source.GetSprite(key); });
}
std::optional<bool> ThemeManager::GetStateStatic(std::string_view key) {
  return Ask([key](auto& source) { return source.GetState(key); });
}

void ThemeManager::RegisterThemeProvider(IThemeProvider* provider) {
  // A null or repeated provider is ignored, so one call of UnregisterThemeProvider is enough to
  // take it out.
  if (provider && std::ranges::find(_themeProviders, provider) == _themeProviders.end())
    _themeProviders.push_back(provider);
}

bool ThemeManager::UnregisterThemeProvider(IThemeProvider* provider) {
  return std::erase(_themeProviders, provider) > 0;
}

}  // namespace ui::themes
