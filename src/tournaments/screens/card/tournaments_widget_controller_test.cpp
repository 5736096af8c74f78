/*
 * Takes the win screen's card through a tournament and compares all the text seen on it with one
 * string. Open goes through the calls of the win screen in their order, while Said reads the card
 * as it stands. What changes between two calls of Said has therefore come to the card while it was
 * open.
 */
#include "tournaments/screens/card/tournaments_widget_controller.h"

#include "tournaments/screens/test_tournament_screens.h"

namespace tournaments {
namespace {

class TournamentsWidgetTest : public TournamentScreensTest {
 protected:
  TournamentsWidgetTest() : TournamentScreensTest(false) {}
  // As the win screen does it.
  std::string Open() {
    // A test opens the same card several times, so the subscription of the last opening has to go
    // first.
    card.Unsubscribe();
    card.Init();
    card.Hide();
    if (card.GetWidgetStateOnShow()) card.Show();
    card.Subscribe();
    return Said();
  }
  std::string Said() { return engine::TextsIn(card.Owner()); }

  TournamentsWidgetController& card =
      *engine::Template::Named("tournaments/card")
           ->Instantiate<TournamentsWidgetController>(&manager->Owner());
};

TEST_F(TournamentsWidgetTest, ItTellsWhatTheGameHasBrought) {
  EXPECT_EQ(Open(), "") << "there is no tournament";
  Answer(Reply(Part("week", -1)));
  EXPECT_EQ(Open(), "Tournament | 3 more games, and you get your place | All places");
  game.Win(150);
  EXPECT_EQ(Open(), "Tournament | 3 more games, and you get your place | All places")
      << "the answer is on its way";
  service.Answer("", {}, 0);
  EXPECT_EQ(Said(), "Tournament | Your place comes when you are online | All places");
  Ask(Reply(Part("week", 150)));
  EXPECT_EQ(Said(), "Tournament | Total score | 3 | Best game | 3 | All places");
  game.Win(100);
  EXPECT_EQ(Open(), "Tournament | Total score | 3 | Best game | 3 | All places");
  service.Answer("", {}, 0);
  EXPECT_EQ(Said(), "Tournament | Total score | Best game | All places");
  Ask(Reply(Part("week", 350)));
  // The change stands before the place: from 3 to 1 is a rise of 2. The best game stays at 3, and
  // a change of 0 is not shown.
  EXPECT_EQ(Said(), "Tournament | Total score | 2 | 1 | Best game | 3 | All places");
  EXPECT_TRUE(card.Owner().Find("_up")->IsActive());
  Ask(Reply(Part("week", 50)));
  // From 1 to 4 is a fall of 3. It is written without a sign, so the text alone does not tell the
  // way.
  EXPECT_EQ(Said(), "Tournament | Total score | 3 | 4 | Best game | 3 | All places");
  EXPECT_FALSE(card.Owner().Find("_up")->IsActive());

  card.Owner().Find("_seeAllButton")->Get<engine::Button>()->Clicked.Raise();
  EXPECT_EQ(windows.Told, "modal leaderboards, ");
  Pass(6 * Day + 5);
  EXPECT_EQ(Said(), "Tournament | Total score | 3 | 4 | Best game | 3") << "it is over";
}

TEST_F(TournamentsWidgetTest, WithOneListItTellsTheScore) {
  std::string reply = Reply(Part("week", 1'250));
  reply.replace(reply.find("true"), 4, "false");
  Answer(reply);
  EXPECT_EQ(Open(), "Tournament | Your place | 1 | Total score | 1,250 | All places");
}

}  // namespace
}  // namespace tournaments
