// What the game reports while it is played, line by line.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "puzzle/session/start_level_controller.h"
#include "services/session/lumo_app_controller.h"

namespace app {
namespace {

// It begins and ends with a line break, so it can follow Search or stand alone as a whole answer.
// The settings are compared as text, so their order counts as well.
constexpr const char* SessionStart = R"(
device_info
settings_conditions "opt_sounds":true,"opt_timer":true,"opt_score":true,"opt_screenAutoLock":true,"opt_removeNotes":true,"opt_autoCheck":true,"opt_gameover":true,"opt_showConflicts":true,"opt_highlightAreas":true,"opt_highlightIdenticalNumbers":true,"opt_number_first":false,"opt_used_numbers":true,"opt_smartHints":false,"opt_startMessage":true,"opt_autocomplete":true
)";

// Each start looks for the games of an earlier edition. The first one says that there were none.
const std::string Search = R"(
migration_start "stage":5
migration_finish "stage":5,"time_1s":0,"status":"success","issue":"migration not needed")";
// Search has no line break at its end, so one is put in here. The blank after the name stays,
// because an event without values is written with one.
const std::string FirstStart = Search + "\nmigration_skipped " + SessionStart;
const std::string GameStart = Search + SessionStart;

// Tests compare whole blocks of lines, so an event too many, one missing or two in the wrong order
// all fail. Each question empties the list, and the next block starts where the last one ended.
class EventsTest : public testing::Test, protected TestGame {
 protected:
  void Open() {
    // The option leads straight into a level, so no start screen is reported.
    Start("phone", {"--level", "killer:easy:1"});
    Do({"wait 4"});
  }

  // What came since the last question, a line each: g_screen "screen":"st_game","from":""
  std::string Reported() {
    // Starts with a line break so that the expected text can begin on a line of its own. Nothing
    // reported is therefore "\n" and not an empty string.
    std::string lines = "\n";
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents()) {
      // The name is the first value: the 2 skips the colon and the opening quote.
      const std::size_t start = event.find(':') + 2, end = event.find('"', start);
      const std::string name = event.substr(start, end - start);
      if (name.starts_with("dc_download")) continue;  // whenever it is done
      // Every machine has memory of its own.
      const bool isNameEnough = name == "device_info";
      // Leaves out the quote and comma after the name and the brace at the end. For an event with
      // only a name the start falls on the end of the text, which gives nothing, as in "solved1 ".
      lines += isNameEnough ? name : name + " " + event.substr(end + 2, event.size() - end - 3);
      lines += "\n";
    }
    return lines;
  }
};

TEST_F(EventsTest, ALevelIsStartedPlayedAndWon) {
  Open();
  EXPECT_EQ(Reported(), FirstStart + R"(g_screen "screen":"st_game","from":""
g_start_anyGame "levelId":1,"difficulty":"easy","from":"","mistake_status":true,"check_status":true
g_start_message_show "id":1,"difficulty":"easy","wr":91.5
)");

  Do({"tap _editsToggle", "tap cell_4_0", "key 2", "tap _undoButton", "tap _editsToggle"});
  // A wrong digit in the first open cell, which is then erased and filled with the help of a hint.
  // It is the one mistake in the final report.
  Enter(0, 1, 1);
  Do({"key Delete", "tap _hintButton", "key 5"});
  EXPECT_EQ(Reported(), R"(
g_toolbar_pencilOn "levelId":1,"difficulty":"easy","g_count":1
g_toolbar_undo "levelId":1,"difficulty":"easy","g_count":1
g_toolbar_pencilOff "levelId":1,"difficulty":"easy","g_count":1
g_toolbar_erase "levelId":1,"difficulty":"easy","g_count":1
g_hint_needed "hint_count":1,"levelId":1,"difficulty":"easy"
g_hint_use "levelId":1,"difficulty":"easy","type":"default","turn":3,"time_1s":2
g_bubble_show "difficulty":"easy","level_id":1,"type":"prefiled","reason":"preinst_digit"
)");

  // The first Escape pauses and the second goes on. The five seconds between them are missing from
  // the time of 8 that the win reports.
  Do({"wait 3", "key Escape", "wait 5", "key Escape", "wait 1"});
  EXPECT_EQ(Reported(), R"(
g_pause_anyGame "levelId":1,"difficulty":"easy"
g_pause_off_anyGame "levelId":1,"difficulty":"easy","shown_inter":false,"type":"back"
)");

  // Starts at 1 because the hint has already helped to fill the first open cell.
  Enter(1, 18);
  // Read from the model, so the test checks that the report agrees with the score and not how the
  // score is made.
  const std::string score = std::to_string(Model().Data().Statistics.Score);
  EXPECT_EQ(
      Reported(),
      R"(
g_finish_anyGame "levelId":1,"difficulty":"easy","time_1s":8,"undos":1,"erases":1,"hints":1,"notesFilled":1,"points":)" +
          score +
          R"(,"trends":"time_record","trends_param":8,"count_mistakes":1,"pregame_wr":"yes","smart_hints":0,"mistake_status":true,"check_status":true,"streak":0,"autocomplete_error_corr":0,"autocomplete_digits":0,"fast_mode":0
)");
  Do({"wait 3", "tap _nextButton"});
  EXPECT_EQ(Reported(), R"(
solved1 
statistics_trend_shown "id":"time_record","rating":"00:08","level_id":"1","difficulty":0,"module_ver":"1.2.3"
g_screen "screen":"st_win","from":"st_game"
g_screen_action "screen":"st_win","action":"new_game"
gameResult_screen_newGame 
)");
}

TEST_F(EventsTest, ALevelIsLeftGoneOnWithAndLost) {
  Open();
  Enter(0, 1, 1);
  Reported();
  // Continuing while the level is still open first reports that it was left and then that it goes
  // on, with its one mistake kept.
  core::Service<puzzle::StartLevelController>().TryContinueLevel("start");
  Do({"wait 2"});
  EXPECT_EQ(Reported(), R"(
g_game_quit "levelId":1,"difficulty":"easy","count_mistakes":1
g_screen "screen":"st_game","from":"start"
g_game_continue "placement":"start","levelId":1,"difficulty":"easy","time_1s":"0","count_mistakes":1
)");
  // Two more wrong digits, which makes three with the first, and the third ends the game.
  Enter(1, 3, 1);
  EXPECT_EQ(Reported(), R"(
g_show_game_over "count_mistakes":3,"levelId":1,"difficulty":"easy","time_1s":4
)");
}

// Whoever closes the window comes back to the level, so it was not left.
TEST_F(EventsTest, AQuitIsSilentAndTheNextStartGoesOn) {
  Open();
  Reported();
  // Twenty seconds away are still the same session, and nothing is reported. Forty bring the
  // session's first lines again, but no g_game_quit.
  Do({"minimise", "wait 20", "restore", "wait 1"});
  EXPECT_EQ(Reported(), "\n");
  Do({"minimise", "wait 40", "restore", "wait 1"});  // long enough for a new session
  EXPECT_EQ(Reported(), SessionStart);
  App().End();
  EXPECT_EQ(Reported(), "\n");
  Start("phone");
  Do({"wait 2"});
  // The second start finds the level still open and goes into it by itself. It has no
  // migration_skipped, which only the first start reports.
  EXPECT_EQ(Reported(), GameStart +
                            R"(g_screen "screen":"st_game","from":"splash_window"
g_game_continue "placement":"start","levelId":1,"difficulty":"easy","time_1s":"null","count_mistakes":0
)");
}

// Whoever saves what the time was counts on it.
TEST_F(EventsTest, TheKeyboardIsLostBeforeTheWindowIsAway) {
  Open();
  auto& app = core::Service<services::ILumoAppController>();
  std::string heard;
  // Both signals write into one string, as only that shows the order between them.
  app.EngineFocusChanged.Add(&App(), [&](bool hasFocus) { heard += hasFocus ? "in " : "out "; });
  app.AppStateChanged.Add(
      &App(), [&](services::LumoAppState state) { heard += engine::EnumName(state) + " "; });
  // The window is minimised before the focus is taken, yet "out" has to be heard first. On the way
  // back the focus comes before the foreground too.
  Do({"minimise", "focus out", "restore"});
  EXPECT_EQ(heard, "out background in foreground ");
}

}  // namespace
}  // namespace app
