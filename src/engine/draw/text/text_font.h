#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/text/font_library.h"
#include "engine/draw/text/text_kerning.h"

struct FT_FaceRec_;

namespace engine {

// One opened font. All measures are parts of the letter size.
class TextFont {
 public:
  // Null when the file or the bytes hold no usable font.
  static std::unique_ptr<TextFont> Open(const std::string& file, int index);
  static std::unique_ptr<TextFont> Open(std::vector<std::uint8_t> content);
  // Has no letters: stands in where a computer has no font at all.
  TextFont();
  ~TextFont();

  int Weight() const { return _weight; }  // 100 to 900
  bool IsItalic() const { return _isItalic; }
  // Leans the letters of a font that has no italic of its own.
  void Lean() { _isLeaning = true; }

  std::uint32_t GlyphIndex(char32_t letter);
  float Advance(std::uint32_t glyph);
  float Kerning(std::uint32_t left, std::uint32_t right);
  const FontLibrary::Heights& Measures() const { return _heights; }
  FontLibrary::Shape Rasterise(std::uint32_t glyph, float pixelSize);

 private:
  explicit TextFont(FT_FaceRec_* face);
  void ReadMeasures();
  void ReadKerning();

  FT_FaceRec_* _face = nullptr;
  std::vector<std::uint8_t> _content;
  float _unit = 0;  // one font unit as a part of the letter size
  int _weight = 400;
  bool _isItalic = false;
  bool _isLeaning = false;
  FontLibrary::Heights _heights{0.8f, 0.2f, 1};

  // The pairs asked for last, since most texts repeat the same ones.
  struct Pair {
    std::uint32_t Left = 0, Right = 0;
    float Distance = 0;
  };
  std::array<Pair, 1024> _pairs;
  PairKerning _kerning;
  bool _isKerningRead = false;
};

}  // namespace engine
