#pragma once
#include <span>

#include "core/util/texel_block.h"

namespace core {

// BC7 has eight kinds of block, which spend their bits on more colours, on finer ones or on finer
// steps between them.
TexelBlock DecodeBc7Block(std::span<const std::uint8_t, 16> block);

}  // namespace core
