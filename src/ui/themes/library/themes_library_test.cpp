/*
 * Tests the path of a key from the catalogue through the manager to the components that show it.
 * Most tests use a fixture with two small themes, Day at 0 and Night at 1, which differ in the
 * colour of "title" and the state of "moon". Init is called by each test itself, so that the time
 * before a theme exists can be tested as well. One test loads the real catalogue instead.
 */
#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/themes/library/themed_elements.h"

namespace {

using namespace ui::themes;
using engine::Color;

constexpr Color Red = Color::FromRgb(0xFF0000), Blue = Color::FromRgb(0x0000FF),
                Green = Color::FromRgb(0x00FF00, 0.5f);

// What an event brings along.
struct EventColors : IThemeProvider {
  // Registers itself for as long as it lives. The list of providers is static and would keep a
  // dangling pointer into the next test without the destructor's call.
  explicit EventColors(Color color) : Own(color) { ThemeManager::RegisterThemeProvider(this); }
  ~EventColors() override { ThemeManager::UnregisterThemeProvider(this); }
  std::optional<Color> GetColor(std::string_view key) override {
    // It knows "title" too, which the themes also have, so a test can see that the theme comes
    // first.
    return key == "event" || key == "title" ? std::optional(Own) : std::nullopt;
  }
  std::optional<engine::Sprite> GetSprite(std::string_view) override { return {}; }
  std::optional<bool> GetState(std::string_view) override { return {}; }
  void ThemeChanged(const std::string& themeName) override { Heard += themeName + " "; }
  Color Own;
  std::string Heard;
};

class ThemesLibraryTest : public engine::TestScreen {
 protected:
  void Init() {
    // In each theme the name is followed by colours, pictures and states. "onlyDay" is missing
    // from Night, to try the fallback to the default theme.
    manager.Init(&data, {{{"Day", {{"title", Red}, {"onlyDay", Green}}, {}, {{"moon", false}}},
                          {"Night", {{"title", Blue}}, {}, {{"moon", true}}}}});
  }
  // A node with a text in it, and a component that gives that the colour of a key.
  engine::Node& Place(const std::string& component) {
    // The text is one node below the component and starts as half transparent black, which shows
    // whether alpha was kept or replaced.
    const auto screen = engine::Template::Parse(
        "<node>" + component + "<node id='_title'><Text color='#000 50%'/></node></node>", "screen",
        &error);
    EXPECT_TRUE(screen) << error;
    return *screen->Instantiate(nullptr);
  }
  static Color ColorOf(const engine::Node& node) {
    return node.GetInChildren<engine::Text>()->GetPaint().Get();
  }

  std::string error;
  engine::Preferences preferences;
  core::JsonProvider json;
  // Declared after the two members it is built from, and before the manager, which is destroyed
  // first and keeps a pointer to it.
  core::PrefsDataProvider data{&json, preferences};
  ThemeManager manager;
};

TEST_F(ThemesLibraryTest, KeysAreLookedUpInTheThemeThenInTheDefaultThenOutside) {
  EXPECT_EQ(ThemeManager::ThemeStatic(), -1);
  EXPECT_EQ(ThemeManager::GetColorStatic("title"), std::nullopt);
  EventColors first(Green), second(Blue);
  // Providers are registered by now, but they aren't asked without a manager.
  EXPECT_EQ(ThemeManager::GetColorStatic("event"), std::nullopt) << "there is no theme yet";
  Init();
  int changes = 0;
  ThemeManager::OnThemeChanged.Add(&world, [&] { ++changes; });

  ThemeManager::SetThemeStatic(1);
  // The repeated call must not count as a change.
  ThemeManager::SetThemeStatic(1);
  EXPECT_EQ(ThemeManager::GetColorStatic("title"), Blue);
  // Night lacks this key, so the answer is Day's.
  EXPECT_EQ(ThemeManager::GetColorStatic("onlyDay"), Green);
  EXPECT_EQ(ThemeManager::GetColorStatic("event"), Green) << "the first one wins";
  EXPECT_EQ(ThemeManager::GetColorStatic("nobody's"), std::nullopt);
  EXPECT_EQ(ThemeManager::GetStateStatic("moon"), true);

  // The catalogue ends at 1. The number is taken all the same, but the default theme doesn't stand
  // in for a theme that isn't there.
  ThemeManager::SetThemeStatic(2);
  EXPECT_EQ(ThemeManager::GetColorStatic("onlyDay"), std::nullopt);
  EXPECT_EQ(ThemeManager::ThemeName(), std::nullopt);
  EXPECT_EQ(first.Heard, "Night ") << "there is no third theme to tell of";
  // One change to 1 and one to 2; the second call with 1 raised nothing.
  EXPECT_EQ(changes, 2);
}

TEST(ThemesCatalog, HasTheCommonColorsInEveryTheme) {
  const ThemesCatalog catalog = ThemesCatalog::Load();
  ASSERT_EQ(catalog.Themes.size(), 3u);
  // Stands for a missing key, so a gap in any theme fails the comparison. A theme that really had
  // this colour would fail too.
  constexpr Color Unknown{1, 0, 1, 1};
  for (const auto& [key, value] : engine::TypeOf<CommonThemeColor>().Members) {
    if (key == "None") continue;
    for (const ThemeStringKeysSetting& theme : catalog.Themes)
      EXPECT_NE(theme.GetColor(key).value_or(Unknown), Unknown) << theme.SettingName << " " << key;
  }
}

TEST_F(ThemesLibraryTest, AThemedPartFollowsWhenItIsSeen) {
  engine::Node& part = Place("<ThemedColorCommon key='title' useAlpha='false'/>");
  EXPECT_EQ(ColorOf(part), Color::FromRgb(0, 0.5f)) << "no theme yet";
  Init();
  // Init raises no event, so it is this change from 0 to 1 that reaches the part.
  manager.SetTheme(1);
  EXPECT_EQ(ColorOf(part), Blue.WithAlpha(0.5f));
  part.SetActive(false);
  manager.SetTheme(0);
  // A hidden part has stopped listening and still shows Night's blue.
  EXPECT_EQ(ColorOf(part), Blue.WithAlpha(0.5f));
  // Enabling compares the theme it shows, 1, with the current one, 0, and applies the latter.
  part.SetActive(true);
  EXPECT_EQ(ColorOf(part), Red.WithAlpha(0.5f));
}

TEST_F(ThemesLibraryTest, ListsSkipWhatTheyCanNotApply) {
  Init();
  // In the first list one item has no graphic and one has an unknown key; in the second, one names
  // a field that doesn't exist. The last item of each still has to work, and its opaque red
  // replaces the 50% of the text.
  for (const char* list :
       {"<ThemedColorList><elements><item key='title'/><item graphic='_title' key='nobody'/>"
        "<item graphic='_title' key='title'/></elements></ThemedColorList>",
        "<ThemedColorPropertyList target='_title'><properties><item key='title' name='nothing'/>"
        "<item key='title' name='color'/></properties></ThemedColorPropertyList>"})
    EXPECT_EQ(ColorOf(Place(list)), Red) << list;

  // The list sits on the parent, so it goes on listening while "_title" is hidden. Day's "moon" is
  // false and hides the node; Night's is true and shows it again.
  const engine::Node& node = Place(
      "<ThemedStateList><elements><item object='_title' key='moon'/></elements></ThemedStateList>");
  EXPECT_FALSE(node.Find("_title")->IsActiveSelf());
  manager.SetTheme(1);
  EXPECT_TRUE(node.Find("_title")->IsActiveSelf());
}

}  // namespace
