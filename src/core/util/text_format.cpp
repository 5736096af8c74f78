/*
 * Writes values by short patterns and puts them into the placeholders of a text. FillPlaceholders
 * finds the places and hands each value to a writer; WriteValue turns letter patterns such as "N2"
 * into digit patterns, which an ICU format then carries out. Numbers travel as decimal text, so
 * rounding works on the digits a reader would see. A pattern that doesn't fit gives nothing, and
 * the caller decides what to show instead.
 */
#include "core/util/text_format.h"

#include <unicode/decimfmt.h>

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <map>
#include <memory>
#include <tuple>

namespace core {
namespace {

std::optional<int> ParseDigits(std::string_view text) {
  int number = 0;
  const char* end = text.data() + text.size();
  const auto [next, error] = std::from_chars(text.data(), end, number);
  // An empty text, a minus value, trailing characters and a number too large for int all fail
  // here.
  const bool isWhole = error == std::errc() && next == end && number >= 0;
  return isWhole ? std::optional(number) : std::nullopt;
}

// "N2" as the digits that it stands for: "#,##0.00". Nothing when it has no such letter.
std::optional<std::string> DigitsOf(char letter, int count) {
  // "D" and "D0" still need one digit, while "D2" becomes "00".
  if (letter == 'D') return std::string(std::max(count, 1), '0');
  if (letter != 'N' && letter != 'F') return std::nullopt;
  std::string digits = letter == 'N' ? "#,##0" : "0";
  if (count > 0) digits.append(1, '.').append(count, '0');
  return digits;
}

std::optional<std::string> ToHexadecimal(std::string_view decimal, int digits, bool isUpper) {
  std::int64_t number = 0;
  std::from_chars(decimal.data(), decimal.data() + decimal.size(), number);
  // Sixteen digits hold 64 bits. A negative number is written as its two's complement, so -1 gives
  // sixteen times f.
  char buffer[16];
  const auto end =
      std::to_chars(std::begin(buffer), std::end(buffer), static_cast<std::uint64_t>(number), 16)
          .ptr;
  std::string text(std::begin(buffer), end);
  if (isUpper)
    std::ranges::transform(text, text.begin(), [](char c) { return c >= 'a' ? c - 32 : c; });
  if (static_cast<int>(text.size()) < digits) text.insert(0, digits - text.size(), '0');
  return text;
}

std::unique_ptr<icu::DecimalFormat> MakeFormat(const std::string& digits,
                                               const NumberSeparators& separators) {
  using Symbols = icu::DecimalFormatSymbols;
  UErrorCode error = U_ZERO_ERROR;
  // The root locale keeps the device's language out; the two separators come from the caller.
  Symbols symbols(icu::Locale::getRoot(), error);
  symbols.setSymbol(Symbols::kDecimalSeparatorSymbol,
                    icu::UnicodeString::fromUTF8(separators.Decimal));
  symbols.setSymbol(Symbols::kGroupingSeparatorSymbol,
                    icu::UnicodeString::fromUTF8(separators.Group));
  auto format =
      std::make_unique<icu::DecimalFormat>(icu::UnicodeString::fromUTF8(digits), symbols, error);
  if (U_FAILURE(error)) return nullptr;
  // ICU would otherwise round halves to the even neighbour and write 0.125 by "0.##" as 0.12
  // instead of 0.13.
  format->setRoundingMode(icu::DecimalFormat::kRoundHalfUp);
  return format;
}

// The game has a handful of them, and making one takes longer than writing a hundred numbers.
const icu::DecimalFormat* FindFormat(const std::string& digits,
                                     const NumberSeparators& separators) {
  constexpr std::size_t Most = 64;
  using Key = std::tuple<std::string, std::string, std::string>;
  // One store per thread, so no lock is needed.
  thread_local std::map<Key, std::unique_ptr<icu::DecimalFormat>> formats;
  // Emptying the store ends all formats handed out before, so an answer may be used just until the
  // next call on this thread.
  if (formats.size() == Most) formats.clear();
  const auto [place, isNew] =
      formats.try_emplace({digits, separators.Group, separators.Decimal}, nullptr);
  // A null for a bad pattern is stored too, which saves building it again on each use.
  if (isNew) place->second = MakeFormat(digits, separators);
  return place->second.get();
}

// A number by a pattern of digits: "0.##".
std::optional<std::string> WriteDigits(const std::string& decimal, const std::string& digits,
                                       const NumberSeparators& separators) {
  const icu::DecimalFormat* format = FindFormat(digits, separators);
  if (!format) return std::nullopt;
  UErrorCode error = U_ZERO_ERROR;
  icu::UnicodeString written;
  format->format(icu::StringPiece(decimal), written, nullptr, error);
  if (U_FAILURE(error)) return std::nullopt;

  std::string text;
  written.toUTF8String(text);
  // What is rounded to zero has no sign.
  const bool isZero = text.find_first_of("123456789") == text.npos;
  // For example, -0.001 by "0.00" comes back as "-0.00" and leaves as "0.00".
  return isZero && text.starts_with('-') ? text.substr(1) : text;
}

}  // namespace

std::optional<std::string> WriteValue(const engine::TextValue& value, std::string_view pattern,
                                      const NumberSeparators& separators) {
  const std::string plain = value.ToText();
  if (pattern.empty()) {
    const std::size_t point = value.IsNumber() ? plain.find('.') : plain.npos;
    return point == plain.npos ? plain : std::string(plain).replace(point, 1, separators.Decimal);
  }
  if (!value.IsNumber()) return std::nullopt;
  if (pattern.find_first_not_of("0#.,") == pattern.npos)
    return WriteDigits(plain, std::string(pattern), separators);

  constexpr int MostDigits = 20, UsualFraction = 2;
  // Small letters mean the same as capitals, except that "x" also asks for small hexadecimal
  // digits.
  const char letter = static_cast<char>(pattern[0] >= 'a' ? pattern[0] - 32 : pattern[0]);
  const bool isForWhole = letter == 'D' || letter == 'X';
  const bool isWhole = plain.find_first_not_of("-0123456789") == plain.npos;
  // A lone "N" or "F" gets two fraction digits, a lone "D" or "X" no minimum. "N?" yields no count
  // and is refused below.
  const auto count =
      pattern.size() == 1 ? (isForWhole ? 0 : UsualFraction) : ParseDigits(pattern.substr(1));
  if (!count || *count > MostDigits || (isForWhole && !isWhole)) return std::nullopt;
  if (letter == 'X') return ToHexadecimal(plain, *count, pattern[0] == letter);
  const auto digits = DigitsOf(letter, *count);
  return digits ? WriteDigits(plain, *digits, separators) : std::nullopt;
}

std::string FillPlaceholders(std::string_view text, std::span<const engine::TextValue> values,
                             const ValueWriter& write) {
  std::string result;
  // Goes through the text once. Values are added to the result and not searched again, so braces
  // inside a value stay as they are. "{{{0}}}" with 5 gives "{" for the first pair, then 5, then
  // "}" for the last pair.
  for (std::size_t at = 0; at < text.size(); ++at) {
    const char c = text[at];
    const bool isDoubled = (c == '{' || c == '}') && text.substr(at + 1).starts_with(c);
    const std::size_t end = c == '{' && !isDoubled ? text.find('}', at) : text.npos;
    if (end != text.npos) {
      const std::string_view inside = text.substr(at + 1, end - at - 1);
      const std::size_t colon = std::min(inside.find(':'), inside.size());
      const auto index = ParseDigits(inside.substr(0, colon));
      // Without a colon this starts at the end and is empty; substr would throw for a start beyond
      // it.
      const auto pattern = inside.substr(std::min(colon + 1, inside.size()));
      if (index && *index < std::ssize(values))
        if (const auto filled = write(values[*index], pattern)) {
          result += *filled;
          // Stands on the closing brace; the loop's own step then moves past it.
          at = end;
          continue;
        }
    }
    // An unfilled placeholder gives up just its opening brace here, and the search goes on right
    // behind it. So "{x {0}" still gets its second place filled.
    result += c;
    if (isDoubled) ++at;
  }
  return result;
}

}  // namespace core
