/*
 * Turns the stored settings text into a map of switches and back. LoadOrDefault tries the present
 * form first, then the flat record of flags, then falls back to the start values from the config;
 * the result becomes _settingsValues. The getters read that map and not the store. SetValue
 * changes the map, writes it whole and then raises Changed, while the hiding flag is changed in
 * memory alone. ValueOf judges the text both on loading and in GetValue, so damaged stored values
 * are dropped before GetValue could throw over them.
 */
#include "puzzle/progress/global_settings.h"

#include <algorithm>
#include <stdexcept>

#include "core/util/screen_utils.h"
#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "puzzle/progress/game_constants.h"

namespace puzzle {
namespace {

const char* ToText(bool value) { return value ? "True" : "False"; }

// What an item's text says; nothing when it is neither true nor false.
std::optional<bool> ValueOf(const GlobalSettingsItem& item) {
  // Case and blanks don't matter, so " TRUE " is true. A value that was never set reads as empty
  // text and thus as false, which also lets such an item survive the filter in LoadOrDefault.
  const std::string text = core::ToLower(core::WithoutBlanks(item.value.value_or("")));
  if (text == "true") return true;
  if (text == "false" || text.empty()) return false;
  return std::nullopt;
}

// As the first editions stored them: one flat record of flags.
struct OldSettings {
  bool CellZoom = false, Sound = false, Timer = false, Score = false, HighlightAreas = false;
  bool NumberFirstInput = false, HighlightIdenticalNumbers = false, MistakesLimit = false;
  bool AutoCheckMistakes = false, HighlightDuplicates = false, DisableUsedNumbers = false;
  bool AutoRemoveNotes = false, KakuroCombinations = false;

  using Described =
      engine::Fields<&OldSettings::CellZoom, &OldSettings::Sound, &OldSettings::Timer,
                     &OldSettings::Score, &OldSettings::HighlightAreas,
                     &OldSettings::NumberFirstInput, &OldSettings::HighlightIdenticalNumbers,
                     &OldSettings::MistakesLimit, &OldSettings::AutoCheckMistakes,
                     &OldSettings::HighlightDuplicates, &OldSettings::DisableUsedNumbers,
                     &OldSettings::AutoRemoveNotes, &OldSettings::KakuroCombinations>;

  // Its fields bear the names of the switches.
  std::map<SettingsItemType, std::string> ConvertToDictionary() {
    std::map<SettingsItemType, std::string> values;
    // Each field must be a bool and bear a name that SettingsItemType has too, because the result
    // of EnumFrom is dereferenced unchecked. Renaming either side alone breaks the conversion.
    for (const engine::FieldInfo& field : engine::TypeOf<OldSettings>().Fields)
      values[*engine::EnumFrom<SettingsItemType>(field.Name)] =
          ToText(*static_cast<bool*>(field.Address(this)));
    return values;
  }
};

// The hiding flag is worked out once and then stored with the item. A later change in the config
// doesn't reach items that are already stored.
GlobalSettingsItem StartItem(const SettingsConfigItem& config) {
  return {config.startValue,
          config.hide || (config.hideForTablets && core::ScreenUtils::IsTablet())};
}

GlobalSettings::Items StartItems(const SOSettingsConfig& config) {
  GlobalSettings::Items items;
  for (const auto& [type, item] : config.settingsItemsDictionary) items[type] = StartItem(item);
  return items;
}

// The config decides which switches exist: an old flag without a row there is dropped, and a row
// the old record doesn't know takes its start value. From {"Sound":false}, Sound becomes "False"
// while Autocomplete, which has no old flag, begins as configured.
GlobalSettings::Items Converted(OldSettings old, const SOSettingsConfig& config) {
  const auto values = old.ConvertToDictionary();
  GlobalSettings::Items items;
  for (const auto& [type, item] : config.settingsItemsDictionary) {
    const auto value = values.find(type);
    items[type] = {value == values.end() ? item.startValue : value->second, item.hide};
  }
  return items;
}

}  // namespace

std::unique_ptr<GlobalSettings> GlobalSettings::LoadOrDefault(const SOSettingsConfig& config) {
  const std::string stored = engine::Preferences::Get().GetText(PrefsConsts::Settings);
  const bool isObject = stored.find('{') != stored.npos;  // "null" is as good as nothing
  if (isObject) {
    // The flat record has a bare flag where this form has an object, so it fails here and gets its
    // turn below.
    if (auto items = engine::FromJson<Items>(stored)) {
      // A damaged value counts as missing: it must not keep the game from starting.
      std::erase_if(*items, [](const auto& item) { return !ValueOf(item.second); });
      // Runs after the damaged values are gone, so one marked needUpdate comes back with its start
      // value; without that mark it stays missing and reads as false. Dropping a value alone
      // doesn't cause a save.
      if (CheckUpdate(*items, config)) Save(*items);
      return std::make_unique<GlobalSettings>(std::move(*items));
    }
    if (const auto old = engine::FromJson<OldSettings>(stored)) {
      auto settings = std::make_unique<GlobalSettings>(Converted(*old, config));
      // Stored at once in the present form, so the next start no longer needs the conversion.
      settings->Save();
      return settings;
    }
  }
  // An empty store is an ordinary first start and gives no warning. The start values are not
  // written here, so unreadable text stays in the store until the next save.
  if (!stored.empty()) engine::LogWarning("Stored settings can't be read; the usual ones are used");
  return std::make_unique<GlobalSettings>(StartItems(config));
}

bool GlobalSettings::CheckUpdate(Items& items, const SOSettingsConfig& config) {
  bool isAnyAdded = false;
  for (const auto& [type, item] : config.settingsItemsDictionary) {
    // A switch that is present keeps its stored value and hiding flag, even when the config has
    // changed.
    if (!item.needUpdate || items.contains(type)) continue;
    items[type] = StartItem(item);
    isAnyAdded = true;
  }
  return isAnyAdded;
}

bool GlobalSettings::GetValue(SettingsItemType item) const {
  const auto found = _settingsValues.find(item);
  if (found == _settingsValues.end()) return false;
  if (const std::optional<bool> value = ValueOf(found->second)) return *value;
  // The value is certainly set here, since ValueOf takes an unset one for false.
  throw std::invalid_argument("'" + *found->second.value + "' is neither true nor false");
}

void GlobalSettings::SetValue(SettingsItemType item, bool value) {
  // Creates the item, not hidden, if it is missing. Saving comes before raising, so a listener
  // that reads the store finds the new value.
  _settingsValues[item].value = ToText(value);
  Save();
  Changed.Raise(item);
}

bool GlobalSettings::GetHideInSettingsPanelValue(SettingsItemType item) const {
  const auto found = _settingsValues.find(item);
  return found != _settingsValues.end() && found->second.hideInSettingsPanel;
}

void GlobalSettings::SetHideInSettingsPanelValue(SettingsItemType item, bool hide) {
  // For a missing switch this creates an item without a value, which GetValue reads as false.
  _settingsValues[item].hideInSettingsPanel = hide;
}

void GlobalSettings::Save(const Items& items) {
  engine::Preferences::Get().SetText(PrefsConsts::Settings, engine::ToJson(items));
}

}  // namespace puzzle
