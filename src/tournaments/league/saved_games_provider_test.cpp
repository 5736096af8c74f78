/*
 * Runs the provider against real preferences and a held clock. The tests win games, tell or
 * withhold the service's time, and compare what can be sent as one line of text. Opening the
 * provider anew stands for a restart of the game, since it reads back what was stored.
 */
#include "tournaments/league/saved_games_provider.h"

#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/device/test_folder.h"
#include "tournaments/league/tournaments_migration.h"

namespace tournaments {
namespace {

constexpr std::int64_t Noon = 1'778'068'800;

class SavedGamesTest : public testing::Test {
 protected:
  SavedGamesTest() { SetClock(Noon); }
  ~SavedGamesTest() override { engine::Clock::Get().Release(); }

  static void SetClock(std::int64_t time) {
    engine::Clock::Get().Hold(engine::DateTime::FromUnix(time));
  }
  // Replaces the provider that was there: the saved games are read again, while the pending ids,
  // which are kept in memory, are lost.
  void Open() { games.emplace(provider, time); }
  void Win(int score, const std::string& token = "me") {
    games->SavePassedLevel(score, token, TimeStampController::LocalTimeStamp());
  }
  // "me 5000@-60 ": what can be sent, with its seconds from noon.
  std::string Ready() {
    // Asking does not mark anything as pending, so a test can look as often as it likes. Tokens
    // come in the order of the map, "me" before "other".
    std::string ready;
    for (const auto& [token, list] : games->GetGameResultsToSendPerUser())
      for (const auto& game : list)
        ready += token + " " + std::to_string(game.Result.GameInfo.score) + "@" +
                 std::to_string(game.Result.GameInfo.time - Noon) + " ";
    return ready;
  }

  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  TimeStampController time;
  std::optional<SavedGamesProvider> games;
};

// With a clock 3600 ahead, game 1 is won at noon + 3600 and the offset is 3600, which gives 0.
// With one 3600 behind it also converts to noon, but that is later than the local time of noon -
// 3540, so it takes the service's present time, 60.
TEST_F(SavedGamesTest, TheWrongClockIsSetRightOnce) {
  const struct {
    int Ahead;  // the player's clock, in seconds
    const char* Ready;
  } cases[] = {{0, "me 1@0 me 2@60 "}, {3600, "me 1@0 me 2@60 "}, {-3600, "me 1@60 me 2@60 "}};
  for (const auto& [ahead, ready] : cases) {
    preferences.DeleteAll();
    SetClock(Noon + ahead);
    time.ResetTimeStamp();
    Open();
    Win(1);
    EXPECT_EQ(Ready(), "") << "nobody knows when that was";
    SetClock(Noon + ahead + 60);
    time.UpdateTimeStamp(Noon + 60);
    Win(2);
    EXPECT_EQ(Ready(), ready) << ahead;
    // He was away: the clock counts as wrong again, and is not.
    time.ResetTimeStamp();
    Win(3);
    // The offset comes out as before. Games 1 and 2 carry their flag already; converted again on
    // the clock that is ahead, game 1 would move to -3600.
    time.UpdateTimeStamp(Noon + 60);
    EXPECT_EQ(Ready(), std::string(ready) + "me 3@60 ");
    Open();
    EXPECT_EQ(Ready(), std::string(ready) + "me 3@60 ");
  }
}

// The game with -1 is dropped at once, and the one without a token is saved but held back until it
// is given to "me".
TEST_F(SavedGamesTest, EachGameIsSentOnce) {
  Open();
  time.UpdateTimeStamp(Noon);
  Win(-1);
  Win(1);
  Win(2);  // in the same moment
  Win(3, "");
  Win(4, "other");
  EXPECT_EQ(Ready(), "me 1@0 me 2@0 other 4@0 ");
  games->OverrideEmptyTokensForSavedGameResults("me");
  const auto sent = games->GetGameResultsToSendPerUser()["me"];
  games->AddToPending(sent);
  EXPECT_EQ(Ready(), "other 4@0 ");
  games->RemoveFromPending(sent, false);
  EXPECT_EQ(Ready(), "me 1@0 me 2@0 me 3@0 other 4@0 ");
  games->AddToPending(sent);
  Open();
  EXPECT_EQ(Ready(), "me 1@0 me 2@0 me 3@0 other 4@0 ") << "nobody has answered";
  // This provider has never marked these games as pending; they are found by their ids all the
  // same and leave the disk.
  games->RemoveFromPending(sent, true);
  Open();
  EXPECT_EQ(Ready(), "other 4@0 ");
}

TEST_F(SavedGamesTest, WhoeverIsKilledAfterwardsTellsTheSameGameAgain) {
  const engine::TestFolder folder;
  const auto file = folder.Path / "preferences.json";
  preferences = engine::Preferences(file);
  Open();
  time.UpdateTimeStamp(Noon);
  Win(1);
  EXPECT_EQ(Ready(), "me 1@0 ");
  preferences = engine::Preferences(file);
  Open();
  // The service now tells a second less, so the offset is 1. The stored time is already the
  // service's and stays at 0 rather than going to -1.
  time.UpdateTimeStamp(Noon - 1);
  EXPECT_EQ(Ready(), "me 1@0 ");
}

// Of the old records just the first is usable: the second has a score that is no number, the third
// has no result, and 7 is no record at all. The second start reads what the first one left behind.
TEST_F(SavedGamesTest, EarlierGamesAreTakenOver) {
  const std::string old = R"({"Results":[
      {"ResultId":1,"Token":"me","Result":{"RequestInfo":{"time":"1778068800","score":"5"},"hasServerTimeStamp":true}},
      {"ResultId":2,"Token":"me","Result":{"RequestInfo":{"time":"1778068800","score":"x"},"hasServerTimeStamp":true}},
      {"ResultId":3,"Token":"me","Result":null}, 7]})";
  const std::string present = json.ToJson(SavedGamesProvider::Games{{1, "me", {{Noon, 6}, true}}});
  const std::pair<std::string, const char*> cases[] = {
      {old, "me 5@0 "}, {present, "me 6@0 "}, {"", ""}, {"damaged", ""}};
  for (const auto& [stored, ready] : cases) {
    preferences.DeleteAll();
    provider.SetValue(SavedGamesProvider::Key, stored);
    for (int start = 0; start < 2; ++start) {
      Open();
      EXPECT_EQ(Ready(), ready) << stored;
    }
  }
}

}  // namespace
}  // namespace tournaments
