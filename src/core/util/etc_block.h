#pragma once
#include <span>

#include "core/util/texel_block.h"

namespace core {

// The ETC forms: base colours, and for each texel how much lighter or darker it is. The second
// edition reads blocks of the first as they are, and so do these.
TexelBlock DecodeEtc2Block(std::span<const std::uint8_t, 8> block);
TexelBlock DecodeEtc2ClearableBlock(std::span<const std::uint8_t, 8> block);  // opaque or fully clear
TexelBlock DecodeEtc2AlphaBlock(std::span<const std::uint8_t, 16> block);     // any opacity

}  // namespace core
