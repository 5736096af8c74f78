/*
 * Reads colours from text, writes them back and mixes them with regard to their opacity. Parse
 * brings each short form to eight digits, so that one conversion serves them all.
 */
#include "engine/base/color.h"

#include <charconv>
#include <cmath>

#include "engine/base/math.h"

namespace engine {

std::optional<Color> Color::Parse(std::string_view text) {
  // Step 1: an opacity behind the digits.
  float alpha = 1;
  if (const auto blank = text.find(' '); blank != text.npos) {
    std::string_view percent = text.substr(blank + 1);
    if (!percent.ends_with('%')) return std::nullopt;
    percent.remove_suffix(1);
    if (ParseNumbers(percent, &alpha, 1) != 1) return std::nullopt;
    alpha /= 100;
    text = text.substr(0, blank);
  }
  if (!text.starts_with('#')) return std::nullopt;
  text.remove_prefix(1);

  // Step 2: the digits, the short forms with every digit doubled.
  std::string digits(text);
  if (text.size() == 3 || text.size() == 4) {
    digits.clear();
    // "1AF" becomes "11AAFF", and a fourth digit becomes the opacity in the same way.
    for (const char digit : text) digits.append(2, digit);
  }
  if (digits.size() == 6) digits += "ff";
  if (digits.size() != 8) return std::nullopt;
  std::uint32_t value = 0;
  // Reading stops at the first character that is no hexadecimal digit, so the end has to be
  // compared as well.
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + 8, value, 16);
  if (error != std::errc() || end != digits.data() + 8) return std::nullopt;
  // The upper 24 bits are the colour. The two opacities multiply: "#00000080 50%" gives 128 / 255
  // * 0.5, about 0.25.
  return FromRgb(value >> 8, (value & 255) / 255.0f * alpha);
}

Color Blend(const Color& from, const Color& to, float part) {
  const float alpha = from.A + (to.A - from.A) * part;
  // Also keeps the division below from a zero.
  if (alpha <= 0) return to.WithAlpha(0);
  // The target's colour weighs as much as its share of the opacity. Halfway from clear to opaque
  // the opacity is 0.5 and the weight 0.5 * 1 / 0.5 = 1, so the colour of the clear side does not
  // show.
  return Lerp(from, to, part * to.A / alpha).WithAlpha(alpha);
}

std::string Color::ToText() const {
  static constexpr char Digits[] = "0123456789ABCDEF";
  std::string text = "#";
  for (const float part : {R, G, B, A}) {
    const int value = static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
    text += Digits[value / 16];
    text += Digits[value % 16];
  }
  // There are eight digits at this point, so an "FF" at the end is the full opacity and not a part
  // of the colour.
  if (text.ends_with("FF")) text.resize(7);
  return text;
}

}  // namespace engine
