/*
 * Runs the game's tournaments against a live ContentServer instead of canned answers. The fixture
 * points the server links at that server's "league" address; a test then steers the service
 * through Obey or Make, plays or asks, and compares what the game has made of it. Requests take
 * several frames, so checks come after Settle, which Begin, Ask and Win call themselves.
 */
#include "content_server.h"
#include "engine/scene/settings.h"
#include "source_folder.h"
#include "tournaments/league/test_tournaments.h"

namespace content_server {
namespace {

using tournaments::TournamentsServerLink;

// Tournaments as the game has them, what the build has made for them, and the service that is
// played for whoever has none.
class LeagueTest : public tournaments::TournamentsTest {
 protected:
  LeagueTest() {
    engine::Folders::Get().Content = engine::Folders::For({}).Content;
    settings =
        engine::LoadSettings<tournaments::TournamentsSettings>("settings/tournaments.json").value();
    auto servers = engine::LoadSettings<core::ServerSettingsAsset>("settings/servers.json").value();
    for (const auto& link : servers.Links) link->Link = server.Url() + "league";
    core::ServerSettings::Init(std::move(servers));
    client.UseGzipCompression = true;
    web = &client;
  }

  // All questions are answered, with what follows from them.
  void Settle() {
    // Wants 20 idle frames in a row and counts from 0 again after a busy one, because an answer
    // may make the game send its next request. The sleep gives the network real time.
    for (int idle = 0; idle < 20; Frame()) {
      idle = client.IsIdle() ? idle + 1 : 0;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  void Begin() {
    Open();
    Settle();
  }
  void Ask() {
    module->Backend.TrySendRequestToServer(tournaments::RequestReason::click);
    Settle();
  }
  void Win(int score) {
    // The later time keeps this game apart from the last one: League holds games in a set by time
    // and score, where two equal ones are one.
    engine::Clock::Get().Advance(600);
    game.Win(score);
    Settle();
  }
  // Without the tournament's number.
  std::string State() {
    const std::string state = TournamentsTest::State();
    // Cuts after the first space: "7 Active 5/5" gives "Active 5/5". With no space the minimum is
    // size() - 1, so nothing is left; for an empty state the sum wraps round to 0, which is still
    // within bounds.
    return state.substr(std::min(state.find(' '), state.size() - 1) + 1);
  }

  ContentServer server{engine::Folders::For({}).Content / "online", 0};
  core::WebRequestProvider& client =
      engine::Node::Make("web", &world.Persistent().Root()).Add<core::WebRequestProvider>();
};

// The player's clock is wrong, his network comes and goes, and he restarts the game all the time.
TEST_F(LeagueTest, FromTheFirstGameToTheNextTournament) {
  for (const int hoursBehind : {0, 7, -7}) {
    SCOPED_TRACE(hoursBehind);
    preferences.DeleteAll();
    game.Player = "player" + std::to_string(hoursBehind);
    server.League().Obey("pass", hoursBehind * Hour);
    server.League().Obey("place", 0);
    Begin();
    EXPECT_EQ(State(), "Active, 3 left");
    Win(5000);
    Win(7000);
    EXPECT_EQ(State(), "Active, 1 left");
    Restart();
    Settle();
    EXPECT_EQ(State(), "Active, 1 left");
    windows.Told.clear();
    Win(6000);
    EXPECT_EQ(Take(windows.Told), "calibration finished, ");
    EXPECT_EQ(Current()->Leaderboards().size(), 2u);
    EXPECT_GT(Current()->Leaderboards()[0].data.size(), 20u);

    // It is taken, but the answer is lost; and then nobody is there.
    server.Make(Trouble::Failure, "league");
    Win(100);
    // 5,000 + 7,000 + 6,000 + 100: the local total counts a game at once, while TotalScore stays
    // at 18,000 until an answer arrives.
    EXPECT_EQ(Current()->LocalTotalScore(), 18'100);
    server.Make(Trouble::None);
    server.League().Obey("busy", Hour);
    Win(200);
    Restart();
    Settle();
    Win(300);
    EXPECT_EQ(Current()->TotalScore(), 18'000);
    server.League().Obey("busy", 0);
    Restart();
    Settle();
    // 18,000 + 100 + 200 + 300. The service had taken the 100 before its answer was lost, and
    // hearing of it again must not count it twice.
    EXPECT_EQ(Current()->TotalScore(), 18'600);
    EXPECT_FALSE(Current()->WaitingForUpdate());

    server.League().Obey("place", 5);
    Ask();
    EXPECT_EQ(State(), "Active 5/5");
    server.League().Obey("place", 2);
    Ask();
    EXPECT_EQ(State(), "Active 2/2");
    EXPECT_EQ(Current()->GetRankDelta(0), 3);

    // The place comes before the stop, since it holds for the tournament that is present when it
    // is wished for.
    server.League().Obey("place", 1);
    server.League().Obey("stop", 1);
    Ask();
    EXPECT_EQ(State(), "Finished 1/1");
    EXPECT_EQ(Take(windows.Told), "won total_gold max_gold, ");
    windows.Close();
    Settle();
    EXPECT_EQ(State(), "Active, 3 left");
    Close();
  }
}

TEST_F(LeagueTest, AWeekTakesAMinute) {
  server.League().Obey("games", 0);
  server.League().Obey("speed", 10'080);
  Begin();
  const std::string first = Current()->Id();
  std::set<int> scores;
  // A week has 10,080 minutes, so at this speed it lasts 60 seconds, and 70 reach into the next
  // tournament.
  for (int second = 0; second < 70 && Current() && Current()->Id() == first; ++second) {
    scores.insert(Current()->Leaderboards()[0].data[0].Score);
    Pass(1);
    Settle();
    windows.Close();
    Settle();
  }
  EXPECT_GT(scores.size(), 5u) << "the first place does not change";
  ASSERT_TRUE(Current());
  EXPECT_NE(Current()->Id(), first);
}

TEST_F(LeagueTest, NobodyElseIsAnswered) {
  const auto* link = core::ServerSettings::GetLinkObject<TournamentsServerLink>("Tournaments");
  // Has to happen before Begin, so that the first request is already signed with the wrong prefix.
  // The fixture's constructor loads the links anew for the next test.
  const_cast<TournamentsServerLink*>(link)->HashPrefix = "of another game";
  Begin();
  EXPECT_FALSE(module->Backend.Response());
}

// The service has lost all it knew, or has withdrawn the tournament.
TEST_F(LeagueTest, ATournamentThatIsGoneMakesWay) {
  server.League().Obey("games", 0);
  Begin();
  const std::string first = Current()->Id();
  server.League().Obey("kill", 1);
  Ask();
  ASSERT_TRUE(Current());
  EXPECT_NE(Current()->Id(), first);
  EXPECT_EQ(windows.Told, "");
}

}  // namespace
}  // namespace content_server
