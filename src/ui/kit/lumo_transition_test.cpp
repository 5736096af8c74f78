/*
 * Checks the window transitions frame by frame on two windows made from "kit/window". The tests
 * read the place of the content and the state of the blackout, while Done counts how often a
 * transition reports its end.
 */
#include "ui/kit/lumo_transition.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;
using engine::Vec2;
using enum LumoTransitionType;
using enum LumoTransitionDirection;

class LumoTransitionTest : public engine::TestScreen {
 protected:
  static engine::Node& Make() {
    return *engine::Template::Named("kit/window")->Instantiate(nullptr);
  }
  static Vec2 PlaceOf(const engine::Node& window) {
    return window.Find("_contentRect")->Position();
  }
  static bool IsDark(const engine::Node& window) {
    return window.Find("_contentBlackout")->IsActive();
  }
  Action Done() {
    return [this] { ++done; };
  }

  engine::Node &oldWindow = Make(), &newWindow = Make();
  int done = 0;
};

TEST_F(LumoTransitionTest, AWindowGoesAsItCame) {
  const auto [width, height] = world.ScreenSize();
  const struct {
    LumoTransitionDirection In, Out;
    Vec2 Outside;
  } ways[] = {
      {FromLeftToRight, FromRightToLeft, {-width, 0}},
      {FromRightToLeft, FromLeftToRight, {width, 0}},
      {UpToDown, DownToUp, {0, height}},
      {DownToUp, UpToDown, {0, -height}},
  };
  // Each pair runs on the same two windows, so a place or order left wrong by one would show in
  // the next.
  for (const auto& [in, out, outside] : ways) {
    done = 0;
    LumoTransition(Forward, in).Transition(&oldWindow, &newWindow, Done());
    EXPECT_EQ(PlaceOf(newWindow), outside);
    // Still running after 17 frames, finished after 20: this brackets the duration without fixing
    // the exact frame.
    Frames(17);
    EXPECT_EQ(done, 0);
    Frames(3);
    EXPECT_EQ(PlaceOf(newWindow), Vec2());

    // Taken inside the callback, because afterwards the content is put back to its origin and the
    // end of the slide can no longer be seen.
    Vec2 placeWhenDone;
    LumoTransition(Back, out).Transition(&newWindow, &oldWindow, [&] {
      ++done;
      placeWhenDone = PlaceOf(newWindow);
    });
    EXPECT_GT(newWindow.SiblingIndex(), oldWindow.SiblingIndex()) << "it uncovers the other";
    Frames(20);
    EXPECT_EQ(placeWhenDone, outside);
    EXPECT_EQ(PlaceOf(newWindow), Vec2()) << "ready for the next time";
    EXPECT_EQ(done, 2);
  }
}

TEST_F(LumoTransitionTest, TheWindowBelowIsDarkMeanwhile) {
  auto& blackout = *oldWindow.Find("_contentBlackout")->Get<engine::Graphic>();
  const float full = blackout.CurrentColor().A;
  // As often as one likes, also when the change before was not waited for.
  for (const int frames : {20, 5, 5, 20}) {
    LumoTransitionWithFading(Forward, FromRightToLeft).Transition(&oldWindow, &newWindow, Done());
    EXPECT_TRUE(IsDark(oldWindow) && !IsDark(newWindow));
    EXPECT_EQ(blackout.CurrentColor().A, 0);
    Frames(frames);
    LumoTransitionWithFading(Back, FromLeftToRight).Transition(&newWindow, &oldWindow, Done());
    // Back starts from the full darkness, even where Forward was cut short and had not reached it.
    EXPECT_FLOAT_EQ(blackout.CurrentColor().A, full);
    Frames(frames);
  }
  EXPECT_FALSE(IsDark(oldWindow));
  // Four rounds of two transitions: interrupted ones report their end too, and just once.
  EXPECT_EQ(done, 8);
}

// It was on its way out, and comes back without a transition.
TEST_F(LumoTransitionTest, AWindowThatReturnsEarlyStandsInItsPlace) {
  LumoTransition(Back, UpToDown).Transition(&oldWindow, &newWindow, Done());
  Frames(5);
  // Disabling completes the slide through TransitionWindowBehaviour::OnDisable, which puts the
  // content back.
  oldWindow.SetActive(false);
  oldWindow.SetActive(true);
  // Watched for longer than a slide lasts, so a tween that survived would be noticed.
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(PlaceOf(oldWindow), Vec2());
    Frame();
  }
}

TEST_F(LumoTransitionTest, TheOldWindowMayStayAWhile) {
  // With game time stopped, only unscaled time can end the wait. At 60 frames a second 0.6 seconds
  // are 36 frames: not over at 35, over at 38.
  engine::Clock::Get().TimeScale = 0;
  HideLaterTransition(0.6f).Transition(&oldWindow, &newWindow, Done());
  Frames(35);
  EXPECT_EQ(done, 0);
  Frames(3);
  EXPECT_EQ(done, 1);
  // The clock is shared, so a scale of 0 would carry over into other tests.
  engine::Clock::Get().TimeScale = 1;
}

}  // namespace
