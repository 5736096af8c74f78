// Tournaments in the whole game, with a service that is a file.
#include "app/test_game.h"
#include "stats/record/stats_manager.h"
#include "tournaments/league/saved_games_provider.h"
#include "tournaments/league/tournaments_app_state_sender.h"
#include "tournaments/league/tournaments_wrapper.h"
#include "tournaments/lists/test_look.h"

namespace app {
namespace {

using core::Service;

// The league service is played by files here: SwitchOn names its address and Answer writes its
// reply there. SwitchOn has to come before Start, because a game reads these settings when it
// starts. Untold shows from inside the game which scores still wait to be sent.
class TournamentsInGameTest : public testing::Test, protected TestGame {
 protected:
  void SwitchOn() {
    // This lands in the data folder, which Start copies for the next run, so one call lasts for
    // all later starts of a test.
    SetOnline(R"("remote":{"tnts_request":1},"addresses":{"tournaments":"game://test_league"})");
  }
  // The service says this from now on.
  void Answer(const std::string& reply) {
    const auto answer = Folder() / "content/online/test_league/2.0";
    engine::WriteWhole(answer, reply);
    // The reply carries the service's own time, the same day at which TestGame holds the clock.
    engine::WriteWhole(answer.string() + ".headers", "X-Lumo-Time: " + std::to_string(NewYear));
  }
  // 1 January 2026, 00:00 UTC, in seconds since 1970.
  static constexpr std::int64_t NewYear = 1'767'225'600;
  // The scores that the service does not know of yet.
  static std::string Untold() {
    using Queue = tournaments::SavedGamesProvider;
    std::string scores;
    // A blank follows each score, so an empty queue gives "" and one game gives its score and a
    // blank.
    for (const auto& game : Service<core::IDataProvider>().GetValue<Queue::Games>(Queue::Key))
      scores += std::to_string(game.Result.GameInfo.score) + " ";
    return scores;
  }
};

TEST_F(TournamentsInGameTest, AWinIsToldOnceTheServiceIsThere) {
  SwitchOn();
  Start("phone", {"--level", "killer:easy:1"});
  Play("wait 4");
  // The first two rows are the open cells, so these 18 answers win the level.
  Enter(0, 18);
  const std::string score = std::to_string(Model().Data().Statistics.Score) + " ";
  EXPECT_EQ(Untold(), score);
  // The program ends before that has reached the disk.
  Start("phone");
  EXPECT_EQ(Untold(), score);

  Answer(R"({"username":"me","application":{}})");
  // The second start shows that a score once told does not come back into the queue.
  for (int start = 0; start < 2; ++start) {
    Start("phone");
    Play("wait 1");
    Service<tournaments::TournamentsController>().Backend.TrySendRequestToServer(
        tournaments::RequestReason::click);
    Play("wait 1");
    EXPECT_EQ(Untold(), "");
  }
}

TEST_F(TournamentsInGameTest, ItsButtonGoesOnWithTheLevelThatWasLeft) {
  SwitchOn();
  Start("phone", {"--level", "killer:easy:1"});
  Play("wait 4");
  // Three of 18 open cells: the level is begun but not won.
  Enter(0, 3);
  Start("phone");
  Play("until _startButton");
  Service<tournaments::TournamentsAppStateSender>().PlayLevelRequested();
  Do({"wait 1", "until cell_0_0"});
  EXPECT_TRUE(Service<stats::StatsManager>().IsModeTournamentsEnabled());
}

// Frame by frame: whatever moves is drawn as it is.
TEST_F(TournamentsInGameTest, ThePlayerClimbs) {
  const auto packages = Folder() / "content/online/tolm";
  engine::WriteWhole(packages / "files/look", tournaments::PackLook());
  engine::WriteWhole(packages / "api/v1/content/tournaments_default", R"({"url":"look"})");
  engine::WriteWhole(packages / "api/v1/coord", R"({"content":{"cdn":["game://tolm/files"]}})");
  SwitchOn();
  // The second argument is the player's place, fifth here and second below.
  Answer(tournaments::TwentyPlayers(NewYear, 5));
  Start("phone");
  auto& league = Service<tournaments::TournamentsController>();
  // Loading takes real time. The loop gives up after 100 turns, so a missing reply fails the test
  // instead of hanging it.
  for (int i = 0; i < 100 && !league.Ui.CanShowUi(); ++i) Play("real 0.02");
  league.Ui.OnBannerClicked();
  Play("until _activeButton");
  for (int page = 0; page < 3; ++page) Do({"wait 1", "tap _activeButton"});
  Do({"wait 1", "tap _backButton", "gone _parts"});

  Answer(tournaments::TwentyPlayers(NewYear, 2));
  league.Ui.OnBannerClicked();
  // This rank counts from 0: 1 is what the list shows as place 2.
  for (int i = 0; i < 100 && league.CurrentTournament()->GetPlayerRank(0) != 1; ++i)
    Play("real 0.02");
  // 200 frames are about 3.3 seconds. Play throws at the first node that changed without a Redraw.
  for (int frame = 0; frame < 200; ++frame) ASSERT_EQ(Play("wait 0.0166"), "ok");
  EXPECT_EQ(Play("text _carrier"), "") << "his row lies in the list again";
  EXPECT_EQ(Play("text _list").substr(0, 37), "1 | p1 | 999 | 2 | You | 998 | 3 | p3");
  Do({"drag _pages 0 150 0.2", "wait 0.1", "wait 0.1", "wait 1", "wait 0.2", "wait 1"});
}

TEST_F(TournamentsInGameTest, AsShippedThereAreNone) {
  Start("phone");
  EXPECT_FALSE(core::ProjectContext::GetInstance<tournaments::TournamentsWrapper>());
  EXPECT_FALSE(engine::Preferences::Get().Has("TournamentsAppVersion"));
  EXPECT_FALSE(Service<stats::StatsManager>().IsModeTournamentsEnabled());
}

}  // namespace
}  // namespace app
