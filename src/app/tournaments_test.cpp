// Tournaments in the whole game, with a service that is a file.
#include "app/test_game.h"
#include "stats/record/stats_manager.h"
#include "tournaments/league/saved_games_provider.h"
#include "tournaments/league/tournaments_app_state_sender.h"
#include "tournaments/league/tournaments_wrapper.h"

namespace app {
namespace {

using core::Service;

class TournamentsInGameTest : public testing::Test, protected TestGame {
 protected:
  void SwitchOn() {
    SetOnline(R"("remote":{"tnts_request":1},"addresses":{"tournaments":"game://test_league"})");
  }
  // The scores that the service does not know of yet.
  static std::string Untold() {
    using Queue = tournaments::SavedGamesProvider;
    std::string scores;
    for (const auto& game : Service<core::IDataProvider>().GetValue<Queue::Games>(Queue::Key))
      scores += std::to_string(game.Result.GameInfo.score) + " ";
    return scores;
  }
};

TEST_F(TournamentsInGameTest, AWinIsToldOnceTheServiceIsThere) {
  SwitchOn();
  Start("phone", {"--level", "killer:easy:1"});
  Play("wait 4");
  Enter(0, 18);
  const std::string score = std::to_string(Model().Data().Statistics.Score) + " ";
  EXPECT_EQ(Untold(), score);
  // The program ends before that has reached the disk.
  Start("phone");
  EXPECT_EQ(Untold(), score);

  const auto answer = Folder() / "content/online/test_league/2.0";
  engine::WriteWhole(answer, std::string_view(R"({"username":"me","application":{}})"));
  engine::WriteWhole(answer.string() + ".headers", std::string_view("X-Lumo-Time: 1767225600"));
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
  Enter(0, 3);
  Start("phone");
  Play("until _startButton");
  Service<tournaments::TournamentsAppStateSender>().PlayLevelRequested();
  Do({"wait 1", "until cell_0_0"});
  EXPECT_TRUE(Service<stats::StatsManager>().IsModeTournamentsEnabled());
}

TEST_F(TournamentsInGameTest, AsShippedThereAreNone) {
  Start("phone");
  EXPECT_FALSE(core::ProjectContext::GetInstance<tournaments::TournamentsWrapper>());
  EXPECT_FALSE(engine::Preferences::Get().Has("TournamentsAppVersion"));
  EXPECT_FALSE(Service<stats::StatsManager>().IsModeTournamentsEnabled());
}

}  // namespace
}  // namespace app
