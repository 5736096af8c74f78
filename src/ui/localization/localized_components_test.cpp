/*
 * Tests what a change between en and ar does to components on a node, and how TextFieldExt
 * reverses the lines of a text. The fixture's languages exist before a component is added, which
 * LocalizedSceneObject needs, as it looks for the controller in OnCreate only.
 */
#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/localization/test_languages.h"
#include "ui/localization/text_field_ext.h"
#include "ui/localization/transform_arabic_fixer.h"

namespace {

using namespace ui;
using engine::Vec2;

class LocalizedComponentsTest : public testing::Test {
 protected:
  void Speak(const char* language) { _texts.Controller.SetLanguage(language); }
  engine::World _world;
  TestLocalization _texts{MakeLanguages({{"en", {"a=b"}}, {"ar", {"a=ب"}}}), "en"};
};

TEST_F(LocalizedComponentsTest, ANodeIsTurnedInItsPlace) {
  engine::Node& node = engine::Node::MakeRoot();
  node.SetPivot({0, 0.5f});
  node.SetPosition({10, 5});
  node.SetScale({2, 1});
  node.Add<LocalizedSceneObject>();
  // In Arabic the pivot goes from 0 to 1 and the scale from 2 to -2, so the node covers the same
  // place from its other edge.
  const engine::Rect place = node.WorldBounds();
  Speak("ar");
  EXPECT_EQ(node.WorldBounds(), place);
  EXPECT_TRUE(node.IsMirrored());
  Speak("en");
  EXPECT_EQ(node.Pivot(), (Vec2{0, 0.5f}));
  EXPECT_EQ(node.Scale(), (Vec2{2, 1}));
}

TEST_F(LocalizedComponentsTest, AHiddenNodeIsTurnedWhenItIsShown) {
  engine::Node& node = engine::Node::MakeRoot();
  node.Add<TransformArabicFixer>();
  node.SetActive(false);
  Speak("ar");
  EXPECT_EQ(node.Scale().X, 1);
  node.SetActive(true);
  EXPECT_EQ(node.Scale().X, -1);
  // The scale is -1 by now. Two changes pass while the node is hidden, and it must come out at -1
  // again instead of being turned back to 1.
  node.SetActive(false);
  Speak("en");
  Speak("ar");  // before anybody has seen it
  node.SetActive(true);
  EXPECT_EQ(node.Scale().X, -1);
}

TEST_F(LocalizedComponentsTest, OnlyArrangedTextsGetTheirLinesTurned) {
  engine::Node& node = engine::Node::MakeRoot();
  auto& text = node.Add<engine::Text>();
  text.SetText("one two <b>three four</b>");
  // Just wide enough for "one two", which breaks the text into the three lines that the rest
  // relies on.
  node.SetSize({text.PreferredSizeOf("one two").X + 1, 100});
  ASSERT_EQ(text.Lines().size(), 3u);
  EXPECT_FALSE(TextFieldExt::FixArabicLines(text));
  text.SetVisualOrder(true);
  EXPECT_FALSE(TextFieldExt::FixArabicLines(text, false));
  EXPECT_TRUE(TextFieldExt::FixArabicLines(text));
  // The last line comes first, and the bold part, cut in two, has tags of its own around each
  // piece.
  EXPECT_EQ(text.GetText(), "<b>four</b>\n<b>three </b>\none two ");
  EXPECT_FALSE(TextFieldExt::FixArabicLines(text, true, "one"));

  text.SetVisualOrder(false);
  const std::string joined =
      "\uFE8E\uFEE7 \uFEEE\uFEEB \uFEE6\uFEE4\uFEB3";  // tells by its letters
  // Only one word fits into a line now, so the last of the three has to come first.
  node.SetWidth(text.PreferredSizeOf("\uFEE6\uFEE4\uFEB3").X + 1);
  EXPECT_TRUE(TextFieldExt::FixArabicLines(text, true, joined));
  EXPECT_TRUE(text.GetText().starts_with("\uFEE6\uFEE4\uFEB3\n")) << text.GetText();
}

}  // namespace
