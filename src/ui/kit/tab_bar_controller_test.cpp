/*
 * Tests the tab bar made from its own template: which events a tap raises and in what order, which
 * tab looks chosen, when the buttons are rebuilt, and how they spread over the screen. Both events
 * append to one string, so the order of the words is the order of the events.
 */
#include "ui/kit/tab_bar_controller.h"

#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;
using enum TabBarButtonType;

class TabBarTest : public engine::TestScreen {
 protected:
  TabBarTest() {
    bar.SoundRequested.Add(&bar, [this] { said += "click "; });
    bar.Clicked.Add(&bar, [this](TabBarButtonType type) { said += engine::EnumName(type) + " "; });
  }
  std::string Tap(int tab) {
    // Lets new buttons find their places before the tap is aimed at one.
    Frame();
    TestScreen::Tap(Buttons()[tab]->Owner().WorldBounds().Center());
    // Handing out the words also clears them for the next tap.
    return std::exchange(said, {});
  }
  std::vector<TabBarButton*> Buttons() const {
    return bar.Owner().GetAllInChildren<TabBarButton>();
  }
  // Which tabs look chosen.
  std::string Chosen() const {
    std::string chosen;
    for (const TabBarButton* button : Buttons())
      if (button->Owner().Find("_mark")->Get<engine::Graphic>()->CurrentColor().A > 0)
        chosen += engine::EnumName(button->Type) + " ";
    return chosen;
  }

  TabBarController& bar =
      *engine::Template::Named("kit/tab_bar")->Instantiate<TabBarController>(nullptr);
  std::string said;
};

TEST_F(TabBarTest, TellsEveryTapAndSoundsWhenTheTabChanges) {
  bar.SetButtons({Main, DailyChallenge, Statistic}, Main);
  EXPECT_EQ(Chosen(), "Main ");
  EXPECT_EQ(Tap(0), "Main ");
  EXPECT_EQ(Tap(2), "click Statistic ");
  // The marks fade for 0.15 seconds, and Chosen counts one that is still faintly seen, so the old
  // tab needs time to go out.
  Frames(10);
  EXPECT_EQ(Chosen(), "Statistic ");

  // Rebuilt while somebody listens.
  bar.SetButtons({Main, Statistic}, DailyChallenge);
  // DailyChallenge is not among the two buttons, so none is lit.
  EXPECT_EQ(Chosen(), "");
  EXPECT_EQ(Tap(1), "click Statistic ");

  // As many as before are taken for the same ones; one that nobody knows has no button.
  bar.SetButtons({DailyChallenge, Main}, Main);
  // The second button is still Statistic, since two types were asked for and two buttons were
  // there.
  EXPECT_EQ(Tap(1), "click Statistic ");
  bar.SetButtons({Main, CustomButton1, DailyChallenge}, DailyChallenge);
  // Three types against two buttons force a rebuild, which leaves out CustomButton1.
  EXPECT_EQ(Buttons().size(), 2u);
  EXPECT_EQ(Chosen(), "DailyChallenge ");
}

TEST_F(TabBarTest, TabsStandCloserTogetherOnAPhone) {
  bar.SetButtons({Main, DailyChallenge, Statistic}, Main);
  // On the narrow screen the tabs share the width, 375 / 3 = 125. On the wide one a third would be
  // about 341, but they stay 180 apart around the middle.
  for (const auto& [width, distance] : {std::pair{375.0f, 125.0f}, {1024.0f, 180.0f}}) {
    world.SetScreen({width, 700}, 1);
    Frame();
    const auto x = [this](int tab) { return Buttons()[tab]->Owner().WorldBounds().Center().X; };
    EXPECT_FLOAT_EQ(x(1), width / 2);
    EXPECT_FLOAT_EQ(x(2) - x(1), distance);
  }
}

}  // namespace
