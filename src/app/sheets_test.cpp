// The sheets and pop-ups that lead to another level.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "core/container/scene_helper.h"
#include "engine/device/stand_in_program.h"
#include "engine/testing/node_report.h"
#include "menus/sheets/client_action_sheet_controller.h"
#include "menus/sheets/cross_promo_popup_controller.h"
#include "menus/sheets/unlock_difficulty_popup_controller.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/support/i_rate_us_controller.h"
#include "ui/controls/lumo_button_with_image.h"
#include "ui/windows/client_windows.h"

namespace app {
namespace {

using core::Service;
using puzzle::LevelDifficulty;

// Opens sheets and pop-ups over a game and checks which level comes of them, what the player's
// choice is reported as, and whether the level before it was recorded as left. Most tests begin
// with a level that holds one digit, so that it can be lost, kept or begun anew. Reports are taken
// away by reading them, so the helper that opens the sheet clears them last, and each check then
// covers a single choice.
class SheetsTest : public testing::Test, protected TestGame {
 protected:
  // A level that was begun, and the sheet over it, beside a button.
  void OpenSheet(const std::string& device, const std::string& button = "_hintButton") {
    Start(device, {"--level", "killer:easy:1"});
    // The digit makes this a level that was begun, which the wait for _restartButton below depends
    // on. Tests later read the same cell to see whether the level was replaced.
    Play("tap " + Cell(0, 0));
    Play("key 1");
    Service<puzzle::StartLevelController>().StartLevelFromSelector(&Node(button), true);
    Play("until _restartButton");
    Play("wait 0.5");
    Play("events");
  }
  // Solves the level and waits until all has been said.
  void Win() {
    Enter(0, 18);
    Do({"until _nextButton", "wait 4"});
  }
  static puzzle::CrossSceneData& Level() { return Service<puzzle::CrossSceneData>(); }
  // The kinds of the levels that were left for others.
  static std::string Left() {
    return Service<puzzle::DbProvider>().Ask([](puzzle::DbConnection& db) {
      // Over no rows group_concat still gives one row, holding NULL, which the tests expect to
      // read as an empty text. Several levels would be joined by commas, so a single value also
      // proves a single row.
      auto row = db.Select("SELECT group_concat(game_type) FROM game_history WHERE kind = 3");
      return row.Next() ? row.Text(0) : "";
    });
  }
  // What was reported of the player's choices since the last question.
  static std::string Actions() {
    std::string actions;
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents()) {
      const std::string key = "\"action\":\"";
      // Takes what is between the key and the last quote of the event, which is right as long as
      // the action is its last quoted value. The values are joined without a separator, so a
      // choice reported twice would read "easyeasy".
      if (const auto start = event.find(key); start != event.npos)
        actions += event.substr(start + key.size(), event.rfind('"') - start - key.size());
    }
    return actions;
  }
};

TEST_F(SheetsTest, AnotherLevelLosesThePresentOne) {
  OpenSheet("phone");
  EXPECT_EQ(Play("text _restartButton"), "Start again | Easy, 00:00");
  Play("tap _easyRow");
  EXPECT_EQ(Actions(), "") << "the screen is not covered yet";
  EXPECT_TRUE(Level().Data);
  // The choice is already made, so Escape during the change must not call it back.
  Play("key Escape");
  Play("until _hintButton");
  Play("wait 1");
  EXPECT_EQ(Actions(), "easy");
  EXPECT_EQ(Level().From, "st_game_action_screen");
  EXPECT_EQ(Left(), "0");
  EXPECT_EQ(Play("text " + Cell(0, 0)), "");
}

// The sheet covers the button on phones, and closes by a click beside it on tablets.
TEST_F(SheetsTest, WhoClicksTwiceStillChoosesADifficulty) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"})
    for (const char* pause : {"wait 0.2", "wait 0.4", "wait 0.6"}) {
      Start(device);
      Do({"until _startButton", "wait 1"});
      // Fixes the place of the button as a command, so that the second tap lands on the same spot
      // even when the sheet has covered the button by then.
      const std::string tap = TapAt("_startButton");
      for (const std::string& command : {tap, std::string(pause), tap}) Play(command);
      Play("wait 1");
      EXPECT_TRUE(IsSeen("_easyRow")) << device << ", " << pause;
    }
}

TEST_F(SheetsTest, ADifficultyIsChosenByKeys) {
  // Presses the key and gives the name of the row that is selected afterwards, or an empty text
  // where nothing is.
  const auto selected = [this](const char* key) {
    Play(std::string("key ") + key);
    const engine::Node* row = engine::Input::Get().Selected();
    return row ? row->Get<ui::LumoButtonWithImage>()->Name() : "";
  };
  OpenSheet("tablet");
  EXPECT_EQ(selected("Down"), "Medium") << "next to the present one";
  OpenSheet("phone");
  // The first Return selects a row and chooses nothing; the Return further down, with a row
  // selected, is the one that starts a level.
  EXPECT_EQ(selected("Return"), "Easy") << "the present one, before anything is lost";
  EXPECT_EQ(selected("Up"), "Easy");
  EXPECT_EQ(selected("Down"), "Medium");
  // Nine presses are more than enough to reach the last row. One more stays there, so the
  // selection stops at the end and does not go round.
  for (int i = 0; i < 9; ++i) selected("Down");
  EXPECT_EQ(selected("Down"), "Start again");
  for (int i = 0; i < 9; ++i) selected("Up");
  Do({"key Return", "until _hintButton", "wait 1"});
  EXPECT_EQ(Actions(), "easy");
}

TEST_F(SheetsTest, BestTimesStandBesideTheirDifficulties) {
  Start("phone", {"--level", "killer:easy:1"});
  Play("wait 4");
  Enter(0, 18);
  Play("wait 3");
  // The present config becomes a Medium one, while the win was an Easy one. The chosen row and the
  // best time have to follow the level that was played.
  auto daily = std::make_shared<puzzle::KillerLevelConfig>();
  daily->Difficulty = LevelDifficulty::Medium;
  Level().Config = daily;  // looked at since then
  Service<puzzle::StartLevelController>().StartLevelFromSelector();
  Play("wait 1");
  EXPECT_TRUE(Node("_easyRow").Get<ui::LumoButtonWithImage>()->IsChosen());
  EXPECT_EQ(Play("text _easyRow"), "Easy | Best 00:03");
  EXPECT_EQ(Play("text _hardRow"), "Hard");
  EXPECT_FALSE(engine::FindShown(App().World(), "_restartButton")) << "nothing was begun";
}

TEST_F(SheetsTest, ThePresentLevelBeginsAnew) {
  OpenSheet("phone");
  // Kept from before, to show that the very same config is played again and not another level of
  // equal difficulty.
  const auto config = Level().Config;
  Play("tap _restartButton");
  Play("wait 2");
  EXPECT_EQ(Actions(), "restart");
  EXPECT_EQ(Level().Config, config);
  EXPECT_EQ(Play("text " + Cell(0, 0)), "");
}

TEST_F(SheetsTest, EveryWayOutLeavesThingsAsTheyAre) {
  OpenSheet("phone");
  for (const char* way : {"key Escape", "tap _closeButton", "tap 180 750"}) {
    Play(way);
    Play("wait 0.5");
    EXPECT_EQ(Actions(), "cancel") << way;
    // Nothing was recorded as left, in contrast to choosing a difficulty.
    EXPECT_EQ(Left(), "");
    EXPECT_EQ(Play("tap " + Cell(1, 0)), "ok") << "the game takes input again";
    // Opens the sheet again for the next way out; after the last one it simply stays open.
    Service<puzzle::StartLevelController>().StartLevelFromSelector();
    Play("wait 0.5");
  }
}

TEST_F(SheetsTest, OnTabletsItStandsBesideItsButton) {
  for (const char* language : {"en", "ar"}) {
    // Set before the game starts, which then takes its language from it.
    setenv("LC_ALL", language, 1);
    OpenSheet("tablet");
    const engine::Rect button = Node("_hintButton").WorldBounds();
    const engine::Rect sheet = Node("_tabletAnimationObj").WorldBounds();
    const bool isArabic = language == std::string("ar");
    // The gap of 20 is mirrored for Arabic: there the sheet begins 20 to the right of the button,
    // while in English it ends 20 to the left of it.
    EXPECT_NEAR(isArabic ? sheet.X - button.Right() : button.X - sheet.Right(), 20, 0.1);
    EXPECT_NEAR(Node("_arrow").WorldPosition().Y, button.Center().Y, 0.1);

    // Where the button has gone, it stands in the middle.
    App().Turn();
    Play("wait 0.5");
    EXPECT_EQ(Node("_tabletAnimationObj").WorldBounds().Center(), App().World().ScreenSize() / 2);
    EXPECT_FALSE(engine::FindShown(App().World(), "_arrow"));
  }
  // The environment outlives the test, so the language has to be taken out again.
  unsetenv("LC_ALL");
}

TEST_F(SheetsTest, ANewDifficultyCanBeTriedAtOnce) {
  Start("phone");
  auto& windows = Service<ui::IWindowsManager>();
  const auto open = [&](menus::UnlockDifficultySettings settings) {
    windows.Open<menus::UnlockDifficultyPopupController>(settings, true);
    Play("wait 1");
    return Play("text _description");
  };
  // The settings name the new difficulty, and the text speaks of the one below it: Medium with a
  // count of 1 gives the "first Easy game", Expert with 10 gives "10 Hard games".
  EXPECT_EQ(open({LevelDifficulty::Medium, 1}),
            "You solved your first Easy game. Are you ready for Medium?");
  EXPECT_TRUE(IsSeen("_ahead") && !IsSeen("_locked")) << "all of them can be played";
  Play("key Escape");
  Play("wait 1");
  EXPECT_EQ(open({LevelDifficulty::Expert, 10}),
            "You solved 10 Hard games. Are you ready for Expert?");
  Play("tap _cancelButton");
  Play("wait 1");
  EXPECT_EQ(Actions(), "backlater");

  open({LevelDifficulty::Easy, 0});
  Play("tap _playButton");
  // Escape comes after the choice to play, so "try" has to remain the sole action.
  Play("key Escape");
  Play("wait 2");
  EXPECT_EQ(Actions(), "try");
  EXPECT_EQ(Level().From, "st_win_unlock_difficulty_popup");
  EXPECT_EQ(Play("tap " + Cell(0, 0)), "ok");
}

TEST_F(SheetsTest, WinsEarnStarsAndRaiseTheLevel) {
  // Turns on the stars and turns off the locks, so that every round can pick the easy row without
  // a pop-up about a new difficulty.
  SetGroups(R"("ab_onbrd_new":"","ab_diffprogress_new":"ab_diffprogress_new_stars1")",
            R"("difficulty_unlock":{"enabled":0})");
  Start("phone", {"--level", "killer:easy:1"});
  Do({"wait 4"});
  Win();
  EXPECT_FALSE(IsSeen("_stars")) << "the first win of all is only a win";

  for (int wins = 0; wins < 3; ++wins) {
    Do({"tap _nextButton", "until _easyRow", "wait 0.5", "tap _easyRow", "wait 2",
        "tap _startButton", "wait 0.5"});
    // The streak appears in the third round, when wins is 2 and two wins with stars lie behind.
    EXPECT_EQ(IsSeen("_diffProgressStreakText"), wins > 1) << wins;
    Win();
    EXPECT_TRUE(IsSeen("_stars") && !IsSeen("_board")) << wins;
  }
  Do({"tap _nextButton", "until _easyRow"});
  // The three wins of the loop bring Easy to 9 of 10, while Hard, which was not played, shows a
  // level without a count.
  EXPECT_EQ(Play("text _easyRow/_diffProgressItem"), "Level 1 | 9 / 10");
  EXPECT_EQ(Play("text _hardRow/_diffProgressItem"), "Level 1");
}

TEST_F(SheetsTest, HarderOnesCanBeLocked) {
  SetGroups(R"("ab_onbrd_new":"")",
            R"("difficulty_unlock":{"enabled":1,"style":1,"open_medium_lvl":1,"open_hard_lvl":4})");
  Start("phone", {"--level", "killer:easy:1"});
  Do({"wait 4"});
  Win();
  // The win that unlocks Medium brings up a pop-up of its own, which has to be cancelled before
  // the next button can be reached.
  Do({"tap _cancelButton", "wait 1", "tap _nextButton", "until _easyRow", "wait 0.5"});
  EXPECT_FALSE(IsSeen("_mediumRow/_lockIcon"));
  EXPECT_EQ(Play("text _hardRow/_descriptionText"), "Solve 4 more Medium games");
  Do({"tap _hardRow", "wait 2"});
  EXPECT_TRUE(IsSeen("_hardRow")) << "nothing begins";
}

TEST_F(SheetsTest, AnotherGameIsOpenedOnce) {
  Start("phone");
  Service<ui::IWindowsManager>().Open<menus::CrossPromoPopupController>(true);
  Play("wait 1");
  Play("events");
  Play("tap _playButton");
  Play("tap _playButton");
  Play("wait 1");
  const std::string events = Play("events");
  EXPECT_NE(events.find("cross_promo_accept"), events.npos);
  // The first and the last place being the same means that two quick taps were reported once.
  EXPECT_EQ(events.find("cross_promo_accept"), events.rfind("cross_promo_accept"));
  EXPECT_EQ(Play("tap _startButton"), "ok") << "the pop-up has gone";
}

TEST_F(SheetsTest, WhoIsAskedForARatingHasToAnswer) {
  SetOnline(R"("addresses":{"rate":"https://example.org"})");
  const engine::StandInProgram browser("xdg-open");
  for (const std::string button : {"_noButton", "_yesButton"}) {
    Start("phone");
    // Fetched anew in each round, because each round starts a new game.
    auto& rating = Service<services::IRateUsController>();
    for (int win = 0; win < 10; ++win) rating.RegisterEvent(services::RateEventType::Success);
    rating.ShowRateDialog(services::RateUsPlacement::core);
    for (const char* command : {"wait 1", "key Escape", "wait 1"}) Play(command);
    // Escape did not close the question, so it still keeps the button behind it from being tapped.
    EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _startButton")));
    EXPECT_EQ(Play("tap " + button), "ok");
    Play("wait 1");
    EXPECT_EQ(Play("tap _startButton"), "ok");
    // Moves the clock on by 31 days of 86,400 seconds, so that the second round does not ask right
    // after the first.
    engine::Clock::Get().Advance(31 * 86'400);
  }
  // Two rounds but one page: declining opens nothing.
  EXPECT_EQ(browser.Arguments(), "[https://example.org]");
}

TEST_F(SheetsTest, SomeWindowsStayWhileScenesChange) {
  Start("phone");
  ui::ClientWindows::Get().Open<menus::ClientActionSheetController>(
      menus::ClientActionSheetSettings(), true);
  Play("wait 1");
  // The scene is replaced under the open sheet, which has to remain and go on taking input.
  core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  Play("wait 1");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _startButton"))) << "the sheet covers it";
  Play("key Escape");
  Play("wait 1");
  EXPECT_FALSE(App().IsMinimised()) << "the key belongs to the sheet";
  EXPECT_EQ(Play("tap _startButton"), "ok");
}

}  // namespace
}  // namespace app
