/*
 * Writes numbers and fills placeholders with separators built in two layers: those the ICU library
 * gives for the active file's first language, then any that the provider has configured.
 * ConfigureCultureInfo stores the result, so it has to run again after a change of language before
 * formatting follows it. Digits are converted last, on the finished number.
 */
#include "ui/localization/culture_number_formatter.h"

#include <unicode/dcfmtsym.h>

#include "engine/draw/text/text_markup.h"
#include "ui/localization/arabic_fixer.h"

namespace ui {

// Digits are the same in all languages, as on the board, so their usual separators go with them.
static core::NumberSeparators UsualSeparators(const LocalizationTextFile* file) {
  if (!file || file->Languages.empty()) return {};
  using Symbols = icu::DecimalFormatSymbols;
  // Written the old way: for "-u-nu-latn" the library would read large tables first.
  const std::string name = file->Languages.front().ToText() + "@numbers=latn";
  // ICU calls do nothing when the code they get already holds a failure, so it must start as
  // success.
  UErrorCode error = U_ZERO_ERROR;
  const Symbols symbols(icu::Locale(name.c_str()), error);
  if (U_FAILURE(error)) return {};
  // Both start empty because toUTF8String appends to its target.
  core::NumberSeparators separators{"", ""};
  symbols.getConstSymbol(Symbols::kGroupingSeparatorSymbol).toUTF8String(separators.Group);
  symbols.getConstSymbol(Symbols::kDecimalSeparatorSymbol).toUTF8String(separators.Decimal);
  return separators;
}

void CultureNumberFormatter::ConfigureCultureInfo() {
  _separators = UsualSeparators(_provider.ActualFile());
  const std::string group = _provider.GetSeparator(SeparatorType::NumberGroupSeparator);
  const std::string decimal = _provider.GetSeparator(SeparatorType::NumberDecimalSeparator);
  // An empty string means that nothing is configured, and the usual separator stays.
  if (!group.empty()) _separators.Group = group;
  if (!decimal.empty()) _separators.Decimal = decimal;
}

std::string CultureNumberFormatter::InDigits(std::string number) const {
  const bool isEastern = _provider.IsArabic() && _provider.Files().UseHindu;
  // The first true keeps vowel marks, so only digits change: "12" becomes "١٢".
  return isEastern ? ArabicFixer::Fix(number, true, true) : number;
}

std::string CultureNumberFormatter::Fill(const std::string& text,
                                         const std::vector<engine::TextValue>& values) const {
  const auto write = [this](const engine::TextValue& value,
                            std::string_view pattern) -> std::optional<std::string> {
    // Words skip InDigits, so digits inside them stay as they are.
    if (!value.IsNumber())
      return core::WriteValue(engine::AsWritten(value.ToText()), pattern, _separators);
    // Without a pattern, 1234.5 becomes "1,234.5" where the separators are a comma and a point.
    const auto written =
        core::WriteValue(value, pattern.empty() ? "#,##0.##" : pattern, _separators);
    return written ? std::optional(InDigits(*written)) : std::nullopt;
  };
  return core::FillPlaceholders(text, values, write);
}

}  // namespace ui
