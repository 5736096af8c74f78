/*
 * Tests the map screen from outside: events are opened with a number of levels per stage, levels
 * are solved, and the screen is shown, tapped and closed. What it shows is read as a short text of
 * states and bridges, and what it asks for is taken from the fixture's records. Checks before and
 * after a Wait see a change begin and end. Other tests draw the scene or single components into
 * images, to look at pixels or to see that the drawing ends.
 */
#include "engine/draw/renderer.h"
#include "liveops/screens/map/live_ops_map_screen_vc.h"
#include "liveops/screens/test_event_screens.h"
#include "ui/controls/fade_animation.h"
#include "ui/controls/stitch_bar.h"
#include "ui/controls/stitches.h"
#include "ui/controls/thread.h"
#include "ui/localization/components.h"
#include "ui/themes/library/themed_elements.h"

namespace liveops {
namespace {

class LiveOpsMapScreenTest : public EventScreensTest {
 protected:
  void OpenMap(const std::vector<int>& stages, bool hasMedals = true) {
    OpenEvent(LiveOpsEventType::map, "LiveOpsMapScreenVc event/map", stages, hasMedals);
  }
  engine::Node& Screen() { return Top<LiveOpsMapScreenVc>().Owner(); }
  // Each level by the first letter of its state; a bridge is a | once it is open, else an X.
  std::string Map() {
    auto& map = *Screen().GetInChildren<MapController>();
    std::string text;
    int bridge = 0;
    for (int i = 0; i < map.LevelsCount(); ++i) {
      // Levels of the map count from 0 and those of the controller from 1, so GetLevel(i) is the
      // level before this one. Stages {1, 1, 2} with one level solved give "D|CXLL".
      if (i > 0 && controller->GetLevel(i)->Stage != controller->GetLevel(i + 1)->Stage)
        text += map.Bridge(bridge++)->IsUnlocked() ? '|' : 'X';
      text += engine::EnumName(map.Level(i).State())[0];
    }
    return text;
  }
  // What a tap on the marigold level asks for; empty when it can't be tapped.
  std::string TapCurrent() {
    // The tap goes to a place on the screen, not to the level itself, so it asks for nothing when
    // something else lies over it.
    for (MapLevel* level : Screen().GetAllInChildren<MapLevel>())
      if (level->State() == MapLevelStateType::Current) Tap(level->Owner().WorldPosition());
    return Take(game.Played);
  }
};

// One event and what its map must show: the levels per stage, how many are solved from the first
// on, and what a tap on the current level asks for.
struct MapCase {
  std::vector<int> Stages;
  bool HasMedals;
  int Solved;
  const char* Map;
  const char* Played;
  friend void PrintTo(const MapCase& map, std::ostream* out) { *out << map.Map; }
};
class MapsTest : public LiveOpsMapScreenTest, public testing::WithParamInterface<MapCase> {};

TEST_P(MapsTest, TheLevelToPlayIsInSight) {
  OpenMap(GetParam().Stages, GetParam().HasMedals);
  for (int level = 1; level <= GetParam().Solved; ++level) Solve(level);
  // With the reward visited already, the map comes up in its final state and is read without a
  // wait.
  controller->CurrentEvent()->VisitReward();
  Show();
  EXPECT_EQ(Map(), GetParam().Map);
  EXPECT_EQ(TapCurrent(), GetParam().Played);
  // Long enough for the opening to settle. After that nothing may be due within a second, else the
  // screen would keep working at rest.
  Wait(15);
  world.TakeRedraw();
  EXPECT_GT(world.SecondsUntilDue(), 1) << "something moves at rest";
}

// With stages {3, 8} and two levels solved, the third is current and the bridge stays closed, as
// its stage isn't done. With all eleven solved there is no current level, so a tap asks for
// nothing.
INSTANTIATE_TEST_SUITE_P(
    Maps, MapsTest,
    testing::Values(MapCase{{1}, true, 0, "C", "1 "},  // lower than the window
                    MapCase{{1}, true, 1, "D", ""}, MapCase{{1, 1, 2}, true, 1, "D|CXLL", "2 "},
                    MapCase{{3, 8}, true, 0, "CLLXLLLLLLLL", "1 "},
                    MapCase{{3, 8}, false, 2, "DDCXLLLLLLLL", "3 "},
                    MapCase{{3, 8}, true, 11, "DDD|DDDDDDDD", ""},
                    MapCase{{16, 9}, true, 15, "DDDDDDDDDDDDDDDCXLLLLLLLLL", "16 "}));

TEST_F(LiveOpsMapScreenTest, AWinIsTakenOnToTheNextStage) {
  OpenMap({2, 3});
  Solve(1);
  Show(LiveOpsScreenPlacement::WinScreen);
  // Level 2 is still locked while the win is shown, and becomes the current one within the three
  // seconds.
  EXPECT_EQ(Map(), "DLXLLL") << "it is sewn on";
  Wait(3);
  EXPECT_EQ(Map(), "DCXLLL");
  EXPECT_EQ(TapCurrent(), "2 ");
  manager->CloseAll();

  // He is told of the award first, also when he has closed the game meanwhile.
  Solve(2);
  // What the diary holds from before is thrown away, so that only this showing is compared.
  ui::Diary::Take();
  Show();
  Wait(0.5);
  EXPECT_EQ(ui::Diary::Take(), "rewards 1");
  PressBack();
  Wait(0.1);
  EXPECT_EQ(Map(), "DDXLLL") << "the medal rises";
  // One of the game's pop-ups covers the screen while the medal rises. The map still goes on to
  // the open bridge, but a tap gets through only once the pop-up is gone.
  uiAdapter.AppPopupStateChanged.Raise(true);
  Wait(5);
  EXPECT_EQ(Map(), "DD|CLL");
  EXPECT_EQ(TapCurrent(), "") << "something lies over it";
  uiAdapter.AppPopupStateChanged.Raise(false);
  Wait(1);
  EXPECT_EQ(TapCurrent(), "3 ");
  PressBack();
  EXPECT_EQ(Take(uiAdapter.Told), "ready start ");
  EXPECT_EQ(manager->GetTop(), nullptr);

  // Coming back from the award is no visit of its own.
  EXPECT_EQ(Reports("liveops_popup_open"),
            R"("type":"ge_screen","placement":"g_event_winscreen","segment_id":0})"
            R"("type":"ge_screen","placement":"g_event_banner_active","segment_id":0})");
  // Neither CloseAll nor the Back that closed the award is in this report; the Back on the map is.
  EXPECT_EQ(Reports("liveops_popup_close"),
            R"("type":"ge_screen","action":"back","segment_id":0})");
  EXPECT_EQ(Reports("liveops_onboarding"), R"("step":"5","total_steps":6,"segment_id":0})"
                                           R"("step":"2","total_steps":6,"segment_id":0})"
                                           R"("step":"6","total_steps":6,"segment_id":0})");
}

TEST_F(LiveOpsMapScreenTest, TheCardHasRoomForAllStages) {
  Hold(*engine::DeviceProfile::Named("tablet"));
  OpenEvent(LiveOpsEventType::map, "LiveOpsMapScreenVc event/map_tablet", std::vector<int>(12, 2));
  Show();
  const engine::Rect card = Screen().Find("_card")->WorldBounds();
  EXPECT_GT(card.Y, 0);
  EXPECT_LT(card.Top(), world.ScreenSize().Y);
  const auto lastRow = [&] {
    return Screen().GetAllInChildren<MapStageRow>().back()->Owner().WorldBounds();
  };
  // Twelve stages are more than the card shows at once: the last row starts below its lower edge,
  // and the wheel has to bring it up.
  EXPECT_LT(lastRow().Y, card.Y);
  engine::Input::Get().Wheel(card.Center(), {0, -30});
  Wait(1);
  EXPECT_GT(lastRow().Y, card.Y);
}

TEST_F(LiveOpsMapScreenTest, NoPictureIsCut) {
  const auto provide = [](const char* name, int width, std::uint8_t value) {
    engine::Sprite::Provide(
        name,
        engine::Sprite::FromPixels(width, 50, std::vector<std::uint8_t>(width * 50 * 4, value), 1));
  };
  // The ground is transparent and the side pictures are opaque white, so that these stand out by
  // their red value.
  provide("tile", 1024, 0);
  provide("side", 100, 255);
  MapShape shape;
  shape.places = {{-136, 0}, {132, 40}, {246, 196}};
  shape.sides = {{290, 40}, {-60, 100}, {512, 33}};
  std::string error;
  const auto made = engine::Template::Parse(
      "<node><MapScene tile='tile' sides='side, side, side' veil='#000000 0%'/></node>", "scene",
      &error);
  ASSERT_TRUE(made) << error;
  auto& scene = *made->Instantiate<MapScene>(nullptr);
  for (const int width : {1024, 1100, 1152, 1229, 1366, 1600})
    for (const bool isLeft : {false, true}) {
      // Both are mirrored for the right side: at 1024 wide, 271 and 32 become 753 and 992.
      const int near = isLeft ? 271 : width - 271, far = isLeft ? 32 : width - 32;
      scene.Owner().SetSize({float(width), 768});
      scene.SetPlan(shape, MapPlan(shape, {9}, 768), float(width) / 2 + (isLeft ? 131 : -140),
                    {float(near), float(far)});
      const engine::Image8 image = engine::Renderer().Draw(scene.Owner(), width, 768);
      std::set<int> columns;
      for (int i = 0; i < width * 768; ++i)
        if (image.Rgba[std::size_t(i) * 4]) columns.insert(i % width);
      // Guards the checks below, which an empty drawing would pass too.
      EXPECT_GT(columns.size(), 200) << "there are pictures";
      // A lit pixel in one of these columns would mean a picture that runs over that border.
      for (const int edge : {0, near, far, width - 1})
        EXPECT_FALSE(columns.contains(edge)) << edge << " of " << width;
    }
  scene.Owner().Destroy();
  // The names are given up again, so that later tests don't find these pictures.
  for (const char* name : {"tile", "side"}) engine::Sprite::Provide(name, {});
}

TEST_F(LiveOpsMapScreenTest, ABubbleShowsTheBoardOfTheLevelToPlay) {
  arePreviewed = true;
  OpenMap({2});
  Show();
  auto& bubble = *Screen().GetInChildren<LiveOpsLevelPreviewController>();
  Wait(1);
  // No level was tapped: the bubble comes by itself for the one to play.
  EXPECT_TRUE(bubble.IsShown());
  EXPECT_TRUE(Screen().Find("_previewImage")->Get<engine::Image>()->GetSprite());
  EXPECT_GE(bubble.Owner().WorldBounds().X, 0);
  Tap(bubble.Owner().WorldBounds().Center());
  EXPECT_EQ(Take(game.Played), "1 ");
}

// From where and when the screen is shown, and what it must tell on going; an empty text means
// that it stays.
struct EndCase {
  LiveOpsScreenPlacement From;
  int Day;
  const char* Told;
  friend void PrintTo(const EndCase& end, std::ostream* out) {
    *out << engine::EnumName(end.From) << " on day " << end.Day;
  }
};
class MapEndTest : public LiveOpsMapScreenTest, public testing::WithParamInterface<EndCase> {};

TEST_P(MapEndTest, AScreenGoesWhenItsEventIsOver) {
  const auto& [from, day, told] = GetParam();
  OpenMap({3});
  Solve(1);
  game.LiveOpsLevelStarted.Raise("2", 0);
  game.LiveOpsLevelProgressChanged.Raise("2", 0.5f);
  // What was told while the levels were played is dropped, so that the comparison below holds just
  // what the showing tells.
  Take(uiAdapter.Told);
  // Who comes back to a screen that has gone finds no empty one.
  for (int times = 0; times < 2; ++times) {
    SetTime(day, 12);
    Show(from);
    EXPECT_EQ(Take(uiAdapter.Told), told);
    EXPECT_EQ(manager->GetTop() == nullptr, *told != 0);
    manager->CloseAll();
  }
}

// On day 12 the way in decides: from a banner the screen stays, from a win it goes. On day 14 it
// goes from the banner too.
INSTANTIATE_TEST_SUITE_P(Ends, MapEndTest,
                         testing::Values(EndCase{LiveOpsScreenPlacement::WinScreen, 10, ""},
                                         EndCase{LiveOpsScreenPlacement::Banner, 12, ""},
                                         EndCase{LiveOpsScreenPlacement::WinScreen, 12, "start "},
                                         EndCase{LiveOpsScreenPlacement::Banner, 14, "start "}));

TEST_F(LiveOpsMapScreenTest, NoNumberOfAPackageMakesADrawingEndless) {
  for (const std::string component :
       {R"(Stitches length="0" gap="0")", R"(Stitches length="-9")", R"(Stitches gap="-1e6")",
        R"(Thread part="1e6"><path phone="0 0, 9 9, 9 0, 0 9"/></Thread)",
        R"(Thread part="1"><path phone="0 0, 9 9, 9 0"/></Thread)",
        R"(Thread part="1" width="1e5"><path phone="0 0, 9 9, 9 0, 0 9"/></Thread)",
        R"(StitchBar parts="9999" stitches="9999")", R"(MapWay stitch="0" gap="0")",
        R"(MapWay stitch="-1" gap="-1")"}) {
    // A Thread with a path inside brings most of its own closing tag and needs just the last
    // bracket; the others are closed with a slash.
    const bool hasContent = component.ends_with("</Thread");
    std::string error;
    const auto made = engine::Template::Parse(
        "<node><" + component + (hasContent ? "" : "/") + "></node>", "part", &error);
    ASSERT_TRUE(made) << error;
    engine::Node& node = *made->Instantiate(nullptr);
    if (auto* way = node.Get<MapWay>()) way->SetWay({{0, 0}, {0, 90}}, {0, 1}, 1);
    // That the call returns at all is the point, since steps of 0 would never get to the end of a
    // line.
    EXPECT_EQ(engine::Renderer().Draw(node, 100, 100).Width, 100) << component;
    node.Destroy();
  }
}

}  // namespace
}  // namespace liveops
