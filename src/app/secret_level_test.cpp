// Today's goals in the whole game: they are reached by playing, and lead to a secret level.
#include "app/test_game.h"
#include "core/storage/json_provider.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "puzzle/progress/game_profile_manager.h"
#include "todays_goals/goals/todays_goals_app_state_sender.h"
#include "todays_goals/goals/todays_goals_balance.h"
#include "todays_goals/goals/todays_goals_widget_model.h"

namespace app {
namespace {

using core::Service;

// Plays against made-up goals that lie as files in the test's own folder. The constructor writes
// them but doesn't start the game, so a test can still change what is online. Then it wins an
// ordinary level, which opens the secret one, and starts the game again to see what was kept.
class SecretLevelTest : public testing::Test, protected TestGame {
 protected:
  // The goals of every day are reached with one won level.
  SecretLevelTest() {
    todays_goals::TodaysGoalsBalance balance{{{.Tasks = {}, .IsDefault = true}}};
    todays_goals::TodaysGoalsTasks tasks;
    // Three goals for each of 31 days make 93 tasks in sequence, each asking for a count of 1.
    for (int day = 0; day < 31; ++day)
      for (const char* id : {"tg_any_lvls", "tg_fill_square_3x3", "tg_lvls_nohints"}) {
        balance.Segments[0].Tasks[id] = 1;
        tasks.Tasks.push_back({.Id = id});
      }
    const core::JsonProvider json;
    Write("api/v1/coord", R"({"content":{"cdn":["game://test_goals"]}})");
    Write("api/v1/tdg-balance", R"({"url":"goals.qpk","updated_at":"1"})");
    Write("api/v1/tdg-content",
          R"({"content":[{"sequence":1,"url":"levels.qpk","updated_at":"1"}],"max_sequence":1})");
    WritePack("goals.qpk", {{"Balance", json.ToJson(balance)},
                            {"Sequence", json.ToJson(tasks)},
                            {"Settings", R"({"Content":{"tdg_allotted_time":"24"}})"}});
    WritePack("levels.qpk", {{"Content", R"({"Content":["1","2","3"]})"}});
    SetOnline(R"("addresses":{"todays_goals":"game://test_goals"})",
              R"("ab_onbrd_new":"","ab_tdgoals_new":"ab_tdgoals_new")");
  }

  void Write(const std::string& name, const std::string& text) const {
    engine::WriteWhole(Folder() / "content/online/test_goals" / name, text);
  }
  void WritePack(const std::string& name, const std::map<std::string, std::string>& texts) const {
    core::QPKPackageWriter package;
    for (const auto& [resource, text] : texts)
      EXPECT_TRUE(package.AddResource(resource, engine::ToBytes(text)));
    const engine::Bytes bytes = package.ToBytes();
    Write(name, {bytes.begin(), bytes.end()});
  }

  static todays_goals::ITodaysGoalsUiDataProvider& Goals() {
    return Service<todays_goals::ITodaysGoalsUiDataProvider>();
  }
  // The tests see it go from "Goals" to "SecretLevel" to "Completed", and back to "Goals" on the
  // next day.
  static std::string State() { return engine::EnumName(Goals().UpdateWidgetStateRequest(false)); }
  void OpenStartScreen() {
    Start("phone");
    Play("until _startButton");
    Play("wait 1");
  }
  // Fills all 18 empty cells correctly and without a hint, which reaches the goals of the day.
  // They must still be open before it, so it works once a day. Nothing is saved on purpose
  // afterwards; a test that wants that calls Save itself.
  void WinOrdinaryLevel(const char* device = "phone") {
    Start(device, {"--level", "killer:easy:1"});
    Play("wait 4");
    EXPECT_EQ(State(), "Goals");
    Enter(0, 18);
  }
  // Its id, and how many of its cells are right.
  std::string PlaySecretLevel() {
    Goals().OnPlayClick();
    Play("wait 1");
    Play("until cell_0_0");
    Play("wait 3");
    return std::to_string(Model().Config().LevelId) + " " +
           std::to_string(Model().CountCorrectCells());
  }
};

TEST_F(SecretLevelTest, IsOpenedByTheGoalsAndGoesOnAfterARestart) {
  WinOrdinaryLevel();
  EXPECT_EQ(State(), "SecretLevel");
  engine::Preferences::Get().Save();
  OpenStartScreen();
  EXPECT_EQ(PlaySecretLevel(), "1001 63");
  EXPECT_EQ(Play("text _logo"), "Secret level");
  Enter(0, 2);
  // Of the 81 cells 63 are given, and two more are right now: 65 / 81 is about 0.80.
  EXPECT_NEAR(Goals().GetProgressForToday(), 65.f / 81, 0.01f);
  engine::Preferences::Get().Save();
  OpenStartScreen();
  EXPECT_EQ(State(), "SecretLevel");
  EXPECT_EQ(PlaySecretLevel(), "1001 65");
  // The remaining 16 cells, from where the level was left.
  Enter(2, 18);
  EXPECT_EQ(State(), "Completed");
  EXPECT_EQ(Service<puzzle::GameProfileManager>().Data().TotalFinishedSecretLevels, 1);
  OpenStartScreen();
  EXPECT_EQ(State(), "Completed");
  // One day in seconds.
  engine::Clock::Get().Advance(86'400);
  Play("wait 1");
  EXPECT_EQ(State(), "Goals");
}

TEST_F(SecretLevelTest, TheWinTellsOfTheLevelAndOfTheGoals) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"}) {
    WinOrdinaryLevel(device);
    Do({"until _nextButton", "wait 6"});
    const engine::Rect room = Node("_list").WorldBounds();
    for (const char* part : {"_headerParent", "_moreParent", "_secretLevel"}) {
      const engine::Rect place = Node(part).WorldBounds();
      // Each part has to lie within the height of the list; the tenth allows for rounding.
      EXPECT_TRUE(place.Y > room.Y - 0.1f && place.Top() < room.Top() + 0.1f)
          << part << " on a " << device;
    }
    EXPECT_LT(Node("_board").WorldBounds().Width, Node("_quilt").WorldBounds().Width) << device;
    engine::Clock::Get().Advance(86'400);  // to new goals
  }
}

// Whatever else there is to say after the win.
TEST_F(SecretLevelTest, ItsOpeningIsSeenBeforeAWindowCoversIt) {
  // Replaces what the constructor has set, before the game starts, and adds a second thing to tell
  // after the win: another difficulty that opens after one level.
  SetOnline(R"("addresses":{"todays_goals":"game://test_goals"},)"
            R"("remote":{"difficulty_unlock":{"enabled":1,"open_medium_lvl":1}})",
            R"("ab_onbrd_new":"","ab_tdgoals_new":"ab_tdgoals_new")");
  WinOrdinaryLevel();
  Do({"until _secretLevel"});
  // The goals come first. The window may not be there yet when the secret level appears, but has
  // to follow.
  EXPECT_FALSE(IsSeen("UnlockDifficultyPopupController"));
  Do({"until UnlockDifficultyPopupController"});
}

TEST_F(SecretLevelTest, BeginsAnewWhenItIsLost) {
  WinOrdinaryLevel();
  engine::Preferences::Get().Save();
  OpenStartScreen();
  PlaySecretLevel();
  Enter(0, 1);
  // Three wrong digits lose the level. The one right digit before them is lost with it, so it
  // begins again with its 63 given cells.
  Enter(1, 4, 1);
  EXPECT_EQ(Goals().GetProgressForToday(), 0);
  engine::Preferences::Get().Save();
  OpenStartScreen();
  EXPECT_EQ(State(), "SecretLevel");
  EXPECT_EQ(PlaySecretLevel(), "1001 63");
}

TEST_F(SecretLevelTest, BelongsToItsDayWhenItIsSolvedAfterMidnight) {
  WinOrdinaryLevel();
  engine::Preferences::Get().Save();
  OpenStartScreen();
  EXPECT_EQ(PlaySecretLevel(), "1001 63");
  // Five seconds into the next day, while the level is still open.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 1, 2, 0, 0, 5));
  Enter(0, 18);
  EXPECT_EQ(State(), "Goals");
  // The win counts for the day on which the level was opened, so the goals of the new day begin at
  // 0.
  EXPECT_EQ(Goals().Data().Goals[0].Value, 0);
  engine::Preferences::Get().Save();
  WinOrdinaryLevel();
  EXPECT_EQ(State(), "SecretLevel");
  engine::Preferences::Get().Save();
  OpenStartScreen();
  // The next secret level is 1002, which shows that 1001 was counted as solved.
  EXPECT_EQ(PlaySecretLevel(), "1002 63");
}

TEST_F(SecretLevelTest, NoWonLevelIsForgottenAfterACrash) {
  WinOrdinaryLevel();
  // Settings aren't saved before this start, unlike in the tests above, so the win has to be found
  // by other means.
  OpenStartScreen();
  EXPECT_EQ(Goals().Data().Goals[0].Value, 1);
  EXPECT_EQ(Goals().Data().Goals[2].Value, 1) << "without a hint";
  EXPECT_EQ(State(), "SecretLevel");
  OpenStartScreen();
  EXPECT_EQ(Goals().Data().Goals[0].Value, 1) << "nor counted twice";
}

TEST_F(SecretLevelTest, IsTheSameWheneverTheGameEndsOnTheWayToIt) {
  WinOrdinaryLevel();
  for (const char* pause :
       {"wait 0", "wait 0.1", "wait 0.3", "wait 0.7", "wait 1.2", "wait 2", "wait 4"}) {
    OpenStartScreen();
    // Stops the test at once, as the click below makes sense just when a secret level is open.
    ASSERT_EQ(State(), "SecretLevel") << pause;
    Goals().OnPlayClick();
    // The game ends after a different time in each round, from at once to four seconds after the
    // click. None of them may use up the level or change it.
    Play(pause);
  }
  OpenStartScreen();
  EXPECT_EQ(PlaySecretLevel(), "1001 63");
}

TEST_F(SecretLevelTest, GoalsAskForNothingThatIsNotThere) {
  OpenStartScreen();
  const auto& game = Service<todays_goals::TodaysGoalsAppStateSender>();
  const int days = Service<daily_challenge::ISudokuDcController>().GetAvailableDays();
  // A goal may ask for as many daily levels as there are days to play, and for not one more.
  EXPECT_TRUE(game.IsGoalAvailable("tg_dc_lvls", days));
  EXPECT_FALSE(game.IsGoalAvailable("tg_dc_lvls", days + 1));
  EXPECT_FALSE(game.IsGoalAvailable("tg_liveops_lvls", 1)) << "without an event";
  EXPECT_TRUE(game.IsGoalAvailable("tg_any_lvls", 1000));
}

// The service has got another pack of them, which comes with the next start.
TEST_F(SecretLevelTest, NobodyIsKeptAwakeByLevelsThatAreYetToCome) {
  OpenStartScreen();
  // The first pack is known and saved before the service announces a second.
  engine::Preferences::Get().Save();
  Write("api/v1/tdg-content",
        R"({"content":[{"sequence":1,"url":"levels.qpk","updated_at":"1"}],"max_sequence":2})");
  Start("phone", {"--level", "killer:easy:1"});
  Do({"wait 4", "key Escape", "wait 21"});
  EXPECT_EQ(State(), "Goals");
  // Paused and with its last save done, the game has nothing to do for ten minutes. Asking again
  // and again for the second pack would show here.
  EXPECT_GE(App().World().SecondsUntilDue(), 600);
}

TEST_F(SecretLevelTest, IsNotThereForPlayersOfOtherGroups) {
  SetOnline(R"("addresses":{"todays_goals":"game://test_goals"})");
  OpenStartScreen();
  // The services aren't even registered, so other code has to expect null when it asks for them.
  EXPECT_FALSE(core::ProjectContext::GetInstance<todays_goals::ITodaysGoalsUiDataProvider>());
  EXPECT_FALSE(core::ProjectContext::GetInstance<todays_goals::ITodaysGoalsAppStateSender>());
}

}  // namespace
}  // namespace app
