#pragma once
#include <span>

#include "core/util/pixels.h"

namespace core {

// PVRTC stores two small, blurred pictures and how each pixel mixes them.
enum class PvrtcForm { TwoBits, FourBits };

// The bytes that a picture takes; 0 for sides that the format can't have: they are powers of two.
std::size_t PvrtcSize(PvrtcForm form, int width, int height);

// The data are at least as long as that.
Pixels DecodePvrtc(PvrtcForm form, int width, int height, std::span<const std::uint8_t> data);

}  // namespace core
