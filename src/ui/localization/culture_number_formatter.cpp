#include "ui/localization/culture_number_formatter.h"

#include <unicode/dcfmtsym.h>

namespace ui {

// Digits are the same in all languages, as on the board, so their usual separators go with them.
static core::NumberSeparators UsualSeparators(const LocalizationTextFile* file) {
  if (!file || file->Languages.empty()) return {};
  using Symbols = icu::DecimalFormatSymbols;
  const std::string name = file->Languages.front().ToText() + "-u-nu-latn";
  UErrorCode error = U_ZERO_ERROR;
  const Symbols symbols(icu::Locale::forLanguageTag(name, error), error);
  if (U_FAILURE(error)) return {};
  core::NumberSeparators separators{"", ""};
  symbols.getConstSymbol(Symbols::kGroupingSeparatorSymbol).toUTF8String(separators.Group);
  symbols.getConstSymbol(Symbols::kDecimalSeparatorSymbol).toUTF8String(separators.Decimal);
  return separators;
}

void CultureNumberFormatter::ConfigureCultureInfo() {
  _separators = UsualSeparators(_provider.ActualFile());
  const std::string group = _provider.GetSeparator(SeparatorType::NumberGroupSeparator);
  const std::string decimal = _provider.GetSeparator(SeparatorType::NumberDecimalSeparator);
  if (!group.empty()) _separators.Group = group;
  if (!decimal.empty()) _separators.Decimal = decimal;
}

}  // namespace ui
