#pragma once
#include <string>

#include "engine/base/color.h"

namespace core {

// "#FF8000": each channel times 255, halves to even, at least two digits; nothing is cut off, so
// 1.2 writes 132 and -0.5 writes FFFFFF80.
std::string ToStringHexRGB(const engine::Color& color);
std::string ToStringHexRGBA(const engine::Color& color);

}  // namespace core
