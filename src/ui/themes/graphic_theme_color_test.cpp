/*
 * Checks which palette place a text's paint names once a GraphicThemeColor or its device-specific
 * sibling sits beside it. The tests build a small node from a template and compare the paint's
 * text form, so they see the name of the colour and not its value.
 */
#include "ui/themes/graphic_theme_color.h"

#include "engine/device/device_profile.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

class GraphicThemeColorTest : public engine::TestScreen {
 protected:
  // The text starts with a literal colour, so a place's name in its paint can only have come from
  // the component.
  engine::Text& Make(const std::string& component) {
    const auto text = "<node><Text color='#123456'/>" + component + "</node>";
    return *engine::Template::Parse(text, "text", nullptr)->Instantiate<engine::Text>(nullptr);
  }
};

TEST_F(GraphicThemeColorTest, NamesThePlaceWhoseColorItHas) {
  engine::Text& text = Make("<GraphicThemeColor color='Popups_HeaderColor'/>");
  EXPECT_EQ(text.GetPaint().ToText(), "Popups_HeaderColor");
  auto& color = *text.Owner().Get<GraphicThemeColor>();
  color.SetColor(PaletteColors::ActionSheet_LockedColor);
  EXPECT_EQ(text.GetPaint().ToText(), "ActionSheet_LockedColor");
  // A number that is no member of the enumeration leaves the paint at the last valid place.
  color.SetColor(static_cast<PaletteColors>(114));
  EXPECT_EQ(text.GetPaint().ToText(), "ActionSheet_LockedColor") << "there is no such place";
}

TEST_F(GraphicThemeColorTest, MayDifferOnTablets) {
  // A copy, since the profile is global and the loop replaces it.
  const engine::DeviceProfile before = engine::DeviceProfile::Current();
  for (const auto& [device, place] : {std::pair("phone", "TutorialBackgroundColor"),
                                      std::pair("tablet", "TutorialBackgroundColorTablet")}) {
    // Chosen before the node is built, and each device gets a node of its own.
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named(device));
    const engine::Text& text =
        Make("<GraphicThemeColorDeviceSpecific colorPhone='TutorialBackgroundColor' "
             "colorTablet='TutorialBackgroundColorTablet'/>");
    EXPECT_EQ(text.GetPaint().ToText(), place);
  }
  // Later tests would otherwise run as a tablet. The checks above are EXPECTs, so a failed one
  // still gets here.
  engine::DeviceProfile::Choose(before);
}

}  // namespace
