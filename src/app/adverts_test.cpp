// What a video pays for, with adverts and, as the game comes, without any.
#include <gtest/gtest.h>

#include "app/sleep_controller.h"
#include "app/test_game.h"
#include "engine/device/http_client.h"
#include "services/ads/i_rewarded_manager.h"
#include "services/local/advert_panel.h"

namespace app {
namespace {

class AdvertsTest : public testing::Test, protected TestGame {
 protected:
  AdvertsTest() { engine::SetNetworkReachable(true); }
  ~AdvertsTest() override { engine::SetNetworkReachable({}); }

  void Open(bool hasAdverts) {
    Start("phone");
    engine::WriteWhole(engine::Folders::Get().Persistent / "online.json",
                       std::string(R"({"groups":{"ab_onbrd_new":""},"switches":{"adverts":")") +
                           (hasAdverts ? "on" : "off") + "\"}}");
    Start("phone", {"--level", "killer:easy:1"});
    Do({"wait 1"});
  }
  void Do(const std::vector<std::string>& commands) {
    for (const std::string& command : commands) EXPECT_EQ(Play(command), "ok") << command;
  }
  void Lose(int row = 0) {
    for (int x = 0; x < 3; ++x)
      Do({"tap " + Cell(x, row), "key " + std::to_string(Answer(x, row) % 9 + 1)});
    Do({"wait 1"});
  }
  bool IsAdvertShown() { return App().World().FindAny<services::AdvertPanel>() != nullptr; }
  static std::string TopScreen() {
    const ui::IWindowController* top = core::Service<ui::IWindowsManager>().GetTop();
    return top ? top->ScreenId() : "";
  }
};

TEST_F(AdvertsTest, ASecondChanceIsTakenOrRefused) {
  for (const bool hasAdverts : {false, true}) {
    Open(hasAdverts);
    Lose();
    EXPECT_EQ(TopScreen(), "rewarded_popup");
    Do({"key Escape", "wait 1"});
    EXPECT_NE(TopScreen(), "rewarded_popup");
    Do({"tap _closeButton", "wait 2"});
    EXPECT_EQ(TopScreen(), "rewarded_popup") << "he may think better of it";

    Do({"key Return", "wait 0.1"});
    EXPECT_EQ(IsAdvertShown(), hasAdverts);
    Do({"wait 4"});
    EXPECT_EQ(Model().Data().Statistics.Mistakes, 2);
    const float time = Model().Data().Statistics.TimePlayed;
    Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0)), "wait 3"});
    EXPECT_EQ(Model().GetCell(5), Answer(5, 0));
    EXPECT_GT(Model().Data().Statistics.TimePlayed, time + 2);
  }
}

TEST_F(AdvertsTest, AHintCostsNothingButTheTapOrAVideo) {
  for (const bool hasAdverts : {false, true}) {
    Open(hasAdverts);
    int hints = 0;
    core::Service<services::IRewardedManager>().GetReward(
        services::AdsPlacements::GameHintRewarded,
        [&hints](services::RewardedState, int count) { hints += count; });
    EXPECT_EQ(hints, hasAdverts ? 0 : 1);
    Do({"wait 4"});
    EXPECT_EQ(hints, 1);
  }
}

TEST_F(AdvertsTest, AnOfferEndsWithItsScene) {
  for (const bool isWatched : {false, true}) {
    Open(true);
    Lose();
    if (isWatched) Do({"tap _adButton", "wait 1"});
    services::AnalyticsPlugin::TakeEvents();
    core::Service<SleepController>().ForceQuit();
    Do({"wait 4", "tap _startButton", "wait 1"});
    EXPECT_NE(Play("events").find("rewarded_popup_status"), std::string::npos);
    EXPECT_FALSE(core::Service<ui::IWindowsManager>().IsOpened("rewarded_popup"));
  }
}

TEST_F(AdvertsTest, ALevelBeginsAfterItsAdvert) {
  Open(true);
  Lose();
  Do({"tap _cancelButton", "wait 1", "tap _restartButton", "wait 0.5"});
  EXPECT_EQ(TopScreen(), "ad_warning_screen");
  Do({"key Escape", "wait 0.6"});
  EXPECT_TRUE(IsAdvertShown());
  Do({"wait 5"});
  EXPECT_FALSE(IsAdvertShown());
  Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0))});
  EXPECT_EQ(Model().GetCell(5), Answer(5, 0));
}

}  // namespace
}  // namespace app
