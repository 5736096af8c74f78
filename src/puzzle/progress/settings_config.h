#pragma once
#include <string>
#include <vector>

#include "puzzle/contract/puzzle_types.h"
#include "puzzle/progress/settings_item.h"

namespace puzzle {

// Where a row stands in its group.
enum class SettingsViewItemState { Single, GroupStart, GroupMiddle, GroupEnd };

// How one switch begins and looks.
struct SettingsConfigItem {
  std::string titleLocalizationKey;
  std::string descriptionLocalizationKey;  // empty: no description
  std::string startValue;                  // "True" or "False"
  bool hide = false;                       // never in the settings window
  bool hideForTablets = false;
  bool withoutDescriptionPanel = false;
  SettingsViewItemState viewState = SettingsViewItemState::Single;
  std::string groupLocalizationKey;       // the title of the group that begins here
  std::vector<GameType> disabledInGames;  // can't be changed while such a level is played
  bool needUpdate = false;                // added to settings that were stored without it

  using Described = engine::Fields<
      &SettingsConfigItem::titleLocalizationKey, &SettingsConfigItem::descriptionLocalizationKey,
      &SettingsConfigItem::startValue, &SettingsConfigItem::hide,
      &SettingsConfigItem::hideForTablets, &SettingsConfigItem::withoutDescriptionPanel,
      &SettingsConfigItem::viewState, &SettingsConfigItem::groupLocalizationKey,
      &SettingsConfigItem::disabledInGames, &SettingsConfigItem::needUpdate>;
};

// All switches of a game mode, in the order in which the settings window lists them.
struct SOSettingsConfig {
  engine::OrderedMap<SettingsItemType, SettingsConfigItem> settingsItemsDictionary;

  std::vector<SettingsItemType> SettingsItemsKeys() const;
  const SettingsConfigItem* GetSettingsConfigItem(SettingsItemType item) const {
    return settingsItemsDictionary.Find(item);
  }
  using Described = engine::Fields<&SOSettingsConfig::settingsItemsDictionary>;
};

struct SOSettingsConfigs {
  engine::OrderedMap<GameMode, SOSettingsConfig> settingsConfigsDictionary;

  // Always those of killer sudoku, whatever is played.
  const SOSettingsConfig& CurrentSettingsConfig() const {
    return settingsConfigsDictionary.At(GameMode::Killer);
  }
  using Described = engine::Fields<&SOSettingsConfigs::settingsConfigsDictionary>;
};

class ISettingsConfigManager {
 public:
  virtual ~ISettingsConfigManager() = default;
  virtual const SOSettingsConfig& CurrentSettingsConfig() const = 0;
};

// Reads them from "settings/settings_config.json".
class SettingsConfigManager : public ISettingsConfigManager {
 public:
  SettingsConfigManager();
  const SOSettingsConfig& CurrentSettingsConfig() const override {
    return settingsConfigs.CurrentSettingsConfig();
  }

 private:
  SOSettingsConfigs settingsConfigs;
};

}  // namespace puzzle
