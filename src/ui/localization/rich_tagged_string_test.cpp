/*
 * Tests cutting tagged text with RichTaggedString and the tags themselves in RichTextTag. The
 * pieces are all cut with rtl set, so tags that are still open at the end get closed.
 */
#include "ui/localization/rich_tagged_string.h"

#include <gtest/gtest.h>

#include "ui/localization/rich_text_tag.h"

namespace {

using namespace ui;

TEST(RichTaggedString, CutsPiecesThatAreWhole) {
  // A cut at a tag's place lies before the tag: "ab" comes without the voffset that follows it,
  // while the piece from 2 brings it along and gets its closing tag added.
  const struct {
    const char* Text;
    int Start, Length;
    const char* Piece;
  } cases[] = {
      {"abc def", 4, 3, "def"},
      {"<b>abc def</b>", 0, 4, "<b>abc </b>"},
      {"<b>abc def</b>", 4, 3, "<b>def</b>"},
      {"ab<voffset=1>cd</voffset>", 0, 2, "ab"},
      {"ab<voffset=1>cd</voffset>", 2, 2, "<voffset=1>cd</voffset>"},
      {"<b><i>xy</i></b>", 0, 1, "<b><i>x</b></i>"},
      {"<b><i>xy</i></b>", 1, 1, "<i><b>y</b></i>"},
      {"<#0052FA>ab</color>", 1, 1, "<#0052FA>b</color>"},
      {"a < b", 2, 3, "< b"},                     // no tag, and no reason to fail
      {"\U0001F3C6<b>ab</b>", 2, 1, "<b>a</b>"},  // a cup counts twice
  };
  for (const auto& each : cases)
    EXPECT_EQ(RichTaggedString(each.Text).Substring(each.Start, each.Length, true), each.Piece)
        << each.Text << " from " << each.Start;
  EXPECT_THROW(RichTaggedString("<b>ab</b>").Substring(-1, 1, true), std::out_of_range);
  // Two units are seen here, so 2 is the last place where a piece may begin.
  EXPECT_THROW(RichTaggedString("<b>ab</b>").Substring(3, 1, true), std::out_of_range);
}

// The kind is what stands before the "=", and a bare colour value counts as color. Empty brackets
// or half a pair are refused.
TEST(RichTextTag, KnowsItsKind) {
  EXPECT_EQ(RichTextTag("<cspace=-1>").GetCloseTag(), "</cspace>");
  EXPECT_EQ(RichTextTag("<#0052FA>").GetCloseTag(), "</color>");
  EXPECT_TRUE(RichTextTag("<cspace=-1>").IsSameTagType(RichTextTag("</cspace>")));
  EXPECT_TRUE(RichTextTag("<#0052FA>").IsSameTagType(RichTextTag("</color>")));
  EXPECT_FALSE(RichTextTag("<b>").IsSameTagType(RichTextTag("</color>")));
  for (const char* text : {"<>", "<b", "b>", ""})
    EXPECT_THROW(RichTextTag{text}, std::invalid_argument) << text;
}

}  // namespace
