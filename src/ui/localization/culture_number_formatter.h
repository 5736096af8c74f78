#pragma once
#include <string_view>

#include "core/util/text_format.h"
#include "ui/localization/localization_text_file_provider.h"

namespace ui {

// Writes numbers as the player's language does: 1,234.5 or 1.234,5.
class CultureNumberFormatter {
 public:
  explicit CultureNumberFormatter(const LocalizationTextFileProvider& provider)
      : _provider(provider) {}

  // Takes the separators of the present language.
  void ConfigureCultureInfo();

  // By one of the patterns of core::FormatNumber: "N0", "0.##".
  template <core::Number T>
  std::string FormatNumber(T number, std::string_view pattern) const {
    return InDigits(core::FormatNumber(number, pattern, _separators));
  }
  // Puts values into the places of a text. A number whose place has no pattern gets separators and
  // at most two decimals; words are seen as they are written, whoever wrote them.
  std::string Fill(const std::string& text, const std::vector<engine::TextValue>& values) const;

  // For core::FormatWith.
  const core::NumberSeparators& Separators() const { return _separators; }

 private:
  std::string InDigits(std::string number) const;

  const LocalizationTextFileProvider& _provider;
  core::NumberSeparators _separators;
};

}  // namespace ui
