#pragma once
#include <optional>
#include <span>

#include "core/util/pixels.h"

namespace core {

// ASTC stores squares of texels, of the same 16 bytes whatever their side.
std::size_t AstcSize(int side, int width, int height);

// The data are at least as long as that. Nothing where the library refuses.
std::optional<Pixels> DecodeAstc(int side, int width, int height,
                                 std::span<const std::uint8_t> data);

}  // namespace core
