// The cup of a full month, from the calendar's ring to its own window and back.
#include "app/test_game.h"
#include "daily_challenge/cups/daily_challenge_cup_window.h"
#include "ui/gallery/window_stage.h"

namespace app {
namespace {

class MonthCupTest : public testing::TestWithParam<const char*>, protected TestGame {};
INSTANTIATE_TEST_SUITE_P(Devices, MonthCupTest, EveryDevice, DeviceName);

TEST_P(MonthCupTest, ItIsCollectedOnceAllIsInItsPlace) {
  using daily_challenge::DailyChallengeCupWindow;
  Start(GetParam());
  Play("open gallery/window");
  auto* windows = App().World().FindAny<ui::gallery::StageWindowsManager>();
  std::string said;
  // Makes callbacks that add their word to one string, so a single comparison shows which were
  // called, in which order and how often.
  const auto say = [&said](const char* word) { return [&said, word] { said += word; }; };
  const engine::Rect ring{60, 400, 120, 120};
  const auto* window = windows->Open<DailyChallengeCupWindow>(
      {engine::DateTime::FromParts(2025, 11, 1), ring, say("hide "), say("close ")}, true);
  const engine::Node& cup = *window->GetView()->Find("_cup");
  EXPECT_EQ(said, "hide ");
  EXPECT_NEAR(cup.WorldBounds().Center().X, ring.Center().X, 0.01f);
  EXPECT_NEAR(cup.WorldBounds().Width, ring.Width, 0.01f);

  Play("wait 0.5");
  // Escape and the tap come while the cup is still flying and must be ignored: 0.6 seconds later
  // only "hide " has been said, and the cup rests at its zero position.
  Play("key Escape");
  Play("tap _buttonCollect");
  Play("wait 0.6");
  EXPECT_EQ(said, "hide ");
  EXPECT_EQ(cup.Position(), engine::Vec2());
  EXPECT_EQ(Play("text _description"), "You solved every day of November 2025");
  Play("key Escape");
  EXPECT_EQ(said, "hide close ");

  // The next one may come while this one goes.
  Play("wait 0.1");
  // Opened 0.1 seconds after the close, while the old window is still leaving. The cup found in
  // the first window is looked at again below, so one view has to serve both months.
  windows->Open<DailyChallengeCupWindow>({engine::DateTime::FromParts(2025, 12, 1), ring}, true);
  Play("wait 1.1");
  EXPECT_EQ(Play("text _description"), "You solved every day of December 2025");
  EXPECT_TRUE(cup.Find("_cupPlaceholder")->IsActive()) << "its picture is awaited";
  EXPECT_EQ(Play("tap _buttonCollect"), "ok");
  EXPECT_EQ(Play("gone DailyChallengeCupWindow 0.5"), "ok");
}

TEST_P(MonthCupTest, ItFollowsTheScreenOnItsWay) {
  Start(GetParam());
  Play("open gallery/window");
  const auto* window =
      App()
          .World()
          .FindAny<ui::gallery::StageWindowsManager>()
          ->Open<daily_challenge::DailyChallengeCupWindow>(
              {engine::DateTime::FromParts(2025, 11, 1), {60, 400, 120, 120}}, true);
  const engine::Node& cup = *window->GetView()->Find("_cup");
  Play("wait 0.7");  // it is in its place, and the words are still to come
  Play("turn");      // a phone stays upright
  // Measured after the turn, with the cup at rest but the animation unfinished. The last second
  // must not bring back a size worked out for the screen before the turn, so the widths have to be
  // exactly equal.
  const float width = cup.WorldBounds().Width;
  Play("wait 1");
  EXPECT_EQ(cup.WorldBounds().Width, width) << "it does not jump at the end";
}

}  // namespace
}  // namespace app
