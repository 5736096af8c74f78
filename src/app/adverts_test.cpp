// What a video pays for, with adverts and, as the game comes, without any.
#include <gtest/gtest.h>

#include "app/sleep_controller.h"
#include "app/test_game.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "engine/device/http_client.h"
#include "menus/sheets/cross_promo_controller.h"
#include "services/ads/i_rewarded_manager.h"

namespace app {
namespace {

class AdvertsTest : public testing::Test, protected TestGame {
 protected:
  AdvertsTest() { engine::SetNetworkReachable(true); }
  ~AdvertsTest() override { engine::SetNetworkReachable({}); }

  // The conditional yields a const char*, so this calls the other version and not itself. A
  // literal such as "empty" goes there too, since it fits a pointer better than a bool.
  void Open(bool hasAdverts) { Open(hasAdverts ? "on" : "off"); }
  void Open(const char* adverts, const char* device = "phone") {
    SetGroups(R"("ab_onbrd_new":"")", "", std::string(R"("adverts":")") + adverts + "\"");
    Start(device, {"--level", "killer:easy:1"});
    Do({"wait 1"});
  }
  void Lose(int row = 0) {
    // Row 0 gives the bounds 0 and 3, row 1 gives 9 and 12: the first cells of a row. That leaves
    // cell 5 free for tests that play on afterwards.
    Enter(9 * row, 9 * row + 3, 1);
    Do({"wait 1"});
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
    // Asked after a tenth of a second, while a video would still be running; without adverts the
    // same key grants the chance and no panel comes.
    EXPECT_EQ(IsSeen("AdvertPanel"), hasAdverts);
    Do({"wait 4"});
    EXPECT_EQ(Model().Data().Statistics.Mistakes, 2);
    const float time = Model().Data().Statistics.TimePlayed;
    // Three seconds of waiting must add more than two to the time played, which shows that the
    // level's clock runs again after the second chance.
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
        [&hints](services::RewardedState, const auto& data) { hints += data.Count; });
    // Without adverts the callback has run by the time GetReward returns; with them it waits for
    // the video. Adding up the counts also shows that no second hint follows.
    EXPECT_EQ(hints, hasAdverts ? 0 : 1);
    Do({"wait 4"});
    EXPECT_EQ(hints, 1);
  }
}

TEST_F(AdvertsTest, WhereNoVideoComesTheHintIsWaitedFor) {
  Open("empty");
  services::RewardedAdditionalData got;
  // Reports without a count are passed over, so got keeps its first state until a hint is really
  // granted.
  core::Service<services::IRewardedManager>().GetReward(
      services::AdsPlacements::GameHintRewarded, [&got](services::RewardedState, const auto& data) {
        if (data.Count) got = data;
      });
  Do({"wait 1"});
  EXPECT_EQ(TopScreen(), "rewarded_popup");
  // Nothing has come after six seconds and one hint after eight, so the wait ends somewhere
  // between the two.
  Do({"tap _adButton", "wait 6"});
  EXPECT_EQ(got.Count, 0);
  Do({"wait 2"});
  EXPECT_EQ(got.Count, 1);
  EXPECT_TRUE(got.IsFreeAfter);
  EXPECT_NE(TopScreen(), "rewarded_popup");
}

TEST_F(AdvertsTest, ABannerCoversNothingOfTheGame) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"}) {
    Open("on", device);
    Do({"wait 4"});  // until the first word has been said
    const engine::Node* strip = App().World().Persistent().Root().Find("_strip");
    ASSERT_TRUE(strip);
    // Takes the lower edge of the game area or of an active number button, whichever is lower, and
    // compares it with the strip's top. The view is looked up anew in each call, as the window
    // changes its size between them.
    const auto expectRoom = [&] {
      const auto& gui = App().World().FindAny<game_screen::GameWindowView>()->LevelGui();
      float lowest = gui.GameArea().WorldBounds().Y;
      for (const auto* key : gui.InputView().Owner().GetAllInChildren<board::NumberButton>())
        if (key->Owner().IsActive()) lowest = std::min(lowest, key->Owner().WorldBounds().Y);
      EXPECT_GE(lowest, strip->WorldBounds().Top()) << device;
    };
    expectRoom();
    Do({"resize 900 1100", "wait 0.1"});
    expectRoom();
    Do({"key Escape", "wait 1"});
    EXPECT_FALSE(App().World().Persistent().Root().Find("_strip")) << "it is the level's own";
  }
}

TEST_F(AdvertsTest, AnotherGameIsRecommendedAfterTheThirdWin) {
  SetOnline(R"("remote":{"cross_promo_killer_enabled":1},
               "addresses":{"cross_promo":"https://example.org/"})");
  Start("phone", {"--level", "killer:easy:1"});
  using menus::CrossPromoController;
  // Two wins are put on record, so that the level solved below is the third.
  core::Service<CrossPromoController>().SaveLevelsWin(CrossPromoController::TriggerType::LevelsWin,
                                                      2);
  Do({"wait 4"});
  Enter(0, 18);
  Do({"wait 6"});
  EXPECT_EQ(TopScreen(), "cross_promo_killer");
  Do({"tap _cancelButton", "wait 1"});
  EXPECT_EQ(TopScreen(), "st_win");
}

TEST_F(AdvertsTest, AnOfferEndsWithItsScene) {
  for (const bool isWatched : {false, true}) {
    Open(true);
    Lose();
    if (isWatched) Do({"tap _adButton", "wait 1"});
    // Takes out what has been gathered so far, so that the status found below must come from
    // leaving the level.
    services::AnalyticsPlugin::TakeEvents();
    core::Service<SleepController>().ForceQuit();
    Do({"wait 4", "tap _startButton", "wait 1"});
    EXPECT_NE(Play("events").find("rewarded_popup_status"), std::string::npos);
    EXPECT_FALSE(core::Service<ui::IWindowsManager>().IsOpened("rewarded_popup"));
  }
}

// The calendar stays while scenes change, and so lies over theirs.
TEST_F(AdvertsTest, FromTheTapToTheLevelNothingElseTakesInput) {
  SetGroups(R"("ab_onbrd_new":"")", "", R"("adverts":"on")");
  Start("phone");
  Do({"until TabBarButton", "wait 1"});
  core::Service<daily_challenge::DailyChallengeDataController>().SetTutorialShown();
  Do({"tap TabBarButton#2", "wait 1", "tap _playButton", "wait 0.5"});
  // Play answers "ok" where a tap lands; half a second after the play button neither the months
  // nor the way back may take one.
  EXPECT_NE(Play("tap _prevButton"), "ok");
  EXPECT_NE(Play("tap _backButton"), "ok");
  Do({"key Escape", "wait 1"});
  EXPECT_TRUE(IsSeen("AdvertPanel"));
  Do({"key Escape", "wait 5"});
  EXPECT_FALSE(IsSeen("DailyChallengeCalendarWindow"));
  Do({"tap " + Cell(5, 0), "key Escape", "wait 1"});
  EXPECT_EQ(TopScreen(), "pause") << "the level hears its keys";
}

// Such as a question for support.
TEST_F(AdvertsTest, WhatComesOverTheNoticeKeepsNobodyFromTheLevel) {
  SetOnline(R"("switches":{"adverts":"on"},"addresses":{"support_upload":"https://example.org"})");
  Start("phone");
  Do({"until _startButton", "wait 1", "tap _startButton", "wait 1", "tap _easyRow", "wait 0.5"});
  EXPECT_TRUE(IsSeen("AdWarningWindowController"));
  // Ten seconds away pass while the notice is still open. The errand then brings a window over it,
  // whose button is tapped before the level is tried.
  Do({"minimise", "wait 10", "restore", "wait 0.1"});
  App().ErrandCame.Raise("orvanecagegrid://dump");
  Do({"wait 0.5", "tap _button1", "wait 7"});
  Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0))});
  EXPECT_EQ(Model().GetCell(5), Answer(5, 0));
}

TEST_F(AdvertsTest, ALevelBeginsAfterItsAdvert) {
  Open(true);
  Lose();
  // The second chance is refused first, as the restart button stands on the screen that follows
  // it.
  Do({"tap _cancelButton", "wait 1", "tap _restartButton", "wait 0.5"});
  EXPECT_TRUE(IsSeen("AdWarningWindowController"));
  Do({"key Escape", "wait 0.6"});
  EXPECT_TRUE(IsSeen("AdvertPanel"));
  Do({"wait 5"});
  EXPECT_FALSE(IsSeen("AdvertPanel"));
  Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0))});
  EXPECT_EQ(Model().GetCell(5), Answer(5, 0));
}

}  // namespace
}  // namespace app
