#pragma once
#include <span>

#include "core/util/texel_block.h"

namespace core {

// The DXT forms have two colours and two in between, and for each texel the number of one of them.
// They differ in their opacity: all or nothing, 16 steps, or steps between two values.
TexelBlock DecodeDxt1Block(std::span<const std::uint8_t, 8> block);
TexelBlock DecodeDxt3Block(std::span<const std::uint8_t, 16> block);
TexelBlock DecodeDxt5Block(std::span<const std::uint8_t, 16> block);

// Red, or red and green, stored like the opacity of the last form.
TexelBlock DecodeBc4Block(std::span<const std::uint8_t, 8> block);
TexelBlock DecodeBc5Block(std::span<const std::uint8_t, 16> block);

// What the numbers stand for in the last form; its encoder needs them too.
std::array<Texel, 4> Dxt5Colors(std::uint16_t first, std::uint16_t second);
std::array<std::uint8_t, 8> Dxt5Opacities(std::uint8_t first, std::uint8_t second);

}  // namespace core
