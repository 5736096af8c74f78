/*
 * Converts levels between their one-character cells, UTF-8 text and the form in which they are
 * written by hand. The first two conversions go through ICU; TranslateLevel reads its input in one
 * pass and turns each run of digits into a single cell.
 */
#include "math_puzzle/generator/level_text.h"

#include <unicode/unistr.h>

#include "math_puzzle/generator/math_field.h"

namespace math_puzzle {

std::string ToUtf8(std::u16string_view cells) {
  std::string text;
  return icu::UnicodeString(cells.data(), static_cast<int>(cells.size())).toUTF8String(text);
}

std::u16string FromUtf8(std::string_view text) {
  const auto cells = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  return {cells.getBuffer(), static_cast<std::size_t>(cells.length())};
}

std::u16string TranslateLevel(std::string_view written) {
  std::u16string cells;
  for (std::size_t i = 0; i < written.size(); ++i) {
    const auto isDigit = [&] {
      return i < written.size() && written[i] >= '0' && written[i] <= '9';
    };
    if (isDigit()) {
      int number = 0;
      for (; isDigit(); ++i) number = number * 10 + written[i] - '0';
      cells += static_cast<char16_t>(number + MathField::FirstNumber);
      // The inner loop stops behind the last digit, and the outer one steps on again. Without this
      // the character after a number would be lost.
      --i;
    } else if (written[i] == '/') {
      cells += u'÷';
    } else if (written[i] == '*') {
      cells += u'×';
    } else if (written[i] != '\n') {
      // Other characters pass unchanged, so blanks, '.', '+' and '=' keep their meaning.
      cells += static_cast<char16_t>(written[i]);
    }
  }
  return cells;
}

}  // namespace math_puzzle
