/*
 * Checks that a description is broken into lines anew whenever its column changes width.
 */
#include "ui/controls/even_lines.h"

#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;
using engine::Text;

using EvenLinesTest = engine::TestScreen;

// A tablet may be turned while a result is shown.
TEST_F(EvenLinesTest, WhatIsSaidOfAResultStaysInItsColumn) {
  engine::Node& heading = *engine::Template::Named("kit/result_heading")->Instantiate(nullptr);
  engine::Node& description = *heading.Find("_description");
  description.Get<Text>()->SetText("This week’s win rate is far above your usual one of late");
  const auto widthIn = [&](float column) {
    heading.SetWidth(column);
    Frame();
    return description.Get<Text>()->TextSize().X;
  };
  const float oneLine = widthIn(515);
  // The text must be too wide for the narrow column, or the next check would prove nothing. The
  // last one shows that no line break is left over.
  EXPECT_GT(oneLine, 326);
  EXPECT_LT(widthIn(326), 326);
  EXPECT_EQ(widthIn(515), oneLine);
}

}  // namespace
