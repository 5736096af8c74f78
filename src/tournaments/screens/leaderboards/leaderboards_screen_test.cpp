/*
 * Plays the leaderboards screen through from its opening to its end, with answers of the server
 * given by hand. Begin brings a tournament and opens the screen, after which a test clicks, pulls
 * or answers. Tabs, Page and Screens then tell what the player sees and what was reported.
 * OpenLeaderboardsTest repeats the ways out on each device, as a screen and as a sheet, covered
 * and not.
 */
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_controller.h"

#include "tournaments/screens/test_tournament_screens.h"

namespace tournaments {
namespace {

// Twenty players in one list or two.
class LeaderboardsScreenTest : public TournamentScreensTest {
 protected:
  std::string Reply(int place, bool isOver = false) const {
    return TwentyPlayers(Noon, place, hasTwoLists, isOver);
  }
  // The player knows how it goes, and opens it.
  void Begin(int place = 5, bool isModal = false) {
    // Otherwise the tutorial would open over the screen by itself.
    provider.SetValue(TutorialShownKey, true);
    Answer(Reply(place), {{"X-Lumo-Time", std::to_string(Noon)}});
    isModal ? module->Ui.OnWidgetClicked() : module->Ui.OnBannerClicked();
    Wait(1.5);
  }
  void ClickTab(int tab) {
    Screen().GetAllInChildren<ui::SegmentedControlsItem>()[std::size_t(tab)]->Click();
    Wait(3);
  }
  // Of the tabs that are seen: the open one, and what stands on the others.
  std::string Tabs() const {
    const auto* tabs = Screen().GetInChildren<ui::SegmentedControls>();
    if (!tabs->Owner().IsActive()) return "none";
    std::string text = std::to_string(tabs->SelectedIndex());
    // "1 +1" means that the second tab is open and another one has a badge with a 1.
    for (const auto* tab : Screen().GetAllInChildren<ui::SegmentedControlsItem>())
      if (const engine::Node& badge = *tab->Owner().Find("_badge"); badge.IsActive())
        text += " +" + badge.Get<engine::Text>()->GetText();
    return text;
  }
  // A finger on the list.
  void Pull(engine::Vec2 way) {
    constexpr engine::Vec2 Start{300, 200};
    engine::Input::Get().Press(1, Start);
    Slide(Start, Start + way);
    engine::Input::Get().Release(1, Start + way);
    Wait(2);
  }
  int Page() const { return Screen().GetInChildren<ui::Pager>()->CurrentPage(); }
  // Which screens were reported since the last question.
  std::string Screens() {
    std::string screens;
    // The exchange empties the record, so a call of Screens can also serve just to forget what
    // came before.
    for (const std::string& call :
         std::exchange(plugins[services::AndroidModule::Analytics].Calls, {}))
      if (const auto at = call.find("\"tr_"); call.find("tournaments_screen ") != call.npos)
        screens += call.substr(at + 1, call.find('"', at + 1) - at - 1) + " ";
    return screens;
  }

  bool hasTwoLists = true;
};

TEST_F(LeaderboardsScreenTest, EachListHasATab) {
  Begin();
  Answer(Reply(5));
  // Without the setting for swipes a pull does not turn the page.
  Pull({-200, 10});
  EXPECT_EQ(Tabs(), "0");
  ClickTab(1);
  // A click on the open tab changes nothing and is not reported, so there are two reports for
  // three clicks and openings.
  ClickTab(1);
  EXPECT_EQ(Tabs(), "1");
  EXPECT_EQ(Page(), 1);
  EXPECT_EQ(Screens(), "tr_screen_sum_tab tr_screen_best_tab ");
  module->Backend.TrySendRequestToServer(RequestReason::click);
  Answer(Reply(3));
  // The new place is in both lists, but the open one counts as seen at once, so the badge is on
  // the first tab alone. Opening that tab takes it away.
  EXPECT_EQ(Tabs(), "1 +1") << "his place among the others is another one";
  ClickTab(0);
  EXPECT_EQ(Tabs(), "0");
  EXPECT_EQ(Page(), 0);
}

// A link may lead away from it.
TEST_F(LeaderboardsScreenTest, ItIsWholeWhenThePlayerComesBack) {
  Begin();
  Answer(Reply(5));
  manager->Open<TestStartWindow>();
  Wait(1);
  manager->Back();
  Wait(1);
  Screens();
  ClickTab(1);
  EXPECT_EQ(Screens(), "tr_screen_best_tab ");
  EXPECT_EQ(Page(), 1);
}

TEST_F(LeaderboardsScreenTest, OneListNeedsNone) {
  hasTwoLists = false;
  Begin();
  EXPECT_EQ(Tabs(), "none");
  EXPECT_EQ(Screens(), "tr_screen ");
}

TEST_F(LeaderboardsScreenTest, TheTimeCountsDownByDays) {
  Begin();
  auto& timer = *Screen().GetInChildren<TournamentTimer>();
  const auto& days = Screen().GetInChildren<ui::StitchRing>()->Stitches();
  // NextText is in how many seconds the text has to change. With 2 hours and 61 seconds left "2h
  // 01m" still holds after 1 second, and after 2 it is "2h 00m". Once the time is over there is no
  // next change.
  const struct {
    std::int64_t Left;
    const char *Text, *Today;
    double NextText;
  } cases[] = {{Day + 2 * Hour + 59, "1d 02h", "hero line", 60},
               {2 * Hour + 61, "2h 01m", "accent hero", 2},
               {Hour - 1, "59m 59s", "accent hero", 1},
               {0, "0m 00s", "accent accent", engine::Never},
               {-5, "0m 00s", "accent accent", engine::Never}};
  for (const auto& [left, text, today, next] : cases) {
    engine::Clock::Get().SetWall(engine::DateTime::FromUnix(Current()->FinishDate() - left));
    timer.OnUpdate();
    EXPECT_EQ(Screen().Find("_timerText")->Get<engine::Text>()->GetText(), text);
    EXPECT_EQ(days[0].ToText() + " " + days[1].ToText(), today);
    EXPECT_EQ(timer.SecondsUntilDue(), next);
  }
}

TEST_F(LeaderboardsScreenTest, ListsCanBePulledWhereTheSettingsSaySo) {
  settings.UseSwipeForLeaderboards = true;
  Begin();
  Pull({-200, 10});
  EXPECT_EQ(Tabs(), "1");
  EXPECT_EQ(Page(), 1);
  // The pull has opened the second tab, but only a click on a tab is reported.
  EXPECT_EQ(Screens(), "tr_screen_sum_tab ");
}

// On each device, as a screen and as a sheet, with a pop-up over it or without.
class OpenLeaderboardsTest
    : public LeaderboardsScreenTest,
      public testing::WithParamInterface<std::tuple<const char*, bool, bool>> {
 protected:
  OpenLeaderboardsTest() {
    const auto [device, isSheet, isCovered] = GetParam();
    // The device is set before the screen is opened, so that the screen is laid out for it from
    // the start.
    Hold(*engine::DeviceProfile::Named(device));
    Begin(5, isSheet);
    if (isCovered) Press("_helpBtn");
    EXPECT_EQ(Top(), isCovered ? "tournaments_tutorial_popup" : "tournaments_leaderboards");
  }
  // The start screen is all there is, and can be used.
  void ExpectStart() {
    Wait(1);
    EXPECT_EQ(Top(), "start");
    EXPECT_TRUE(manager->GetTop()->IsSubscribed() && Screen().IsActive());
    // The second opening shows that nothing of the first was left behind. Where the tournament was
    // withdrawn there is nothing to open, and the start screen stays.
    module->Ui.OnBannerClicked();
    Wait(1);
    EXPECT_EQ(Top(), Current() ? "tournaments_leaderboards" : "start");
  }
};

TEST_P(OpenLeaderboardsTest, GoBackWhereThePlayerWas) {
  if (std::get<2>(GetParam())) ReadTutorial();
  PressBack();
  ExpectStart();
}

TEST_P(OpenLeaderboardsTest, CloseWhenThereIsNoNews) {
  // This fails the request that was sent on opening. Under the tutorial the message has to wait
  // until the player has closed it; closing the message then closes the leaderboards too.
  Answer("", {}, 500);
  Wait(1);
  if (std::get<2>(GetParam())) ReadTutorial();
  EXPECT_EQ(Top(), "tournaments_no_internet_pop_up");
  PressBack();
  ExpectStart();
}

// Its windows go with it.
TEST_P(OpenLeaderboardsTest, CloseWhenTheTournamentIsWithdrawn) {
  Answer(R"({"tournament_result":{"uuid":"week","status":"not.found"}})");
  ExpectStart();
}

// Two devices, two forms, covered or not: eight runs of each test.
INSTANTIATE_TEST_SUITE_P(Ways, OpenLeaderboardsTest,
                         testing::Combine(testing::Values("phone", "tablet"), testing::Bool(),
                                          testing::Bool()));

// He sees his last place, and is told then. Until then he can't go away.
TEST_F(LeaderboardsScreenTest, TheEndIsSeenBeforeItIsTold) {
  Begin();
  Answer(Reply(5));
  module->Backend.TrySendRequestToServer(RequestReason::click);
  // The end comes while the tutorial lies over the screen, and is shown only after that is closed.
  Press("_helpBtn");
  Answer(Reply(2, true));
  Wait(1);
  PressBack();
  // Half a second is too short for the list to show the last place, so the pop-up must not be
  // there yet.
  Wait(0.5);
  EXPECT_EQ(Top(), "tournaments_leaderboards");
  Wait(2);
  EXPECT_EQ(Top(), "tournaments_tournament_next_time_pop_up");
  PressBack();
  Wait(1);
  EXPECT_EQ(Top(), "start");
}

}  // namespace
}  // namespace tournaments
