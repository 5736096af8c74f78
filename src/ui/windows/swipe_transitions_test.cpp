#include "ui/windows/swipe_transitions.h"

#include "engine/scene/tween.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;
using engine::Vec2;
using enum ESwipeAnimationType;

class SwipeTransitionsTest : public engine::TestScreen {
 protected:
  engine::Node& oldWindow = Filling();
  engine::Node& newWindow = Filling();
  int done = 0;
  Vec2 placeWhenDone;
  Action Done(const engine::Node& moved) {
    return [&] {
      ++done;
      placeWhenDone = moved.Position();
    };
  }

 private:
  static engine::Node& Filling() {
    engine::Node& node = engine::Node::MakeRoot();
    node.Fill();
    return node;
  }
};

TEST_F(SwipeTransitionsTest, WindowsMoveTheSameWayForwardAndBack) {
  const auto [width, height] = world.ScreenSize();
  const struct {
    ESwipeAnimationType Type;
    Vec2 ComesFrom, GoesTo;
  } cases[] = {
      {FromLeftToRight, {-width, 0}, {width, 0}},
      {FromRightToLeft, {width, 0}, {-width, 0}},
      {Down, {0, -height}, {0, height}},
      {DownUp, {0, height}, {0, -height}},
      {static_cast<ESwipeAnimationType>(9), {0, 0}, {0, 0}},
  };
  for (const auto& [type, comesFrom, goesTo] : cases) {
    done = 0;
    WindowSwipeTransitionForward(type, 0.2f).Transition(&oldWindow, &newWindow, Done(newWindow));
    EXPECT_EQ(newWindow.Position(), comesFrom);
    Frames(15);
    EXPECT_EQ(newWindow.Position(), Vec2());

    WindowSwipeTransitionBack(type, 0.2f).Transition(&oldWindow, &newWindow, Done(oldWindow));
    EXPECT_GT(oldWindow.SiblingIndex(), newWindow.SiblingIndex()) << "it uncovers the other";
    Frames(15);
    EXPECT_EQ(placeWhenDone, goesTo);
    EXPECT_EQ(oldWindow.Position(), Vec2()) << "it rests at its place";
    EXPECT_EQ(done, 2);
  }
}

TEST_F(SwipeTransitionsTest, ALateSwipeIsDoneInTimeEvenWhenTheGameStandsStill) {
  WindowSwipeTransitionForwardSkipFrame late(FromRightToLeft, 0.1f);
  late.Transition(&oldWindow, &newWindow, Done(newWindow));
  Frame();
  EXPECT_EQ(newWindow.Position(), Vec2(world.ScreenSize().X, 0)) << "it has not started yet";
  Frames(5);
  EXPECT_EQ(done, 1);
  EXPECT_GT(newWindow.Position().X, 0);
  Frames(3);
  EXPECT_EQ(newWindow.Position(), Vec2());

  engine::Clock::Get().TimeScale = 0;
  late.Transition(&oldWindow, &newWindow, Done(newWindow));
  Frames(10);
  engine::Clock::Get().TimeScale = 1;
  EXPECT_EQ(done, 2);
  EXPECT_EQ(placeWhenDone, Vec2(world.ScreenSize().X, 0));
}

}  // namespace
