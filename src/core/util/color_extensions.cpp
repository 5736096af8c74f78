/*
 * Writes colours as hexadecimal text, both forms through HexText, which appends the channels in
 * the order given.
 */
#include "core/util/color_extensions.h"

#include <cstdio>

#include "engine/base/math.h"

namespace core {
namespace {

std::string HexText(std::initializer_list<float> channels) {
  std::string text = "#";
  for (const float channel : channels) {
    char digits[16];
    // 0.5 gives 127.5, which rounds to the even 128 and is written as 80.
    const auto value = static_cast<int>(engine::RoundHalfEven(channel * 255.0f));
    // An unsigned of 32 bits needs at most eight digits, so the buffer has room to spare.
    std::snprintf(digits, sizeof digits, "%02X", static_cast<unsigned>(value));
    text += digits;
  }
  return text;
}

}  // namespace

std::string ToStringHexRGB(const engine::Color& color) {
  return HexText({color.R, color.G, color.B});
}

std::string ToStringHexRGBA(const engine::Color& color) {
  return HexText({color.R, color.G, color.B, color.A});
}

}  // namespace core
