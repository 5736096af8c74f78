#pragma once
#include <array>
#include <vector>

#include "ui/localization/localization_text_files.h"

namespace ui {

// Finds the language file for one of the player's languages.
struct LocalizationFileSelector {
  // The best file of each kind of match, null where there is none: the very language, its script,
  // its country, a file for the language wherever it is spoken, any file of the language. Of
  // several equally good ones the last counts.
  using Preferred = std::array<const LocalizationTextFile*, 5>;
  static Preferred SelectPreferredFiles(const LocalizationLanguage& language,
                                        const std::vector<LocalizationTextFile>& files);

  // The best of them all, or null.
  static const LocalizationTextFile* SelectPreferredFile(
      const LocalizationLanguage& language, const std::vector<LocalizationTextFile>& files);
};

}  // namespace ui
