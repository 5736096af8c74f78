/*
 * Presses a templated button with two pointers and checks its palette names and the alpha of label
 * and icon. Switching the button off in mid-press shows that the release still restores them.
 */
#include "ui/themes/button_theme_color.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

class ButtonThemeColorTest : public engine::TestScreen {
 protected:
  ButtonThemeColorTest() {
    button = engine::Template::Parse(R"(
        <node at="bottom-left" size="100">
          <Box/><Button/><ButtonThemeColor buttonType="TextButton"/>
          <node id="_text" fill=""><Text text="Play"/></node>
          <node id="_icon" size="10"><Image/></node>
        </node>)", "button", nullptr)->Instantiate<engine::Button>(nullptr);
    text = button->Owner().GetInChildren<engine::Text>();
    icon = button->Owner().GetInChildren<engine::Image>();
  }
  engine::Button* button;
  engine::Text* text;
  engine::Image* icon;
};

TEST_F(ButtonThemeColorTest, LabelAndIconFadeWhileItIsPressed) {
  EXPECT_EQ(button->Colors().normal.ToText(), "Buttons_TextButton_NormalColor");
  EXPECT_EQ(button->Colors().pressed->ToText(), "Buttons_TextButton_PressedColor");
  // Neither value is 1, which tells the two apart afterwards: the label returns to its own 0.9,
  // the icon to 1.
  text->SetAlpha(0.9f);
  icon->SetAlpha(0.5f);
  auto& input = engine::Input::Get();
  input.Press(1, {50, 50});
  // The second press finds the label at 0.6 already; storing that would lose the 0.9.
  input.Press(2, {60, 50});
  EXPECT_FLOAT_EQ(text->Alpha(), 0.6f);
  EXPECT_FLOAT_EQ(icon->Alpha(), 0.6f);
  // What the tap does may switch the button off.
  button->SetInteractable(false);
  input.Release(1, {50, 50});
  // The first release has restored everything, so this one changes nothing.
  input.Release(2, {60, 50});
  EXPECT_FLOAT_EQ(text->Alpha(), 0.9f);
  EXPECT_EQ(icon->Alpha(), 1);

  // The button is still switched off, so this press must not dim the label.
  input.Press(1, {50, 50});
  EXPECT_FLOAT_EQ(text->Alpha(), 0.9f);
  input.Release(1, {50, 50});
  EXPECT_FLOAT_EQ(text->Alpha(), 0.9f);
}

}  // namespace
