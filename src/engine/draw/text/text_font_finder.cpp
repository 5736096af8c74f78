/*
 * Asks fontconfig for font files, either listing a family exactly or taking the nearest match.
 * Listing filters: a family that is not installed gives an empty result. Matching ranks: it gives
 * some font whenever there is one, so FindWithLetter has to check the answer. Both ways end in
 * Describe, which copies what it needs before the pattern is destroyed.
 */
#include "engine/draw/text/text_font_finder.h"

#include <fontconfig/fontconfig.h>
#include <unicode/uscript.h>

#include <cmath>
#include <memory>

namespace engine {
namespace {

using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;

// The system's fonts as they are at the first look: without it every search looks for changes.
FcConfig* Fonts() {
  static FcConfig* const fonts = FcInitLoadConfigAndFonts();
  return fonts;
}

Pattern MakePattern() { return {FcPatternCreate(), &FcPatternDestroy}; }

// Appends to the families already there; the order of the calls is the order of preference.
void AddFamily(FcPattern* pattern, const std::string& family) {
  FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
}

// Whatever the pattern lacks keeps the value set before the question, such as regular weight and
// upright.
FontFile Describe(FcPattern* pattern) {
  FontFile font;
  FcChar8* path = nullptr;
  if (FcPatternGetString(pattern, FC_FILE, 0, &path) == FcResultMatch)
    font.Path = reinterpret_cast<const char*>(path);
  FcPatternGetInteger(pattern, FC_INDEX, 0, &font.Index);
  double weight = FC_WEIGHT_REGULAR;
  FcPatternGetDouble(pattern, FC_WEIGHT, 0, &weight);
  // Fontconfig has its own scale of weights: its 80 for regular becomes 400, its 200 for bold 700.
  font.Weight = static_cast<int>(std::lround(FcWeightToOpenTypeDouble(weight)));
  int slant = FC_SLANT_ROMAN;
  FcPatternGetInteger(pattern, FC_SLANT, 0, &slant);
  // Oblique counts as italic as well.
  font.IsItalic = slant != FC_SLANT_ROMAN;
  return font;
}

// The nearest font by the system's own rules.
Pattern Match(FcPattern* wanted, int weight, bool isItalic) {
  // Adds to the caller's pattern, so a pattern serves for one match. These are wishes, not
  // conditions: the result can have another weight or slant, which Describe then reports.
  FcPatternAddDouble(wanted, FC_WEIGHT, FcWeightFromOpenTypeDouble(weight));
  FcPatternAddInteger(wanted, FC_SLANT, isItalic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
  FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
  FcPatternAddBool(wanted, FC_COLOR, FcFalse);
  // Both substitutions have to come before the match: the first applies the configured rules, the
  // second fills in what is still open.
  FcConfigSubstitute(Fonts(), wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  return {FcFontMatch(Fonts(), wanted, &result), &FcPatternDestroy};
}

}  // namespace

std::vector<FontFile> FindFamily(const std::string& family) {
  const Pattern pattern = MakePattern();
  AddFamily(pattern.get(), family);
  FcPatternAddBool(pattern.get(), FC_VARIABLE, FcFalse);  // their fixed weights are listed, too
  FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
  // Names the fields that the listed patterns will hold; a new question in Describe needs its
  // field here, too.
  const std::unique_ptr<FcObjectSet, decltype(&FcObjectSetDestroy)> wanted(
      FcObjectSetBuild(FC_FILE, FC_INDEX, FC_WEIGHT, FC_SLANT, nullptr), &FcObjectSetDestroy);
  const std::unique_ptr<FcFontSet, decltype(&FcFontSetDestroy)> found(
      FcFontList(Fonts(), pattern.get(), wanted.get()), &FcFontSetDestroy);

  std::vector<FontFile> fonts;
  for (int i = 0; found && i < found->nfont; ++i) fonts.push_back(Describe(found->fonts[i]));
  return fonts;
}

std::optional<FontFile> FindReplacement(const std::string& family, int weight, bool isItalic) {
  const Pattern wanted = MakePattern();
  AddFamily(wanted.get(), family);
  // Second choice, behind the family asked for and whatever the rules put in its place.
  AddFamily(wanted.get(), "Noto Sans");
  const Pattern found = Match(wanted.get(), weight, isItalic);
  return found ? std::optional(Describe(found.get())) : std::nullopt;
}

std::string ScriptOf(char32_t letter) {
  UErrorCode error = U_ZERO_ERROR;
  return uscript_getName(uscript_getScript(static_cast<UChar32>(letter), &error));
}

// The script's name leads to the font made for it: U+0628 is "Arabic", which asks for "Noto Sans
// Arabic". The families behind it help where no such font is installed.
std::optional<FontFile> FindWithLetter(char32_t letter, int weight, bool isItalic) {
  const Pattern wanted = MakePattern();
  for (const std::string& family : {std::string("Noto Sans"), "Noto Sans " + ScriptOf(letter),
                                    std::string("M PLUS 1"), std::string("Noto Sans CJK SC"),
                                    std::string("Noto Sans Symbols2")})
    AddFamily(wanted.get(), family);

  const std::unique_ptr<FcCharSet, decltype(&FcCharSetDestroy)> letters(FcCharSetCreate(),
                                                                        &FcCharSetDestroy);
  FcCharSetAddChar(letters.get(), letter);
  FcPatternAddCharSet(wanted.get(), FC_CHARSET, letters.get());
  const Pattern found = Match(wanted.get(), weight, isItalic);
  // Belongs to the found pattern and must not be destroyed here. The check is needed because the
  // nearest font may still lack the letter.
  FcCharSet* covered = nullptr;
  if (!found || FcPatternGetCharSet(found.get(), FC_CHARSET, 0, &covered) != FcResultMatch ||
      !FcCharSetHasChar(covered, letter))
    return std::nullopt;
  return Describe(found.get());
}

}  // namespace engine
