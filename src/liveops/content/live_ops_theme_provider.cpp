/*
 * Answers theme lookups from the settings that the present look has for the player's theme, and
 * copies their colours into the shared palette whenever the look or the theme changes.
 */
#include "liveops/content/live_ops_theme_provider.h"

#include "engine/draw/palette.h"

namespace liveops {

void LiveOpsThemeProvider::SetLook(std::shared_ptr<const LiveOpsBundleData> look) {
  _look = std::move(look);
  ThemeChanged(ui::themes::ThemeManager::ThemeName().value_or(""));
}

void LiveOpsThemeProvider::ThemeChanged(const std::string& themeName) {
  // Fetched anew at every change, so that no pointer from an earlier look is kept; null makes all
  // getters answer nothing.
  _settings = _look ? _look->GetThemeSettings(themeName) : nullptr;
  if (!_settings) return;
  for (const auto& [key, color] : _settings->Colors) engine::palette::Set(key, color);
}

std::optional<engine::Color> LiveOpsThemeProvider::GetColor(std::string_view key) {
  return _settings ? _settings->GetColor(key) : std::nullopt;
}
std::optional<engine::Sprite> LiveOpsThemeProvider::GetSprite(std::string_view key) {
  return _settings ? _settings->GetSprite(key) : std::nullopt;
}
std::optional<bool> LiveOpsThemeProvider::GetState(std::string_view key) {
  return _settings ? _settings->GetState(key) : std::nullopt;
}

}  // namespace liveops
