#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/fields.h"
#include "engine/base/math.h"
#include "engine/draw/palette.h"

namespace engine {

// How a text is written.
struct TextStyle {
  std::string Font = "Manrope";  // a family; letters it lacks come from others
  int Weight = 600;              // 100 to 900
  float Size = 15.5f;            // canvas units
  float CharacterSpacing = 0;    // hundredths of the size, added after each letter
  float LineSpacing = 0;         // the same, added between lines
  bool IsItalic = false;
  bool operator==(const TextStyle&) const = default;
  using Described =
      Fields<&TextStyle::Font, &TextStyle::Weight, &TextStyle::Size, &TextStyle::CharacterSpacing,
             &TextStyle::LineSpacing, &TextStyle::IsItalic>;
};

enum class TextAlign { Left, Center, Right, Justified };
enum class TextAnchor { Top, Middle, Bottom, Baseline };  // the last: on the room's lower edge
enum class TextOverflow { Overflow, Truncate, Ellipsis };

// What to do with a text that is given some room.
struct TextOptions {
  Vec2 Room = {};  // of no meaning along an axis where it is 0
  bool Wraps = true;
  bool HasEvenLines = false;  // about equally long, and as few as without it
  TextAlign Align = TextAlign::Left;
  TextAnchor Anchor = TextAnchor::Top;
  TextOverflow Overflow = TextOverflow::Overflow;
  // Between these two the largest size that fits is taken; no auto size when MaxSize is 0.
  float MinSize = 0;
  float MaxSize = 0;
  // Arabic and Hebrew are joined and put in order by themselves. These two leave the characters as
  // they stand, one after the other from right to left, or from left to right.
  bool IsRightToLeft = false;
  bool IsInVisualOrder = false;
  bool HasTags = true;      // <b>, <i>, <color=...> and the others of docs/screens.md
  float PixelsPerUnit = 2;  // letters are placed on whole pixels
  bool operator==(const TextOptions&) const = default;
};

// A text, ready to be drawn: every letter has its place.
class TextLayout {
 public:
  TextLayout() = default;
  TextLayout(std::string_view text, const TextStyle& style, const TextOptions& options);

  Vec2 Size() const { return _size; }           // what the letters take
  float Top() const { return _top; }            // where they begin, below the top of the room
  float FontSize() const { return _fontSize; }  // the one chosen by auto size
  struct Line {
    int FirstCharacter = 0;  // among the characters that are no tags
    int CharacterCount = 0;
    float Width = 0;
    float Height = 0;
    float Top = 0;  // from where the text begins, downwards
    float Baseline = 0;
  };
  const std::vector<Line>& Lines() const { return _lines; }

  // A letter or another mark; places are from the top left corner, y up.
  struct Glyph {
    std::uint32_t Font;   // of the font library
    std::uint32_t Index;  // within that font
    float Size;
    Vec2 Position;  // on the baseline
    float Advance;
    int Character;             // the first one left out, for the dots of an ellipsis
    std::optional<Paint> Own;  // from a tag; the drawing colour where there is none
    float Alpha = 1;
    // What it is drawn in: its own colour or else the text's, with the opacity of both.
    Color In(const Color& text) const {
      const Color color = Own ? Own->Get() : text;
      return color.WithAlpha((Own ? color.A * text.A : text.A) * Alpha);
    }
  };
  const std::vector<Glyph>& Glyphs() const { return _glyphs; }
  // A patch behind words: one for each line that they stand in.
  struct Ground {
    Rect Area;
    Paint Color;
    float Radius;
  };
  const std::vector<Ground>& Grounds() const { return _grounds; }
  // The text of the link at a point ("<link=\"id\">"), or nothing.
  std::optional<std::string> LinkAt(Vec2 point) const;

  // The room that a text wants: on one line, or wrapped at a width.
  static Vec2 Measure(std::string_view text, const TextStyle& style, float width = 0,
                      bool hasTags = true);

 private:
  friend class TextBuilder;
  std::vector<Glyph> _glyphs;
  std::vector<Ground> _grounds;
  std::vector<Line> _lines;
  struct Link {
    std::string Id;
    Rect Area;
  };
  std::vector<Link> _links;
  Vec2 _size;
  float _top = 0;
  float _fontSize = 0;
};

}  // namespace engine
