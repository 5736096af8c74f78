/*
 * Plays tournaments through the module: replies of the server go in, buttons are pressed, and the
 * checks read the top window, its texts, the reports and the module's state. Calls whose result is
 * dropped, such as Reports() and Take(told), empty what was gathered so far, so that the next
 * check sees only what came after them. The tests go from the first games through the awards to a
 * bundle that has no windows.
 */
#include "tournaments/screens/tournaments_windows.h"

#include "tournaments/screens/popups/tournaments_award_page_view.h"
#include "tournaments/screens/test_tournament_screens.h"

namespace tournaments {
namespace {

class TournamentsWindowsTest : public TournamentScreensTest {
 protected:
  // Each closing adds a word to the log, so a test sees how often it was told and not just that it
  // was.
  TournamentsWindowsTest() {
    module->Ui.PopUpClosed.Add(this, [this] { told += "closed, "; });
  }
};

TEST_F(TournamentsWindowsTest, TheFirstGamesAreCounted) {
  Answer(Reply(Part("week", -1)));
  Reports();
  module->Ui.OnBannerClicked();
  Wait(1);
  ReadTutorial();
  EXPECT_EQ(Top(), "tournaments_calibration");
  EXPECT_EQ(Take(told), "closed, ");
  EXPECT_EQ(Reports(),
            "screen_action screen screen screen_action screen screen_action screen "
            "screen_action ");
  const auto isCounted = [&](const std::string& games) {
    return Texts().find("To get your place, play\n<color=tn_title>") != std::string::npos &&
           Texts().find(">" + games + "</size>") != std::string::npos;
  };
  EXPECT_TRUE(isCounted("3 more games")) << Texts();
  Press("_actionBtn");
  EXPECT_EQ(game.Plays, 1);

  std::string reply = Reply(Part("week", -1));
  // Seven characters, left":3, are exchanged for left":1. The text must then change its number and
  // also go from "games" to "game".
  reply.replace(reply.find("left\":3"), 7, "left\":1");
  Ask(reply);
  EXPECT_TRUE(isCounted("1 more game")) << Texts();
  Press("_helpBtn");
  // His place arrives while the help lies over the calibration screen. That screen must be gone
  // once the help is read, and the good news has to wait until he is on the start screen.
  isOnStartScreen = false;
  Ask(Reply(Part("week", 150)));
  ReadTutorial();
  EXPECT_EQ(Top(), "start") << "his place is known";
  isOnStartScreen = true;
  GoToStartScreen();
  Wait(1);
  EXPECT_EQ(Texts(), "You are in | Your games are measured. See where you stand. | OK");
  Take(told);
  PressBack();
  Wait(1);
  EXPECT_EQ(Top() + " " + told, "start closed, ");
}

TEST_F(TournamentsWindowsTest, WhatIsOpenGoesWithTheTournament) {
  Answer(Reply(Part("week", -1)));
  module->Ui.OnBannerClicked();
  Wait(1);
  EXPECT_EQ(Top(), "tournaments_tutorial_popup");
  module->Backend.TrySendRequestToServer(RequestReason::click);
  service.Answer(R"({"tournament_result":{"uuid":"week","status":"not.found"}})");
  Wait(1);
  EXPECT_EQ(Top(), "start");
  // Being on top is not enough: the start window must listen to its buttons again.
  EXPECT_TRUE(manager->GetTop()->IsSubscribed() && Screen().IsActive());
}

// One trophy or two, whose pictures take a while.
TEST_F(TournamentsWindowsTest, WhatHeHasWonIsShown) {
  const std::string gold = R"({"trophy":"t1","type":"max_score","medal":"gold","claimed_at":1})";
  const std::string silver =
      R"({"trophy":"t2","type":"total_score","medal":"silver","claimed_at":1})";
  // The first round brings one trophy and expects one page, the second brings two and expects two.
  // Each round has a tournament id of its own.
  for (const std::string& trophies : {gold, gold + "," + silver}) {
    const bool isOne = trophies == gold;
    const std::string id = isOne ? "first" : "second";
    Ask(Reply(Part(id, 250)));
    module->Backend.TrySendRequestToServer(RequestReason::click);
    service.Answer(Reply("", Part(id, 250, ",\"achievements\":[" + trophies + "]")));
    Wait(1);
    EXPECT_EQ(Top(), isOne ? "tournaments_finish_award" : "tournaments_finish_awards");
    auto pages = manager->GetTop()->GetView()->GetAllInChildren<TournamentsAwardPageView>();
    ASSERT_EQ(pages.size(), isOne ? 1 : 2);
    // One picture is asked for by each page.
    EXPECT_EQ(sprites.Wanted.size(), pages.size());
    const auto isSeen = [](const TournamentsAwardPageView* page, const char* part) {
      return page->Owner().Find(part)->IsActive();
    };
    EXPECT_TRUE(isSeen(pages.back(), "_loader"));
    const engine::Sprite picture = engine::Sprite::Named("icons/trophy");
    // Only the last request is answered. With two pages the first one must still be without its
    // award, which shows that a picture reaches its own page.
    sprites.Wanted.back()(picture);
    EXPECT_FALSE(isSeen(pages.back(), "_loader"));
    EXPECT_TRUE(isSeen(pages.back(), "_award"));
    if (!isOne) {
      EXPECT_FALSE(isSeen(pages.front(), "_award"));
      // With two awards the first press only turns the page; the same button closes the window on
      // the last one.
      Press("_activeButton");
    }
    Reports();
    Press(isOne ? "_actionButton" : "_activeButton");
    EXPECT_EQ(Top(), "start");
    EXPECT_EQ(Reports(), "screen_action ");
    EXPECT_EQ(State(), "none");
    // Pictures that arrive after the window has closed must do no harm. The exchange also empties
    // the list, so the next round counts its requests from zero.
    for (const auto& tooLate : std::exchange(sprites.Wanted, {})) tooLate(picture);
  }
}

TEST_F(TournamentsWindowsTest, ABundleMayLackThem) {
  PublishBundle("look");
  Answer(Reply(Part("week", -1)));
  module->Ui.OnBannerClicked();
  EXPECT_EQ(Top(), "start");
  Ask(Reply(Part("week", 150)));
  // The tournament ends with no window to show it, and the state must still get back to "none".
  Ask(Reply("", Part("week", 150)));
  EXPECT_EQ(State(), "none");
}

}  // namespace
}  // namespace tournaments
