#pragma once
#include <vector>

#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/canvas/fingerprint.h"

namespace engine {

class Painter;

// Finds out where one picture differs from the next, so that only that need be painted.
class PictureChanges {
 public:
  // The areas of a bitmap, which holds the picture before, where this one may look different. They
  // do not overlap. The first time that is all of it.
  std::vector<PixelArea> Since(const Painter& painter, const Bitmap& bitmap);

 private:
  std::vector<Fingerprint> _tiles;  // of all that is drawn in each small square
  long _picture = 0;                // what the painter calls the picture before
};

}  // namespace engine
