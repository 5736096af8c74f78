/*
 * Turns a marked-up text into letters with a font, a glyph and an advance, all in parts of the
 * letter size, so that lines can be arranged at many sizes without reading the text again. Reading
 * first resolves the formats, then settles direction and joined forms, and only then looks up
 * glyphs. Breaks and kerning come last because they need both neighbours.
 */
#include "engine/draw/text/text_letters.h"

#include <algorithm>
#include <charconv>

#include "engine/draw/text/text_breaks.h"

namespace engine {
namespace {

constexpr char32_t FirstRightToLeft = 0x590;

// Joined Arabic letters and the order of everything; nothing to do for most texts.
DirectionLevels PutInOrder(std::vector<MarkedText::Character>& characters) {
  // A cheap test first, without a copy. Chinese letters also pass this limit, so HasRightToLeft
  // decides below.
  if (std::ranges::none_of(
          characters, [](const auto& character) { return character.Letter >= FirstRightToLeft; }))
    return {};
  std::u32string letters;
  for (const auto& character : characters) letters += character.Letter;
  if (!HasRightToLeft(letters)) return {};
  DirectionLevels levels = ShapeAndOrder(letters);
  // Relies on shaping to keep the number of letters, so that each index still means the same
  // character.
  for (std::size_t i = 0; i < letters.size(); ++i) characters[i].Letter = letters[i];
  return levels;
}

// "M PLUS 1 700" names a weight behind the family.
void TakeWeight(std::string& family, int& weight) {
  const auto blank = family.rfind(' ');
  if (blank == family.npos) return;
  int number = 0;
  const char* end = family.data() + family.size();
  const auto [next, error] = std::from_chars(family.data() + blank + 1, end, number);
  // In "M PLUS 1" the last word is a number too, but below 100, so the name stays whole. Trailing
  // letters, as in "700x", also leave it alone.
  if (error != std::errc() || next != end || number < 100 || number > 900) return;
  weight = number;
  family.resize(blank);
}

}  // namespace

void TextLetters::Read(std::string_view text, const TextStyle& style, const TextOptions& options) {
  _marked.Read(text, options.HasTags);
  ReadFormats(style);
  Levels.clear();
  // An odd level means right to left. This case takes precedence over the visual order, and
  // neither of them joins letters.
  if (options.IsRightToLeft)
    Levels.assign(_marked.Characters.size(), 1);
  else if (!options.IsInVisualOrder)
    Levels = PutInOrder(_marked.Characters);

  All.clear();
  for (const auto& character : _marked.Characters) {
    TextLetter& letter = All.emplace_back();
    letter.Code = character.Letter;
    letter.Format = character.Format;
    letter.Gap = character.Gap;
    FindGlyph(letter);
  }
  // Written with i + 1 because size() - 1 would wrap around for an empty text. The last letter
  // keeps CanBreakAfter false.
  for (std::size_t i = 0; i + 1 < All.size(); ++i)
    All[i].CanBreakAfter = CanBreakBetween(All[i].Code, All[i + 1].Code);
  FindKerning();
}

int TextLetters::Append(char32_t code, std::uint32_t format) {
  // May move the whole vector: references to letters held from before are invalid afterwards,
  // while indices stay good.
  TextLetter& letter = All.emplace_back();
  letter.Code = code;
  letter.Format = format;
  FindGlyph(letter);
  return static_cast<int>(All.size()) - 1;
}

bool TextLetters::ShareGround(const TextLetter* one, const TextLetter* next) const {
  // Null stands for the edge of a line, where no ground is shared.
  if (!one || !next) return false;
  const auto& ground = Formats[one->Format].Ground;
  return ground && ground == Formats[next->Format].Ground;
}

float TextLetters::FindSides(const TextLetter* one, const TextLetter* next) const {
  float sides = 0;
  // Each ground adds its own side, so two different ones with sides of 3 and 5 are 8 apart. Inside
  // one ground there is nothing to add.
  if (!ShareGround(one, next))
    for (const TextLetter* letter : {one, next})
      if (letter && Formats[letter->Format].Ground) sides += Formats[letter->Format].Ground->Side;
  return sides;
}

void TextLetters::ReadFormats(const TextStyle& style) {
  FontLibrary& library = FontLibrary::Get();
  Formats.clear();
  _hasGrounds = false;
  for (const TextFormat& marked : _marked.Formats) {
    // One entry for each marked format, in the same order, since letters use their index for both.
    Format& format = Formats.emplace_back(Format{marked});
    const bool isItalic = style.IsItalic || marked.IsItalic;
    int weight = style.Weight;
    if (marked.Font.empty() && !marked.IsBold) {
      format.Face = library.Find(style.Font, weight, isItalic);
    } else {
      std::string family = marked.Font.empty() ? style.Font : std::string(marked.Font);
      TakeWeight(family, weight);
      // Bold is relative but at least 700: 400 becomes 700, 600 becomes 800, and 800 stops at 900.
      if (marked.IsBold) weight = std::clamp(weight + 200, 700, 900);
      format.Face = library.Find(family, weight, isItalic);
    }
    _hasGrounds |= marked.Ground.has_value();
    format.Heights = library.Measures(format.Face, 1);
  }
}

void TextLetters::FindGlyph(TextLetter& letter) {
  letter.IsHidden = IsInvisible(letter.Code);
  // Font, glyph and advance stay 0, which also keeps the letter out of kerning.
  if (letter.IsHidden) return;
  letter.IsBlank = IsBlank(letter.Code);

  FontLibrary& library = FontLibrary::Get();
  letter.Font = Formats[letter.Format].Face;
  constexpr char32_t NoBreakSpace = 0xA0;
  const bool isPlainSpace = letter.Code == '\t' || letter.Code == NoBreakSpace;
  letter.Glyph = library.GlyphIndex(letter.Font, isPlainSpace ? U' ' : letter.Code);
  // Glyph 0 means that the font lacks the letter, so another font is asked.
  if (!letter.Glyph) {
    letter.Font = library.WithLetter(letter.Font, letter.Code);
    letter.Glyph = library.GlyphIndex(letter.Font, letter.Code);
  }
  letter.Advance = library.Advance(letter.Font, letter.Glyph, 1);
  constexpr float BlanksPerTab = 4;
  if (letter.Code == '\t') letter.Advance *= BlanksPerTab;
}

void TextLetters::FindKerning() {
  FontLibrary& library = FontLibrary::Get();
  for (std::size_t i = 0; i + 1 < All.size(); ++i) {
    TextLetter& letter = All[i];
    const TextLetter& next = All[i + 1];
    // Kerning values belong to a single font, so a pair across two fonts has none.
    const bool isPair =
        letter.Format == next.Format && letter.Font == next.Font && letter.Font != 0;
    // Here the next letter stands to the left, so the pair would be looked up in the wrong order.
    const bool isReversed = !Levels.empty() && Levels[i] % 2 != 0;
    if (isPair && !isReversed && !Formats[letter.Format].FixedWidth)
      letter.Advance += library.Kerning(letter.Font, letter.Glyph, next.Glyph, 1);
  }
}

}  // namespace engine
