#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace ui {

// A language as devices and language files name it, in small letters: Portuguese of Brazil is
// ("pt", "br", ""), Chinese in traditional letters ("zh", "", "hant").
struct LocalizationLanguage {
  std::string Code;
  std::string Country;
  std::string Script;

  // "pt-BR", "zh_Hant_TW"; what follows the country is left out. Nothing for an empty text.
  static std::optional<LocalizationLanguage> Parse(std::string_view text);
  std::string ToText() const;    // "zh-hant-tw"
  std::string ToString() const;  // "zhhant": how code lists name it, the country before the script

  bool operator==(const LocalizationLanguage&) const = default;
  bool IsValid() const { return *this != LocalizationLanguage(); }

  // What two languages have in common. Parts that are empty match nothing.
  bool IsMatchCode(const LocalizationLanguage& other) const {
    return !Code.empty() && Code == other.Code;
  }
  bool IsMatchCodeAndScript(const LocalizationLanguage& other) const {
    return IsMatchCode(other) && !Script.empty() && Script == other.Script;
  }
  bool IsMatchCodeAndCountry(const LocalizationLanguage& other) const {
    return IsMatchCode(other) && !Country.empty() && Country == other.Country;
  }
  // This one is a bare code, for all its countries and scripts.
  bool IsMatchOnlyOneCode(const LocalizationLanguage& other) const {
    return IsMatchCode(other) && Country.empty() && Script.empty();
  }
};

}  // namespace ui
