/*
 * Plays the banner through whole tournaments against a fake service and clock, and compares the
 * texts it shows. Replies are built by Part from the fixture's start and isSilent, so these are
 * set before the call. Ask and Answer deliver them, and time goes on only by Pass, Frame and
 * Frames.
 */
#include "tournaments/screens/banner/tournaments_banner.h"

#include "tournaments/screens/test_tournament_screens.h"

namespace tournaments {
namespace {

// Holds a banner made from the real template. OpenStartScreen has to come first in a test, as it
// initializes, shows and subscribes in that order. A closed pop-up subscribes the banner again, as
// it does when the start screen comes back to the front.
class TournamentsBannerTest : public TournamentScreensTest {
 protected:
  TournamentsBannerTest() : TournamentScreensTest(false) {
    module->Ui.PopUpClosed.Add(this, [this] { banner.Subscribe(); });
  }
  void OpenStartScreen() {
    banner.Initialize();
    banner.Show();
    banner.Subscribe();
  }
  // What it says now; nothing while it is hidden.
  std::string Said() { return engine::TextsIn(banner.Root()); }

  TournamentsBanner& banner = *engine::Template::Named("tournaments/banner")
                                   ->Instantiate<TournamentsBanner>(&manager->Owner());
};

TEST_F(TournamentsBannerTest, ItLeadsFromOneTournamentToTheNext) {
  OpenStartScreen();
  EXPECT_EQ(Said(), "");
  Answer(Reply(Part("week", -1)));
  EXPECT_EQ(Said(), "Tournament | 6d 00h | Take part");
  // The first showing is reported.
  EXPECT_EQ(Reports(), "new show_banner_first ");
  banner.Root().GetInChildren<TournamentsBannerView>()->Clicked().Raise();
  EXPECT_EQ(Take(windows.Told), "calibration, ");

  // He has points now, yet the text stays as it was, since the leaderboards are not marked as
  // visited.
  Ask(Reply(Part("week", 150)));
  EXPECT_EQ(Said(), "Tournament | 6d 00h | Take part") << "he has not seen the others' points";
  Current()->MarkLeaderboardsVisited();
  Current()->OnLeaderboardVisited(0);
  Ask(Reply(Part("week", 250)));
  EXPECT_EQ(Said(), "Tournament | 6d 00h | 250 points | 1") << "his place is another one";
  // Six days were left, so this is 5 seconds past the end.
  Pass(6 * Day + 5);
  EXPECT_EQ(Said(), "Tournament | Ended | 1");

  // He is told how it has ended, over the start screen.
  banner.Unsubscribe();
  // The start is moved for one call, so that the next tournament begins just when this one ends;
  // it is put back for the result of the old one.
  start += 7 * Day;
  const std::string next = Part("next", -1);
  start -= 7 * Day;
  module->Backend.TrySendRequestToServer(RequestReason::click);
  service.Answer(Reply(next, Part("week", 250)));
  EXPECT_EQ(Take(windows.Told), "next time, ");
  windows.Close();
  EXPECT_EQ(State(), "none");
  Frames(10);
  EXPECT_EQ(Said(), "Tournament | Ended | 1") << "it fades";
  // The fading view still needs its bundle, so this must not be unloaded yet.
  EXPECT_TRUE(module->Resources.CurrentBundleData());
  Frames(60);
  WaitForBundle();
  // The next one began 5 seconds ago, which leaves a little less than 7 days.
  EXPECT_EQ(Said(), "Tournament | 6d 23h | Take part");
  EXPECT_TRUE(module->Events.IsBannerActive);
  banner.Hide();
  EXPECT_FALSE(module->Events.IsBannerActive);
}

TEST_F(TournamentsBannerTest, TheEndIsSeenRightAfterTheMachineHasSlept) {
  OpenStartScreen();
  Answer(Reply(Part("week", -1)));
  // The wall clock jumps to the very end without the frames between, and a single frame has to
  // notice it.
  engine::Clock::Get().SetWall(engine::DateTime::FromUnix(Noon + 6 * Day));
  Frame();
  EXPECT_EQ(Said(), "Tournament | Ended");
  EXPECT_EQ(service.Waiting.size(), 1u) << "it is asked how it has ended";
}

TEST_F(TournamentsBannerTest, SomeTournamentsHaveNone) {
  const struct {
    const char* Why;
    int DaysAgo;
    bool IsSilent;
  } cases[] = {{"it is yet to begin", -1, false},
               {"it had ended before he came", 8, false},
               {"nobody is to see it", 1, true}};
  OpenStartScreen();
  std::string before;
  for (const auto& [why, daysAgo, silent] : cases) {
    // A negative number of days puts the start in the future: -1 is tomorrow. With 8 the seven
    // days were over yesterday.
    start = Noon - daysAgo * Day;
    isSilent = silent;
    Ask(Reply(Part(why, -1), before));
    EXPECT_EQ(Current()->Id(), why);
    EXPECT_EQ(Said(), "") << why;
    // The next reply tells that the former tournament is not found, so that the next case can take
    // its place.
    before = R"({"uuid":")" + std::string(why) + R"(","status":"not.found"})";
  }
}

TEST_F(TournamentsBannerTest, AnotherPlayerDoesNotSeeIt) {
  OpenStartScreen();
  Answer(Reply(Part("week", -1)));
  game.Player = "other";
  game.OnAuthenticated.Raise();
  // No frame passes in between: the view and the bundle have to go within the event itself.
  EXPECT_EQ(Said(), "");
  EXPECT_FALSE(module->Events.IsBannerActive);
  EXPECT_FALSE(module->Resources.CurrentBundleData());
  Answer(Reply(Part("his", -1)));
  EXPECT_EQ(Said(), "Tournament | 6d 00h | Take part");
}

}  // namespace
}  // namespace tournaments
