#include "core/util/color_extensions.h"

#include <cstdio>

#include "engine/base/math.h"

namespace core {
namespace {

std::string Hex(float channel) {
  char digits[16];
  const auto value = static_cast<int>(engine::RoundHalfEven(channel * 255.0f));
  std::snprintf(digits, sizeof digits, "%02X", static_cast<unsigned>(value));
  return digits;
}

}  // namespace

std::string ToStringHexRGB(const engine::Color& color) {
  return "#" + Hex(color.R) + Hex(color.G) + Hex(color.B);
}

std::string ToStringHexRGBA(const engine::Color& color) {
  return ToStringHexRGB(color) + Hex(color.A);
}

}  // namespace core
