#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"

namespace engine {

// All fonts that were asked for, found through the system's font configuration.
class FontLibrary {
 public:
  static FontLibrary& Get();

  using FontId = std::uint32_t;  // 0 is no font

  // The font of a family nearest to a weight. Never 0: for an unknown family another one steps in.
  FontId Find(const std::string& family, int weight, bool isItalic = false);
  // The first font that has a letter: the given one if it can, else a fallback for its script.
  FontId WithLetter(FontId preferred, char32_t letter);
  // A font from a file or from memory under a family name of its own; 0 when it is damaged.
  FontId Add(const std::string& family, std::vector<std::uint8_t> content);

  std::uint32_t GlyphIndex(FontId font, char32_t letter);
  float Advance(FontId font, std::uint32_t glyph, float size);  // in the unit of `size`
  float Kerning(FontId font, std::uint32_t left, std::uint32_t right, float size);
  struct Heights {
    float Ascent, Descent, LineHeight;  // all positive
  };
  Heights Measures(FontId font, float size);

  // A letter's picture: its coverage, one byte a pixel, and where it stands from the pen.
  struct Shape {
    int Width = 0, Height = 0;
    int Left = 0, Top = 0;  // pixels right of the pen, and above the baseline
    std::vector<std::uint8_t> Coverage;
  };
  Shape Rasterise(FontId font, std::uint32_t glyph, float pixelSize);

 private:
  FontLibrary();
  ~FontLibrary();
  struct Content;
  std::unique_ptr<Content> _content;
};

}  // namespace engine
