#pragma once
#include <concepts>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/math.h"

namespace core {

// What a language puts between thousands, and before the fraction.
struct NumberSeparators {
  std::string Group = ",";
  std::string Decimal = ".";
};

template <class T>
concept Number = (std::integral<T> || std::floating_point<T>)&&!std::same_as<T, bool>;

// A number by a pattern; one that is no pattern gives it plain.
//   "N0" 12,346    "F2" 12345.60    "D2" 07    "X2" 0F    "00" 07    "0.##" 3.1    "#,##0.0"
//   12,345.6
// Halves are rounded away from zero.
template <Number T>
std::string FormatNumber(T number, std::string_view pattern,
                         const NumberSeparators& separators = {});

// Puts values into a text: Format("{0} of {1:N0}", 3, 1200) is "3 of 1,200", and "{{0}}" is "{0}".
// Never fails: a placeholder that can't be filled stays as it stands.
template <class... Values>
std::string Format(std::string_view text, const Values&... values);
// The same with numbers as a language writes them.
template <class... Values>
std::string FormatWith(const NumberSeparators& separators, std::string_view text,
                       const Values&... values);

// ------------------------------------------------------------------------------------------------

// What fills a placeholder: a text, or a number as its shortest decimal text.
class FormatValue {
 public:
  FormatValue(std::string_view text) : _text(text) {}
  template <Number T>
  FormatValue(T number) : _isNumber(true) {
    if constexpr (std::integral<T>)
      _text = std::to_string(number);
    else
      _text = engine::NumberText(number);
  }

  // Nothing when the pattern is none for this value; an empty one always is.
  std::optional<std::string> ToText(std::string_view pattern,
                                    const NumberSeparators& separators) const;

 private:
  std::string _text;
  bool _isNumber = false;
};

std::string FillPlaceholders(std::string_view text, std::span<const FormatValue> values,
                             const NumberSeparators& separators);

template <Number T>
std::string FormatNumber(T number, std::string_view pattern, const NumberSeparators& separators) {
  const FormatValue value(number);
  if (auto text = value.ToText(pattern, separators)) return *text;
  return *value.ToText({}, separators);
}

template <class... Values>
std::string FormatWith(const NumberSeparators& separators, std::string_view text,
                       const Values&... values) {
  // One more, since there are no arrays of nothing.
  const FormatValue all[] = {FormatValue(values)..., FormatValue("")};
  return FillPlaceholders(text, std::span(all, sizeof...(Values)), separators);
}
template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
  return FormatWith(NumberSeparators(), text, values...);
}

}  // namespace core
