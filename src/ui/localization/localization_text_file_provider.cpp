#include "ui/localization/localization_text_file_provider.h"

#include <algorithm>
#include <utility>

#include "ui/localization/localization_file_selector.h"

namespace ui {

void LocalizationTextFileProvider::Initialize(const std::vector<LocalizationLanguage>& wanted) {
  if (std::exchange(_isInitialized, true) || ActivateFirst(wanted)) return;
  if (const LocalizationTextFile* file = DefaultFile()) ActivateFirst(file->Languages);
}

// A language whose best file is damaged is passed over, whatever other files it has.
bool LocalizationTextFileProvider::ActivateFirst(const std::vector<LocalizationLanguage>& wanted) {
  return std::ranges::any_of(wanted, [&](const LocalizationLanguage& language) {
    const auto* file = LocalizationFileSelector::SelectPreferredFile(language, Files().FilesList);
    return file && Activate(*file);
  });
}

std::string LocalizationTextFileProvider::GetSeparator(SeparatorType type) const {
  const std::string code = GetActualCode();
  if (code.empty()) return {};
  for (const CultureInfoData& culture : _cultureInfoConfig.CulturesInfo) {
    // A list of codes is looked through as one text.
    if (culture.LanguageCode.empty() || culture.LanguageCode.find(code) == std::string::npos)
      continue;
    const auto found = std::ranges::find(culture.Separators, type, &SeparatorInfo::Type);
    if (found != culture.Separators.end()) return found->Separator;
  }
  return {};
}

}  // namespace ui
