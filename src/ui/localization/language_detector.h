#pragma once
#include <vector>

#include "ui/localization/localization_language.h"

namespace ui {

// What the player has set on the desktop.
struct LanguageDetector {
  // The preferred languages, the most wanted first.
  static std::vector<LocalizationLanguage> GetLanguages();
};

}  // namespace ui
