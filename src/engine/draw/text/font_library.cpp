/*
 * Hands out fonts by number and remembers every search, since looking through the system and
 * opening files is slow. Find goes from a family to its nearest weight, WithLetter from a font to
 * one that has a letter, and both end in Content::Open, which opens each file once. Numbers are
 * places in Fonts plus 1; fonts are never removed, so a number stays good for the life of the
 * library. The caches have no lock, so calls from several threads need one outside.
 */
#include "engine/draw/text/font_library.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/draw/text/text_font.h"
#include "engine/draw/text/text_font_finder.h"

namespace engine {
namespace {

// A family and what was found for each of its nine weights, upright and italic.
struct Family {
  std::string Name;
  std::vector<FontFile> Files;
  std::vector<FontLibrary::FontId> Added;  // from memory
  // Upright weights take places 1 to 9, italic ones 11 to 19; 0 means not chosen yet.
  std::array<FontLibrary::FontId, 20> Chosen{};
};

// How far a font is from what was asked for; a wrong slant is worse than any wrong weight.
int Distance(int weight, bool isItalic, int wantedWeight, bool wantedItalic) {
  // With 600 wanted, 700 is 200 away and 500 is 201, so the heavier wins a tie. Weights from 100
  // to 900 make up 1601 at most, well below the 10000 for the slant.
  return std::abs(weight - wantedWeight) * 2 + (weight < wantedWeight ? 1 : 0) +
         (isItalic != wantedItalic ? 10000 : 0);
}

}  // namespace

struct FontLibrary::Content {
  std::vector<std::unique_ptr<TextFont>> Fonts;  // by id - 1
  std::vector<Family> Families;
  std::unordered_map<std::string, FontId> Opened;  // by path, index and lean; 0 for damaged ones
  std::unordered_map<std::uint64_t, FontId> LetterFonts;  // by preferred font and letter
  struct Fallback {
    FontId Preferred;
    std::string Script;
    FontId Font;
  };
  std::vector<Fallback> Fallbacks;  // found for one letter, so likely to have its neighbours too

  // An id of 0 wraps round to the largest number and so, like any id that is too high, leads to
  // the last font. This needs at least one font, which the constructor adds.
  TextFont& At(FontId font) { return *Fonts[std::min<std::size_t>(font - 1, Fonts.size() - 1)]; }
  FontId Keep(std::unique_ptr<TextFont> font) {
    Fonts.push_back(std::move(font));
    return static_cast<FontId>(Fonts.size());
  }
  FontId Open(const FontFile& file, bool isItalic);
  Family& FamilyOf(const std::string& name);
  FontId Choose(Family& family, int weight, bool isItalic);
  FontId FallbackFor(FontId preferred, char32_t letter);
};

FontLibrary::FontLibrary() : _content(std::make_unique<Content>()) {
  _content->Keep(std::make_unique<TextFont>());  // so that every id, however wrong, leads somewhere
}
FontLibrary::~FontLibrary() = default;

FontLibrary& FontLibrary::Get() {
  static FontLibrary library;
  return library;
}

FontLibrary::FontId FontLibrary::Content::Open(const FontFile& file, bool isItalic) {
  const bool isLeaning = isItalic && !file.IsItalic;
  // A font that is made to lean is another font than the same file upright, so its key gets a "/"
  // at the end.
  const std::string key = file.Path + ':' + std::to_string(file.Index) + (isLeaning ? "/" : "");
  // Entered as 0 before the file is read: a damaged one keeps the 0, and is neither tried nor
  // reported again.
  const auto [place, isNew] = Opened.try_emplace(key, 0);
  if (!isNew) return place->second;
  auto font = TextFont::Open(file.Path, file.Index);
  if (!font) {
    LogWarning("font " + file.Path + " can't be read");
    return 0;
  }
  if (isLeaning) font->Lean();
  return place->second = Keep(std::move(font));
}

Family& FontLibrary::Content::FamilyOf(const std::string& name) {
  for (Family& family : Families)
    if (family.Name == name) return family;
  // An unknown family is kept too, with no files, so the system is asked once for each name.
  // Adding one may move the others, so a reference from here lasts only until the next new family.
  return Families.emplace_back(Family{name, FindFamily(name), {}, {}});
}

FontLibrary::FontId FontLibrary::Content::Choose(Family& family, int weight, bool isItalic) {
  // Step 1: the fonts that were added by hand.
  const auto nearest = std::ranges::min_element(family.Added, {}, [&](FontId id) {
    return Distance(At(id).Weight(), At(id).IsItalic(), weight, isItalic);
  });
  // Any added font wins, however far its weight, over all of the system's.
  if (nearest != family.Added.end()) return *nearest;

  // Step 2: the nearest of the system's that can be read.
  std::ranges::sort(family.Files, {}, [&](const FontFile& file) {
    return Distance(file.Weight, file.IsItalic, weight, isItalic);
  });
  for (const FontFile& file : family.Files)
    if (const FontId id = Open(file, isItalic)) return id;

  // Step 3: another family.
  const auto replacement = FindReplacement(family.Name, weight, isItalic);
  const FontId id = replacement ? Open(*replacement, isItalic) : 0;
  LogWarning("no font of the family '" + family.Name + "'" +
             (id ? ", taking " + replacement->Path : std::string(" nor any other")));
  // Number 1 is the empty font from the constructor; thanks to it Find never returns 0.
  return id ? id : 1;
}

FontLibrary::FontId FontLibrary::Find(const std::string& family, int weight, bool isItalic) {
  Family& found = _content->FamilyOf(family);
  // Rounds to the nearest hundred: 649 gives 6, 650 gives 7, and 0 or 2000 end up at 1 and 9.
  const int hundreds = std::clamp((weight + 50) / 100, 1, 9);
  FontId& chosen = found.Chosen[hundreds + (isItalic ? 10 : 0)];
  if (!chosen) chosen = _content->Choose(found, hundreds * 100, isItalic);
  return chosen;
}

FontLibrary::FontId FontLibrary::WithLetter(FontId preferred, char32_t letter) {
  if (_content->At(preferred).GlyphIndex(letter)) return preferred;
  // The font takes the upper 32 bits and the letter the lower ones, so no two pairs share a key.
  const std::uint64_t key = std::uint64_t{preferred} << 32 | letter;
  // The preferred font also stands for a letter that nobody has, which saves searching for it
  // again.
  const auto [place, isNew] = _content->LetterFonts.try_emplace(key, preferred);
  if (isNew) place->second = _content->FallbackFor(preferred, letter);
  return place->second;
}

FontLibrary::FontId FontLibrary::Content::FallbackFor(FontId preferred, char32_t letter) {
  const std::string script = ScriptOf(letter);
  // A font found for one letter of a script is tried first for the next, which spares a search and
  // keeps a word in one font.
  for (const Fallback& known : Fallbacks)
    if (known.Preferred == preferred && known.Script == script && At(known.Font).GlyphIndex(letter))
      return known.Font;
  const bool isItalic = At(preferred).IsItalic();
  const auto file = FindWithLetter(letter, At(preferred).Weight(), isItalic);
  const FontId id = file ? Open(*file, isItalic) : 0;
  // Not noted in Fallbacks, as other letters of the same script may still be found.
  if (!id) return preferred;
  Fallbacks.push_back({preferred, script, id});
  return id;
}

FontLibrary::FontId FontLibrary::Add(const std::string& family, std::vector<std::uint8_t> content) {
  auto font = TextFont::Open(std::move(content));
  if (!font) {
    LogWarning("the font given for '" + family + "' is damaged");
    return 0;
  }
  const FontId id = _content->Keep(std::move(font));
  Family& owner = _content->FamilyOf(family);
  owner.Added.push_back(id);
  // Forgets the earlier choices, so that the next Find takes the new font into account; numbers
  // already handed out still work.
  owner.Chosen.fill(0);
  return id;
}

std::uint32_t FontLibrary::GlyphIndex(FontId font, char32_t letter) {
  return _content->At(font).GlyphIndex(letter);
}

float FontLibrary::Advance(FontId font, std::uint32_t glyph, float size) {
  // The font measures for a size of 1, so a plain product gives any size.
  return _content->At(font).Advance(glyph) * size;
}

float FontLibrary::Kerning(FontId font, std::uint32_t left, std::uint32_t right, float size) {
  return _content->At(font).Kerning(left, right) * size;
}

FontLibrary::Heights FontLibrary::Measures(FontId font, float size) {
  const Heights& heights = _content->At(font).Measures();
  return {heights.Ascent * size, heights.Descent * size, heights.LineHeight * size};
}

FontLibrary::Shape FontLibrary::Rasterise(FontId font, std::uint32_t glyph, float pixelSize) {
  return _content->At(font).Rasterise(glyph, pixelSize);
}

}  // namespace engine
