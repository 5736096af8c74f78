/*
 * Carries switches, theme and known tutorials over from the settings table of the earlier iOS
 * edition. Both functions look up the old names one by one and write at once: the first through
 * the services it is given, the second straight into the preferences of the device.
 */
#include "migration/ios/settings_migration_ios.h"

#include "engine/device/preferences.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"

namespace migration {

void MigrateSettings(const SettingsDTO& old, const OldEdition::Services& services) {
  using enum puzzle::SettingsItemType;
  constexpr std::pair<const char*, puzzle::SettingsItemType> items[] = {
      {"bSounds", Sound},
      {"bTimer", Timer},
      {"bScore", Score},
      {"allowIdleTimerDisabled", ScreenAutoLock},
      {"bNumberFirst", NumberFirstInput},
      {"bGameOver", MistakesLimit},
      {"bShowConflicts", HighlightDuplicates},
      {"bHighlightAreas", HighlightAreas},
      {"bAutoRemoveNotes", AutoRemoveNotes},
      {"bHighlightIdenticalNumbers", HighlightIdenticalNumbers},
      {"bHideNumbers", DisableUsedNumbers},
      {"bAutoCheck", AutoCheckMistakes},
      {"bSmartHints", SmartHint}};
  // A switch is on when its old value is 1, and any other number turns it off. The screen lock is
  // the reverse: the old setting tells that the screen stays awake, so 0 there means that it
  // locks.
  for (const auto& [name, item] : items)
    if (const auto value = old.TryGetInt(name))
      services.Settings.SetValue(item, *value == (item == ScreenAutoLock ? 0 : 1));

  using enum ui::ThemeState;
  // A number other than 1 or 2 gives the white theme; without a number the present theme stays.
  if (const auto theme = old.TryGetInt("active_color_theme"))
    services.Themes.SetTheme(*theme == 1 ? Sepia : *theme == 2 ? Black : White);
  if (const auto isSynced = old.TryGetInt("dark_mode_sync_2"))
    services.Themes.SetSyncThemeSwitchValue(*isSynced == 1);
}

void MigrateTutorials(const SettingsDTO& old) {
  auto& preferences = engine::Preferences::Get();
  preferences.SetInteger(puzzle::PrefsConsts::IsZendeskMyTicketsButtonActiveKey, 1);
  // A missing value doesn't equal 1, so that tutorial isn't marked as known. A mark that is
  // already there isn't taken away.
  for (const auto& [name, mode] : {std::pair("help_at_start_2", puzzle::GameMode::Classic),
                                   {"help_at_start_killer_showed", puzzle::GameMode::Killer}})
    if (old.TryGetInt(name) == 1) preferences.SetInteger(puzzle::GetPrefsKey(mode), 1);
}

}  // namespace migration
