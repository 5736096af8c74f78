#pragma once
#include <span>

#include "engine/draw/canvas/bitmap.h"

namespace engine {

class Painter;

// Draws what a painter has collected into memory, with the same rules as a graphics card: the same
// pixels belong to a triangle, colours are mixed in the same way. Where the picture has something
// already, it is drawn over that.
void DrawInMemory(const Painter& painter, Bitmap& picture);
// The same, but only within these areas, which do not overlap.
void DrawInMemory(const Painter& painter, Bitmap& picture, std::span<const PixelArea> areas);

}  // namespace engine
