#pragma once
#include <string_view>
#include <vector>

#include "engine/draw/text/font_library.h"
#include "engine/draw/text/text_direction.h"
#include "engine/draw/text/text_layout.h"
#include "engine/draw/text/text_markup.h"

namespace engine {

// One character of a text, with all that does not depend on the size it is written in.
struct TextLetter {
  char32_t Code = 0;         // '\n' ends a line
  std::uint32_t Format = 0;  // in TextLetters::Formats
  TextLength Gap;            // before it, from a tag
  FontLibrary::FontId Font = 0;
  std::uint32_t Glyph = 0;
  float Advance = 0;      // parts of the letter size, kerning with the next one included
  bool IsBlank = false;   // takes room, but is not seen
  bool IsHidden = false;  // not even that
  bool CanBreakAfter = false;
};

// A text as letters of fonts.
struct TextLetters {
  std::vector<TextLetter> All;
  struct Format : TextFormat {
    FontLibrary::FontId Face = 0;
    FontLibrary::Heights Heights{};  // parts of the letter size
  };
  std::vector<Format> Formats;
  DirectionLevels Levels;  // empty when everything runs from left to right

  void Read(std::string_view text, const TextStyle& style, const TextOptions& options);
  // A letter more, written like another one; it stands in no line by itself. Returns its index.
  int Append(char32_t code, std::uint32_t format);
  // Grounds are wider than their words: the room that this takes between two neighbours. Beside the
  // ends of a line there is none.
  float SidesBetween(const TextLetter* one, const TextLetter* next) const {
    return _hasGrounds ? FindSides(one, next) : 0;
  }
  bool ShareGround(const TextLetter* one, const TextLetter* next) const;

 private:
  float FindSides(const TextLetter* one, const TextLetter* next) const;
  void ReadFormats(const TextStyle& style);
  void FindGlyph(TextLetter& letter);
  void FindKerning();

  MarkedText _marked;
  bool _hasGrounds = false;  // few texts have any
};

}  // namespace engine
