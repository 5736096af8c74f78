/*
 * Plays whole stories of a tournament against the module, with the service, the clock, the screens
 * and the network in the test's hand. A test opens the module, looks at the request that waits,
 * answers it with a body, headers and a status, and then checks the tournament's state, the
 * windows and the trophies. Nothing is answered by itself, so the order of answers, wins and
 * restarts is part of each case. Scores stand for places here: 350 is the first of three, 250 the
 * second, 150 the third, and with -1 he has no place yet.
 */
#include "tournaments/league/tournaments_controller.h"

#include "tournaments/league/test_tournaments.h"
#include "tournaments/league/tournaments_migration.h"

namespace tournaments {
namespace {

// The service is played word by word.
class TournamentsControllerTest : public TournamentsTest {
 protected:
  // What was asked last, without an answer yet: "session {…}".
  std::string Asked() {
    // The newest request is read here, while Waiting[0] is the oldest; the two differ as soon as
    // more than one is open. A request with neither reason nor body reads as a single space.
    if (service.Waiting.empty()) return "nothing";
    const auto& question = service.Waiting.back();
    return question.HeaderOf("X-Lumo-Action") + " " + question.Body;
  }
};

// It begins with a comma, so it can only follow other fields of a JSON object.
constexpr const char* Trophy = R"(,"achievements":[{"trophy":"t1","type":"max_score",)"
                               R"("medal":"gold","claimed_at":1778068800},{"trophy":"t2",)"
                               R"("type":"total_score","medal":"silver","claimed_at":1778068800}])";

TEST_F(TournamentsControllerTest, RequestsAreSignedAndSayWhatIsNew) {
  // The body names the time zone and is compared as a whole, so the zone has to be fixed; tzset
  // makes the C library read TZ anew.
  setenv("TZ", "XXX0", 1);
  tzset();
  Open();
  ASSERT_EQ(Asked(), R"(session {"timezone":0,"score_group":1})");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Hash"),
            "8116829fb195de630953c7cb56483eaa2e043c17960a9de29c1b0ef779e88f70");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-State"), "");
  // The state that comes with an unreadable answer is not kept, and the next request tells the
  // zone and the group once more. After a good answer both are left out, and its state "s1" goes
  // back with the request.
  service.Answer("damaged", {{"X-Lumo-State", "lost"}});
  module->Backend.TrySendRequestToServer(RequestReason::click);
  ASSERT_EQ(Asked(), R"(click {"timezone":0,"score_group":1})") << "it did not get through";
  Answer(Reply(Part("week", 0)), {{"X-Lumo-State", "s1"}});

  module->Backend.TrySendRequestToServer(RequestReason::click);
  ASSERT_EQ(Asked(), "click ");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Hash"),
            "47269be59b407690de2f910f6a9e9ded3a36702af9323b49b3c660bdf08a59c9");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-State"), "s1");
  EXPECT_EQ(service.Waiting[0].HeaderOf("Content-Type"), "application/json");
  // Of a long message what a header may have is told next time.
  service.Answer(std::string(200, '!') + std::string(200, 'a'), {}, 500);

  // In TZ the sign is turned round: "XXX-5:30" lies east of Greenwich. Half hours are cut towards
  // zero, so 5:30 gives 5 and -3:30 gives -3, and 13 is held at 12. Each zone differs from the one
  // before, so each request has to name it, but no longer the group.
  for (const auto& [zone, hours] :
       {std::pair("XXX-5:30", "5"), {"XXX3:30", "-3"}, {"XXX-13", "12"}, {"XXX12", "-12"}}) {
    setenv("TZ", zone, 1);
    tzset();
    module->Backend.TrySendRequestToServer(RequestReason::empty);
    EXPECT_EQ(Asked(), std::string(" {\"timezone\":") + hours + "}");
    // The header has 60 characters in all: four for "500," and 56 letters. None of the 200
    // exclamation marks is in it.
    EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Last-Error"), "500," + std::string(56, 'a'));
    service.Answer(std::string(200, '!') + std::string(200, 'a'), {}, 500);
  }
  // The zone belongs to the whole process, so later tests would run with the last one.
  unsetenv("TZ");
  tzset();
}

TEST_F(TournamentsControllerTest, TheServiceIsAskedAgainInTime) {
  const std::string good = Reply(Part("week", 150));
  // Both times are the service's, so only their difference counts: until(600) means ten minutes
  // from now, whatever the player's clock shows.
  const auto until = [&](int seconds) {
    return core::WebHeaders{{"X-Lumo-Time", std::to_string(Noon)},
                            {"X-Lumo-Update-Time", std::to_string(Noon + seconds)}};
  };
  // From and To are equal where the delay is exact. For a failure it may fall anywhere between
  // them: 5 hours to 5:59 for status 500, and 3 to 5 minutes when there was no answer.
  const struct {
    const char* Why;
    std::string Body;
    core::WebHeaders Headers;
    int Status;
    int From, To;  // seconds
  } cases[] = {
      {"it says when", good, until(600), 200, 600, 600},
      {"it does not", good, {}, 200, 6 * Hour, 6 * Hour},
      {"another tournament", Reply(Part("other", 150)), until(600), 200, 600, 600},
      {"it is busy", "", until(700), 503, 700, 700},
      {"it is out of order", "", {}, 500, 300 * 60, 359 * 60},
      {"nobody is there", "", {}, 0, 3 * 60, 5 * 60},
  };
  Open();
  Answer(good, until(0));
  for (const auto& [why, body, headers, status, from, to] : cases) {
    SCOPED_TRACE(why);
    // The player's clock has nothing to do with it.
    engine::Clock::Get().SetWall(engine::DateTime::FromUnix(Noon - 7 * Hour));
    bool isNew = false;
    module->Backend.RequestTournamentInfo(RequestReason::click, [&](bool has) { isNew = has; });
    service.Answer(body, headers, status);
    // Only news of the tournament he is in counts as something new. A good answer about "other"
    // gives false, and "week" stays as it was.
    EXPECT_EQ(isNew, body == good);
    EXPECT_EQ(State(), "week Active 3/3");
    // Two seconds before the earliest moment nothing may have been asked. The second step ends 299
    // seconds behind the latest one: for 600 the checks are at 598 and at 899 seconds.
    Pass(from - 2);
    ASSERT_EQ(Asked(), "nothing");
    Pass(to - from + 301);
    ASSERT_EQ(Asked(), " ");
    Answer(good, until(0));
  }
}

TEST_F(TournamentsControllerTest, AfterThreeTriesItGivesUpUntilThePlayerDoesSomething) {
  Open();
  Answer(Reply(Part("week", 150)));
  module->Backend.TrySendRequestToServer(RequestReason::click);
  // The click fails first, and each try that follows fails too. The waits grow: the next request
  // has to be there after at most 10, 20 and 364 minutes, which is the number in the list and five
  // minutes more.
  for (const int minutes : {5, 15, 359}) {
    service.Answer("", {}, 0);
    Pass(minutes * 60 + 300);
    ASSERT_EQ(Asked(), " ") << minutes;
  }
  service.Answer("", {}, 0);
  Pass(12 * Hour);
  EXPECT_EQ(Asked(), "nothing");
  // A win asks at once and starts the count anew: after its failure there is another try within
  // ten minutes, which did not come in the twelve hours before.
  game.Win(1);
  service.Answer("", {}, 0);
  Pass(600);
  EXPECT_EQ(service.Waiting.size(), 1u);
}

// Two wins at once: the second waits for the answer to the first.
TEST_F(TournamentsControllerTest, WinsCountOnce) {
  const core::WebHeaders now{{"X-Lumo-Time", std::to_string(Noon)}};
  Open();
  Answer(Reply(Part("week", 150)), now);
  game.Win(50);
  game.Win(60);
  const std::string time = R"({"time":)" + std::to_string(Noon) + R"(,"score":)";
  // Only the first win is in the open request. The player sees both already: 150 from the service
  // and 50 and 60 of his own make 260.
  EXPECT_EQ(Asked(), R"(game {"games":[)" + time + "50}]}");
  EXPECT_EQ(service.Waiting.size(), 1u);
  EXPECT_EQ(Current()->LocalTotalScore(), 260);
  EXPECT_TRUE(Current()->WaitingForUpdate());

  // The program ends before the answer comes, and after the service has taken the game.
  Restart();
  WaitForBundle();
  EXPECT_EQ(Current()->LocalTotalScore(), 260) << "what is kept does not know of them";
  // The unanswered game is sent again together with the one that waited, as the program can't know
  // whether the service has taken it.
  EXPECT_EQ(Asked(), R"(session {"games":[)" + time + "50}," + time + "60}]}");
  // The body can't be read, but an answer has come, so both games count as delivered. Sending them
  // again would be the error this test looks for.
  service.Answer("damaged", now);
  module->Backend.TrySendRequestToServer(RequestReason::empty);
  EXPECT_EQ(Asked(), " ") << "it has them, whatever it says";
  game.Win(70);
  EXPECT_EQ(Asked(), " ") << "one after the other";
  Answer(Reply(Part("week", 150)), now);
  EXPECT_EQ(Asked(), R"(game {"games":[)" + time + "70}]}");
}

// Its time has to be the service's.
TEST_F(TournamentsControllerTest, AGameThatWasWonOfflineIsToldAtTheNextStart) {
  Open();
  // No time comes with this answer, so the service's clock is unknown when the game is won.
  Answer(Reply(Part("week", 150)));
  game.Win(50);
  service.Answer("", {}, 0);
  Restart();
  WaitForBundle();
  // The game is still kept but left out of the request, as its time can't be told yet. The next
  // answer brings the service's time, and the game follows at once.
  EXPECT_EQ(Asked(), "session ");
  Answer(Reply(Part("week", 150)), {{"X-Lumo-Time", std::to_string(Noon)}});
  EXPECT_EQ(Asked().substr(0, 14), R"(game {"games":)");
  Answer(Reply(Part("week", 200)));
  EXPECT_EQ(Asked(), "nothing");
}

TEST_F(TournamentsControllerTest, AnotherPlayerHasTournamentsOfHisOwn) {
  const core::WebHeaders now{{"X-Lumo-Time", std::to_string(Noon)}};
  // Games and a token from before the module are taken over, which makes the first request an
  // "upgrade" that names the old tournament.
  TournamentsMigrationController::MigrateToTournamentsModule(
      {.SavedGames = {{1, "player", {{Noon, 7}, true}}, {}},
       .SavedUserToken = "player",
       .SavedTournament = "old"},
      provider);
  Open();
  ASSERT_EQ(Asked().substr(0, 8), "upgrade ");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Tournament"), "old");
  Answer(Reply(Part("week", 150)), now);
  // This request stays open, so the win behind it has to wait, and the player changes while it is
  // still unsent.
  module->Backend.TrySendRequestToServer(RequestReason::click);
  game.Win(50);  // it is not sent before he goes

  game.Player = "other";
  game.OnAuthenticated.Raise();
  EXPECT_EQ(State(), "none");
  const std::string won = R"({"games":[{"time":)" + std::to_string(Noon) + R"(,"score":50}]})";
  // The click is no longer among them. The first is the game of the player who left, sent under
  // his own id, and the second is the session of the new one, without the state of the other.
  ASSERT_EQ(service.Waiting.size(), 2u);
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Kuid"), "player");
  EXPECT_EQ(service.Waiting[0].HeaderOf("X-Lumo-Action") + service.Waiting[0].Body, "game" + won);
  EXPECT_EQ(service.Waiting[1].HeaderOf("X-Lumo-Kuid"), "other");
  EXPECT_EQ(service.Waiting[1].HeaderOf("X-Lumo-State"), "");
  service.Answer("", {}, 0);  // it is tried again when somebody logs in
  Answer(Reply(Part("week", -1)), now);
  EXPECT_EQ(State(), "week Active, 3 left");
  app.SessionStateChanged.Raise(services::LumoSessionState::started);
  EXPECT_EQ(service.Waiting[0].Body, won);

  game.Player = "";
  game.OnAuthenticated.Raise();
  EXPECT_EQ(State(), "none");
}

TEST_F(TournamentsControllerTest, ItBeginsAndEndsWithoutAWordOfTheService) {
  // Ten seconds before the beginning. The timer is set one second behind it, so after eleven
  // seconds the tournament is active without another answer.
  start = Noon + 10;
  Open();
  Answer(Reply(Part("week", -1)), {{"X-Lumo-Time", std::to_string(Noon)}});
  EXPECT_EQ(State(), "week Pending, 3 left");
  EXPECT_FALSE(module->Ui.CanShowUi());
  EXPECT_FALSE(module->Ui.OpenCurrentTournamentInfoScreen(""));
  Pass(11);
  EXPECT_EQ(State(), "week Active, 3 left");
  EXPECT_TRUE(module->Ui.CanShowUi());
  EXPECT_EQ(texts.Controller.GetValueByKey("tournaments_ok"), "Fine");
  // The machine sleeps over the end.
  engine::Clock::Get().SetWall(engine::DateTime::FromUnix(start + 7 * Day));
  // The clock has jumped but no timer has run out. As the timer never waits longer than 600
  // seconds, the end is noticed within that time.
  Pass(600);
  EXPECT_EQ(State(), "week Finished, 3 left");
}

TEST_F(TournamentsControllerTest, ThePlayerIsToldThatHeHasAPlace) {
  Open();
  Answer(Reply(Part("week", -1)));
  module->Ui.OnBannerClicked();
  EXPECT_EQ(Take(windows.Told), "calibration, ");
  isOnStartScreen = false;
  // The first answer leaves him without a place and the second gives him one. Both come while he
  // is at the board, so the news has to wait for the start screen.
  for (const int score : {-1, 250}) {
    game.Win(100);
    service.Answer(Reply(Part("week", score)));
  }
  EXPECT_EQ(Take(windows.Told), "") << "he is still at the board";
  isOnStartScreen = true;
  // The second visit shows that the news is told once and not at each return.
  GoToStartScreen();
  GoToStartScreen();
  EXPECT_EQ(Take(windows.Told), "calibration finished, ");
  EXPECT_EQ(told, "week joined, ");
  EXPECT_EQ(sprites.Cached, (std::set<std::string>{"tournaments_default_total_gold"}));

  module->Ui.OnBannerClicked();
  EXPECT_EQ(Take(windows.Told), "leaderboards, ");
  Current()->MarkLeaderboardsVisited();
  // This remembers the second place in the first leaderboard. With 350 points he is first, so the
  // rank has changed by one there, while the other leaderboard shows no difference.
  Current()->OnLeaderboardVisited(0);
  game.Win(100);
  service.Answer(Reply(Part("week", 350)));
  EXPECT_EQ(State(), "week Active 1/3");
  EXPECT_EQ(Current()->GetRankDelta(0), 1);
  EXPECT_TRUE(Current()->LeaderboardProgressDiffers(0));
  EXPECT_FALSE(Current()->LeaderboardProgressDiffers(1));
  EXPECT_EQ(Reports(), "new screen_action calibration_finish screen_action ");
}

TEST_F(TournamentsControllerTest, WhatHeHasWonIsHisHoweverHeIsTold) {
  const std::string both = Reply(Part("next", -1), Part("week", 250, Trophy));
  const std::string medals =
      "t2 tournaments_default_total_silver, "
      "t1 tournaments_default_max_gold, ";
  // Whether the window has something to show or not, the trophies are given. The preferences are
  // emptied so that the second round doesn't start with what the first has kept.
  for (const bool hasNone : {false, true}) {
    windows.HasNone = hasNone;
    preferences.DeleteAll();
    Restart();
    Answer(Reply(Part("week", 250)));
    isOnStartScreen = false;
    module->Backend.TrySendRequestToServer(RequestReason::click);
    Answer(both);
    EXPECT_EQ(State(), "week Finished 2/3");
    // Places count from 0, so the second of three is "finished at 1".
    EXPECT_EQ(Take(told), "week joined, week finished at 1, ");
    // He goes, and comes back another day.
    Restart();
    WaitForBundle();
    EXPECT_EQ(State(), "week Finished 2/3");
    // The result has outlived the restart, but trophies are given only when he reaches the start
    // screen.
    EXPECT_EQ(Take(awards), "");
    isOnStartScreen = true;
    GoToStartScreen();
    EXPECT_EQ(Take(awards), medals);
    if (!hasNone) {
      EXPECT_EQ(Take(windows.Told), "won total_silver max_gold, ");
      // A new session must not take the tournament away under an open window. Only closing it
      // makes room for "next", which came in the same answer as the result.
      app.SessionStateChanged.Raise(services::LumoSessionState::started);
      EXPECT_EQ(State(), "week Finished 2/3") << "he is still looking";
      windows.Close();
    }
    WaitForBundle();
    EXPECT_EQ(State(), "next Active, 3 left");
    EXPECT_EQ(Take(told), "");
  }
}

TEST_F(TournamentsControllerTest, SomeTournamentsEndInSilence) {
  // A result is shown if he has a place and points, it is recent, and the tournament isn't silent.
  // Each row after the first breaks one of these, and the tournament has to go all the same.
  const struct {
    const char* Why;
    int Score;
    bool IsSilent;
    int DaysLate;
    const char* Told;
  } cases[] = {
      {"he has taken part", 150, false, 0, "next time, "},
      {"long ago", 150, false, 3, ""},
      {"without a point", 0, false, 0, ""},
      {"without a place", -1, false, 0, ""},
      {"he has not seen it", 150, true, 0, ""},
  };
  for (const auto& [why, score, silent, daysLate, shown] : cases) {
    SCOPED_TRACE(why);
    engine::Clock::Get().SetWall(engine::DateTime::FromUnix(Noon));
    isSilent = silent;
    preferences.DeleteAll();
    Restart();
    Answer(Reply(Part("week", score)));
    engine::Clock::Get().SetWall(engine::DateTime::FromUnix(start + (7 + daysLate) * Day));
    module->Backend.TrySendRequestToServer(RequestReason::click);
    service.Answer(Reply("", Part("week", score)));
    EXPECT_EQ(Take(windows.Told), shown);
    windows.Close();
    EXPECT_EQ(State(), "none");
    // The progress kept for the tournament goes with it, also when nothing was shown.
    EXPECT_FALSE(provider.HasKey("TournamentsEventProgressTournamentsProgress_week"));
  }
}

TEST_F(TournamentsControllerTest, AWithdrawnTournamentMakesWayForTheNext) {
  Open();
  Answer(Reply(Part("week", 150)));
  module->Backend.TrySendRequestToServer(RequestReason::click);
  // The result names "week" only to say that it is gone, so it ends without a window and "next"
  // begins from the same answer.
  Answer(Reply(Part("next", -1), R"({"uuid":"week","status":"not.found"})"));
  EXPECT_EQ(State(), "next Active, 3 left");
  EXPECT_EQ(windows.Told, "");
}

TEST_F(TournamentsControllerTest, WithoutNewsThePlayerIsToldSo) {
  const auto top = [&] {
    Frames(60);
    return manager->GetTop()->ScreenId();
  };
  Open();
  Answer(Reply(Part("week", 150)));
  // The clock moves but no frames run, so it is the return to the game, and the service's time
  // asked for then, that brings the end.
  engine::Clock::Get().Advance(7 * Day);
  app.AppStateChanged.Raise(services::LumoAppState::foreground);
  EXPECT_EQ(service.Waiting.back().Path, "timestamp");
  service.Answer("", {{"X-Lumo-Timestamp", std::to_string(Noon + 7 * Day)}});
  EXPECT_EQ(State(), "week Finished 3/3");

  engine::SetNetworkReachable(false);
  module->Ui.OnBannerClicked();
  EXPECT_EQ(top(), "tournaments_no_internet_pop_up");
  manager->Back(1);
  engine::SetNetworkReachable(true);

  // The result is not there yet.
  for (const char* reply : {"damaged", ""}) {
    // An unreadable answer and a good one without the result end alike: he is told to wait, and no
    // further request is left open.
    module->Ui.OnBannerClicked();
    service.Answer(*reply ? reply : Reply(Part("week", 150)));  // before the screen has come
    EXPECT_EQ(top(), "tournaments_issue_waiting_results");
    EXPECT_EQ(Asked(), "nothing");
    manager->Back(1);
  }
  module->Ui.OnBannerClicked();
  // This time the answer comes after the loading screen, which has to close by itself before the
  // result is shown.
  EXPECT_EQ(top(), "loading_screen");
  service.Answer(Reply("", Part("week", 150)));
  EXPECT_EQ(top(), "start");
  EXPECT_EQ(Take(windows.Told), "next time, ");
}

TEST_F(TournamentsControllerTest, ADamagedBundleIsFetchedAnew) {
  PublishBundle("look", false);
  Open();
  Answer(Reply(Part("week", 150)));
  EXPECT_FALSE(module->Ui.CanShowUi());
  EXPECT_FALSE(module->Ui.OpenCurrentTournamentInfoScreen(""));
  // One report is enough, though the screens were wanted more than once.
  EXPECT_EQ(Reports(), "new content_error ");
  PublishBundle("look");
  Restart();
  WaitForBundle();
  EXPECT_EQ(State(), "week Active 3/3");
}

TEST_F(TournamentsControllerTest, LinksLeadToIt) {
  Open();
  const std::string link = "orvanegrid://Tournaments", opened = "leaderboards from deeplink, ";
  const auto follow = [&] { EXPECT_TRUE(module->Ui.OpenTournamentsScreenFromDeeplink(link)); };
  // The link is accepted though nothing can be opened yet. The answer without a tournament uses it
  // up, so the one that comes later doesn't open by itself.
  follow();
  EXPECT_EQ(windows.Told, "") << "nobody knows yet what there is";
  service.Answer(Reply(""));
  module->Backend.TrySendRequestToServer(RequestReason::click);
  Answer(Reply(Part("week", 150)));
  EXPECT_EQ(windows.Told, "") << "there was none";
  EXPECT_FALSE(module->Ui.OpenTournamentsScreenFromDeeplink("orvanegrid://liveops"));
  follow();
  EXPECT_EQ(Take(windows.Told), opened);

  // At a start by a link, the start screen comes last.
  isOnStartScreen = false;
  // Here the tournament is ready before the start screen is. The link waits for the screen and is
  // followed once, though the screen comes twice.
  Restart();
  follow();
  WaitForBundle();
  EXPECT_EQ(windows.Told, "");
  isOnStartScreen = true;
  GoToStartScreen();
  GoToStartScreen();
  EXPECT_EQ(Take(windows.Told), opened);
}

}  // namespace
}  // namespace tournaments
