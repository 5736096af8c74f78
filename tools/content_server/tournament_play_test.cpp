/*
 * Plays the whole game by commands on several devices, from the first tournament banner to the
 * awards, while a ContentServer in the same process answers for the tournaments. The constructor
 * gives the game its online content and the server's address. A test then starts the game several
 * times against that one server, so what the player has won carries over, and uses the Await
 * methods wherever an answer must arrive before the next tap.
 */
#include "app/test_game.h"
#include "content_server.h"
#include "tournaments/league/tournaments_controller.h"

namespace content_server {
namespace {

// The whole game, with the service that is played for it.
class TournamentPlayTest : public testing::TestWithParam<const char*>, protected app::TestGame {
 protected:
  TournamentPlayTest() {
    std::filesystem::copy(Made / "tolm", Folder() / "content/online/tolm",
                          std::filesystem::copy_options::recursive |
                              std::filesystem::copy_options::overwrite_existing);
    SetOnline(R"("remote":{"tnts_request":1},"addresses":{"tournaments":")" + server.Url() +
              "league\"}");
  }
  // What the service has to answer first.
  void Await(const std::function<bool()>& isThere) {
    // Gives the service up to 100 turns of 0.1 real seconds, about ten in all, and goes on without
    // a failure if nothing has come. The overload for a node does the checking.
    for (int i = 0; i < 100 && !isThere(); ++i) Do({"real 0.1", "wait 0.1"});
    Do({"wait 1"});
  }
  void Await(const std::string& node) {
    Await([&] { return IsSeen(node); });
    EXPECT_TRUE(IsSeen(node)) << node;
  }
  void AwaitNews() {
    Await([] {
      const auto* tournament =
          core::Service<tournaments::TournamentsController>().CurrentTournament();
      return tournament && !tournament->WaitingForUpdate();
    });
  }
  // Another game, with the card that follows it.
  std::string Win(int level) {
    Start(GetParam(), {"--level", "killer:easy:" + std::to_string(level)});
    Do({"wait 4"});
    AwaitNews();
    Enter(0, 18);
    Await("TournamentsWidgetController");
    AwaitNews();
    return Play("text TournamentsWidgetController");
  }
  void TapOneAfterTheOther(const std::vector<std::string>& buttons) {
    for (const std::string& button : buttons) Do({"tap " + button, "wait 1"});
  }

  // Must stay above the server, which is made from it: members are initialised in the order they
  // are declared.
  const std::filesystem::path Made = engine::Folders::For({}).Content / "online";
  ContentServer server{Made, 0};
};
INSTANTIATE_TEST_SUITE_P(Devices, TournamentPlayTest, app::EveryDevice, app::DeviceName);

TEST_P(TournamentPlayTest, FromTheBannerToTheTrophies) {
  server.League().Obey("games", 2);
  Start(GetParam());
  Await("TournamentsBannerView");
  const std::string next = "TournamentsTutorialPopUpVc/_activeButton";
  TapOneAfterTheOther(
      {"TournamentsBannerView", next, next, next, "TournamentsCalibrationScreenView/_backButton"});
  EXPECT_EQ(Win(1), "Tournament | 1 more game, and you get your place | All places");

  // Two games were asked for, so the second win ends the calibration. The first 27 characters are
  // the fixed part; the score follows them.
  EXPECT_EQ(Win(2).substr(0, 27), "Tournament | Total score | ");
  Start(GetParam(), {"--level", "killer:easy:3"});
  Do({"wait 4"});
  Enter(0, 3);
  Do({"tap _backButton"});
  Await("TournamentsCalibrationFinishedPopUpVc");
  TapOneAfterTheOther(
      {"TournamentsCalibrationFinishedPopUpVc/_actionButton", "TournamentsBannerView"});
  Do({"tap _actionBtn", "until cell_0_0", "wait 1", "tap _backButton", "wait 1"});
  Do({"real 1.5"});  // where he is now reaches the disk

  server.League().Obey("place", 3);
  server.League().Obey("stop", 1);
  // The game starts afresh but the server lives on in the fixture, so the player comes back to a
  // tournament that ended while he was away, in third place.
  Start(GetParam());
  Await("TournamentsFinishedWithAwards");
  const std::string page = "TournamentsFinishedWithAwards/_activeButton";
  TapOneAfterTheOther({page, page});
  Await("TournamentsBannerView");
  // The next tournament is running by now, with less than its full week left.
  EXPECT_EQ(Play("text TournamentsBannerView").substr(0, 15), "Tournament | 6d");
  EXPECT_EQ(Play("text _awardsButton"), "2");
}

}  // namespace
}  // namespace content_server
