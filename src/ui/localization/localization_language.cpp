/*
 * Splits a written language code into its parts and joins them again in two orders: the script
 * before the country in ToText, after it in ToString.
 */
#include "ui/localization/localization_language.h"

#include "ui/localization/language_code.h"

namespace ui {

std::optional<LocalizationLanguage> LocalizationLanguage::Parse(std::string_view text) {
  constexpr std::size_t ScriptLength = 4;
  const std::vector<std::string> parts = LanguageCodeParts(text);
  LocalizationLanguage language;
  // The first part is told by its place, the later ones by their length: in zh_Hant_TW the four
  // letters make the script and TW the country.
  for (const std::string& part : parts) {
    if (&part == &parts.front())
      language.Code = part;
    else if (part.size() == ScriptLength && language.Script.empty())
      language.Script = part;
    else if (language.Country.empty())
      language.Country = part;
  }
  return language.IsValid() ? std::optional(language) : std::nullopt;
}

std::string LocalizationLanguage::ToText() const {
  std::string text = Code;
  for (const std::string& part : {Script, Country})
    if (!part.empty()) text.append("-").append(part);
  return text;
}

std::string LocalizationLanguage::ToString() const { return Code + Country + Script; }

}  // namespace ui
