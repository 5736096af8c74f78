/*
 * Checks what MarkedText::Read makes of tags by turning the result into a short line and comparing
 * that. The Describe for a marked text reads it and writes its letters, with a bracket wherever
 * the description of the format changes; the other two put a format and a length into words.
 * Formats that are described alike therefore count as one, however many entries the reader made.
 */
#include "engine/draw/text/text_markup.h"

#include <gtest/gtest.h>

#include "engine/base/math.h"

namespace {

using engine::MarkedText;
using engine::NumberText;
using engine::TextFormat;
using engine::TextLength;

// Both parts are always written, so "20" gives "20+0em" and "50%" gives "0+0.5em".
std::string Describe(const TextLength& length) {
  return NumberText(length.Units) + "+" + NumberText(length.Ems) + "em";
}

// What differs from a plain letter, as "b #FF0000FF".
std::string Describe(const TextFormat& format) {
  std::string text;
  const auto add = [&](const std::string& part) { text += (text.empty() ? "" : " ") + part; };
  if (format.IsBold) add("b");
  if (format.IsItalic) add("i");
  if (format.Own) add(format.Own->Get().ToText());
  if (format.Alpha != 1) add("alpha " + NumberText(std::round(format.Alpha * 100)));
  if (format.Size.Units != 0 || format.Size.Ems != 1) add("size " + Describe(format.Size));
  // Goes by the units alone, as the rise below does, so a spacing in ems only would not be
  // written.
  if (format.Spacing.Units != 0) add("spacing " + Describe(format.Spacing));
  if (format.Rise.Units != 0) add("rise " + Describe(format.Rise));
  if (format.FixedWidth) add("width " + Describe(*format.FixedWidth));
  if (format.LineHeight) add("line " + Describe(*format.LineHeight));
  if (format.LineHeightPart != 1) add("line x" + NumberText(format.LineHeightPart));
  if (!format.Font.empty()) add("font " + std::string(format.Font));
  if (format.Ground)
    add("ground " + format.Ground->Color.ToText() + " " + NumberText(format.Ground->Radius) + " " +
        NumberText(format.Ground->Side));
  if (!format.Link.empty()) add("link " + std::string(format.Link));
  return text;
}

// "a[b]c[]d": a plain, c bold, d plain again.
std::string Describe(std::string_view marked) {
  MarkedText text;
  text.Read(marked, true);
  std::string result, now;
  for (const auto& character : text.Characters) {
    if (character.Gap.Units != 0) result += "[gap " + NumberText(character.Gap.Units) + "]";
    if (const std::string format = Describe(text.Formats[character.Format]); format != now)
      result += "[" + (now = format) + "]";
    // Letters beyond ASCII become "?", among them the U+FFFD that stands for broken bytes.
    result += character.Letter < 0x80 ? static_cast<char>(character.Letter) : '?';
  }
  return result;
}

TEST(TextMarkup, TagsChangeWhatTheyEnclose) {
  const struct {
    const char* Text;
    // Four colour digits count as doubled, so "#1238" is expected as "#11223388".
    const char* Seen;
  } cases[] = {
      {"a<b>b<i>c</i></b>d", "a[b]b[b i]c[]d"},
      {"<color=#f00>a</color><color=\"blue\">b</color>c", "[#FF0000]a[#0000FF]b[]c"},
      {"<#0052FA>a</color><#123>b</color><#1238>c<#11223344>d",
       "[#0052FA]a[#112233]b[#11223388]c[#11223344]d"},
      {"<alpha=#80>a<#123456>b</color>c", "[alpha 50]a[#123456]b[alpha 50]c"},
      {"<#123456>a<alpha=#80>b</color>c", "[#123456]a[#123456 alpha 50]b[]c"},
      {"<size=20>a</size><size=50%>b</size><size=+4>c</size><size=-4>d",
       "[size 20+0em]a[size 0+0.5em]b[size 4+1em]c[size -4+1em]d"},
      {"<mspace=0.6em>2<cspace=-1>2<voffset=1>:</voffset>4</cspace>3",
       "[width 0+0.6em]2[spacing -1+0em width 0+0.6em]2"
       "[spacing -1+0em rise 1+0em width 0+0.6em]:[spacing -1+0em width 0+0.6em]4"
       "[width 0+0.6em]3"},
      {"<line-height=85%>a\n<line-height=7.2>b", "[line x0.85]a\n[line 7.2+0em]b"},
      {"a<space=3>b<br>c<br/>d", "a[gap 3]b\nc\nd"},
      {"<font=\"M PLUS 1\">7</font><link=\"terms?a=b\">Terms</link>.",
       "[font M PLUS 1]7[link terms?a=b]Terms[]."},
      {"<mark=red 6 3.5>a<b>b</b></mark>c", "[ground #FF0000 6 3.5]a[b ground #FF0000 6 3.5]b[]c"},
  };
  for (const auto& each : cases) EXPECT_EQ(Describe(each.Text), each.Seen) << each.Text;
}

// What can't be a tag comes out as letters, and what can is still obeyed: in "<b<i>a" the "<b" is
// seen and the a is italic. In "<b><b>a</b>b</b>c" the first "</b>" leaves the outer tag open, so
// no bracket comes between a and b.
TEST(TextMarkup, WrongTagsNeverHideText) {
  const struct {
    const char* Text;
    const char* Seen;
  } cases[] = {
      {"a<b>b", "a[b]b"},                           // never closed
      {"a</b></color>b", "ab"},                     // never opened
      {"<b><b>a</b>b</b>c", "[b]ab[]c"},            // doubled
      {"<b>a<i>b</b>c</i>d", "[b]a[b i]b[i]c[]d"},  // crossed
      {"1 < 2 > 0 <3", "1 < 2 > 0 <3"},
      {"<blink>a</blink><><", "<blink>a</blink><><"},  // unknown
      {"<color=#12>a<size=big>b<alpha=80>c", "<color=#12>a<size=big>b<alpha=80>c"},
      {"<color=no such colour>a<link=>b<b=1>c", "<color=no such colour>a<link=>b<b=1>c"},
      {"<mark=red>a<mark=6 3>b<mark=red 6 -3>c", "<mark=red>a<mark=6 3>b<mark=red 6 -3>c"},
      {"<b<i>a", "<b[i]a"},
      {"<b", "<b"},
      {"a\xFF\xE2\x82z", "a??z"},  // no letters at all
  };
  for (const auto& each : cases) EXPECT_EQ(Describe(each.Text), each.Seen) << each.Text;
  // Describe writes "?" for such letters, so their way back into UTF-8 is checked here.
  EXPECT_EQ(engine::WithoutTags("<b>Größe</b> <#F00>数独"), "Größe 数独");
}

TEST(TextMarkup, NamedColoursFollowTheTheme) {
  // Has to be set before Read, which would otherwise take the tag for text.
  engine::palette::Set("markupTest", engine::White);
  MarkedText text;
  text.Read("<color=markupTest>a", true);
  engine::palette::Set("markupTest", engine::Color::FromRgb(0x123456));
  // The tag is never closed, so the last format is the one with the colour. It holds the name and
  // not the value found while reading, hence the second colour.
  EXPECT_EQ(text.Formats.back().Own->Get().ToText(), "#123456");
}

}  // namespace
