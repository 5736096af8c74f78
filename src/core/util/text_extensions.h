#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/type_info.h"

namespace core {

// A whole number with nothing else around it than blanks and a sign.
std::optional<std::int64_t> ParseInteger(std::string_view text);

// The member that a text names, also by its number; several names may stand between commas.
template <class Enum>
std::optional<Enum> ParseToEnum(std::string_view text);

// A text with the tags that texts on the screen understand: "<color=#FF8000FF>x</color>".
std::string ToStringColorize(std::string_view text, const engine::Color& color);
std::string ToStringSized(std::string_view text, float size);

std::string_view WithoutBlanks(std::string_view text);
// In small letters; those of ASCII only.
std::string ToLower(std::string_view text);
// In small letters of any language, without accents: what players type to find something.
std::string Folded(std::string_view text);
std::string Joined(const std::vector<std::string>& texts, std::string_view between);
std::vector<std::string> Split(std::string_view text, char between);  // an empty text has no parts

// ------------------------------------------------------------------------------------------------

template <class Enum>
std::optional<Enum> ParseToEnum(std::string_view text) {
  if (const auto number = ParseInteger(text)) {
    Enum member{};
    const bool fits = engine::TypeOf<Enum>().SetInteger(&member, *number);
    return fits ? std::optional(member) : std::nullopt;
  }
  std::int64_t value = 0;
  for (std::size_t at = 0; at <= text.size();) {
    const std::size_t comma = std::min(text.find(',', at), text.size());
    const auto member = engine::EnumFrom<Enum>(WithoutBlanks(text.substr(at, comma - at)));
    if (!member) return std::nullopt;
    value |= static_cast<std::int64_t>(*member);
    at = comma + 1;
  }
  return static_cast<Enum>(value);
}

}  // namespace core
