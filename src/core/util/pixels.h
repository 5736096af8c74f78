#pragma once
#include "engine/base/files.h"

namespace core {

// A picture as plain colours: four bytes a pixel (red, green, blue, opacity), not premultiplied,
// row after row from the top.
struct Pixels {
  int Width = 0;
  int Height = 0;
  engine::Bytes Rgba;
};

}  // namespace core
