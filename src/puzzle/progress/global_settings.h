#pragma once
#include <map>
#include <optional>
#include <string>

#include "puzzle/progress/settings_config.h"

namespace puzzle {

struct GlobalSettingsItem {
  std::optional<std::string> value;  // "True", "False", or never set
  bool hideInSettingsPanel = false;
  using Described =
      engine::Fields<&GlobalSettingsItem::value, &GlobalSettingsItem::hideInSettingsPanel>;
};

// The player's switches for the whole game. Every change is stored at once and announced.
class GlobalSettings : public ISettings {
 public:
  using Items = std::map<SettingsItemType, GlobalSettingsItem>;

  // What is stored, also by an earlier edition; where nothing usable is, the start values.
  static std::unique_ptr<GlobalSettings> LoadOrDefault(const SOSettingsConfig& config);
  explicit GlobalSettings(Items items = {}) : _settingsValues(std::move(items)) {}

  // False for a switch that is not there.
  bool GetValue(SettingsItemType item) const override;
  // Stores and announces, also when the value stays the same.
  void SetValue(SettingsItemType item, bool value) override;

  bool GetHideInSettingsPanelValue(SettingsItemType item) const;
  // Reaches the store with the next change.
  void SetHideInSettingsPanelValue(SettingsItemType item, bool hide);

  void Save() const { Save(_settingsValues); }
  static void Save(const Items& items);

  // Adds what newer editions brought; true when there was anything.
  static bool CheckUpdate(Items& items, const SOSettingsConfig& config);

 private:
  Items _settingsValues;
};

}  // namespace puzzle
