/*
 * Lays out short texts and compares line breaks, glyph places, sizes, grounds and links with
 * numbers that can be worked out by hand. Many of the tests go through a helper that makes letters
 * 10 wide, so that the expected widths do not depend on the font. Where a height matters, a line
 * is measured first and serves as the unit. Places have y up and start at the top left corner, so
 * tests negate Y to count downwards. The last test feeds random mixtures and asserts only what
 * must hold for whatever text comes in.
 */
#include "engine/draw/text/text_layout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>
#include <sstream>

#include "engine/draw/test_picture.h"
#include "engine/draw/text/font_library.h"

namespace {

using engine::TextAlign;
using engine::TextAnchor;
using engine::TextLayout;
using engine::TextOptions;
using engine::TextOverflow;
using engine::TextStyle;
using engine::Vec2;

// Every letter 10 wide, so that the tests can count.
TextLayout LayOut(const std::string& text, const TextOptions& options) {
  // The tag is not counted among the characters, so indices in the layout still match the text
  // that the caller passed.
  return TextLayout("<mspace=10>" + text, {}, options);
}

// Which letters stand in which line: "abc|de" for letters of a text without tags.
std::string LinesOf(const std::u32string& letters, const TextLayout& layout) {
  // Blanks and breaks at the end of a line are outside its CharacterCount, so they do not show up
  // here. An empty line leaves nothing between two bars, and letters beyond ASCII become a
  // question mark.
  std::string lines;
  for (const auto& line : layout.Lines()) {
    if (!lines.empty()) lines += '|';
    for (int i = 0; i < line.CharacterCount; ++i) {
      const char32_t letter = letters[line.FirstCharacter + i];
      lines += letter < 0x80 ? static_cast<char>(letter) : '?';
    }
  }
  return lines;
}

TEST(TextLayout, WrapsWhereALineMayEnd) {
  const struct {
    const char* Text;
    std::u32string Letters;
    const char* Lines;
  } cases[] = {
      {"one two six", U"one two six", "one|two|six"},
      {"to be or", U"to be or", "to be|or"},
      {"abcde   f", U"abcde   f", "abcde|f"},           // blanks hang over the edge
      {"abcdefgh ij", U"abcdefgh ij", "abcde|fgh|ij"},  // too long for any line
      {"ab-cdef -5 a", U"ab-cdef -5 a", "ab-|cdef|-5 a"},
      {"a\n\nbc\n", U"a\n\nbc\n", "a||bc|"},
      {"ab\u00A0cd e", U"ab\u00A0cd e", "ab?cd|e"},  // kept together
      {"ab 99 % c", U"ab 99 % c", "ab|99 %|c"},
      {"数独数独数独", U"数独数独数独", "?????|?"},
      {"数独数独数。", U"数独数独数。", "????|??"},  // no line begins with a full stop
      {"数独数独（数", U"数独数独（数", "????|??"},  // nor ends with an opening bracket
  };
  // A room of 52 holds five letters: 50 fits and 60 does not. "to be or" thus breaks after "to
  // be", which takes exactly 50.
  for (const auto& each : cases)
    EXPECT_EQ(LinesOf(each.Letters, LayOut(each.Text, {.Room = {52, 0}})), each.Lines) << each.Text;

  // Even a lone break makes lines, but a text without characters makes none, so callers must not
  // count on a first line.
  EXPECT_TRUE(TextLayout("", {}, {}).Lines().empty());
  EXPECT_EQ(LayOut("one two six", {.Room = {52, 0}, .Wraps = false}).Lines().size(), 1u);
  // Ordinary blanks at the end add nothing to the width: two letters make 20, not 40.
  EXPECT_EQ(LayOut("ab  ", {}).Size().X, 20);
  EXPECT_EQ(LayOut("ab\u00A0\u00A0", {}).Size().X, 40);  // meant to keep the place
}

// Even lines come from looking for the narrowest width that needs no more lines than the full
// room. In the first case "cc dd e" takes 70, and anything narrower would need a third line, so
// the search ends near 70 instead of 112.
TEST(TextLayout, EvenLinesAreAsFewAndLeaveNoWordAlone) {
  const struct {
    float Room;
    std::u32string Letters;
    const char *Usual, *Even;
  } cases[] = {
      {112, U"aa bb cc dd e", "aa bb cc dd|e", "aa bb|cc dd e"},
      {82, U"aa bb cc dd ee ff g", "aa bb cc|dd ee ff|g", "aa bb|cc dd|ee ff g"},
      {82, U"aa bb cc", "aa bb cc", "aa bb cc"},
      {52, U"abcdefgh ij", "abcde|fgh|ij", "abcde|fgh|ij"},  // a broken word gets no worse
  };
  for (const auto& [room, letters, usual, even] : cases) {
    // Copying char32_t into char works here because these cases are plain ASCII.
    const std::string text(letters.begin(), letters.end());
    EXPECT_EQ(LinesOf(letters, LayOut(text, {.Room = {room, 0}})), usual);
    const TextLayout layout =
        LayOut(text, {.Room = {room, 0}, .HasEvenLines = true, .Align = TextAlign::Center});
    EXPECT_EQ(LinesOf(letters, layout), even);
    const auto& first = layout.Glyphs().front();
    // The narrowed width serves only for breaking; centring must still use the whole room. The
    // tolerance of 10 is the width of one letter, since a glyph need not start at the edge of its
    // fixed cell.
    EXPECT_NEAR(first.Position.X, (room - layout.Lines()[0].Width) / 2, 10) << "in all of the room";
  }
}

TEST(TextLayout, AlignsInItsRoom) {
  // Taken from a one-letter layout, so the expected heights below hold for any font metrics.
  const float line = LayOut("a", {}).Size().Y, baseline = LayOut("a", {}).Lines()[0].Baseline;
  const auto firstLetter = [&](TextAlign align, TextAnchor anchor) {
    // Two letters in the first line, the second line is shorter.
    const auto layout = LayOut(
        "iii i", {.Room = {45, 100}, .Align = align, .Anchor = anchor, .PixelsPerUnit = 100});
    // Of the 45 units "iii" takes 30 and the last "i" would end at 50, so it wraps and takes 10.
    // Centring indents it by (30 - 10) / 2 = 10 and right alignment by 20. Both compared glyphs
    // are the same letter, so its own offset within the cell cancels out.
    const auto& glyphs = layout.Glyphs();
    return Vec2{glyphs.back().Position.X - glyphs.front().Position.X,
                -glyphs.front().Position.Y - baseline};
  };
  // With a height of 100, Middle leaves (100 - 2 * line) / 2 above the text. Baseline puts the
  // first line's baseline on the lower edge, so the second line hangs below the room.
  const struct {
    TextAlign Align;
    TextAnchor Anchor;
    Vec2 Expected;  // how far the second line is indented, where the first one begins
  } cases[] = {
      {TextAlign::Left, TextAnchor::Top, {0, 0}},
      {TextAlign::Center, TextAnchor::Middle, {10, 50 - line}},
      {TextAlign::Right, TextAnchor::Bottom, {20, 100 - 2 * line}},
      {TextAlign::Justified, TextAnchor::Baseline, {0, 100 - baseline}},
  };
  for (const auto& each : cases) {
    const Vec2 found = firstLetter(each.Align, each.Anchor);
    EXPECT_NEAR(found.X, each.Expected.X, 0.02f);
    EXPECT_NEAR(found.Y, each.Expected.Y, 0.02f);
  }
}

TEST(TextLayout, JustifiedLinesReachBothEdgesButNotTheLastOne) {
  // "a b c" takes 50 of 58, and the missing 8 are shared by its two blanks, so "c" moves from 40
  // to 48. Blanks yield no glyphs, which is why "c" is glyph 2 and "d", alone on the last line, is
  // glyph 3.
  const auto layout = LayOut("a b c d", {.Room = {58, 0}, .Align = TextAlign::Justified});
  ASSERT_EQ(layout.Lines().size(), 2u);
  EXPECT_NEAR(layout.Glyphs()[2].Position.X - layout.Glyphs()[0].Position.X, 48, 1);
  EXPECT_NEAR(layout.Glyphs()[3].Position.X, layout.Glyphs()[0].Position.X, 1);
}

TEST(TextLayout, TakesTheLargestSizeThatFits) {
  const std::string text = "Complete the cage with 4 digits";
  const TextOptions options{.Room = {150, 44}, .MinSize = 8, .MaxSize = 30};
  const float size = TextLayout(text, {}, options).FontSize();
  // Measuring with the same wrapping width repeats the decision independently. Sizes are tried in
  // steps of 0.5, so the next step up must already fail.
  const auto fits = [&](float fontSize) {
    const Vec2 needed = TextLayout::Measure(text, {.Size = fontSize}, options.Room.X);
    return needed.X <= options.Room.X && needed.Y <= options.Room.Y;
  };
  EXPECT_GT(size, 8);
  EXPECT_TRUE(fits(size));
  EXPECT_FALSE(fits(size + 0.5f));

  // Both ends of the range are reached exactly: a short text stops at MaxSize, and a very long one
  // stays at MinSize instead of shrinking further.
  EXPECT_EQ(TextLayout("7", {}, options).FontSize(), 30);
  EXPECT_EQ(TextLayout(text + text + text + text, {}, options).FontSize(), 8);
  // A word gets smaller before it is broken.
  const TextLayout word("Personalisation", {}, {.Room = {100, 200}, .MinSize = 8, .MaxSize = 30});
  // At a height of 200 a broken word would have room for several lines, but a size that breaks a
  // word counts as not fitting.
  EXPECT_EQ(word.Lines().size(), 1u);
  EXPECT_LE(word.Size().X, 100.01f);
}

TEST(TextLayout, CutsOffWhatHasNoRoom) {
  const auto seen = [](TextOverflow overflow, bool wraps, Vec2 room) {
    const auto layout =
        LayOut("abcd efgh ijkl", {.Room = room, .Wraps = wraps, .Overflow = overflow});
    const std::string text = "abcd efgh ijkl";
    std::string letters;
    // The dots carry the index of the first character left out, but their glyph differs from that
    // character's glyph. This mismatch is what turns them into a tilde.
    for (const auto& glyph : layout.Glyphs()) {
      const char letter = text[glyph.Character];
      const auto index = engine::FontLibrary::Get().GlyphIndex(glyph.Font, letter);
      letters += glyph.Index == index ? letter : '~';
    }
    return letters;
  };
  EXPECT_EQ(seen(TextOverflow::Overflow, false, {65, 0}), "abcdefghijkl");
  EXPECT_EQ(seen(TextOverflow::Truncate, false, {65, 0}), "abcde");
  // Five characters and the dots take 60 of 65, but the fifth is a blank and is dropped as well,
  // leaving "abcd" and the dots.
  EXPECT_EQ(seen(TextOverflow::Ellipsis, false, {65, 0}), "abcd~");  // no blank before the dots
  EXPECT_EQ(seen(TextOverflow::Ellipsis, false, {200, 0}), "abcdefghijkl");
  const float twoLines = LayOut("a\nb", {}).Size().Y;
  EXPECT_EQ(seen(TextOverflow::Truncate, true, {45, twoLines}), "abcdefgh");
  // The third line is left out, so the second must show the dots although it fits by itself:
  // "efgh" with dots would take 50 of 45, so "h" goes too.
  EXPECT_EQ(seen(TextOverflow::Ellipsis, true, {45, twoLines}), "abcdefg~");
  EXPECT_EQ(seen(TextOverflow::Ellipsis, true, {45, twoLines * 2}), "abcdefghijkl");
  // The last remaining line is never removed for its height, and shortening takes away letters but
  // not the dots.
  EXPECT_EQ(seen(TextOverflow::Ellipsis, false, {1, 1}), "~");  // something must be seen
}

TEST(TextLayout, LineHeightsCountFromTheLineThatEnds) {
  const TextLayout notes("<line-height=3>\n<line-height=7.5>1\n2<line-height=50%>\n3", {.Size = 10},
                         {});
  const auto& lines = notes.Lines();
  // The format of the break character decides the distance to the next line. The first break has
  // 3, the one after "1" has 7.5, and the one after "2" has half of the usual height.
  ASSERT_EQ(lines.size(), 4u);
  EXPECT_NEAR(lines[1].Baseline - lines[0].Baseline, 3, 0.01f);
  EXPECT_NEAR(lines[2].Baseline - lines[1].Baseline, 7.5, 0.01f);
  EXPECT_NEAR(lines[3].Baseline - lines[2].Baseline, lines[0].Height / 2, 0.01f);
  EXPECT_EQ(TextLayout("a", {}, {}).Lines()[0].Height, TextLayout("a", {}, {}).Size().Y);
}

TEST(TextLayout, SmallLettersStandOnWholePixels) {
  // The odd size, the offset of 0.3 and the uneven room would give fractions of a pixel if places
  // were not rounded. Multiplying by the density turns units into pixels.
  for (const float density : {1.0f, 1.5f, 2.0f}) {
    const TextLayout layout("Time <voffset=0.3>12:48", {.Size = 12.3f},
                            {.Room = {101, 33},
                             .Align = TextAlign::Center,
                             .Anchor = TextAnchor::Middle,
                             .PixelsPerUnit = density});
    for (const auto& glyph : layout.Glyphs()) {
      const Vec2 pixel = glyph.Position * density;
      EXPECT_NEAR(pixel.X, std::round(pixel.X), 0.001f);
      EXPECT_NEAR(pixel.Y, std::round(pixel.Y), 0.001f);
    }
  }
}

TEST(TextLayout, DrawsFromRightToLeftWhenTold) {
  const auto order = [](const std::string& text, const TextOptions& options) {
    auto glyphs = LayOut(text, options).Glyphs();
    // Sorts from the top line down and then from left to right, so the result lists character
    // indices as a reader sees them. One digit per index is enough for up to ten characters.
    std::ranges::sort(glyphs, {}, [](const auto& glyph) {
      return std::pair(-glyph.Position.Y, glyph.Position.X);
    });
    std::string characters;
    for (const auto& glyph : glyphs) characters += static_cast<char>('0' + glyph.Character);
    return characters;
  };
  EXPECT_EQ(order("abc", {.IsRightToLeft = true}), "210");
  // The blank is character 3 and has no glyph. The number keeps its own order, 4 before 5, but
  // stands left of the Hebrew letters; the forced direction below reverses the digits as well.
  EXPECT_EQ(order("אבג 12", {}), "45210");
  EXPECT_EQ(order("אב\nab", {}), "1034");  // each line in its own direction
  EXPECT_EQ(order("אבג 12", {.IsRightToLeft = true}), "54210");
  EXPECT_EQ(order("אבג 12", {.IsInVisualOrder = true}), "01245");
}

TEST(TextLayout, KnowsItsLinks) {
  const auto layout = LayOut("ab <link=\"terms\">cd ef</link> gh", {.Room = {55, 0}});
  // One unit above each baseline, so that the points lie within the height of the letters.
  const float second = -layout.Lines()[1].Baseline + 1, first = -layout.Lines()[0].Baseline + 1;
  ASSERT_EQ(layout.Lines().size(), 2u);  // "ab cd", "ef gh"
  EXPECT_FALSE(layout.LinkAt({5, first}));
  // In the first line "cd" spans 30 to 50. The link goes on in the second line with "ef" from 0 to
  // 20, so 15 hits it and 35, within "gh", does not.
  EXPECT_EQ(layout.LinkAt({45, first}), "terms");
  EXPECT_EQ(layout.LinkAt({15, second}), "terms");
  EXPECT_FALSE(layout.LinkAt({35, second}));
}

// It needs room at both sides of the words, also where they go on in another line.
TEST(TextLayout, AGroundLiesBehindItsWordsInEachLine) {
  const struct {
    const char* Text;
    float Room;
    const char* Grounds;  // from where to where
    float Width;
  } cases[] = {
      {"a <mark=red 4 3>bc <b>d</b></mark>.", 0, "20-66 ", 76},
      {"a <mark=red 4 3>bc <b>d</b></mark>", 66, "20-66 ", 66},
      {"a <mark=red 4 3>bc <b>d</b></mark>", 65, "20-46 0-16 ", 46},
      {"אב <mark=red 4 3>גד</mark> ה", 0, "20-46 ", 76},
  };
  // The side is 3 here: after "a" and a blank the ground begins at 20 and takes 3 + 40 + 3, ending
  // at 66. A room of 65 is one too small, so "d" wraps and gets a ground of 3 + 10 + 3. The bold
  // letter does not split the ground.
  for (const auto& each : cases) {
    const TextLayout layout = LayOut(each.Text, {.Room = {each.Room, 0}});
    std::string grounds;
    for (const auto& ground : layout.Grounds())
      grounds +=
          engine::NumberText(ground.Area.X) + "-" + engine::NumberText(ground.Area.Right()) + " ";
    EXPECT_EQ(grounds, each.Grounds) << each.Text << " " << each.Room;
    EXPECT_EQ(layout.Size().X, each.Width);
  }
}

TEST(TextLayout, AGroundFollowsTheThemeAndFadesWithTheText) {
  engine::palette::Set("groundTest", engine::White);
  const TextLayout layout = LayOut("<mark=groundTest 0 10>i", {.PixelsPerUnit = 1});
  // Changed after the layout was made: the ground must keep the palette name and look up its
  // colour when drawn.
  engine::palette::Set("groundTest", engine::Red);
  const engine::Bitmap picture = engine::Drawn(30, 10, [&](engine::Painter& painter) {
    painter.Text(layout, {0, 10}, {0, 0, 0, 0.5f});
  });
  // With sides of 10 the ground spans 0 to 30, and the letter's cell only 10 to 20. Pixels 2 and
  // 27 therefore show the ground alone, at the text's opacity of one half.
  EXPECT_EQ(picture.At(2, 5), engine::Pixel::Of({1, 0, 0, 0.5f}));
  EXPECT_EQ(picture.At(27, 5), picture.At(2, 5));
}

TEST(TextLayout, AColourOfItsOwnFadesWithTheText) {
  const TextLayout layout("<#FF000080>a<alpha=#80>b</color>c", {}, {});
  const engine::Color half{0, 0, 0, 0.5f};
  // Opacities multiply: 0x80 is about one half, so half of that gives 0x40, and the alpha tag
  // halves it again to 0x20. The closing tag ends both, and "c" has just the text's 0x80.
  EXPECT_EQ(layout.Glyphs()[0].In(half).ToText(), "#FF000040");
  EXPECT_EQ(layout.Glyphs()[1].In(half).ToText(), "#FF000020");
  EXPECT_EQ(layout.Glyphs()[2].In(half).ToText(), "#00000080");
}

// Texts come with downloads and from other players.
TEST(TextLayout, SurvivesAnyMixture) {
  std::istringstream all(
      "<b>|</b>|<size=0>|<size=-90%>|<size=9999>|</size>|<#123>|</color>|<mspace=1em>|<cspace=-30>|"
      "<space=-50>|<mark=red 6 3>|</mark>|<link=a>|<br>|<line-height=-5>|\n| |  |\t|-|a|Wort|数|。|"
      "سلام|אב|(|12:30|\xFF|\u200B|\u200F|e\u0301|<|</|>");
  std::vector<std::string> parts;
  for (std::string part; std::getline(all, part, '|');) parts.push_back(part);
  // The fixed seed gives the same mixtures in each run, so a failure can be repeated. The
  // remainder is used because standard distributions may differ between libraries.
  std::mt19937 random(1);
  const auto upTo = [&](int end) { return static_cast<int>(random() % end); };
  for (int round = 0; round < 5000; ++round) {
    std::string text;
    for (int i = upTo(30); i > 0; --i) text += parts[upTo(std::size(parts))];
    TextStyle style;
    style.Size = static_cast<float>(upTo(40));
    style.CharacterSpacing = static_cast<float>(upTo(100) - 50);
    // Zero is among the rooms and maximum sizes, which switches off that limit or auto size.
    // MinSize may exceed MaxSize, and the size search has to cope with that. The ranges of the
    // casts must match the number of values in each enum.
    const TextOptions options{.Room = {upTo(3) * 60.0f, upTo(3) * 40.0f},
                              .Wraps = upTo(4) > 0,
                              .HasEvenLines = upTo(2) > 0,
                              .Align = static_cast<TextAlign>(upTo(4)),
                              .Anchor = static_cast<TextAnchor>(upTo(4)),
                              .Overflow = static_cast<TextOverflow>(upTo(3)),
                              .MinSize = static_cast<float>(upTo(30)),
                              .MaxSize = static_cast<float>(upTo(3) * 15),
                              .IsRightToLeft = upTo(8) == 0};
    const TextLayout layout(text, style, options);
    // Lines must follow each other without overlapping; gaps are allowed, since blanks and breaks
    // at a line's end are not counted.
    int next = 0;
    for (const auto& line : layout.Lines()) {
      ASSERT_GE(line.FirstCharacter, next) << text;
      next = line.FirstCharacter + line.CharacterCount;
    }
    // The size is in bytes, and no character takes less than one, so it is an upper limit.
    ASSERT_LE(next, static_cast<int>(text.size())) << text;
    for (const auto& glyph : layout.Glyphs()) {
      ASSERT_TRUE(std::isfinite(glyph.Position.X) && std::isfinite(glyph.Position.Y)) << text;
      // Equality is allowed for the dots, which name the first character left out.
      ASSERT_LE(glyph.Character, next) << text;
    }
  }
}

}  // namespace
