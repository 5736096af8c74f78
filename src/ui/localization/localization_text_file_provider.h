#pragma once
#include <string>
#include <vector>

#include "ui/localization/culture_info_config.h"
#include "ui/localization/language_detector.h"
#include "ui/localization/localization_text_file_provider_base.h"

namespace ui {

// The game's own texts, in the player's language.
class LocalizationTextFileProvider : public LocalizationTextFileProviderBase {
 public:
  explicit LocalizationTextFileProvider(LocalizationTextFiles files, CultureInfoConfig culture = {})
      : LocalizationTextFileProviderBase(std::move(files)),
        _cultureInfoConfig(std::move(culture)) {}

  // Activates the first of the player's languages that there is a good file for, else the default
  // one. Once.
  void Initialize(
      const std::vector<LocalizationLanguage>& wanted = LanguageDetector::GetLanguages());

  // What the game wants between thousands or before fractions in this language; empty: the usual.
  std::string GetSeparator(SeparatorType type) const;

 private:
  bool ActivateFirst(const std::vector<LocalizationLanguage>& wanted);

  CultureInfoConfig _cultureInfoConfig;
  bool _isInitialized = false;
};

}  // namespace ui
