#pragma once
#include <span>

#include "core/util/texel_block.h"

namespace core {

// The ETC forms have base colours, and for each texel how much lighter or darker it is. Blocks of
// the first edition are read as they are by the second.
TexelBlock DecodeEtc2Block(std::span<const std::uint8_t, 8> block);

// Texels are opaque or fully clear.
TexelBlock DecodeEtc2ClearableBlock(std::span<const std::uint8_t, 8> block);

// Texels have any opacity.
TexelBlock DecodeEtc2AlphaBlock(std::span<const std::uint8_t, 16> block);

}  // namespace core
