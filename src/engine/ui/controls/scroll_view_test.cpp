/*
 * Builds scroll views of known sizes, drags, wheels and taps at them, and checks where the content
 * stands afterwards. With the anchors and pivot used here a content position of {0, 0} is its
 * beginning: Y grows as the view goes down, X falls as it goes to the right. Drag leaves the
 * finger down, so a test can look at the held content before it lets go.
 */
#include "engine/ui/controls/scroll_view.h"

#include "engine/ui/controls/button.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace engine;

class ScrollViewTest : public TestScreen {
 protected:
  // A view of this rectangle, and a content that begins at its upper left corner.
  ScrollView& MakeView(const Rect& rect, Vec2 content, Node* parent = nullptr) {
    Node& node = Place(rect, parent);
    Node& inner = Node::Make("", &node);
    inner.SetAnchors({0, 1}, {0, 1});
    inner.SetPivot({0, 1});
    inner.SetSizeDelta(content);
    auto& view = node.Add<ScrollView>();
    view.SetContent(inner);
    return view;
  }
  void Drag(Vec2 from, Vec2 way) {
    input.Press(1, from);
    Frame();
    Slide(from, from + way);
  }
  Input& input = Input::Get();
};

TEST_F(ScrollViewTest, AnythingInItCanBeBroughtToTheMiddle) {
  ScrollView& view = MakeView({0, 0, 300, 400}, {1300, 400});
  view.SetDirections(true, false);
  // With 1000 units hidden and a window of 300, an item at 600 has its middle at 650 and needs 650
  // - 150 = 500, so 0.5. The first and last item would need -100 and 1100 and are held at the
  // ends.
  const std::pair<float, float> cases[] = {{0, 0}, {600, 0.5f}, {350, 0.25f}, {1200, 1}};
  for (const auto& [left, position] : cases) {
    const Node& item = Place({left, 100, 100, 50}, &view.Content());
    EXPECT_NEAR(view.PositionOf(item).X, position, 1e-4) << left;
    view.SetNormalizedPosition({position, 1});  // makes no difference to the next
  }
}

TEST_F(ScrollViewTest, TheContentFollowsTheFingerAndGoesOn) {
  ScrollView& view = MakeView({0, 0, 300, 400}, {300, 2000});
  float told = 1;
  view.Changed.Add(&view, [&](Vec2 position) { told = position.Y; });
  Drag({100, 100}, {30, 100});
  EXPECT_NEAR(view.ContentPosition().Y, 90, 1) << "all of the way but what a tap may move";
  EXPECT_EQ(view.ContentPosition().X, 0);
  EXPECT_NEAR(told, 1 - view.ContentPosition().Y / 1600, 1e-4);

  input.Release(1, {130, 200});
  Frames(10);
  const float soon = view.ContentPosition().Y;
  EXPECT_GT(soon, 110);
  input.Press(1, {100, 100});
  Frames(3);
  EXPECT_EQ(view.ContentPosition().Y, soon) << "a touch stops it";
  input.Release(1, {100, 100});

  view.SetNormalizedPosition({0, 0});
  EXPECT_EQ(view.ContentPosition().Y, 1600);
  // About 200 of the 210 go beyond the end, and Rubber makes about 86 of them in a window of 400.
  Drag({100, 100}, {0, 210});
  EXPECT_GT(view.ContentPosition().Y, 1650) << "it can be pulled beyond its end, with effort";
  EXPECT_LT(view.ContentPosition().Y, 1750);
  // A finger held still lets the measured speed fade, so the release does not throw the content.
  Frames(30);
  input.Release(1, {100, 310});
  Frames(60);
  EXPECT_NEAR(view.ContentPosition().Y, 1600, 0.1);
  world.TakeRedraw();
  Frames(5);
  EXPECT_FALSE(world.TakeRedraw()) << "at rest, nothing is to be drawn";
}

TEST_F(ScrollViewTest, WithoutItsContentItRests) {
  ScrollView& view = MakeView({0, 0, 300, 400}, {300, 2000});
  bool hasEnded = false;
  ScrollTo(view, {0, 0}, 0.2f).Then([&] { hasEnded = true; });
  Frames(5);
  // The tween of 0.2 seconds is still running here, and the drag afterwards finds no content
  // either.
  view.Content().Destroy();
  Drag({100, 100}, {0, 100});
  input.Release(1, {100, 200});
  Frames(10);
  EXPECT_TRUE(hasEnded);
  EXPECT_THROW(view.Content(), std::logic_error);
}

TEST_F(ScrollViewTest, RestsAnywhereInAVeryLongContent) {
  // Near 2,000,000 neighbouring floats are 0.125 apart, more than the 0.05 that count as arrived
  // in a short content.
  ScrollView& view = MakeView({0, 0, 300, 400}, {300, 2'000'000});
  for (const float part : {1.0f, 0.7f, 0.4f, 0.1f, 0.0f}) {
    view.SetNormalizedPosition({0, part});
    // At the lower end the wheel goes up, as downwards nothing would move.
    input.Wheel({100, 100}, {0, part > 0 ? -1.0f : 1.0f});
    Frames(60);
    EXPECT_GT(view.SecondsUntilDue(), 0) << part;
  }
}

TEST_F(ScrollViewTest, ADragAcrossGoesToTheViewAround) {
  ScrollView& list = MakeView({0, 0, 300, 400}, {300, 2000});
  // Lies at the top of the long content and so fills y 300 to 400 of the window, where y 350 meets
  // it.
  ScrollView& strip = MakeView({0, 1900, 300, 100}, {900, 100}, &list.Content());
  strip.SetDirections(true, false);
  int clicks = 0;
  auto& button = Place({0, 0, 900, 100}, &strip.Content()).Add<Button>();
  button.Clicked.Add(&button, [&] { ++clicks; });

  Drag({200, 350}, {-100, 20});
  input.Release(1, {100, 370});
  EXPECT_LT(strip.ContentPosition().X, -80);
  EXPECT_EQ(list.ContentPosition().Y, 0);

  strip.SetNormalizedPosition({0, 0});
  Drag({200, 350}, {-20, 100});
  input.Release(1, {180, 450});
  EXPECT_EQ(strip.ContentPosition().X, 0);
  EXPECT_GT(list.ContentPosition().Y, 80);
  EXPECT_EQ(clicks, 0);

  list.SetNormalizedPosition({0, 1});
  input.Wheel({200, 350}, {0, -1});
  Frames(60);
  EXPECT_NEAR(list.ContentPosition().Y, 48, 0.1) << "so does the wheel";
  // Moved up by 48, the strip spans y 348 to 448, so the tap still meets its button.
  Tap({200, 350});
  EXPECT_EQ(clicks, 1);
  strip.SetEnabled(false);
  Drag({200, 350}, {-100, 20});
  EXPECT_EQ(strip.ContentPosition().X, 0);
}

TEST_F(ScrollViewTest, AWheelMovesWhatCanMove) {
  ScrollView& list = MakeView({0, 0, 300, 400}, {300, 400});
  ScrollView& strip = MakeView({0, 300, 300, 100}, {900, 100}, &list.Content());
  strip.SetDirections(true, false);
  const auto wheelOver = [&](float notches) {
    input.Wheel({200, 350}, {0, notches});
    Frames(60);
  };
  wheelOver(-1);
  EXPECT_NEAR(strip.ContentPosition().X, -48, 0.1) << "the list fits, so the strip lies there alone";
  list.Owner().SetScale({-1, 1});
  wheelOver(-1);
  EXPECT_NEAR(strip.ContentPosition().X, -96, 0.1) << "onwards, wherever that is";
  // Now 1600 units of the list are hidden, so it takes the wheel and the strip keeps its place.
  list.Content().SetSizeDelta({300, 2000});
  wheelOver(-1);
  EXPECT_NEAR(strip.ContentPosition().X, -96, 0.1);
  EXPECT_NEAR(list.ContentPosition().Y, 48, 0.1);
}

TEST_F(ScrollViewTest, MirroredListsAndShortOnesStayInPlace) {
  ScrollView& strip = MakeView({0, 0, 300, 100}, {900, 100});
  strip.SetDirections(true, false);
  strip.Owner().SetScale({-1, 1});
  // To the right on the screen is to the left in the mirrored view: -100, less about 10 for the
  // threshold.
  Drag({100, 50}, {100, 0});
  EXPECT_NEAR(strip.ContentPosition().X, -90, 1) << "its start is on the right";
  input.Release(1, {200, 50});

  ScrollView& small = MakeView({0, 200, 300, 200}, {300, 100});
  Drag({100, 300}, {0, 60});
  input.Release(1, {100, 360});
  Frames(60);
  EXPECT_NEAR(small.ContentPosition().Y, 0, 0.1);
  EXPECT_EQ(small.NormalizedPosition().Y, 1);
}

}  // namespace
