/*
 * Opens fonts through FreeType and answers in parts of the letter size, so that one opened font
 * serves every size. Both ways to open hand the face to a constructor that reads the line's
 * measures once. Advances and kerning are then taken in font units and multiplied by _unit. Only
 * the drawing of a glyph sets a pixel size on the face. Without a face the queries give 0 and
 * drawing gives an empty shape.
 */
#include "engine/draw/text/text_font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>

namespace engine {

static FT_Library FreeType() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

std::unique_ptr<TextFont> TextFont::Open(const std::string& file, int index) {
  FT_Face face = nullptr;
  if (FT_New_Face(FreeType(), file.c_str(), index, &face) != 0) return nullptr;
  // From here the object owns the face, so a font refused in the next line is closed by its
  // destructor.
  std::unique_ptr<TextFont> font(new TextFont(face));
  return FT_IS_SCALABLE(face) ? std::move(font) : nullptr;
}

std::unique_ptr<TextFont> TextFont::Open(std::vector<std::uint8_t> content) {
  FT_Face face = nullptr;
  if (FT_New_Memory_Face(FreeType(), content.data(), static_cast<FT_Long>(content.size()), 0,
                         &face) != 0)
    return nullptr;
  std::unique_ptr<TextFont> font(new TextFont(face));
  font->_content = std::move(content);  // keeps its address: the letters are read from it
  return FT_IS_SCALABLE(face) ? std::move(font) : nullptr;
}

TextFont::TextFont() = default;
TextFont::TextFont(FT_FaceRec_* face) : _face(face) { ReadMeasures(); }
// This body runs before the members go, so the face is closed while the bytes in _content still
// exist.
TextFont::~TextFont() {
  if (_face) FT_Done_Face(_face);
}

void TextFont::ReadMeasures() {
  // Leaving here keeps _unit at 0, which turns every advance and kerning into 0 instead of
  // dividing by zero.
  if (!FT_IS_SCALABLE(_face) || _face->units_per_EM == 0) return;
  _unit = 1.0f / _face->units_per_EM;
  _isItalic = _face->style_flags & FT_STYLE_FLAG_ITALIC;
  const auto* os2 = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(_face, FT_SFNT_OS2));
  _weight = os2 ? std::clamp<int>(os2->usWeightClass, 100, 900) : 400;

  // Fonts divide their line in many ways. Ours has the capitals in its middle, so that a label
  // stands in the middle of its button whatever font it is in.
  const float line = std::clamp((_face->ascender - _face->descender) * _unit, 0.5f, 3.0f);
  // The height of capitals is in this table only from version 2 on; without it they are guessed as
  // 0.7 of a line of 1.3.
  const bool hasCapitals = os2 && os2->version >= 2 && os2->sCapHeight > 0;
  const float capitals = hasCapitals ? std::min(os2->sCapHeight * _unit, line) : 0.7f * line / 1.3f;
  // Equal room stays above and below the capitals: a line of 1.3 with capitals of 0.7 gives 1.0
  // and 0.3, so they reach from 0.3 to 1.0 below the top.
  _heights = {(line + capitals) / 2, (line - capitals) / 2, line};
}

std::uint32_t TextFont::GlyphIndex(char32_t letter) {
  return _face ? FT_Get_Char_Index(_face, letter) : 0;
}

float TextFont::Advance(std::uint32_t glyph) {
  FT_Fixed advance = 0;
  // Unscaled, so the size that Rasterise set last does not matter: 500 units of 1000 give 0.5.
  if (_face) FT_Get_Advance(_face, glyph, FT_LOAD_NO_SCALE, &advance);
  return static_cast<float>(advance) * _unit;
}

float TextFont::Kerning(std::uint32_t left, std::uint32_t right) {
  if (!_isKerningRead) ReadKerning();
  // Each pair has one possible slot, and a newcomer overwrites what is there; hence both glyphs
  // are compared. Glyphs 2 and 5 use slot 67.
  Pair& pair = _pairs[(left * 31 + right) % _pairs.size()];
  if (pair.Left != left || pair.Right != right)
    pair = {left, right, static_cast<float>(_kerning.Between(left, right)) * _unit};
  return pair.Distance;
}

void TextFont::ReadKerning() {
  // Set before the table is looked for, so that a font without one is not searched again for every
  // pair.
  _isKerningRead = true;
  constexpr FT_ULong Positions = FT_MAKE_TAG('G', 'P', 'O', 'S');
  FT_ULong length = 0;
  // With no buffer this call only tells the length; the second one below copies the table.
  if (!_face || FT_Load_Sfnt_Table(_face, Positions, 0, nullptr, &length) != 0) return;
  std::vector<std::uint8_t> table(length);
  if (FT_Load_Sfnt_Table(_face, Positions, 0, table.data(), &length) == 0)
    _kerning = PairKerning(std::move(table));
}

FontLibrary::Shape TextFont::Rasterise(std::uint32_t glyph, float pixelSize) {
  constexpr float LargestSize = 2048;
  // Written as a negation so that NaN is turned away, too.
  if (!_face || !(pixelSize > 0)) return {};
  // FreeType counts in 64ths of a pixel: 12.3 becomes 787. At 72 dots per inch a point is a pixel.
  const auto size = static_cast<FT_F26Dot6>(std::lround(std::min(pixelSize, LargestSize) * 64));
  if (FT_Set_Char_Size(_face, 0, std::max<FT_F26Dot6>(size, 1), 72, 72) != 0) return {};

  // Light hinting moves edges up and down only: flat tops and feet are crisp, shapes and distances
  // stay as they were drawn.
  constexpr FT_Int32 How = FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP;
  if (FT_Load_Glyph(_face, glyph, How) != 0) return {};
  FT_GlyphSlot slot = _face->glyph;
  if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
  if (_isLeaning) {
    // 0x3600 of 0x10000 is about 0.21: a point 100 above the baseline moves 21 to the right.
    const FT_Matrix lean{0x10000, 0x3600, 0, 0x10000};  // 12 degrees
    FT_Outline_Transform(&slot->outline, &lean);
  }

  // A damaged font can ask for a picture of gigabytes.
  FT_BBox box;
  FT_Outline_Get_CBox(&slot->outline, &box);
  constexpr FT_Pos Largest = 4096 * 64;
  if (box.xMax - box.xMin > Largest || box.yMax - box.yMin > Largest) return {};
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};

  // The slot belongs to the face and is overwritten by the next glyph, so the picture is copied.
  // Rows are copied one by one because the step between them can be longer than their width.
  const FT_Bitmap& drawn = slot->bitmap;
  FontLibrary::Shape bitmap{static_cast<int>(drawn.width), static_cast<int>(drawn.rows),
                             slot->bitmap_left, slot->bitmap_top, {}};
  bitmap.Coverage.reserve(std::size_t{drawn.width} * drawn.rows);
  for (unsigned row = 0; row < drawn.rows; ++row) {
    const unsigned char* line = drawn.buffer + static_cast<std::ptrdiff_t>(row) * drawn.pitch;
    bitmap.Coverage.insert(bitmap.Coverage.end(), line, line + drawn.width);
  }
  return bitmap;
}

}  // namespace engine
