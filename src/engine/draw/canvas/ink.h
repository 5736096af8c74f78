#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>

#include "engine/draw/canvas/bitmap.h"

namespace engine {

// The four parts of a colour, to be reckoned with in one go. Whole numbers up to 2^24 are exact.
using ColorParts = float __attribute__((vector_size(16)));
using WholeParts = std::int32_t __attribute__((vector_size(16)));

inline ColorParts PartsOf(Pixel pixel) {
  using Shorts = std::int16_t __attribute__((vector_size(16)));
  using Bytes = std::int8_t __attribute__((vector_size(16)));
  // Set apart by zeros twice, bytes become integers.
  const auto bytes = Bytes(WholeParts{std::bit_cast<std::int32_t>(pixel)});
  const auto shorts = Shorts(__builtin_shufflevector(bytes, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4,
                                                     20, 5, 21, 6, 22, 7, 23));
  return __builtin_convertvector(
      WholeParts(__builtin_shufflevector(shorts, Shorts{}, 0, 8, 1, 9, 2, 10, 3, 11)), ColorParts);
}

inline ColorParts Whole(ColorParts parts) {  // rounded down
  return __builtin_convertvector(__builtin_convertvector(parts, WholeParts), ColorParts);
}

inline Pixel PixelOf(ColorParts parts) {
  const WholeParts whole = __builtin_convertvector(parts, WholeParts);
  return std::bit_cast<Pixel>(whole[0] | whole[1] << 8 | whole[2] << 16 | whole[3] << 24);
}

// What is put over other colours. It is not rounded yet, or faint shadows would have steps.
class Ink {
 public:
  Ink(ColorParts texture, ColorParts color) : _parts(texture * color), _rest(Full - _parts[3]) {}

  bool IsClear() const { return _rest == Full; }
  bool IsOpaque() const { return _rest == 0; }

  void PutOver(Pixel& below) const {
    if (IsClear()) return;
    below = PixelOf((_parts * 255 + PartsOf(below) * _rest + Half) / Full);
  }
  void PutOver(Pixel* first, Pixel* end) const {
    if (IsClear() || first == end) return;
    // Neighbours are mostly alike, and then so is what becomes of them.
    Pixel below = *first, mixed = below;
    PutOver(mixed);
    if (IsOpaque()) return std::fill(first, end, mixed);
    for (; first < end; ++first) {
      if (*first != below) {
        below = mixed = *first;
        PutOver(mixed);
      }
      *first = mixed;
    }
  }

 private:
  static constexpr float Full = 255 * 255, Half = 255 * 255 / 2;
  ColorParts _parts;
  float _rest;  // what shines through
};

}  // namespace engine
