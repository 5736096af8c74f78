#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/text_value.h"

namespace core {

// What a language puts between thousands, and before the fraction.
struct NumberSeparators {
  std::string Group = ",";
  std::string Decimal = ".";
};

template <class T>
concept Number = engine::TextNumber<T>;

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

// Nothing when the pattern is none for this value; an empty one always is.
std::optional<std::string> WriteValue(const engine::TextValue& value, std::string_view pattern,
                                      const NumberSeparators& separators);

// Puts values into the places of a text, each as `write` says; one that it can't write stays as it
// stands.
using ValueWriter =
    std::function<std::optional<std::string>(const engine::TextValue&, std::string_view pattern)>;
std::string FillPlaceholders(std::string_view text, std::span<const engine::TextValue> values,
                             const ValueWriter& write);

template <Number T>
std::string FormatNumber(T number, std::string_view pattern, const NumberSeparators& separators) {
  const engine::TextValue value(number);
  if (auto text = WriteValue(value, pattern, separators)) return *text;
  return *WriteValue(value, {}, separators);
}

template <class... Values>
std::string FormatWith(const NumberSeparators& separators, std::string_view text,
                       const Values&... values) {
  // One more, since there are no arrays of nothing.
  const engine::TextValue all[] = {engine::TextValue(values)..., engine::TextValue()};
  return FillPlaceholders(text, std::span(all, sizeof...(Values)),
                          [&](const engine::TextValue& value, std::string_view pattern) {
                            return WriteValue(value, pattern, separators);
                          });
}
template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
  return FormatWith(NumberSeparators(), text, values...);
}

}  // namespace core
