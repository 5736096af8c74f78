/*
 * Turns colours into pixels multiplied with their opacity, and makes smaller copies of bitmaps by
 * averaging.
 */
#include "engine/draw/canvas/bitmap.h"

#include <algorithm>
#include <cmath>

namespace engine {

// Rounds to the nearest step: full red at half opacity becomes {128, 0, 0, 128}.
Pixel Pixel::Of(const Color& color) {
  const float alpha = std::clamp(color.A, 0.0f, 1.0f);
  const auto byte = [](float part) {
    return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
  };
  return {byte(color.R * alpha), byte(color.G * alpha), byte(color.B * alpha), byte(alpha)};
}

// Odd sizes round up, 5 to 3, and the last pixel then counts twice; a side of 1 stays. Adding half
// the count rounds the mean: 255, 255, 0, 0 gives 512 / 4 = 128.
Bitmap Bitmap::Halved(bool isNarrower, bool isLower) const {
  const int stepX = isNarrower && Width > 1 ? 2 : 1, stepY = isLower && Height > 1 ? 2 : 1;
  Bitmap half((Width + stepX - 1) / stepX, (Height + stepY - 1) / stepY);
  for (int y = 0; y < half.Height; ++y)
    for (int x = 0; x < half.Width; ++x) {
      int r = 0, g = 0, b = 0, a = 0;
      for (int part = 0; part < stepX * stepY; ++part) {
        const Pixel& pixel = At(std::min(x * stepX + part % stepX, Width - 1),
                                std::min(y * stepY + part / stepX, Height - 1));
        r += pixel.R, g += pixel.G, b += pixel.B, a += pixel.A;
      }
      const int count = stepX * stepY, round = count / 2;
      half.At(x, y) = {std::uint8_t((r + round) / count), std::uint8_t((g + round) / count),
                       std::uint8_t((b + round) / count), std::uint8_t((a + round) / count)};
    }
  return half;
}

}  // namespace engine
