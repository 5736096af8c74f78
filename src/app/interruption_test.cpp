// An advert between two moves, in the whole game.
#include <gtest/gtest.h>

#include "app/sleep_controller.h"
#include "app/test_game.h"
#include "services/local/advert_panel.h"
#include "ui/windows/device_orientations_manager.h"

namespace app {
namespace {

using puzzle::SettingsItemType;

// Both with the animation that needs no template and with one that has its own.
class InterruptionTest : public testing::TestWithParam<bool>, protected TestGame {
 protected:
  // A level that may be interrupted after half a minute.
  void Open(const std::string& trigger, const std::string& addresses = "") {
    Start("tablet");
    engine::WriteWhole(
        engine::Folders::Get().Persistent / "online.json",
        R"({"groups":{"ab_onbrd_new":""},"switches":{"adverts":"on"},"remote":{"gameinter":{
            "time_out_easy":30,"win_threshold":0,"cells_limit_easy":2,"trigger":")" +
            trigger + R"("},"gsinter_new_animation_enable":)" + std::to_string(GetParam()) +
            "},\"addresses\":{" + addresses + "}}");
    Start("tablet", {"--level", "killer:easy:1"});
    Play("wait 4");
  }
  void Enter(int x, int y, int digit) {
    EXPECT_EQ(Play("tap " + Cell(x, y)), "ok");
    EXPECT_EQ(Play("key " + std::to_string(digit)), "ok");
  }
  void Enter(int x, int y) { Enter(x, y, Answer(x, y)); }

  bool IsAdvertShown() { return App().World().FindAny<services::AdvertPanel>() != nullptr; }
  static std::string TopScreen() {
    return core::Service<ui::IWindowsManager>().GetTop()->ScreenId();
  }
};
INSTANTIATE_TEST_SUITE_P(Animations, InterruptionTest, testing::Bool());

TEST_P(InterruptionTest, ComesWhenANumberHasAllItsPlaces) {
  Open("numbers");
  Play("wait 30");
  Enter(0, 0);
  Play("wait 3");
  EXPECT_FALSE(IsAdvertShown());
  Enter(6, 1);
  Play("wait 2.5");
  EXPECT_TRUE(IsAdvertShown());

  const float time = Model().Data().Statistics.TimePlayed;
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
  Enter(0, 0);
  const auto& orientations = core::Service<ui::DeviceOrientationsManager>();
  EXPECT_TRUE(orientations.IsOrientationLocked());
  core::Service<SleepController>().ForceQuit();
  Play("wait 4");
  EXPECT_FALSE(orientations.IsOrientationLocked());
  EXPECT_FALSE(IsAdvertShown());
}

TEST_P(InterruptionTest, NoOtherAdvertComesOverTheWayThere) {
  Open("cells", R"("cross_promo":"https://example.org/")");
  const auto beginSession = [] {
    core::Service<services::ILumoAppController>().SessionStateChanged.Raise(
        services::LumoSessionState::started);
  };
  Play("wait 30");
  Enter(0, 0);
  beginSession();
  EXPECT_FALSE(IsAdvertShown());
  Play("wait 10");  // there and back
  EXPECT_FALSE(IsAdvertShown());
  beginSession();
  EXPECT_TRUE(IsAdvertShown());
}

// The message waits for the advert. It is never interrupted itself.
TEST_P(InterruptionTest, ComesBeforeTheMessageThatABoardIsWrong) {
  for (const bool isNumberDone : {true, false}) {
    Open(isNumberDone ? "numbers" : "cells");
    for (const auto item : {SettingsItemType::MistakesLimit, SettingsItemType::HighlightDuplicates,
                            SettingsItemType::AutoCheckMistakes})
      core::Service<puzzle::GlobalSettings>().SetValue(item, false);
    for (int cell = 3; cell < 18; ++cell) Enter(cell % 9, cell / 9);
    if (isNumberDone) Enter(2, 0);
    Enter(0, 0, Answer(1, 0));
    if (!isNumberDone) Enter(1, 0, Answer(0, 0));
    Play("wait 30");
    isNumberDone ? Enter(1, 0, Answer(0, 0)) : Enter(2, 0);

    EXPECT_EQ(TopScreen(), isNumberDone ? "st_game" : "wrong_solution");
    Play("wait 2.5");
    EXPECT_EQ(IsAdvertShown(), isNumberDone);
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
