/*
 * Checks how texts measure themselves, what they ask of the world, and how they treat links,
 * mirrored nodes, keys and styles. The fixture holds the world, so each of its tests has a new
 * one, and MakeText puts a text on a root node of a given size. Widths are compared with other
 * measured widths, since they depend on the font. The text table and the style table are static
 * and outlive a single test.
 */
#include "engine/ui/graphics/text.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/draw/text/text_font_finder.h"
#include "engine/ui/graphics/text_style.h"
#include "engine/ui/graphics/text_table.h"

namespace {

using namespace engine;

class TextTest : public testing::Test {
 protected:
  Text& MakeText(std::string_view text, Vec2 size) {
    Node& node = Node::MakeRoot();
    node.SetSizeDelta(size);
    auto& made = node.Add<Text>();
    made.SetText(text);
    return made;
  }
  // Whether a change needs a new picture, and a new layout around the text.
  std::string Notices() {
    // Takes the pending requests away, so each call tells only what has come since the last.
    std::string notices = _world.TakeRedraw() ? "redraw" : "";
    bool isAsked = false;
    _world.LayOut = [&](const std::vector<Ref<Node>>& nodes) { isAsked |= !nodes.empty(); };
    _world.LayOutNow();
    return notices + (isAsked ? " layout" : "");
  }
  World _world;
};

TEST_F(TextTest, TellsItsSizeRightAfterAChange) {
  Text& text = MakeText("Hard", {200, 30});
  const float short1 = text.PreferredSize().X;
  text.SetText("Hard, 12:48");
  // Eleven characters instead of four: this fails if the size known for the old text is still
  // given out.
  EXPECT_GT(text.PreferredSize().X, short1 * 2);
  EXPECT_EQ(text.Lines().size(), 1u);
  EXPECT_FLOAT_EQ(text.PreferredSizeOf("Hard").X, short1);

  text.SetMargins({4, 1, 6, 2});
  // The left and right margins, 4 and 6, add 10 to the width; the other two, 1 and 2, add 3 to the
  // height below.
  EXPECT_FLOAT_EQ(text.PreferredSizeOf("Hard").X, short1 + 10);
  EXPECT_FLOAT_EQ(text.HeightWish().Preferred, text.TextSize().Y + 3);

  // Margins leave 50 of the 60, too little for one line, so the text breaks at its space.
  text.Owner().SetWidth(60);
  EXPECT_EQ(text.Lines().size(), 2u);
  EXPECT_FLOAT_EQ(text.HeightWish().Preferred, text.TextSize().Y + 3);
  text.SetWraps(false);
  EXPECT_EQ(text.Lines().size(), 1u);

  text.SetAutoSize(5, 40);
  // On a single line within 50 units the size has to fall well below 40; with 290 it can grow
  // again.
  EXPECT_LT(text.FontSize(), 15);
  text.Owner().SetWidth(300);
  EXPECT_GT(text.FontSize(), 15);
}

TEST_F(TextTest, AsksOnlyForWhatAChangeNeeds) {
  Text& text = MakeText("7", {40, 40});
  // Clears what making the text has asked for.
  Notices();
  // Both values are the ones it has already, Left being the default, so nothing may be asked.
  text.SetText("7");
  text.SetAlign(TextAlign::Left);
  EXPECT_EQ(Notices(), "");
  text.SetAlign(TextAlign::Center);
  EXPECT_EQ(Notices(), "redraw");
  text.SetText("8");
  EXPECT_EQ(Notices(), "redraw layout");
  text.SetStyle("Headline");
  EXPECT_EQ(Notices(), "redraw layout");
}

TEST_F(TextTest, FindsLinksWhereverItStands) {
  Text& text = MakeText("<link=\"terms\">Terms</link>", {0, 0});  // a point
  text.SetAlign(TextAlign::Center);
  // Mirrored and doubled at once, so a point has to pass both on its way back to the letters.
  text.Owner().SetScale({-2, 2});
  const Vec2 place = text.Owner().WorldPosition();
  const float half = text.TextSize().X;  // half of the text at twice its size
  // Centred on a point and doubled, the text reaches its plain width to either side: 2 inside that
  // edge hits, 2 beyond it misses.
  EXPECT_EQ(text.LinkAt(place + Vec2{half - 2, 0}), "terms");
  EXPECT_EQ(text.LinkAt(place - Vec2{half - 2, 0}), "terms");
  EXPECT_FALSE(text.LinkAt(place + Vec2{half + 2, 0}));
  EXPECT_FALSE(text.LinkAt(place + Vec2{0, text.TextSize().Y + 2}));
}

// "ab" with a link on its first letter, on the left of a wide node.
TEST_F(TextTest, StaysReadableInAMirroredNode) {
  Text& text = MakeText("<link=a>a</link>b", {200, 30});
  text.SetMargins({10, 0, 0, 0});
  Node& node = text.Owner();
  // The measured size includes the left margin of 10, which is taken off again.
  const float letter = text.PreferredSizeOf("a").X - 10;
  const float end = text.TextSize().X;
  // From the node's left edge at -100, past the margin, to the middle of the first letter.
  EXPECT_EQ(text.LinkAt(node.WorldPosition() + Vec2{-100 + 10 + letter / 2, 0}), "a");

  node.SetScale({-1, 1});  // now it ends 10 before the right edge
  // A text 20 wide would run from 70 to 90 here, with the linked letter still first.
  EXPECT_EQ(text.LinkAt(node.WorldPosition() + Vec2{100 - 10 - end + letter / 2, 0}), "a");
  // One unit inside the right end stands the second letter, which has no link.
  EXPECT_FALSE(text.LinkAt(node.WorldPosition() + Vec2{100 - 10 - 1, 0}));
}

TEST_F(TextTest, FollowsItsKey) {
  Text& text = MakeText("sample", {200, 30});
  text.SetKey("pause_title");
  EXPECT_EQ(text.GetText(), "sample");  // nobody knows any texts yet
  // Setting the finder raises the event, and the text follows without being given its key again.
  text_table::SetFinder([](const std::string& key) { return key + "!"; });
  EXPECT_EQ(text.GetText(), "pause_title!");
  // Ends the tie to the key, so the next finder must not touch this text.
  text.SetText("12:48");
  text_table::SetFinder([](const std::string& key) { return key + "?"; });
  EXPECT_EQ(text.GetText(), "12:48");
  // The table is shared, so the finder must not stay for later tests.
  text_table::SetFinder({});
}

TEST_F(TextTest, TakesItsStyleFromTheTable) {
  Text& text = MakeText("7", {40, 40});
  text.SetStyle("GivenDigit");
  EXPECT_EQ(text.FontSize(), text_styles::Get("GivenDigit").Size);
  text.SetSize(11);
  text.SetStyle("Headline");
  EXPECT_EQ(text.FontSize(), 11);  // its own goes over the table
  EXPECT_EQ(text.GetStyle().Font, text_styles::Get("Headline").Font);

  text_styles::Set("TextTest", {.Font = "M PLUS 1", .Weight = 700});
  text.SetStyle("TextTest");
  EXPECT_EQ(text.GetStyle().Weight, 700);
  text_styles::Set("TextTest", {.Font = "Manrope", .Weight = 800});
  // The name is the same as before; only the raised version makes this count as a change.
  text.SetStyle("TextTest");  // another language has come
  EXPECT_EQ(text.GetStyle().Font, "Manrope");
}

// The fonts are packages that the game asks for.
TEST(TextStyles, AllHaveTheirFontInTheirWeight) {
  std::string log;
  const int listener = AddLogListener([&](LogLevel, std::string_view line) { log += line; });
  for (const char* name : {"LargeTitle", "Title", "WindowTitle", "BarTitle", "Headline", "Body",
                           "Caption", "GivenDigit", "EnteredDigit", "Note", "HighlightedNote",
                           "CageSum", "PadDigit", "TabletPadDigit", "Value", "StatisticsValue"}) {
    const TextStyle& style = text_styles::Get(name);
    const auto fonts = FindFamily(style.Font);
    // One file has to match in both weight and upright form; a near weight is not enough.
    EXPECT_TRUE(std::ranges::any_of(fonts, [&](const FontFile& font) {
      return font.Weight == style.Weight && !font.IsItalic;
    })) << name;
  }
  // Removed while the string still exists, because the listener writes into it by reference.
  RemoveLogListener(listener);
  EXPECT_EQ(log, "");  // it says which ones are missing
}

}  // namespace
