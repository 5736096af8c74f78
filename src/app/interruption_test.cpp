// An advert between two moves, in the whole game.
#include <gtest/gtest.h>

#include "app/sleep_controller.h"
#include "app/test_game.h"
#include "ui/windows/device_orientations_manager.h"

namespace app {
namespace {

using puzzle::SettingsItemType;

// Both with the animation that needs no template and with one that has its own.
class InterruptionTest : public testing::TestWithParam<bool>, protected TestGame {
 protected:
  // A level that may be interrupted after half a minute.
  void Open(const std::string& trigger, const std::string& addresses = "") {
    // GetParam() is a bool, so std::to_string writes 0 or 1 into the settings. The addresses come
    // as bare JSON members, since their braces are added here.
    SetOnline(R"("switches":{"adverts":"on"},"remote":{"gameinter":{"time_out_easy":30,
        "win_threshold":0,"cells_limit_easy":2,"trigger":")" +
              trigger + R"("},"gsinter_new_animation_enable":)" + std::to_string(GetParam()) +
              R"(},"addresses":{)" + addresses + "}");
    Start("tablet", {"--level", "killer:easy:1"});
    Play("wait 4");
  }
};
// Runs each test of the suite twice, with GetParam() false and then true.
INSTANTIATE_TEST_SUITE_P(Animations, InterruptionTest, testing::Bool());

TEST_P(InterruptionTest, ComesWhenANumberHasAllItsPlaces) {
  Open("numbers");
  Play("wait 30");
  Enter(0, 1);
  Play("wait 3");
  // The half minute is over, so it is the trigger alone that holds the advert back: one filled
  // cell is not enough for "numbers".
  EXPECT_FALSE(IsSeen("AdvertPanel"));
  Enter(15, 16);
  Play("wait 2.5");
  EXPECT_TRUE(IsSeen("AdvertPanel"));

  const float time = Model().Data().Statistics.TimePlayed;
  // Tries the same move up to 300 times until it is accepted. The clock is compared before each
  // try, so time and controls have to come back together.
  for (int frame = 0; frame < 300 && Model().GetCell(1) == 0; ++frame) {
    EXPECT_EQ(Model().Data().Statistics.TimePlayed, time) << "the player can do nothing yet";
    Play("tap " + Cell(1, 0));
    Play("key " + std::to_string(Answer(1, 0)));
  }
  EXPECT_EQ(Model().GetCell(1), Answer(1, 0));
  Play("wait 2");
  EXPECT_GT(Model().Data().Statistics.TimePlayed, time + 1);
}

TEST_P(InterruptionTest, LeavesNothingLockedWhenTheLevelIsLeft) {
  Open("cells");
  Play("wait 30");
  Enter(0, 1);
  const auto& orientations = core::Service<ui::DeviceOrientationsManager>();
  EXPECT_TRUE(orientations.IsOrientationLocked());
  core::Service<SleepController>().ForceQuit();
  Play("wait 4");
  EXPECT_FALSE(orientations.IsOrientationLocked());
  EXPECT_FALSE(IsSeen("AdvertPanel"));
}

TEST_P(InterruptionTest, NoOtherAdvertComesOverTheWayThere) {
  Open("cells", R"("cross_promo":"https://example.org/")");
  const auto beginSession = [] {
    // Raises the event that a new session would, without leaving the program.
    core::Service<services::ILumoAppController>().SessionStateChanged.Raise(
        services::LumoSessionState::started);
  };
  Play("wait 30");
  Enter(0, 1);
  beginSession();
  EXPECT_FALSE(IsSeen("AdvertPanel"));
  Play("wait 10");  // there and back
  EXPECT_FALSE(IsSeen("AdvertPanel"));
  // The first session was not kept for later: nothing came within ten seconds, yet a new one opens
  // its advert at once.
  beginSession();
  EXPECT_TRUE(IsSeen("AdvertPanel"));
}

// The message waits for the advert. It is never interrupted itself.
TEST_P(InterruptionTest, ComesBeforeTheMessageThatABoardIsWrong) {
  for (const bool isNumberDone : {true, false}) {
    Open(isNumberDone ? "numbers" : "cells");
    // With these off the board can be filled to its end though cells 0 and 1 are wrong.
    // AutoCheckMistakes has to start false, or its check below would prove nothing.
    for (const auto item : {SettingsItemType::MistakesLimit, SettingsItemType::HighlightDuplicates,
                            SettingsItemType::AutoCheckMistakes})
      core::Service<puzzle::GlobalSettings>().SetValue(item, false);
    Enter(3, 18);
    if (isNumberDone) Enter(2, 3);
    Enter(0, 1, 1);
    if (!isNumberDone) Enter(1, 2, -1);
    Play("wait 30");
    // The last empty cell is filled after the half minute. In both cases this one move makes the
    // board full, but only the first also sets off the advert.
    isNumberDone ? Enter(1, 2, -1) : Enter(2, 3);

    EXPECT_EQ(TopScreen(), isNumberDone ? "st_game" : "wrong_solution");
    Play("wait 2.5");
    EXPECT_EQ(IsSeen("AdvertPanel"), isNumberDone);
    Play("wait 5");
    EXPECT_EQ(TopScreen(), "wrong_solution");
    EXPECT_EQ(Play("tap _showMistakesButton"), "ok");
    Play("wait 1");
    EXPECT_TRUE(Model().Data().LocalSettings->GetValue(SettingsItemType::AutoCheckMistakes));
    Play("tap " + Cell(0, 0));
    Play("key Backspace");
    EXPECT_EQ(Model().GetCell(0), 0) << "play goes on";
  }
}

}  // namespace
}  // namespace app
