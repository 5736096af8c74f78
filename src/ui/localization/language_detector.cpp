/*
 * Turns the device's preferred languages into parsed ones, keeping their order and dropping names
 * that Parse gives no language for.
 */
#include "ui/localization/language_detector.h"

#include "engine/device/system.h"

namespace ui {

std::vector<LocalizationLanguage> LanguageDetector::GetLanguages() {
  std::vector<LocalizationLanguage> languages;
  for (const std::string& name : engine::system_info::PreferredLanguages())
    if (auto language = LocalizationLanguage::Parse(name)) languages.push_back(*language);
  return languages;
}

}  // namespace ui
