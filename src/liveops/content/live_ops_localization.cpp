/*
 * Adds an event's texts to the game's LocalizationController as one more provider, and looks texts
 * up there. RegisterSettings fits a copy of the event's languages to those of the game before
 * adding it, and UnregisterSettings finds the provider again by its name. FormatTimer gets its
 * unit letters through GetTranslation, so an event can word them itself.
 */
#include "liveops/content/live_ops_localization.h"

#include "engine/ui/graphics/text_table.h"
#include "ui/localization/language_code.h"
#include "ui/localization/localization_extension.h"
#include "ui/localization/time_left.h"

namespace liveops {

using ui::LocalizationController;

static std::string Kind() { return "LiveOps"; }

// One of its own for each.
static std::string NameOf(const LiveOpsLocalization::SettingsPtr& settings) {
  // The name is the address, so a provider is removed only with the very pointer it was registered
  // with; loading the package again gives another name.
  return std::to_string(reinterpret_cast<std::uintptr_t>(settings.get()));
}

// A language that an event lacks is served by a relative: "ptbr" by "pt".
static void ServeRelatives(std::vector<ui::LocalizationTextFile>& files,
                           const std::vector<std::string>& wanted) {
  for (const std::string& code : wanted) {
    if (!ui::FixCode(code, files).empty()) continue;
    // For "ptbr" this looks for "pt", whose file then lists both codes and so serves both.
    const std::string relative = ui::FixCode(code.substr(0, 2), files);
    for (ui::LocalizationTextFile& file : files)
      if (file.Code() == relative) file.LanguageCode += "," + code;
  }
}

void LiveOpsLocalization::RegisterSettings(const SettingsPtr& settings) {
  LocalizationController* game = LocalizationController::Instance;
  if (!game || !settings) return;
  // A copy, since the settings are const and shared, while the default marks and codes are changed
  // below.
  ui::LocalizationTextFiles languages = settings->Languages;
  const std::string other = ui::FixCode(game->GetDefault(), languages.FilesList);
  for (auto& file : languages.FilesList) file.IsDefault = file.Code() == other;
  ServeRelatives(languages.FilesList, game->GetLanguagesList());
  auto texts = std::make_unique<ui::AdditionalLocalizationTextFileProvider>(
      Kind(), NameOf(settings), std::move(languages), 0);
  texts->OwnKeys = "liveops_";
  // This has to come before the provider is moved into the controller.
  texts->Initialize(game->GetActual());
  game->TryAddAdditionalProvider(std::move(texts));
  engine::text_table::Changed().Raise();
}

void LiveOpsLocalization::UnregisterSettings(const SettingsPtr& settings) {
  LocalizationController* game = LocalizationController::Instance;
  if (game && settings) game->TryRemoveProvider(Kind(), NameOf(settings));
}

std::string LiveOpsLocalization::GetTranslation(const std::string& key) {
  const LocalizationController* game = LocalizationController::Instance;
  std::string text;
  // An empty text of the event counts as missing, so the adapter is asked next.
  if (game && !game->GetValueByKey(key, Kind(), false).empty())
    text = ui::LocalizationExtension::GetLocalization(*game, key, Kind());
  else if (Adapter)
    text = Adapter->GetTranslation(key);
  return text.empty() ? key : text;
}

std::string LiveOpsLocalization::FormatTimer(double seconds) {
  return ui::TimeLeft(seconds, [](const char* unit) {
    return GetTranslation(std::string("liveops_active_timer_") + unit);
  });
}

}  // namespace liveops
