#pragma once
#include "engine/draw/canvas/bitmap.h"

namespace engine {

// How much of each pixel a shape covers: white pictures from which soft edges are cut. All lengths
// are pixels.
namespace coverage {

// The upper left quarter of a rounded rectangle, or of its edge alone when that has a width. The
// shape begins one pixel in from the left and the top; the last row and column go on as the
// straight sides.
Bitmap Corner(float radiusX, float radiusY, float edgeWidth = 0);

// The beginning of a stroke that runs to the right. The last column goes on as the stroke; its
// middle is the middle row. The stroke's first point is `1 + width / 2` from the left where the end
// is round, else 1.
Bitmap StrokeEnd(float width, bool isRound);

// The upper left quarter of a blurred rounded rectangle, `halfWidth` and `halfHeight` being those
// of the shape. It reaches ShadowReach beyond it, and has fewer pixels than that says where these
// would all be alike.
Bitmap Shadow(float halfWidth, float halfHeight, float radius, float blur);
float ShadowReach(float blur);

}  // namespace coverage
}  // namespace engine
