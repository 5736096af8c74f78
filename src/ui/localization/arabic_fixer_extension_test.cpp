/*
 * Runs broken and well-formed texts through the whole of FixArabic, then checks the tag helpers on
 * their own.
 */
#include "ui/localization/arabic_fixer_extension.h"

#include <gtest/gtest.h>

namespace {

using Fixer = ui::ArabicFixerExtension;

TEST(ArabicFixerExtension, RepairsTagsAndPlaceholders) {
  // In ">b<x>b/<!" both pairs are turned round, the exclamation mark moves to the start of the
  // pair before, and last the second tag becomes "</b>".
  const struct {
    const char* Text;
    const char* Fixed;
  } cases[] = {
      {"abc", "abc"},
      {"a < b", "a < b"},
      {"<b>3</b> of {0}, <color=#FFF>{1:00}%</color>",
       "<b>3</b> of {0}, <color=#FFF>{1:00}%</color>"},
      {">b<x", "<b>x"},
      {">b<x>b/<", "<b>x</b>"},
      {">b<x>b/<!", "!<b>x</b>"},
      {"<b<x", "<b>x"},
      {">color=#FFF<x>color/<", "<color=#FFF>x</color>"},
      {"}0{ x }1{", "{0} x {1}"},
      {"0}{ x", "{0} x"},
      {"}00:0{", "{0:00}"},
      {"%}0{", "{0}%"},
      {"}0", "}0"},
      {"a<br>b<br>c", "a<br>b</br>c"},  // why no text may hold a tag that nothing closes
  };
  // A mismatch doesn't end the loop, and the input is printed to tell the cases apart.
  for (const auto& each : cases) EXPECT_EQ(Fixer::FixArabic(each.Text), each.Fixed) << each.Text;
}

TEST(ArabicFixerExtension, KnowsItsTags) {
  EXPECT_EQ(Fixer::FixClosingTag("<b/>"), "</b>");
  EXPECT_EQ(Fixer::FixClosingTag("<i>"), "</i>");
  EXPECT_THROW(Fixer::FixClosingTag("<>"), std::invalid_argument);
  // Colour tags match by kind, whatever their values.
  EXPECT_TRUE(Fixer::IsSameTagType("<color=#FFF>", "<#000>"));
  EXPECT_TRUE(Fixer::IsSameTagType("<b>", "</b>"));
  EXPECT_FALSE(Fixer::IsSameTagType("<b>", "<i>"));
  // A colour tag never matches another kind.
  EXPECT_FALSE(Fixer::IsSameTagType("<b>", "<#000>"));
}

}  // namespace
