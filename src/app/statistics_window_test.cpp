// The game's own statistics, from the tab bar.
#include "app/test_game.h"
#include "engine/testing/node_report.h"
#include "engine/ui/input/input.h"

namespace app {
namespace {

class StatisticsWindowTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // Set in the constructor, so that the groups hold before the first Start of a test.
  StatisticsWindowTest() { SetGroups(R"("ab_onbrd_new":"")", R"("statistics_enabled":0)"); }
};
INSTANTIATE_TEST_SUITE_P(Devices, StatisticsWindowTest, EveryDevice, DeviceName);

TEST_P(StatisticsWindowTest, AWinIsThereUntilItIsReset) {
  Start(GetParam(), {"--level", "killer:easy:1"});
  Enter(0, 18);
  Play("wait 3");
  Start(GetParam());
  Play("until _startButton");
  Play("wait 1");
  Play("tap TabBarButton#3");
  Play("until _pages");
  Play("wait 1");
  // The 61 characters end within the label after the solve rate, so the figures behind it are not
  // compared.
  EXPECT_EQ(Play("text _panels").substr(0, 61),
            "Games played | 1 | Solved | 1 | Solve rate | 100% | Without m");

  // A short drag turns the page, and back.
  Play("drag _pages -12 0 0.1");
  Play("wait 1");
  // The failed tap is the proof that the page has turned: the button of the first page still
  // exists, but has moved out of view.
  EXPECT_EQ(Play("tap _resetButton"), "failed: _resetButton lies outside the screen");
  Play("drag _pages 12 0 0.1");
  Play("wait 1");
  // So do two fingers on a touchpad, by one page at a time.
  const auto wheel = [&](float notches) {
    const auto* pages = engine::FindShown(App().World(), "_pages");
    engine::Input::Get().Wheel(pages->WorldBounds().Center(), {notches, 0});
    Play("wait 0.1");
  };
  wheel(0.2f);
  // Both pushes, 0.8 notches together, may turn one page only. Had they turned two, the single
  // push back would not bring the reset button within reach again.
  wheel(0.6f);
  Play("wait 1");
  EXPECT_EQ(Play("tap _resetButton"), "failed: _resetButton lies outside the screen");
  wheel(-0.2f);
  Play("wait 1");

  Play("tap _resetButton");
  Play("until _acceptButton");
  Play("wait 0.5");
  // Cancelling must leave the figures alone; only accepting, further down, empties them.
  Play("tap _cancelButton");
  Play("wait 0.5");
  EXPECT_EQ(Play("text _panels").substr(0, 16), "Games played | 1");
  Play("tap _resetButton");
  Play("until _acceptButton");
  Play("wait 0.5");
  Play("tap _acceptButton");
  Play("wait 0.5");
  // Without games the window shows a dash, not a zero.
  EXPECT_EQ(Play("text _panels").substr(0, 16), "Games played | -");

  Play("tap _filterButton");
  Play("until _weekRow");
  Play("wait 0.5");
  Play("tap _weekRow");
  Play("gone _weekRow");
  // The dot is the sign that a filter is set, and has to appear once the row is gone.
  EXPECT_EQ(Play("until _filterDot"), "ok");
}

}  // namespace
}  // namespace app
