/*
 * Lets a level read the game's shared switches while keeping a few answers of its own. Plain reads
 * and writes go through the connected GlobalSettings; its changes come back by
 * OnGlobalSettingsChanged and are raised again for those who listen to the level. A stored level
 * is unconnected until OnDeserialized, and meanwhile plain reads give false and writes are
 * dropped.
 */
#include "puzzle/model/local_level_settings.h"

#include "core/container/project_context.h"
#include "puzzle/progress/game_helpers.h"

namespace puzzle {

void LocalLevelSettingsBase::Connect(GlobalSettings* settings) {
  // Leaves the old settings first, so connecting twice doesn't make a change arrive twice.
  if (_globalGlobalSettings)
    _globalGlobalSettings->Changed.Remove<&LocalLevelSettingsBase::OnGlobalSettingsChanged>(this);
  _globalGlobalSettings = settings;
  if (settings) settings->Changed.Add<&LocalLevelSettingsBase::OnGlobalSettingsChanged>(this);
}

void LocalLevelSettingsBase::OnDeserialized() { Connect(core::FindService<GlobalSettings>()); }

bool LocalLevelSettingsBase::GetValue(SettingsItemType item) const {
  return _globalGlobalSettings && _globalGlobalSettings->GetValue(item);
}

void LocalLevelSettingsBase::SetValue(SettingsItemType item, bool value) {
  if (_globalGlobalSettings) _globalGlobalSettings->SetValue(item, value);
}

void LocalLevelSettingsBase::SetHideInSettingsPanelValue(SettingsItemType item, bool hide) {
  if (_globalGlobalSettings) _globalGlobalSettings->SetHideInSettingsPanelValue(item, hide);
}

bool LocalLevelSettings::GetValue(SettingsItemType item) const {
  return item == SettingsItemType::MistakesLimit ? _errorsLimit
                                                 : LocalLevelSettingsBase::GetValue(item);
}

// Can only switch the limit off: once _errorsLimit is false, the game's value is no longer asked.
void LocalLevelSettings::CheckLimit() {
  if (_errorsLimit)
    _errorsLimit = LocalLevelSettingsBase::GetValue(SettingsItemType::MistakesLimit);
}

void LocalLevelSettings::OnDeserialized() {
  // Connect before the check: an unconnected read is false and would end the limit for good.
  LocalLevelSettingsBase::OnDeserialized();
  CheckLimit();
}

void LocalLevelSettings::OnGlobalSettingsChanged(SettingsItemType item) {
  // The limit is settled before listeners are told, so they read the new answer.
  if (item == SettingsItemType::MistakesLimit) CheckLimit();
  LocalLevelSettingsBase::OnGlobalSettingsChanged(item);
}

bool DcLocalLevelSettings::GetValue(SettingsItemType item) const {
  if (item == SettingsItemType::Score && GameplayDataUtils::IsOnlyStandardDifficultyScores())
    return false;
  return LocalLevelSettings::GetValue(item);
}

bool LiveOpsLocalLevelSettings::GetValue(SettingsItemType item) const {
  switch (item) {
    case SettingsItemType::Score:
      return !GameplayDataUtils::IsOnlyStandardDifficultyScores() &&
             LocalLevelSettingsBase::GetValue(item);
    case SettingsItemType::MistakesLimit:
    case SettingsItemType::AutoCheckMistakes:
      return true;
    default:
      return LocalLevelSettingsBase::GetValue(item);
  }
}

}  // namespace puzzle
