/*
 * Runs a progress ring and its counter frame by frame, and compares the text, the fill and the
 * seconds raised through the event. Listeners' calls are gathered in one string, which Wait hands
 * out and empties, so an expectation covers just the time since the last Wait. The last test
 * leaves the counter aside and measures how loaders and a clock turn.
 */
#include "ui/kit/progress_bar_animation.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/kit/dynamic_timer.h"
#include "ui/kit/loader_rotation_animation.h"
#include "ui/localization/localized_scene_object.h"

namespace {

using namespace ui;

class ProgressTest : public engine::TestScreen {
 protected:
  ProgressTest() {
    counter.OnCurrentSeconds.Add(&counter,
                                 [this](int second) { said += std::to_string(second) + " "; });
  }
  std::string Wait(int seconds) {
    // The tests count on 60 frames to a second.
    Frames(60 * seconds);
    return std::exchange(said, {});
  }
  std::string Text() const { return ring.Owner().Find("_value")->Get<engine::Text>()->GetText(); }
  float Filled() const {
    return ring.Owner().Find("_progressImage")->Get<engine::Image>()->FillAmount();
  }

  // Has to stand before the ring, whose initializer lets the parser write to it; the counter in
  // turn is looked up on the finished ring.
  std::string error;
  RoundedProgressBar& ring = *engine::Template::Parse(
                                  "<use template='kit/progress_ring' "
                                  "id='ring'><ProgressBarAnimation target='ring'/></use>",
                                  "ring", &error)
                                  ->Instantiate<RoundedProgressBar>(nullptr);
  ProgressBarAnimation& counter = *ring.Owner().Get<ProgressBarAnimation>();
  std::string said;
};

TEST_F(ProgressTest, APercentageIsNeverRoundedUpNorShort) {
  // The percentage is cut and not rounded: 0.999 makes 99.9 and reads 99%, so 100% is kept for the
  // real end.
  for (const auto& [progress, text] : {std::pair{0.0f, "0%"},
                                       {0.29f, "29%"},
                                       {0.53f, "53%"},
                                       {0.59f, "59%"},
                                       {0.999f, "99%"},
                                       {1.0f, "100%"}}) {
    ring.SetProgress(progress);
    EXPECT_EQ(Text(), text);
    EXPECT_FLOAT_EQ(Filled(), progress);
  }
}

TEST_F(ProgressTest, CountsToItsEnd) {
  counter.Play(4, 0);
  EXPECT_EQ(Wait(2), "1 2 ");
  EXPECT_NEAR(Filled(), 0.5f, 0.01f);

  // Out of sight it waits; then it goes on with the present second.
  ring.Owner().SetActive(false);
  EXPECT_EQ(Wait(5), "");
  ring.Owner().SetActive(true);
  EXPECT_TRUE(counter.IsPlay());
  // Two seconds were left and five are waited for, which also shows that nothing is raised past
  // the end.
  EXPECT_EQ(Wait(5), "3 4 ");
  EXPECT_EQ(Text(), "4");
  EXPECT_EQ(Filled(), 1);
  EXPECT_FALSE(counter.IsPlay());
}

TEST_F(ProgressTest, ACounterThatCanNotCountStandsStill) {
  counter.Play(0, 0);
  // The start equals the total, so Play writes the text and the fill but does not set the counter
  // going.
  counter.Play(3, 3);
  EXPECT_EQ(Wait(2), "");
  counter.Play(3, 0);
  // Goes through Play(3, 7): the text takes the 7, and the count ends there as 7 is past the
  // total.
  counter.UpdateCurrentValue(7);
  EXPECT_EQ(Wait(2), "");
  EXPECT_EQ(Text(), "7");
}

TEST_F(ProgressTest, MoreTimeStretchesWhatIsLeft) {
  counter.Play(4, 0);
  Wait(2);
  const float before = Filled();
  // Less than the present total of 4, so it is ignored.
  counter.UpdateMaximumValue(3);
  for (const int total : {6, 8}) {
    counter.UpdateMaximumValue(total);
    Frame();
    EXPECT_NEAR(Filled(), before, 0.01f);
  }
  // Two seconds of the fill were left and the totals 6 and 8 added two each, which makes six.
  // Three of them cover half of the remaining half: 0.5 + 0.25.
  Wait(3);
  EXPECT_NEAR(Filled(), 0.75f, 0.01f) << "half of what was left, in half of the time";
  // The Wait before took 3, 4 and 5 with it. The ticks were not started anew by the longer total,
  // so no second is lost or said twice.
  EXPECT_EQ(Wait(5), "6 7 8 ");
}

TEST_F(ProgressTest, RingsAndClocksTurn) {
  const auto make = [this](const std::string& text) -> engine::Node& {
    return *engine::Template::Parse(text, "ring", &error)->Instantiate(nullptr);
  };
  // Hides the fixture's ring within this test.
  const engine::Node& ring = make("<node><LoaderRotationAnimation cycleTime='1'/></node>");
  const engine::Node& still = make("<node><LoaderRotationAnimation cycleTime='0'/></node>");
  const engine::Node& clock = make("<use template='kit/clock'/>");
  const auto hand = [&clock] { return clock.Find("_arrowDynamic")->Rotation(); };
  // A round has 15 + 15 + 30 + 180 = 240 frames, four full turns for a cycle of one second, so the
  // second round must meet the same angles.
  for (int round = 0; round < 2; ++round) {
    Frames(15);
    EXPECT_NEAR(ring.Rotation(), -90, 0.1f);
    EXPECT_EQ(still.Rotation(), 0);
    Frames(15);
    EXPECT_NEAR(std::remainder(hand(), 360.0f), 0, 0.1f) << "it rests before it jumps";
    Frames(30);
    EXPECT_NEAR(hand(), -90, 1);
    Frames(180);
  }
}

}  // namespace
