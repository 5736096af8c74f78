#pragma once
#include <functional>
#include <optional>

#include "engine/draw/canvas/bitmap.h"

namespace engine {

// Decodes a stranger's picture in a process of its own, which may take two seconds and 512 MB.
// Nobody can tell beforehand what one costs: a line with dashes and a JPEG with thousands of layers
// are small files that need minutes. Nothing when it takes more, or fails.
std::optional<Bitmap> DecodeApart(int width, int height,
                                  const std::function<std::optional<Bitmap>()>& decode);

}  // namespace engine
