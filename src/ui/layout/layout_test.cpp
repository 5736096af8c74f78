/*
 * Tests the layout components on simulated devices. A test holds a device, builds a node tree from
 * template text, and compares places in world units; then it turns or resizes the screen to see
 * whether the same nodes follow. The chosen device, the safe area detector and the clock are
 * shared beyond a single test, so what a test changes has to be put back.
 */
#include <gtest/gtest.h>

#include "core/util/screen_utils.h"
#include "engine/device/device_profile.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/layout/canvas_scaler_util.h"
#include "ui/layout/center_rect_transform.h"
#include "ui/layout/color_provider_graphic.h"
#include "ui/layout/layout_element_top_safe_area.h"
#include "ui/layout/moving_object.h"
#include "ui/layout/percent_of_parent_height.h"
#include "ui/layout/pixel_perfect_parent_fitter.h"
#include "ui/layout/resolution_depended_object.h"
#include "ui/layout/safe_area_content.h"
#include "ui/windows/windows_manager.h"

namespace {

using namespace ui;
using engine::DeviceProfile;
using engine::Node;
using engine::Vec2;

// A screen that stands for a device, which can be turned and can have a notch.
class LayoutTest : public engine::TestScreen {
 protected:
  LayoutTest() {
    core::ScreenUtils::SetSafeAreaDetector(std::make_unique<core::SafeAreaDetectorEngine>());
    Hold(*DeviceProfile::Named("phone"));
  }
  // Runs while `_before` still exists, since members are destroyed after this body. Without it the
  // next test would inherit the device and the detector.
  ~LayoutTest() override {
    DeviceProfile::Choose(_before);
    core::ScreenUtils::SetSafeAreaDetector(nullptr);
  }

  void Hold(const DeviceProfile& device) {
    // The profile has to change first: CanvasScalerUtil reads the current one as soon as the world
    // reports its new screen.
    DeviceProfile::Choose(device);
    world.SetScreen({float(device.Width), float(device.Height)}, device.PixelsPerUnit);
  }
  static DeviceProfile Turned(DeviceProfile device) {
    // Only the two sides are swapped. The safe area is not turned along, so a test names its edges
    // as they lie on the turned device.
    std::swap(device.Width, device.Height);
    return device;
  }
  static DeviceProfile WithNotch(const engine::Edges& pixels) {
    // A copy, so the named profile keeps its own safe area. The edges are in pixels, and the phone
    // has two to a unit: 88 become 44.
    DeviceProfile phone = *DeviceProfile::Named("phone");
    phone.SafeArea = pixels;
    return phone;
  }

  Node& Make(const std::string& text) {
    std::string error;
    const auto screen = engine::Template::Parse(text, "screen", &error);
    // A mistake in the template ends the test with the parser's message.
    if (!screen) throw std::runtime_error(error);
    Node& node = *screen->Instantiate(nullptr);
    // One frame lets the components start and the layout settle before a test measures anything.
    Frame();
    return node;
  }
  // A node's place on the screen: "left bottom width height".
  static std::string PlaceOf(const Node& node) {
    const engine::Rect rect = node.WorldBounds();
    std::ostringstream text;
    // Rounding goes away from zero at one half, so a left edge of 137.5 reads 138.
    text << std::round(rect.X) << " " << std::round(rect.Y) << " " << std::round(rect.Width) << " "
         << std::round(rect.Height);
    return text.str();
  }

 private:
  // Initialised before the constructor's body runs, so it holds the profile from before the first
  // Hold.
  const DeviceProfile _before = DeviceProfile::Current();
};

TEST_F(LayoutTest, ACanvasHasTheUnitsOfItsReference) {
  const struct {
    DeviceProfile Device;
    Vec2 Reference, Size;
    float PixelsPerUnit;
  } cases[] = {
      {*DeviceProfile::Named("phone"), {375, 667}, {375, 812}, 2},
      {Turned(*DeviceProfile::Named("phone")), {667, 375}, {812, 375}, 2},
      {*DeviceProfile::Named("tablet"), {1024, 768}, {1024, 768}, 2},
      {*DeviceProfile::Named("tablet-portrait"), {768, 1024}, {768, 1024}, 2},
  };
  // Both canvases are made once and live through all cases, which shows that they follow the
  // screen and are not just right at creation.
  Node& usual = Make("<node fill=''><CanvasScalerUtil/></node>");
  Node& small = Make(
      "<node fill=''><CanvasScalerUtil defaultPhoneReferenceResolution='750 1334'/>"
      "<node id='line' size='10 3'><ResolutionDependedObject/></node></node>");
  for (const auto& each : cases) {
    Hold(each.Device);
    EXPECT_EQ(usual.Get<CanvasScalerUtil>()->ReferenceResolution(), each.Reference);
    EXPECT_EQ(usual.Size(), each.Size);
    EXPECT_EQ(usual.Get<CanvasScalerUtil>()->ScaleFactor(), each.PixelsPerUnit);
  }
  Hold(*DeviceProfile::Named("phone"));
  // The scale is min(375 / 750, 812 / 1334) = 0.5, so the canvas is 375 / 0.5 by 812 / 0.5 units.
  EXPECT_EQ(small.Size(), (Vec2{750, 1624}));
  EXPECT_EQ(PlaceOf(small), "0 0 375 812") << "it still fills the screen";
  // A unit of this canvas is 2 * 0.5 = 1 pixel here.
  EXPECT_EQ(small.Find("line")->Size().Y, 3) << "three pixels";
  // A window of half the size.
  world.SetScreen({375, 812}, 1);
  // The device and with it the scale of 0.5 stay, but a world unit now has one pixel. A canvas
  // unit is half a pixel, and three pixels take six units.
  EXPECT_EQ(small.Find("line")->Size().Y, 6);
  EXPECT_EQ(usual.Get<CanvasScalerUtil>()->ScaleFactor(), 1);
}

TEST_F(LayoutTest, ContentStaysInTheSafeArea) {
  Hold(WithNotch({.Top = 88, .Bottom = 68}));
  Node& all = Make("<node fill='10 0'><SafeAreaContent/></node>");
  Node& low = Make("<node fill=''><SafeAreaContent ignoreBottom='true'/></node>");
  Node& high = Make("<node fill=''><SafeAreaContent ignoreTop='true'/></node>");
  // The fill leaves 10 at each side; the notch takes 44 above and 34 below, and 812 - 44 - 34 is
  // 734.
  EXPECT_EQ(PlaceOf(all), "10 34 355 734");
  EXPECT_EQ(PlaceOf(low), "0 0 375 768");
  EXPECT_EQ(PlaceOf(high), "0 34 375 778");
  EXPECT_EQ(low.Get<SafeAreaContent>()->BottomSafeAreaSize(), 34);

  Hold(Turned(WithNotch({.Left = 88, .Right = 88, .Bottom = 42})));
  // The edges of 44 units at the sides do not narrow the content: its width is 812 less the fill's
  // 20. Only the 21 below count.
  EXPECT_EQ(PlaceOf(all), "10 21 792 354");
  Hold(WithNotch({.Top = 88, .Bottom = 68}));
  EXPECT_EQ(PlaceOf(all), "10 34 355 734");
}

TEST_F(LayoutTest, BordersCoverWhatIsNotSafe) {
  Hold(WithNotch({.Left = 20, .Top = 88, .Right = 10, .Bottom = 68}));
  Node& screen = Make(R"(
      <node id="screen" fill="">
        <SafeAreaBorders fullScreen="screen"/>
        <node id="_top" at="top-stretch" size="0"/><node id="_bottom" at="bottom-stretch" size="0"/>
        <node id="_left" at="left-stretch" size="0"/><node id="_right" at="right-stretch" size="0"/>
        <node id="_button" at="bottom" size="100 40" pivot="0.5 0">
          <PercentOfParentHeight percent="10" safeArea="screen"/>
        </node>
      </node>)");
  EXPECT_EQ(PlaceOf(*screen.Find("_top")), "0 768 375 44");
  EXPECT_EQ(PlaceOf(*screen.Find("_bottom")), "0 0 375 34");
  EXPECT_EQ(PlaceOf(*screen.Find("_left")), "0 0 10 812");
  EXPECT_EQ(PlaceOf(*screen.Find("_right")), "370 0 5 812");
  // The safe area begins at 34, and a tenth of the whole 812 is 81.2, together 115.2. The left
  // edge is (375 - 100) / 2 = 137.5.
  EXPECT_EQ(PlaceOf(*screen.Find("_button")), "138 115 100 40") << "a tenth above the safe area";

  Hold(Turned(*DeviceProfile::Named("phone")));
  EXPECT_EQ(PlaceOf(*screen.Find("_top")), "0 375 812 0");
  // Nothing is covered any more, so a tenth of 375 is left: 37.5.
  EXPECT_EQ(PlaceOf(*screen.Find("_button")), "356 38 100 40");
}

TEST_F(LayoutTest, AGroupLeavesRoomForANotch) {
  Hold(WithNotch({.Top = 88}));
  Node& screen = Make(R"(
      <node id="screen" fill=""><VerticalGroup/>
        <node><LayoutElementTopSafeArea fullScreen="screen"/></node>
        <node id="title"><LayoutElement preferred="100 50"/></node>
      </node>)");
  EXPECT_EQ(screen.Find("title")->WorldBounds().Top(), 812 - 44);
  Hold(Turned(*DeviceProfile::Named("phone")));
  // The element has its new height already; the frame lets the group place the title by it.
  Frame();
  EXPECT_EQ(screen.Find("title")->WorldBounds().Top(), 375);
}

TEST_F(LayoutTest, APartOfTheHeightMayDifferSideways) {
  Node& screen = Make(R"(
      <node fill=""><WindowsManager/>
        <node id="button" size="0">
          <PercentOfParentHeight percent="25" percentOnLandscape="50" changeOnLandscape="true"/>
        </node>
      </node>)");
  Node& button = *screen.Find("button");
  auto& place = *button.Get<PercentOfParentHeight>();
  // A quarter of 812. The node is anchored elsewhere than at the bottom, yet the part counts from
  // there.
  EXPECT_FLOAT_EQ(button.WorldPosition().Y, 203);
  Hold(Turned(*DeviceProfile::Named("phone")));
  // Half of 375, as the landscape value has taken over.
  EXPECT_FLOAT_EQ(button.WorldPosition().Y, 187.5f);
  place.SetPercentOnLandscape(20);
  // No frame is needed between: a setter that changes its value moves the node at once.
  EXPECT_FLOAT_EQ(button.WorldPosition().Y, 75);
  place.SetChangeOnLandscape(false);
  // Back to the upright value, though still held sideways: a quarter of 375.
  EXPECT_FLOAT_EQ(button.WorldPosition().Y, 93.75f);
}

TEST_F(LayoutTest, ABoardStandsMidwayBetweenItsBars) {
  Node& screen = Make(R"(
      <node fill="">
        <node id="_topBorder" at="top" size="375 80" position="0 -12"/>
        <node id="_bottomBorder" at="bottom" size="375 200"/>
        <node id="board" size="100"><CenterRectTransform/></node>
      </node>)");
  const Node& board = *screen.Find("board");
  // The gap reaches from 200 to 720, so the middle is 460.
  EXPECT_EQ(board.WorldPosition().Y, (812 - 12 - 80 + 200) / 2.0f);
  screen.Find("_bottomBorder")->SetY(60);
  // The component compares the bars' places only when it is updated, so a moved bar shows after a
  // frame. The gap now begins at 260.
  Frame();
  EXPECT_EQ(board.WorldPosition().Y, (812 - 12 - 80 + 260) / 2.0f);
}

TEST_F(LayoutTest, ABoardIsMadeOfWholePixels) {
  Node& parent = Make(R"(
      <node size="300.2 100" at="bottom-left" position="0.3 0.3">
        <node><PixelPerfectParentFitter/></node>
      </node>)");
  const Node& board = *parent.Children()[0];
  EXPECT_EQ(board.Size(), (Vec2{301, 100})) << "multiples of two pixels, which are one unit";
  // The middle lies at 0.3 + 50 = 50.3 and goes up to the next half unit, which is one pixel.
  EXPECT_FLOAT_EQ(board.WorldPosition().Y, 50.5f);
  EXPECT_FLOAT_EQ(board.WorldPosition().X, 0.3f + 150.1f) << "only the height was asked for";
  parent.SetWidth(200.9f);
  Frame();
  EXPECT_EQ(board.Size(), (Vec2{201, 100}));
  world.SetScreen({375, 812}, 1);
  // Two pixels are now two units, so 200.9 goes up to 202, while 100 is a multiple already and
  // stays.
  EXPECT_EQ(board.Size(), (Vec2{202, 100}));
}

TEST_F(LayoutTest, AColourComesFromAGraphic) {
  const auto colorOf = [this](const std::string& parts) {
    return Make("<node><ColorProviderGraphic/>" + parts + "</node>")
        .Get<IColorProvider>()
        ->GetColor()
        .ToText();
  };
  EXPECT_EQ(colorOf(""), "#00000000");
  EXPECT_EQ(colorOf("<Box color='#112233'/>"), "#112233");
  // The child whose id is the field's name is bound to it without an attribute, and goes before
  // the Box on the node itself.
  EXPECT_EQ(colorOf("<Box color='#112233'/><node id='_graphic'><Box color='#445566'/></node>"),
            "#445566");
}

TEST_F(LayoutTest, AMovingObjectComesDownToItsPlace) {
  // With game time stopped, the title can only arrive if its tween runs on unscaled time.
  engine::Clock::Get().TimeScale = 0;
  const Node& title = Make("<node position='0 20'><MovingObject delay='0.1' time='0.5'/></node>");
  // It starts at its place of 20 plus the default offset of 300.
  EXPECT_EQ(title.Position().Y, 320);
  Frames(20);
  EXPECT_GT(title.Position().Y, 20);
  EXPECT_LT(title.Position().Y, 320);
  Frames(30);
  EXPECT_EQ(title.Position().Y, 20);
  // The clock outlives the test. A failed EXPECT does not end the function, so this line is
  // reached even then.
  engine::Clock::Get().TimeScale = 1;
}

}  // namespace
