/*
 * Checks the caption and the check mark of a toggle button built from a template. Make builds one
 * with extra attributes, and Look joins the caption and the mark into one string, so a single
 * comparison covers both. The fixture replaces the text lookup for the whole program, so each test
 * sees a caption that names its language.
 */
#include "ui/controls/toggle_button_with_text.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/graphics/text_table.h"
#include "engine/ui/test_screen.h"

namespace {

class ToggleButtonWithTextTest : public engine::TestScreen {
 protected:
  ToggleButtonWithTextTest() {
    // The answer is the language, a space and the key, as in "en on". It reads the fixture's
    // language at each lookup, so the destructor must take it out again.
    engine::text_table::SetFinder([this](const std::string& key) { return language + " " + key; });
  }
  ~ToggleButtonWithTextTest() override { engine::text_table::SetFinder({}); }

  static ui::ToggleButtonWithText& Make(const std::string& fields) {
    std::string error;
    const auto made = engine::Template::Parse(
        "<use template='board/input/mode'><ToggleButtonWithText onLocalizationTextKey='on' "
        "offLocalizationTextKey='off' " +
            fields + "/></use>",
        "tool", &error);
    EXPECT_EQ(error, "");
    return *made->Instantiate<ui::ToggleButtonWithText>(nullptr);
  }
  // Caption, and whether the mark is seen.
  static std::string Look(const ui::ToggleButtonWithText& tool) {
    const auto* mark = tool.Owner().Find("_checkMark")->Get<engine::Graphic>();
    return tool.Owner().GetInChildren<engine::Text>()->GetText() + (mark->Alpha() > 0 ? " *" : "");
  }

  std::string language = "en";
};

TEST_F(ToggleButtonWithTextTest, SaysWhetherItsModeIsOn) {
  EXPECT_EQ(Look(Make("isOn='true'")), "en on *");
  ui::ToggleButtonWithText& tool = Make("");
  EXPECT_EQ(Look(tool), "en off");
  Tap(tool.Owner().WorldBounds().Center());
  // Time for the mark to change; Look counts it as seen at any alpha above 0.
  Frames(20);
  EXPECT_EQ(Look(tool), "en on *");
  language = "de";
  // Assigning the language alone tells nobody; this event makes the caption look up its key again.
  engine::text_table::Changed().Raise();
  EXPECT_EQ(Look(tool), "de on *");
  tool.SetInteractable(false);
  Tap(tool.Owner().WorldBounds().Center());
  tool.SetOnSilently(false);
  Frames(20);
  EXPECT_EQ(Look(tool), "de off");
}

}  // namespace
