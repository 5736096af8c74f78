#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A colour with its opacity, each from 0 to 1, not premultiplied.
struct Color {
  float R = 1, G = 1, B = 1, A = 1;

  static constexpr Color FromRgb(std::uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f,
            alpha};
  }

  // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA", each also followed by an opacity: "#10272B 48%".
  static std::optional<Color> Parse(std::string_view text);
  std::string ToText() const;

  Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
  Color operator*(const Color& other) const {
    return {R * other.R, G * other.G, B * other.B, A * other.A};
  }
  bool operator==(const Color&) const = default;
};

inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Clear{0, 0, 0, 0};

inline Color Lerp(const Color& from, const Color& to, float part) {
  return {from.R + (to.R - from.R) * part, from.G + (to.G - from.G) * part,
          from.B + (to.B - from.B) * part, from.A + (to.A - from.A) * part};
}

// The same as it is seen on any ground: what is clear has no colour to add.
Color Blend(const Color& from, const Color& to, float part);

}  // namespace engine
