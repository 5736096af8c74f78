/*
 * Checks how the kit's buttons and theme colors behave when they are built from template text. One
 * test walks through every theme and key, one lets a ThemedButton change the state colors of a
 * Button, and one compares the alpha of normal and flipped graphics. Make parses the text and
 * hands back the wanted component of the new node.
 */
#include "core/storage/prefs_data_provider.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/kit/multi_graphics_button.h"
#include "ui/kit/themed_button.h"
#include "ui/kit/ui_elements_theme.h"
#include "ui/themes/theme_colors.h"

namespace {

using namespace ui;
using engine::Color;

TEST(UiElementsTheme, EveryKeyHasAColorInEveryTheme) {
  // A key fails if its color equals this magenta, so no theme may use exactly this value for a
  // real color.
  constexpr Color Unknown{1, 0, 1, 1};
  const auto colors = ThemeColors::Load();
  for (const ThemeState theme : engine::EnumValues<ThemeState>())
    for (const auto& [key, value] : engine::TypeOf<UiElementsThemeColorKey>().Members)
      EXPECT_NE(colors[static_cast<int>(theme)].Get(key), Unknown)
          << engine::EnumName(theme) << " " << key;
}

class KitButtonsTest : public engine::TestScreen {
 protected:
  template <class T>
  T& Make(const std::string& text) {
    std::string error;
    const auto made = engine::Template::Parse(text, "button", &error);
    EXPECT_EQ(error, "");
    return *made->Instantiate<T>(nullptr);
  }
};

TEST_F(KitButtonsTest, AThemeTintsTheStatesItKnows) {
  constexpr Color Red = Color::FromRgb(0xFF0000), Blue = Color::FromRgb(0x0000FF, 0.5f);
  engine::Preferences preferences;
  core::JsonProvider json;
  core::PrefsDataProvider data{&json, preferences};
  themes::ThemeManager manager;
  // The manager gets a single theme with two keys, so any other key in the template is unknown to
  // it.
  manager.Init(&data, {{{"Day", {{"red", Red}, {"blue", Blue}}, {}, {}}}});
  const auto& button = Make<engine::Button>(R"(
      <node id="_button"><Button><colors normal="#000000 20%" disabled="#FFFFFF"/></Button>
        <ThemedButton><properties>
          <item State="Normal" Key="red" UseAlpha="false"/>
          <item State="Pressed" Key="red"/><item State="Pressed" Key="blue"/>
          <item State="Disabled" Key="nobody's"/>
        </properties></ThemedButton></node>)");
  // UseAlpha="false" takes only the hue from the theme: red comes with alpha 1, but the template's
  // 20% stays.
  EXPECT_EQ(button.Colors().normal.Get(), Red.WithAlpha(0.2f));
  EXPECT_EQ(button.Colors().pressed->Get(), Blue) << "the later one wins";
  // An unknown key leaves the color that the template gave.
  EXPECT_EQ(button.Colors().disabled->Get(), engine::White);
  // Neither the template nor the theme names this state, so it must stay unset.
  EXPECT_FALSE(button.Colors().highlighted);
}

TEST_F(KitButtonsTest, FlippedPartsAreSeenWhenTheOthersAreNot) {
  auto& button = Make<MultiGraphicsButton>(R"(
      <node><MultiGraphicsButton graphics="a b" flippedAlphaGraphics="c"/>
        <node id="a"><Image color="#FFF"/></node><node id="b"><Image color="#FFF"/></node>
        <node id="c"><Image color="#FFF"/></node></node>)");
  // The flipped part shows 1 - alpha; at 0.5 both kinds are equally visible.
  for (const auto& [alpha, flipped] : {std::pair{0.0f, 1.0f}, {1.0f, 0.0f}, {0.5f, 0.5f}}) {
    // No frame passes before the checks, so the tint has to be applied at once.
    button.SetColors({.normal = engine::White.WithAlpha(alpha)}, true);
    const auto seen = [&button](const char* part) {
      return button.Owner().Find(part)->Get<engine::Graphic>()->CurrentColor().A;
    };
    EXPECT_EQ(seen("a"), alpha);
    EXPECT_EQ(seen("b"), alpha);
    EXPECT_EQ(seen("c"), flipped);
  }
}

}  // namespace
