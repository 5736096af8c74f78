/*
 * Checks how Tr builds the words of a hint from a key, a zone and a list of numbers. The finder
 * reads each text from the fixture's map, so a test fills the map first and then looks at what Tr
 * returns or how the text engine draws it.
 */
#include "game_screen/smart_hint/hint_texts.h"

#include <gtest/gtest.h>

#include "engine/draw/text/text_layout.h"
#include "engine/draw/text/text_markup.h"
#include "engine/ui/graphics/text_table.h"

namespace game_screen {
namespace {

class HintTextsTest : public testing::Test {
 protected:
  HintTextsTest() {
    // The finder holds `this`, so the destructor has to take it away again. A key without a text
    // gives an empty string.
    engine::text_table::SetFinder([this](const std::string& key) { return texts[key]; });
  }
  ~HintTextsTest() override { engine::text_table::SetFinder({}); }

  std::map<std::string, std::string> texts;
};

TEST_F(HintTextsTest, NumbersStandWhereTheTextWantsThem) {
  texts = {{"a_block", "(N), (N), (N)"}, {"a_column", "{1} {0} {1}"}, {"a_row", "row"}};
  EXPECT_EQ(Tr("a", ZoneType::BOX, {4, 5, 6}), "4, 5, 6");
  // With too few numbers the last one is repeated.
  EXPECT_EQ(Tr("a", ZoneType::BOX, {4}), "4, 4, 4");
  EXPECT_EQ(Tr("a", ZoneType::COL, {1, 2}), "2 1 2");
  EXPECT_EQ(Tr("a", ZoneType::ROW, {1}), "row");
  EXPECT_EQ(Tr("a", ZoneType::NONE, {1}), "");
}

// Texts have marks that nobody closes, or closes by opening another.
TEST_F(HintTextsTest, AnyMixtureOfMarksCanBeDrawn) {
  for (const char* color : {"accent", "select", "given"})
    engine::palette::Set(color, engine::White);
  for (const char* text : {"x [c2]these cells[/c2]", "x [c2]these cells[c2]", "x [c2]these cells",
                           "x [/c1][c2]these cells[/c2][/c2]"}) {
    texts = {{"a", text}};
    const std::string drawn = Tr("a", ZoneType::NONE, {});
    EXPECT_EQ(engine::WithoutTags(drawn), "x these cells");
    EXPECT_EQ(engine::TextLayout(drawn, {}, {}).Grounds().size(), 1u) << text;
  }
}

}  // namespace
}  // namespace game_screen
