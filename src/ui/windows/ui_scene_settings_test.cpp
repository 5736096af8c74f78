#include "ui/windows/ui_scene_settings.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "ui/windows/abstract_window_view.h"

namespace {

using namespace ui;
using enum LumoScreenOrientation;

struct PlainView : AbstractWindowView {};
struct SpecialView : PlainView {};
struct OtherView : AbstractWindowView {};
const bool plainViewKnown = engine::RegisterComponent<PlainView>() &&
                            engine::RegisterComponent<SpecialView>() &&
                            engine::RegisterComponent<OtherView>();

class UiSceneSettingsTest : public testing::Test {
 protected:
  UiSceneSettingsTest() {
    engine::Folders::Get().Assets = folder.Path;
    engine::Template::ForgetAll();
    for (const char* name : {"a", "b", "c", "d"})
      engine::WriteWhole(folder.Path / (std::string(name) + ".xml"), "<node><PlainView/></node>");
  }
  ~UiSceneSettingsTest() override { engine::Folders::Get().Assets = usual; }

  static std::vector<ViewData> List(std::initializer_list<const char*> texts) {
    std::vector<ViewData> list;
    for (const char* text : texts) list.push_back(ViewData::Parse(text).value());
    return list;
  }
  static std::string NameOf(const ViewData* data) {
    if (!data) return "none";
    return data->View() ? data->View()->Name() : "does not load";
  }

  std::filesystem::path usual = engine::Folders::Get().Assets;
  engine::TestFolder folder;
};

TEST_F(UiSceneSettingsTest, TheDeviceGoesBeforeTheOrientation) {
  const struct {
    std::initializer_list<const char*> Phone, Tablet;
    bool IsTablet;
    LumoScreenOrientation Orientation;
    const std::type_info& Type;
    const char* Plain;
    const char* Lazy;
  } cases[] = {
      {{"PlainView a Portrait"},
       {"PlainView b Landscape"},
       false,
       Landscape,
       typeid(PlainView),
       "a",
       "a"},
      {{"PlainView a Portrait"},
       {"PlainView b Landscape"},
       true,
       Landscape,
       typeid(PlainView),
       "b",
       "b"},
      {{"PlainView a"}, {"OtherView b"}, true, Landscape, typeid(PlainView), "a", "a"},
      {{"PlainView a Portrait", "PlainView b Landscape", "PlainView c"},
       {},
       false,
       Landscape,
       typeid(PlainView),
       "b",
       "a"},
      {{"PlainView missing", "PlainView b"},
       {},
       false,
       Portrait,
       typeid(PlainView),
       "b",
       "does not load"},
      {{"SpecialView a"}, {}, false, Portrait, typeid(PlainView), "a", "none"},
      {{"PlainView a"}, {}, false, Portrait, typeid(SpecialView), "none", "a"},
      {{"Forgotten a"}, {}, false, Portrait, typeid(PlainView), "none", "none"},
  };
  for (const auto& [phone, tablet, isTablet, orientation, type, plain, lazy] : cases) {
    const DeviceTemplates onPhone{List(phone), {}, {}}, onTablet{List(tablet), {}, {}};
    const std::string what = *phone.begin();
    EXPECT_EQ(NameOf(UiSceneSettings(onPhone, onTablet).GetView(type, isTablet, orientation)),
              plain)
        << what;
    EXPECT_EQ(NameOf(UiSceneSettingsLazy(onPhone, onTablet).GetView(type, isTablet, orientation)),
              lazy)
        << what;
  }
}

TEST_F(UiSceneSettingsTest, ACatalogueIsAFile) {
  engine::WriteWhole(folder.Path / "windows/menus.json", R"({
    "phone": {"Windows": ["PlainView a", "OtherView b Landscape"], "UiTemplates": ["PlainView c"]}
  })");
  const auto settings = UiSceneSettings::Named("menus");
  ASSERT_TRUE(settings);
  EXPECT_EQ(settings->GetAllView(false).at(1).ToText(), "OtherView b Landscape");
  EXPECT_TRUE(settings->GetAllView(true).empty());
  EXPECT_EQ(settings->GetTemplate<PlainView>(true)->Name(), "c");
  EXPECT_EQ(settings->GetViewController(typeid(PlainView), false), nullptr);

  for (const char* wrong : {"PlainView", "PlainView a Sideways", "PlainView a Portrait b"})
    EXPECT_FALSE(ViewData::Parse(wrong)) << wrong;
}

TEST_F(UiSceneSettingsTest, TemplatesAreReplacedWhereTheyAre) {
  const auto make = [](const char* text) {
    return std::make_shared<UiSceneSettings>(DeviceTemplates{List({text}), {}, List({text})},
                                             DeviceTemplates{});
  };
  const ViewData other("PlainView", "d");
  const auto first = make("OtherView a"), second = make("SpecialView b"),
             third = make("PlainView c");
  UiSceneSettingsAggregate all({first, second, third});
  EXPECT_FALSE(all.ReplaceView<PlainView>(other, true)) << "nothing of the tablet's own";
  EXPECT_TRUE(all.ReplaceView<PlainView>(other, false));
  EXPECT_TRUE(all.ReplaceTemplate<PlainView>(other, false)) << "of just this class";
  std::string entries;
  for (const ViewData& view : all.GetAllView(false)) entries += view.ToText() + ", ";
  for (const ViewData& part : all.GetAllTemplates(false)) entries += part.ToText() + ", ";
  EXPECT_EQ(entries,
            "OtherView a, PlainView d, PlainView c, OtherView a, SpecialView b, PlainView d, ");

  UiSceneSettingsLazy lazy({List({"PlainView a Portrait"}), {}, {}}, {});
  EXPECT_TRUE(lazy.ReplaceView<SpecialView>(ViewData("OtherView", "d"), false));
  EXPECT_EQ(lazy.GetAllView(false).at(0).ToText(), "PlainView d Portrait")
      << "all but the template stays";
}

}  // namespace
