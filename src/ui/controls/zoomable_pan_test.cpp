/*
 * Drives the pan with simulated fingers and wheel turns, and checks scale, position and events.
 * Input events only take effect on the content in the next frame, except for the wheel, which acts
 * at once. The fixture collects begin and end events in said and keeps the last zoom value in
 * told.
 */
#include "ui/controls/zoomable_pan.h"

#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"

namespace {

// A viewport of 200 by 200 around (100, 100), and a content as large.
class ZoomablePanTest : public engine::TestScreen {
 protected:
  ZoomablePanTest() {
    content.Fill();
    pan.SetContent(&content);
    pan.ResetZoom();
    pan.ZoomBegin.Add(&pan,
                      [this](engine::Vec2 point) { said += "begin " + point.ToText() + "; "; });
    pan.ZoomEnd.Add(&pan, [this] { said += "end; "; });
    pan.Zoom.Add(&pan, [this](float zoom) { told = zoom; });
  }
  // Input is shared, and a test may end with fingers still down, as the one with three fingers
  // does.
  ~ZoomablePanTest() override { engine::Input::Get().Cancel(); }

  void Touch(int finger, engine::Vec2 place) {
    // The first call for a finger presses it, and later ones move it.
    if (engine::Input::Get().FindPointer(finger))
      engine::Input::Get().Move(finger, place);
    else
      engine::Input::Get().Press(finger, place);
  }
  void Pinch(float distance) {
    // Both fingers stay equally far from (100, 100), so their average rests and the pinch doesn't
    // pan.
    Touch(1, {100 - distance / 2, 100});
    Touch(2, {100 + distance / 2, 100});
    Frame();
  }
  void Lift(int finger) { engine::Input::Get().Release(finger, {100, 100}); }

  engine::Node& viewport = Place({0, 0, 200, 200});
  engine::Node& content = Place({0, 0, 200, 200}, &viewport);
  ui::ZoomablePan& pan = viewport.Add<ui::ZoomablePan>();
  std::string said;
  float told = 0;
};

TEST_F(ZoomablePanTest, FollowsTheFingersWithinItsLimits) {
  Pinch(50);
  Pinch(75);
  EXPECT_FLOAT_EQ(content.Scale().X, 1.5f);
  // 190 / 75 * 1.5 would be 3.8, so the upper limit of 2 applies.
  Pinch(190);
  EXPECT_FLOAT_EQ(content.Scale().X, 2);
  EXPECT_FLOAT_EQ(told, 2);
  EXPECT_EQ(said, "begin 100 100; ");

  // One finger is left: it moves the content, as far as the viewport stays covered.
  Lift(2);
  EXPECT_EQ(said, "begin 100 100; end; ");
  // Finger 1 was left at (5, 100) by the last pinch, so it moves by (20, 30).
  Touch(1, {25, 130});
  Frame();
  EXPECT_EQ(content.WorldPosition(), (engine::Vec2{120, 130}));
  // The way of 174 would take the content to X 294. At twice its size it is 400 wide, and its
  // centre can't pass 200 without baring the left edge.
  Touch(1, {199, 100});
  Frame();
  EXPECT_EQ(content.WorldPosition(), (engine::Vec2{200, 100}));
  Lift(1);
  EXPECT_EQ(said, "begin 100 100; end; ");

  // Zoomed out from there, it stands in its place again.
  pan.SetZoom(1);
  EXPECT_EQ(content.WorldPosition(), (engine::Vec2{100, 100}));
}

TEST_F(ZoomablePanTest, TheWheelZoomsAboutTheMouseWhichThenMovesIt) {
  const auto turn = [](float notches) { engine::Input::Get().Wheel({150, 100}, {0, notches}); };
  turn(2);
  const float zoom = content.Scale().X;
  EXPECT_GT(zoom, 1.2f);
  EXPECT_FLOAT_EQ(content.ToLocal({150, 100}).X, 50) << "the same point is below it";
  turn(20);
  EXPECT_FLOAT_EQ(content.Scale().X, 2);
  Touch(0, {150, 100});
  // Zooming to 2 about X 150 has put the content at 50, and these 20 bring it to 70.
  Touch(0, {170, 100});
  Frame();
  EXPECT_EQ(content.WorldPosition(), (engine::Vec2{70, 100}));
  Lift(0);
  // Far below 1 before clamping; at zoom 1 the content returns to the viewport's position.
  turn(-20);
  EXPECT_FLOAT_EQ(content.Scale().X, 1);
  EXPECT_EQ(content.WorldPosition(), (engine::Vec2{100, 100}));
}

TEST_F(ZoomablePanTest, FingersThatComeGoOrMeetDoNotMakeItJump) {
  Pinch(50);
  Pinch(60);
  EXPECT_FLOAT_EQ(content.Scale().X, 1.2f);
  Touch(3, {100, 190});
  Frame();
  // Fingers 2 and 3 now lead the list, and their distance becomes the new reference.
  Lift(1);
  Frame();
  EXPECT_FLOAT_EQ(content.Scale().X, 1.2f) << "the distance now counts between the other two";
  // Exactly where finger 2 is, so the distance is 0, and the next move divides by it.
  Touch(3, {130, 100});
  Frame();
  Touch(3, {140, 100});
  Frame();
  EXPECT_TRUE(std::isfinite(content.Scale().X));
  EXPECT_GE(content.Scale().X, 1);
}

TEST_F(ZoomablePanTest, SpringsBackWhereItMayBePulledTooFar) {
  std::string error;
  auto& elastic = *engine::Template::Parse(R"(
      <node at="bottom-left" size="200"><ZoomablePan elasticPan="true"/><node id="_content" fill=""/></node>)",
                                           "pan", &error)
                       ->Instantiate<ui::ZoomablePan>(nullptr);
  Pinch(50);
  // Three times the distance gives scale 3, as elastic mode doesn't clamp it; ZoomValue still
  // tells 2.
  Pinch(150);
  EXPECT_FLOAT_EQ(elastic.Content()->Scale().X, 3);
  EXPECT_FLOAT_EQ(elastic.ZoomValue(), 2);
  Lift(1);
  Lift(2);
  // The spring's one second has run out after these frames, so scale and place are exactly at
  // their goal.
  Frames(62);
  EXPECT_FLOAT_EQ(elastic.Content()->Scale().X, 2);
  EXPECT_EQ(elastic.Content()->WorldPosition(), (engine::Vec2{100, 100}));
}

}  // namespace
