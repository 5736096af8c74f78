/*
 * Trims, folds, parses, tags, joins and splits UTF-8 texts. The functions keep no state;
 * ParseInteger trims through WithoutBlanks, and Folded falls back on ToLower when ICU can't supply
 * its normalizer.
 */
#include "core/util/text_extensions.h"

#include <unicode/normalizer2.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <charconv>
#include <ranges>

#include "core/util/color_extensions.h"
#include "engine/base/math.h"

namespace core {

std::string_view WithoutBlanks(std::string_view text) {
  constexpr std::string_view Blanks = " \t\n\v\f\r";
  const std::size_t first = text.find_first_not_of(Blanks);
  if (first == text.npos) return {};
  // The answer is a view into the caller's text and lives no longer than that.
  return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return lower;
}

std::string Folded(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  const auto* apart = icu::Normalizer2::getNFKDInstance(error);
  if (U_FAILURE(error)) return ToLower(text);
  const auto letters = icu::UnicodeString::fromUTF8({text.data(), std::int32_t(text.size())});
  // Decomposing parts a letter from its accent, so that the loop can drop the accent: "É" becomes
  // "é", then "e" and a mark, then "e".
  const icu::UnicodeString all = apart->normalize(icu::UnicodeString(letters).foldCase(), error);
  icu::UnicodeString plain;
  // Steps by code points, since a letter may take two UTF-16 units.
  for (std::int32_t at = 0; at < all.length(); at = all.moveIndex32(at, 1))
    if (u_charType(all.char32At(at)) != U_NON_SPACING_MARK) plain.append(all.char32At(at));
  std::string folded;
  return plain.toUTF8String(folded);
}

std::optional<std::int64_t> ParseInteger(std::string_view text) {
  text = WithoutBlanks(text);
  // from_chars accepts a minus but no plus. Without the second check "+-5" would pass as -5.
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return std::nullopt;
  }
  std::int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Refuses numbers beyond 64 bits, and also "12a", where reading stops early.
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

std::string ToStringColorize(std::string_view text, const engine::Color& color) {
  const auto inside = [](float channel) { return std::clamp(channel, 0.0f, 1.0f); };
  const engine::Color shown{inside(color.R), inside(color.G), inside(color.B), inside(color.A)};
  return "<color=" + ToStringHexRGBA(shown) + ">" + std::string(text) + "</color>";
}

std::string ToStringSized(std::string_view text, float size) {
  // Always with a point: who reads the tag does not know the player's language.
  return "<size=" + engine::NumberText(size) + ">" + std::string(text) + "</size>";
}

std::string Joined(const std::vector<std::string>& texts, std::string_view between) {
  std::string joined;
  for (const std::string& text : texts) {
    // Compares addresses, not contents, so a later text equal to the first still gets its
    // separator.
    if (&text != &texts.front()) joined += between;
    joined += text;
  }
  return joined;
}

std::vector<std::string> Split(std::string_view text, char between) {
  std::vector<std::string> parts;
  // Neighbouring separators give empty parts: "a,,b" has three.
  for (const auto part : std::views::split(text, between))
    parts.emplace_back(part.begin(), part.end());
  return parts;
}

}  // namespace core
