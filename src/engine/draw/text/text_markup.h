#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/palette.h"

namespace engine {

// A length from a tag: canvas units ("3"), parts of the letter size ("0.6em"), or both together.
struct TextLength {
  float Units = 0;
  float Ems = 0;
  float At(float size) const { return Units + Ems * size; }
};

// A patch behind words. It leaves that much more room at both sides of them.
struct TextGround {
  Paint Color;
  float Radius = 0, Side = 0;
  bool operator==(const TextGround&) const = default;
};

// How letters are written, by the tags around them. Names are parts of the marked text.
struct TextFormat {
  bool IsBold = false;
  bool IsItalic = false;
  std::string_view Font;                 // empty: the style's
  TextLength Size{0, 1};                 // of the style's size
  TextLength Spacing;                    // after each letter
  TextLength Rise;                       // above the baseline
  std::optional<TextLength> FixedWidth;  // every letter takes this much
  std::optional<TextLength> LineHeight;  // from this baseline to the next, instead of the usual
  float LineHeightPart = 1;              // of the usual
  std::optional<Paint> Own;
  float Alpha = 1;
  std::optional<TextGround> Ground;
  std::string_view Link;
};

// A text taken apart: what is seen, and how.
struct MarkedText {
  struct Character {
    char32_t Letter;
    std::uint32_t Format;  // in Formats
    TextLength Gap;        // before it
  };
  std::vector<Character> Characters;  // line breaks are '\n'
  std::vector<TextFormat> Formats;

  // Tags that are unknown, or hold what they can't, are seen as text. A closing tag takes back the
  // last one of its kind, and is nothing when there is none.
  void Read(std::string_view text, bool hasTags);
};

// A text that is seen just so among tags, also where it looks like one.
std::string AsWritten(std::string_view text);

// What is seen of a text with tags.
std::string WithoutTags(std::string_view text);

}  // namespace engine
