#pragma once
#include <algorithm>
#include <array>
#include <cstdint>

namespace core {

// Red, green, blue, opacity.
using Texel = std::array<std::uint8_t, 4>;

// Compressed pictures are stored in squares of four by four; here row after row from the top.
using TexelBlock = std::array<Texel, 16>;

inline std::uint8_t ToChannel(int value) {
  return static_cast<std::uint8_t>(std::clamp(value, 0, 255));
}

}  // namespace core
