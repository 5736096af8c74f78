/*
 * Runs the leaderboard frame by frame in a small test world and reads back the text of the rows in
 * sight. Seen turns the screen into a string sorted from top to bottom, and ExpectAtRest checks
 * that a change has left nothing behind. The waits are tied to the steps of the animation, which
 * takes 2 seconds without counting: numbers change at 0.75 s, the player's own at 1.4 s. The diary
 * records each start and end of an animation as a bracket.
 */
#include "tournaments/lists/leaderboard_view.h"

#include "engine/device/device_profile.h"
#include "engine/ui/test_screen.h"
#include "tournaments/lists/test_look.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/localization/test_languages.h"
#include "ui/windows/bundle_assets.h"
#include "ui/windows/device_specific_component.h"

namespace tournaments {
namespace {

// A window that is ten rows high. Players are called after their places: "p3" is the third.
class LeaderboardViewTest : public engine::TestScreen {
 protected:
  LeaderboardViewTest() {
    // The row height depends on the device, so the profile is chosen before the view is made.
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
    world.SetScreen({375, 540}, 1);
    auto package = core::AssetBundle::Open(PackLook({"player", "leaderboard"}));
    look = ui::BundleAssets::Load(*package, {"tournament/", "tournaments"});
    view = look->Find("tournament/leaderboard")->Instantiate<LeaderboardView>(nullptr);
    view->Owner().Fill();
    view->SetConfig({.AvatarController = &avatars}, false);
    view->OnAnimatingStateChanged.Add(&world, [this] { diary += view->Animating() ? "(" : ")"; });
  }
  ~LeaderboardViewTest() override { look->WithdrawPictures(); }

  // The place counts from 1, Pos from 0. Scores fall by 10 from 10'000, so the second player has
  // 9'990.
  static LeaderboardData Players(int count, int place) {
    LeaderboardData players{LeaderboardType::total_score, {}};
    for (int i = 0; i < count; ++i)
      players.data.push_back({"p" + std::to_string(i + 1), i == place - 1, 10'000 - 10 * i, 0, i});
    return players;
  }
  // Sixty frames to a second.
  void Wait(double seconds) { Frames(static_cast<int>(std::lround(seconds * 60))); }

  // What is seen, from above: "1 p1, 2 You".
  std::string Seen() {
    std::map<float, std::string> rows;
    for (const auto* row : view->Owner().GetAllInChildren<LeaderboardPlayerEntryView>()) {
      const float top = world.ScreenSize().Y - row->Owner().WorldBounds().Max().Y;
      // Leaves out spare rows and those not wholly in sight. In a window of 540 the last of ten
      // rows has its top at 486, just within the limit of 490.
      if (!row->Owner().IsActive() || top < -1 || top > world.ScreenSize().Y - 50) continue;
      const auto text = [row](const char* id) {
        return row->Owner().Find(id)->Get<engine::Text>()->GetText();
      };
      // The player's copy can be at the same height as a row of the list; then both are kept.
      rows[top] += text("rank") + " " + text("username") + ", ";
    }
    std::string all;
    for (const auto& [top, row] : rows) all += row;
    return all;
  }
  // At the end of whatever has happened: all as it is, his row among them, and nothing moves.
  void ExpectAtRest(int count, int place) {
    // Longer than the 2 seconds of a change of rank.
    Wait(3);
    std::string rows;
    // The string begins with the number of the topmost row, from which the expected ones are
    // built.
    const int first = std::atoi(Seen().c_str());
    for (int i = first; i < first + 10 && i <= count; ++i)
      rows += std::to_string(i) + (i == place ? " You, " : " p" + std::to_string(i) + ", ");
    EXPECT_EQ(Seen(), rows);
    // The list must have scrolled so that he is in sight.
    EXPECT_NE(rows.find("You"), std::string::npos) << rows;
    EXPECT_FALSE(view->Animating());
    EXPECT_TRUE(view->Owner().Find("_list")->Get<ui::RecyclingList>()->IsEnabled());
    EXPECT_TRUE(view->Owner().Find("_carrier")->Children().empty());
    world.TakeRedraw();
    // With the redraw taken, nothing may be due within a second, so no animation is left running.
    EXPECT_GT(world.SecondsUntilDue(), 1);
  }

  ui::TestLocalization texts{
      ui::MakeLanguages({{"en", {"tournaments_leaderboards_you_pointer=You"}}}), "en"};
  std::shared_ptr<const ui::BundleAssets> look;
  IPlayerAvatarController avatars;
  LeaderboardView* view = nullptr;
  std::string diary;
};

TEST_F(LeaderboardViewTest, TheOthersMakeRoomAndThenTheirNumbersFollow) {
  const struct {
    int Old, New;
    const char *Before, *OnTheWay, *After;
  } cases[] = {
      {5, 2, "1 p1, 2 p3, 3 p4, 4 p5, 5 You, 6 p6, ", "1 p1, 3 p3, 5 You, 4 p4, 5 p5, 6 p6, ",
       "1 p1, 2 You, 3 p3, 4 p4, 5 p5, 6 p6, "},
      {2, 5, "1 p1, 2 You, 3 p2, 4 p3, 5 p4, 6 p6, ", "1 p1, 2 p2, 3 p3, 2 You, 4 p4, 6 p6, ",
       "1 p1, 2 p2, 3 p3, 4 p4, 5 You, 6 p6, "},
  };
  for (const auto& [old, place, before, onTheWay, after] : cases) {
    // Cut before the seventh row, as six are enough to show the change.
    const auto seen = [this] { return Seen().substr(0, Seen().find("7 ")); };
    view->ShowLeaderboard({.OldRank = old - 1}, Players(300, place));
    EXPECT_EQ(seen(), before);
    // Just before the new data come in at 0.75 s; the first row is still the same.
    Wait(0.72);
    EXPECT_EQ(seen().substr(0, 6), std::string(before).substr(0, 6));
    // At 1.07 s the others have their new numbers, and he is between them with his old one.
    Wait(0.35);
    EXPECT_EQ(seen(), onTheWay);
    // At 1.45 s his number has changed too, but the copy has yet to lie down, so the diary is
    // still open.
    Wait(0.38);
    EXPECT_EQ(seen(), after);
    EXPECT_EQ(diary, "(");
    // Past 2 s the copy is gone, and the real row must look just the same.
    Wait(0.6);
    EXPECT_EQ(seen(), after);
    // Emptied for the next case.
    EXPECT_EQ(std::exchange(diary, {}), "()");
    ExpectAtRest(300, place);
  }
}

// Whatever comes between, the player ends where he is.
TEST_F(LeaderboardViewTest, EveryWayLeadsToThePresentPlaces) {
  // Fewer rows than the window holds, slightly more, and many.
  for (const int count : {1, 3, 12, 300})
    for (const int old : {-1, 0, 1, 9, 11, 57, 299, 100'000})
      for (const int place : {1, 2, 12, 250}) {
        if (place > count) continue;
        SCOPED_TRACE(std::to_string(old + 1) + " to " + std::to_string(place) + " of " +
                     std::to_string(count));
        const LeaderboardData players = Players(count, place);
        view->ShowLeaderboard({.OldRank = old}, players);
        ExpectAtRest(count, place);
        // Moments in different steps: at once, while lifting, on either side of 0.75 s, on the way
        // and while lying down.
        for (const double seconds : {0.0, 0.3, 0.74, 0.8, 1.2, 1.7}) {
          view->ShowLeaderboard({.OldRank = old}, players);
          Wait(seconds);
          view->HideLeaderboard();
          ExpectAtRest(count, place);
          view->ShowLeaderboard({.OldRank = old}, players);
          Wait(seconds);
          // A leaderboard half as long with him on top, in the middle of the change, and then the
          // full one again.
          view->OnLeaderboardUpdated(Players(std::max(1, count / 2), 1));
          Wait(seconds);
          view->OnLeaderboardUpdated(players);
          ExpectAtRest(count, place);
        }
      }
}

TEST_F(LeaderboardViewTest, UntilHeIsOnHisWayThePlayerSeesWhatHeKnows) {
  // Index 4 is the fifth place, so he starts where he is and no change of rank runs.
  view->ShowLeaderboard({.OldRank = 4}, Players(300, 5));
  ExpectAtRest(300, 5);
  LeaderboardData news = Players(300, 2);
  // Marks the names, to tell rows of the new data from the old.
  for (LeaderboardUserData& player : news.data) player.Name += "!";
  view->OnLeaderboardUpdated(news);
  // The new data are taken in at 0.75 s, between this wait and the next.
  Wait(0.7);
  EXPECT_EQ(Seen().substr(0, 36), "1 p1, 2 p2, 3 p3, 4 p4, 5 You, 6 p6,");
  Wait(0.1);
  EXPECT_EQ(Seen().substr(0, 12), "1 p1!, 3 p3!");
}

TEST_F(LeaderboardViewTest, HisScoreCountsUpFirst) {
  view->SetConfig({.AvatarController = &avatars}, true);
  const auto score = [&] {
    return view->Owner().Find("_carrier")->Find("score")->Get<engine::Text>()->GetText();
  };
  // From 8,990 to 9,990 are a thousand points, which count for 2 seconds at most.
  view->ShowLeaderboard({4, 8990}, Players(300, 2));
  EXPECT_EQ(score(), "8,990");
  Wait(1);
  const std::string between = score();
  // Halfway in time the easing is at about 0.71, near 9,697. Comparing text works as all these
  // have the same length.
  EXPECT_GT(between, "9,500") << "it slows down";
  EXPECT_LT(between, "9,990");
  Wait(1.01);
  EXPECT_EQ(score(), "9,990");
  // Counting has just ended, so the others still have their old order and numbers.
  EXPECT_EQ(Seen().substr(0, 12), "1 p1, 2 p3, ");
  Wait(2.1);
  EXPECT_FALSE(view->Animating());

  // One point counts for 0.25 s, and with the 2 s of the change all is over by 2.25 s.
  view->ShowLeaderboard({4, 9989}, Players(300, 2));
  Wait(2.3);
  EXPECT_FALSE(view->Animating()) << "a point takes a quarter of a second";
}

}  // namespace
}  // namespace tournaments
