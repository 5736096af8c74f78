/*
 * Keeps one language file out of a fixed list active and looks texts up in it. A request goes from
 * SetLanguageCode through FixCode and TrySetCode to Activate, which reads the file and puts it in
 * place; when that fails for the wanted code, the default code is tried in the same way.
 */
#include "ui/localization/localization_text_file_provider_base.h"

#include <algorithm>

#include "ui/localization/language_code.h"

namespace ui {

static bool HasCode(const LocalizationTextFile& file, std::string_view code) {
  return std::ranges::count(file.LanguageCodes(), code) > 0;
}

void LocalizationTextFileProviderBase::SetLanguageCode(std::string_view code) {
  if (!code.empty() && code != GetActualCode()) ActivateByCode(code);
}

const std::string* LocalizationTextFileProviderBase::TryGetValue(std::string_view key) const {
  const auto& texts = _actualLocalizationData.LocalizationDictionary;
  const auto found = texts.find(key);
  return found == texts.end() ? nullptr : &found->second;
}

bool LocalizationTextFileProviderBase::HasLanguageCode(std::string_view code) const {
  return std::ranges::any_of(_localizationFiles.FilesList,
                             [&](const LocalizationTextFile& file) { return HasCode(file, code); });
}

const LocalizationTextFile* LocalizationTextFileProviderBase::DefaultFile() const {
  const auto& files = _localizationFiles.FilesList;
  const auto found = std::ranges::find_if(files, &LocalizationTextFile::IsDefault);
  return found == files.end() ? nullptr : &*found;
}

// The file has to be one of _localizationFiles, as its address is kept. That list is const and the
// provider can't be copied, so the pointer stays good.
bool LocalizationTextFileProviderBase::Activate(const LocalizationTextFile& file) {
  const auto text = _localizationFiles.Read(file.File);
  auto data = text ? LocalizationData::Read(*text) : std::nullopt;
  if (!data) return false;
  // Nothing is touched before the data is complete, so the texts and the file change together.
  _actualLocalizationData = std::move(*data);
  _actualFile = &file;
  return true;
}

void LocalizationTextFileProviderBase::ActivateByCode(std::string_view code) {
  if (!TrySetCode(FixCode(code, _localizationFiles.FilesList))) TrySetCode(GetDefaultCode());
}

// A damaged file doesn't end the search: the next one with the same code gets its turn.
bool LocalizationTextFileProviderBase::TrySetCode(const std::string& code) {
  return std::ranges::any_of(_localizationFiles.FilesList, [&](const LocalizationTextFile& file) {
    return HasCode(file, code) && Activate(file);
  });
}

}  // namespace ui
