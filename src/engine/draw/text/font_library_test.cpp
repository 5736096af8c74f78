/*
 * Checks the font library against real fonts: choice of weight, fallbacks for letters, kerning,
 * pictures of letters and damaged files. The tests share the one library of the process, so fonts
 * and choices from one are still there in the next. They need Manrope and M PLUS 1 on the system,
 * and others that cover the foreign letters.
 */
#include "engine/draw/text/font_library.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/base/files.h"
#include "engine/draw/text/text_font_finder.h"

namespace {

using engine::FontLibrary;

// The first file found for a family, or nothing when there is none or it can't be read; the caller
// has to check for that.
engine::Bytes ContentOf(const std::string& family) {
  const auto files = engine::FindFamily(family);
  if (files.empty()) return {};
  return engine::ReadBytes(files[0].Path).value_or(engine::Bytes());
}

TEST(FontLibrary, GivesTheNearestWeight) {
  FontLibrary& library = FontLibrary::Get();
  const auto semiBold = library.Find("Manrope", 600);
  EXPECT_EQ(library.Find("Manrope", 600), semiBold);
  EXPECT_NE(library.Find("Manrope", 800), semiBold);
  // Both requests must end at the same font, since 900 finds nothing nearer than 800 does.
  EXPECT_EQ(library.Find("Manrope", 900), library.Find("Manrope", 800));  // there is no heavier one
  EXPECT_NE(library.Find("Manrope", 600, true), semiBold);                // leans

  const auto unknown = library.Find("No Such Family", 600);
  EXPECT_NE(library.GlyphIndex(unknown, 'a'), 0u);
}

TEST(FontLibrary, FindsLettersInOtherFonts) {
  FontLibrary& library = FontLibrary::Get();
  const auto font = library.Find("Manrope", 600);
  EXPECT_EQ(library.WithLetter(font, 'a'), font);
  for (const char32_t letter : {U'\u0628', U'א', U'数', U'の'}) {
    const auto other = library.WithLetter(font, letter);
    EXPECT_NE(other, font);
    // Another number alone proves little; the font must really have the letter.
    EXPECT_NE(library.GlyphIndex(other, letter), 0u);
  }
  // The last code point there is, and no character, so the search fails and the given font comes
  // back.
  EXPECT_EQ(library.WithLetter(font, 0x10FFFF), font);  // nobody has it
}

TEST(FontLibrary, KernsWordsButNotDigits) {
  FontLibrary& library = FontLibrary::Get();
  const auto kerning = [&](const char* family, const char* pair) {
    const auto font = library.Find(family, 600);
    const auto left = library.GlyphIndex(font, pair[0]), right = library.GlyphIndex(font, pair[1]);
    return library.Kerning(font, left, right, 100);
  };
  for (const char* family : {"Manrope", "M PLUS 1"}) {
    // At a size of 100 this asks for the pair to move together by more than 4 hundredths of the
    // size.
    EXPECT_LT(kerning(family, "AV"), -4) << family;
    EXPECT_LT(kerning(family, "To"), -4) << family;
    EXPECT_EQ(kerning(family, "nn"), 0) << family;
  }
  // Numbers that change must not move.
  const auto digits = library.Find("M PLUS 1", 600);
  const float width = library.Advance(digits, library.GlyphIndex(digits, '0'), 100);
  for (char digit = '1'; digit <= '9'; ++digit) {
    EXPECT_EQ(library.Advance(digits, library.GlyphIndex(digits, digit), 100), width) << digit;
    // The temporary string lives until the whole call is done, so the pointer into it holds.
    EXPECT_EQ(kerning("M PLUS 1", std::string{'1', digit}.c_str()), 0) << digit;
  }
}

TEST(FontLibrary, DrawsALetterWhereItStands) {
  FontLibrary& library = FontLibrary::Get();
  const auto font = library.Find("Manrope", 800);
  const auto bar = library.Rasterise(font, library.GlyphIndex(font, 'l'), 40);
  ASSERT_EQ(bar.Coverage.size(), static_cast<std::size_t>(bar.Width) * bar.Height);
  // Top counts upwards from the baseline, so it equals the height just when the lowest row stands
  // on it.
  EXPECT_EQ(bar.Top, bar.Height);  // its foot is on the baseline
  EXPECT_NEAR(bar.Height, 29, 2);
  // The middle of the stem lies wholly inside the letter, so its pixel must be fully covered.
  EXPECT_EQ(bar.Coverage[bar.Width * (bar.Height / 2) + bar.Width / 2], 255);
  EXPECT_TRUE(library.Rasterise(font, library.GlyphIndex(font, ' '), 40).Coverage.empty());
}

// Fonts come with downloads, too.
TEST(FontLibrary, SurvivesDamagedFonts) {
  FontLibrary& library = FontLibrary::Get();
  EXPECT_EQ(library.Add("Damaged", {}), 0u);
  EXPECT_EQ(library.Add("Damaged", engine::Bytes(5000, 'x')), 0u);

  for (const char* family : {"Manrope", "M PLUS 1"}) {
    const engine::Bytes whole = ContentOf(family);
    ASSERT_FALSE(whole.empty()) << family;
    // A fixed seed damages the same bytes in each run, so that a failure can be repeated.
    std::mt19937 random(7);
    for (int round = 0; round < 60; ++round) {
      engine::Bytes damaged = whole;
      // Every fourth round also cuts the file short: round 0 leaves 1/61 of it, round 56 leaves
      // 57/61.
      if (round % 4 == 0) damaged.resize(whole.size() * (round + 1) / 61);
      // Mostly in the first part, where the tables of a font are listed and the short ones stand.
      for (int i = 0; i < 40; ++i)
        damaged[random() % (i % 2 == 0 ? std::min<std::size_t>(damaged.size(), 60'000)
                                       : damaged.size())] = static_cast<std::uint8_t>(random());
      const auto font = library.Add("Damaged", std::move(damaged));
      // Refusing a damaged font is a good result; one that is accepted has to get through the
      // calls below.
      if (!font) continue;
      for (const char letter : {'A', 'V', '7'}) {
        const auto glyph = library.GlyphIndex(font, letter);
        library.Kerning(font, glyph, library.GlyphIndex(font, 'o'), 20);
        const auto drawn = library.Rasterise(font, glyph, 30);
        // The size must fit even for a broken glyph, as whoever copies the picture goes by width
        // and height.
        EXPECT_EQ(drawn.Coverage.size(), static_cast<std::size_t>(drawn.Width) * drawn.Height);
      }
    }
  }
}

}  // namespace
