/*
 * Builds small packages in memory and checks that an event's look is read whole or not at all.
 * Week is a complete package: one test reads it as it is, the others change one asset in a copy.
 * Pack turns such a map into a bundle, and the fixture's Load reads the templates and pictures
 * before the record that names them. Pictures can be found by name until they are withdrawn, so
 * the tests and the fixture clear them away.
 */
#include "liveops/content/live_ops_bundle_data.h"

#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "engine/ui/graphics/image.h"

namespace game {
// Registered, so that <Scene/> in a template is a known component and its case below does not fail
// merely for an unheard name.
struct Scene : engine::Component {
  using Described = engine::Fields<>;
};
const bool Known = engine::RegisterComponent<Scene>();
}  // namespace game

namespace liveops {
namespace {

using engine::Sprite;

struct Door : engine::Component {
  // The case with <Door/> below leaves this reference unset.
  engine::Ref<engine::Node> _handle;
  using Described = engine::Fields<&Door::_handle>;
};
const bool DoorKnown = engine::RegisterComponent<Door>();

// A package of text assets: "Type name" and what stands in it.
core::AssetBundle Pack(const std::map<std::string, std::string>& assets) {
  core::AssetBundleWriter writer;
  for (const auto& [name, text] : assets) {
    const auto blank = name.find(' ');
    // Cut at the first blank: "Sprite sun" is the type Sprite and the name sun, and the writer
    // wants the name first.
    EXPECT_TRUE(writer.Add({name.substr(blank + 1), name.substr(0, blank)}, engine::ToBytes(text)));
  }
  return *core::AssetBundle::Open(writer.ToBytes());
}

// The width becomes the native size, 40 for the sun and 20 for the moon in Week, which tells the
// two apart.
std::string Drawing(int width) {
  return "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) +
         "' height='8'><rect width='8' height='8' fill='#fff'/></svg>";
}

// The assets lean on each other: map uses level, level shows the sun, and the theme Black has its
// settings in the record "dark", which names the moon.
const std::map<std::string, std::string> Week = {
    {"Sprite sun", Drawing(40)},
    {"SpriteSettings sun", R"({"borders":"1 2 3 4","pixelsPerUnit":1})"},
    {"Sprite moon", Drawing(20)},
    {"Template map", R"(<node><use template="event/level"/></node>)"},
    {"Template level", R"(<node id="level"><Image sprite="event/sun"/></node>)"},
    {"ThemeSettings dark", R"({"Colors":{"flat":"#000000"},"Sprites":{"sky":"event/moon"}})"},
    {"LiveOpsBundleData all", R"({
        "UiScreenSettings": {"phone": {"UiTemplates": ["Image event/level"]}},
        "EventIcon": "event/moon", "EventTopColor": "#B6E0F7",
        "Awards": [{"Quality": 1, "Sprite": "event/moon", "Frame": "event/sun"}],
        "ThemeSettings": {"Black": "dark"},
        "CustomSprites": {"win": "event/sun"}})"},
};

class LiveOpsBundleDataTest : public testing::Test {
 protected:
  ~LiveOpsBundleDataTest() override {
    // Null when the last load failed early. After a test that has withdrawn the pictures itself
    // this is a second call.
    if (assets) assets->WithdrawPictures();
  }
  std::shared_ptr<const LiveOpsBundleData> Load(const std::map<std::string, std::string>& week) {
    core::AssetBundle package = Pack(week);
    // Kept in the fixture, as the tests look up templates and withdraw pictures after the package
    // is gone.
    assets = ui::BundleAssets::Load(package, EventAssets);
    return assets ? LiveOpsBundleData::Load(package, *assets) : nullptr;
  }

  // Stands before assets, so it is destroyed after them.
  engine::World world;
  std::shared_ptr<const ui::BundleAssets> assets;
};

TEST_F(LiveOpsBundleDataTest, WhatAPackageHoldsFindsEachOther) {
  const auto week = Load(Week);
  ASSERT_TRUE(week);
  const Sprite sun = week->CustomSprites.at("win"), moon = week->EventIcon;
  EXPECT_EQ(sun.NativeSize().X, 40);
  EXPECT_EQ(sun.Borders(), (engine::Edges{1, 2, 3, 4}));
  EXPECT_EQ(moon.NativeSize().X, 20);
  EXPECT_EQ(week->Awards[0].Sprite, moon);
  // Found in spite of its case, as the key is "Black".
  EXPECT_EQ(week->GetThemeSettings("BLACK")->GetSprite("sky"), moon);
  EXPECT_EQ(week->GetThemeSettings("White"), nullptr);

  const engine::Node& map = *assets->Find("event/map")->Instantiate(nullptr);
  EXPECT_EQ(map.Find("level")->Get<engine::Image>()->GetSprite(), sun);
  EXPECT_TRUE(week->UiScreenSettings->GetTemplate<engine::Image>(true));

  assets->WithdrawPictures();
  // The sprite is still held here, but its name no longer leads to it.
  EXPECT_NE(Sprite::Named("event/sun"), sun);
}

TEST_F(LiveOpsBundleDataTest, ADamagedPackageIsNone) {
  // Each pair replaces one asset of Week. Among the records, "event/no" names a template that the
  // package lacks, "menus/x" lies outside "event/", and the theme "no" has no record.
  const std::pair<const char*, const char*> cases[] = {
      {"Sprite sun", "no picture"},
      {"Template level", "<node><Unheard/></node>"},
      {"Template level", R"(<node><use template="event/map"/></node>)"},  // and it uses this one
      {"Template level", "<node><node><Scene/></node></node>"},  // that is no event's affair
      {"Template level", "<node><Image/><Door/></node>"},
      {"Template level", "<node/>"},
      {"LiveOpsBundleData all", "{"},
      {"LiveOpsBundleData all", R"({"UiScreenSettings":{"phone":{"Windows":["Image event/no"]}}})"},
      {"LiveOpsBundleData all", R"({"UiScreenSettings":{"phone":{"Windows":["Image menus/x"]}}})"},
      {"LiveOpsBundleData all", R"({"ThemeSettings":{"Black":"no"}})"},
  };
  for (const auto& [asset, text] : cases) {
    // A fresh copy for each case, so that one damage does not hide the next.
    auto week = Week;
    week[asset] = text;
    EXPECT_FALSE(Load(week)) << asset << ": " << text;
    // Where the assets themselves failed there is nothing to withdraw from here, and the check
    // below shows that the failed load left no picture behind.
    if (assets) assets->WithdrawPictures();
    EXPECT_EQ(Sprite::Named("event/moon").NativeSize(), engine::Vec2()) << "it is withdrawn";
  }
}

// Frames and pictures stand apart there.
TEST_F(LiveOpsBundleDataTest, AwardsMayBeWrittenInTheOlderWay) {
  auto week = Week;
  // This record has no Awards, which sends Load to the older fields.
  week["LiveOpsBundleData all"] = R"({
      "FrameAssets": [{"FrameStyle":1}, {"FrameStyle":3,"FrameSprite":"event/sun"}, {"FrameStyle":2}],
      "CustomAwards": ["event/a", "event/sun", "event/moon"]})";
  const auto read = Load(week);
  ASSERT_TRUE(read);
  std::string awards;
  for (const QualityAward& award : read->Awards)
    awards += std::to_string(award.Quality) + " " + award.Sprite.ToText() + " ";
  // The frames are sorted to 3, 2, 1 and meet the pictures from the last one on. The package has
  // no "event/a", yet the load succeeds and the sprite keeps its name.
  EXPECT_EQ(awards, "3 event/moon 2 event/sun 1 event/a ");
  EXPECT_EQ(read->Awards[0].Frame.ToText(), "event/sun");
}

}  // namespace
}  // namespace liveops
