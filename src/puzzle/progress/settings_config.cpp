/*
 * Loads the configuration of the switches once, when the manager is made, and lists the keys in
 * the order of their dictionary.
 */
#include "puzzle/progress/settings_config.h"

#include <stdexcept>

#include "engine/scene/settings.h"

namespace puzzle {

std::vector<SettingsItemType> SOSettingsConfig::SettingsItemsKeys() const {
  std::vector<SettingsItemType> keys;
  for (const auto& [key, item] : settingsItemsDictionary) keys.push_back(key);
  return keys;
}

SettingsConfigManager::SettingsConfigManager() {
  auto configs = engine::LoadSettings<SOSettingsConfigs>("settings/settings_config.json");
  // Without this file there are no start values, so no manager comes into being.
  if (!configs) throw std::runtime_error("the game's own settings file can't be read");
  settingsConfigs = std::move(*configs);
}

}  // namespace puzzle
