#pragma once
#include <sys/mman.h>

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <new>
#include <vector>

#include "engine/base/color.h"

namespace engine {

// A colour in four bytes that are multiplied with its opacity already. So neighbours can be mixed
// without a dark seam where one of them is clear.
struct Pixel {
  std::uint8_t R = 0, G = 0, B = 0, A = 0;

  static Pixel Of(const Color& color);
  static Pixel FromPlain(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) {
    const auto part = [a](int value) { return std::uint8_t((value * a + 127) / 255); };
    return {part(r), part(g), part(b), a};
  }
  // The colour as it was before; a clear pixel has none.
  Pixel ToPlain() const {
    if (A == 0 || A == 255) return *this;
    const auto whole = [this](int value) {
      return std::uint8_t(std::min(255, (value * 255 + A / 2) / A));
    };
    return {whole(R), whole(G), whole(B), A};
  }
  static constexpr Pixel Covered(std::uint8_t coverage) {
    return {coverage, coverage, coverage, coverage};
  }
  bool operator==(const Pixel&) const = default;
};

// A rectangle of whole pixels from the upper left corner.
struct PixelArea {
  int X = 0, Y = 0, Width = 0, Height = 0;

  int Right() const { return X + Width; }
  int Bottom() const { return Y + Height; }
  bool IsEmpty() const { return Width <= 0 || Height <= 0; }
  // The smallest one that holds both.
  PixelArea Around(const PixelArea& other) const {
    const int x = std::min(X, other.X), y = std::min(Y, other.Y);
    return {x, y, std::max(Right(), other.Right()) - x, std::max(Bottom(), other.Bottom()) - y};
  }
  PixelArea Common(const PixelArea& other) const {
    const int x = std::max(X, other.X), y = std::max(Y, other.Y);
    return {x, y, std::min(Right(), other.Right()) - x, std::min(Bottom(), other.Bottom()) - y};
  }
};

// Memory for pixels that are clear to begin with. The system has such memory at hand, and gives it
// only where something is drawn. Much of it is not shared with processes that are forked off: it
// would be copied as soon as the game draws on. A vector must keep the size that it is made with.
template <class T>
struct ClearMemory {
  using value_type = T;
  T* allocate(std::size_t count) {
    const std::size_t size = count * sizeof(T);
    void* const memory = IsMuch(count) ? mmap(nullptr, size, PROT_READ | PROT_WRITE,
                                              MAP_PRIVATE | MAP_ANONYMOUS, -1, 0)
                                       : std::calloc(count, sizeof(T));
    if (!memory || memory == MAP_FAILED) throw std::bad_alloc();
    if (IsMuch(count)) madvise(memory, size, MADV_DONTFORK);
    return static_cast<T*>(memory);
  }
  void deallocate(T* memory, std::size_t count) {
    if (IsMuch(count))
      munmap(memory, count * sizeof(T));
    else
      std::free(memory);
  }
  static bool IsMuch(std::size_t count) { return count * sizeof(T) >= 1 << 20; }
  void construct(T*) {}
  bool operator==(const ClearMemory&) const = default;
};

// A picture in memory, rows from the top.
struct Bitmap {
  int Width = 0;
  int Height = 0;
  std::vector<Pixel, ClearMemory<Pixel>> Pixels;

  Bitmap() = default;
  Bitmap(int width, int height)
      : Width(width), Height(height), Pixels(std::size_t(width) * std::size_t(height)) {}

  Pixel& At(int x, int y) { return Pixels[std::size_t(y) * Width + x]; }
  const Pixel& At(int x, int y) const { return Pixels[std::size_t(y) * Width + x]; }

  PixelArea Whole() const { return {0, 0, Width, Height}; }

  // The same in half the width, the height or both: each pixel is the mean of those it replaces.
  Bitmap Halved(bool isNarrower, bool isLower) const;
};

}  // namespace engine
