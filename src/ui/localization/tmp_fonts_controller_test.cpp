/*
 * Tests when a change of language brings new styles and when a download replaces the shipped ones.
 * TestResources keeps the provider's callback until Arrive has written a bundle, so each test
 * decides when the download ends. The fixture joins it to real localization and font controllers
 * and counts FontsUpdated.
 */
#include "ui/localization/tmp_fonts_controller.h"

#include <gtest/gtest.h>

#include "core/packages/asset_bundle.h"
#include "engine/device/test_folder.h"
#include "engine/draw/text/text_font_finder.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"
#include "ui/localization/test_languages.h"

namespace {

using namespace ui;

// A content client whose downloads come when the test says so.
struct TestResources : IFontResources {
  engine::TestFolder Folder;
  // Built from Folder, which therefore has to be declared first.
  std::filesystem::path Path = Folder.Path / "fonts.qpk";
  bool IsHere = false;
  std::function<void()> OnSuccess;

  bool IsResourceCached(const std::string&) override { return IsHere; }
  std::optional<std::filesystem::path> GetResourcePath(const std::string&) override {
    return IsHere ? std::optional(Path) : std::nullopt;
  }
  void GetResourcePathAsync(const std::string&, std::function<void()> onSuccess) override {
    OnSuccess = std::move(onSuccess);
  }
  // The callback makes the controller read the bundle at once, so the file and IsHere must be
  // ready before it runs. It is only set after a language with a download was chosen; calling it
  // empty would throw.
  void Arrive(const std::string& styles, const engine::Bytes& font) {
    core::AssetBundleWriter bundle;
    EXPECT_TRUE(bundle.Add({"letters", "TextStyles"}, {styles.begin(), styles.end()}));
    EXPECT_TRUE(bundle.Add({"Test Thai", "Font"}, font));
    engine::WriteWhole(Path, bundle.ToBytes());
    IsHere = true;
    OnSuccess();
  }
};

class TmpFontsControllerTest : public testing::Test {
 protected:
  TmpFontsControllerTest() {
    // Added before Initialize, so that the first use of a font file is counted too.
    _fonts.FontsUpdated.Add(&_fonts, [this] { ++_updates; });
    _fonts.Initialize();
  }

  engine::World _world;
  TestResources _resources;
  TestLocalization _texts{
      MakeLanguages({{"en", {"a=b"}}, {"de", {"a=b"}}, {"th", {"a=b"}}, {"ja", {"a=b"}}}), "en"};
  // Takes references to the members above, which must be built earlier. "de" stands in both
  // entries and gets the first, the one it shares with "en".
  TmpFontsController _fonts{_texts.Controller,
                            {{{{"en", "de"}, "settings/text_styles.json", true, ""},
                              {{"de", "th"}, "settings/text_styles.json", false, "thai"}}},
                            {&_resources}};
  int _updates = 0;
};

TEST_F(TmpFontsControllerTest, ChangesOnlyWhenTheLanguageNeedsIt) {
  EXPECT_EQ(_updates, 1);
  for (const ProjectFontStyle style : engine::EnumValues<ProjectFontStyle>())
    EXPECT_NE(_fonts.GetFont(style), nullptr) << engine::EnumName(style);
  _texts.Controller.SetLanguage("de");
  // Still 1, because "en" and "de" have the same entry.
  EXPECT_EQ(_updates, 1);
  _texts.Controller.SetLanguage("th");
  EXPECT_EQ(_updates, 2);
  _texts.Controller.SetLanguage("ja");  // nobody has thought of it
  EXPECT_EQ(_fonts.GetFont(ProjectFontStyle::BodyDefault), nullptr);
}

TEST_F(TmpFontsControllerTest, TakesADownloadWhenItHasArrived) {
  const char* styles = R"({"BodyDefault": {"Font": "Test Thai", "Size": 17}})";
  auto& text = engine::Node::MakeRoot().Add<engine::Text>();
  text.SetStyle("BodyDefault");
  text.SetText("a");
  // Nothing is cached yet, so this shows the shipped style and leaves the callback that Arrive
  // needs.
  _texts.Controller.SetLanguage("th");
  const float shipped = _fonts.GetFont(ProjectFontStyle::BodyDefault)->Size;

  // An empty result from a bundle makes the provider fall back to the shipped file, and it also
  // lets the next arrival be opened again.
  _resources.Arrive("{}", {});  // a bundle without styles
  EXPECT_EQ(_fonts.GetFont(ProjectFontStyle::BodyDefault)->Size, shipped);
  _resources.Arrive(styles, {1, 2, 3});  // no font at all
  EXPECT_EQ(_fonts.GetFont(ProjectFontStyle::BodyDefault)->Size, shipped);
  EXPECT_EQ(text.FontSize(), shipped);

  // A real font under the name "Test Thai", which the styles ask for.
  _resources.Arrive(styles, *engine::ReadBytes(engine::FindFamily("Manrope").at(0).Path));
  EXPECT_EQ(_fonts.GetFont(ProjectFontStyle::BodyDefault)->Size, 17);
  EXPECT_EQ(text.FontSize(), 17);
  // The entry for "en" is dynamic, so the shipped size returns although the download is still
  // there.
  _texts.Controller.SetLanguage("en");
  EXPECT_EQ(text.FontSize(), shipped);
}

}  // namespace
