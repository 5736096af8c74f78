// Both win screens, with everything that they can lead to.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/testing/node_report.h"
#include "engine/ui/input/input.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "liveops/contract/live_ops_level_info.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "menus/contract/select_difficulty_window.h"
#include "menus/sheets/unlock_difficulty_popup_controller.h"
#include "menus/statistics/statistics_window.h"
#include "menus/win/sudoku_daily_challenge_win_screen.h"
#include "menus/win/win_screen_controller.h"
#include "todays_goals/contract/secret_level_info.h"

namespace app {
namespace {

using core::Service;
using menus::WinScreenSettings;
using puzzle::GameType;

std::string diary;
void Say(const std::string& what) { diary += (diary.empty() ? "" : ", ") + what; }

struct TestEvents : liveops::ILiveOpsScreen {
  // Static, because the stage makes the object itself: a test sets this before Open and needs no
  // pointer to it.
  static inline bool IsOver = false;
  void OpenFromWinScreen() override { Say("event"); }
  std::optional<liveops::EventColors> MainColors() const override {
    if (IsOver) return std::nullopt;
    return liveops::EventColors{engine::Color::FromRgb(0x102040), engine::Color::FromRgb(0x000020)};
  }
};
struct WonDayCalendar : daily_challenge::ISudokuDcController {
  bool HasCalendar() const override { return true; }
  void OpenCalendar(daily_challenge::ShowCalendarPlacement, const std::string& from) override {
    Say("calendar from " + from);
  }
  void OpenCalendarFromWin(const engine::Rect& quilt, const std::string&) override {
    // Sizes differ between devices, so a rectangle wider than 200 is noted in words and the same
    // text fits all of them.
    Say(quilt.Width > 200 ? "quilt flies to its day" : "there is no quilt");
  }
};
struct TestPuzzle : math_puzzle::IMathPuzzleController {
  void OpenWindow(const std::string&) override { Say("math puzzle"); }
};
// This sheet chooses Easy at once. OnNewGame runs before the note is written, so the window id
// noted is the one that stands in CrossSceneData after the callback.
struct SheetAfterWin : menus::ISelectDifficultyWindow {
  void Open(const menus::SelectDifficultyWindowSettings& settings) override {
    settings.OnNewGame(puzzle::LevelDifficulty::Easy);
    Say("sheet from " + Service<puzzle::CrossSceneData>().StartingGameWindowId);
  }
};
struct StatisticsAfterWin : menus::IStatisticsWindow {
  // SelectedDifficulty is read without a check, so the win screen has to pass one. A note reads
  // like "Default Hard from st_win".
  void Open(const menus::StatisticsWindowSettings& settings) override {
    Say(engine::EnumName(settings.GameType) + " " + engine::EnumName(*settings.SelectedDifficulty) +
        " from " + settings.From);
  }
};

class WinStage : public core::SceneContext {
  void InitContainer() override {
    _windowsManager->Initialize(core::ProjectContext::GetInstance<ui::ILocalizationListener>());
    Bind<ui::IWindowsManager>(_windowsManager.Get());
    Bind<liveops::ILiveOpsScreen>(std::make_unique<TestEvents>());
    Bind<daily_challenge::ISudokuDcController>(std::make_unique<WonDayCalendar>());
    Bind<math_puzzle::IMathPuzzleController>(std::make_unique<TestPuzzle>());
    Bind<menus::ISelectDifficultyWindow>(std::make_unique<SheetAfterWin>());
    Bind<menus::IStatisticsWindow>(std::make_unique<StatisticsAfterWin>());
  }
  engine::Ref<ui::WindowsManager> _windowsManager;

 public:
  using Described = engine::Fields<&WinStage::_windowsManager>;
};
// The template in Open names WinStage as a tag, so the type must be known before it is parsed.
// Initialising this constant registers it before the tests run.
const bool WinStageKnown = engine::RegisterComponent<WinStage>();

// Gives the settings of a won level of the asked type. The daily challenge has an example of its
// own; the others start from the usual one, and for an event or a secret level it is the class of
// LevelMetaInfo that makes the difference.
WinScreenSettings WinOf(GameType type) {
  if (type == GameType::DailyChallenge) return menus::SudokuDailyChallengeWinScreen::Example();
  WinScreenSettings win = menus::WinScreenController::Example();
  if (type == GameType::LiveOps) win.LevelMetaInfo = std::make_shared<liveops::LiveOpsLevelInfo>();
  if (type == GameType::SecretLevel)
    win.LevelMetaInfo = std::make_shared<todays_goals::SecretLevelInfo>();
  // The comma puts both assignments under the one condition: a math puzzle also goes without a
  // board.
  if (type == GameType::MathPuzzle) win.GameMode = puzzle::GameMode::MathPuzzle, win.Board = {};
  return win;
}

class WinScreenTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  // Settings count from the next start on, and Open is what starts the game, so the constructor is
  // early enough.
  WinScreenTest() { SetGroups(R"("ab_onbrd_new":"")", R"("statistics_enabled":0)"); }
  // Starts the game anew on the device under test, replaces its scene by the stage and opens the
  // win screen there. Each call is a fresh game, so a test may call it in a loop.
  void Open(const WinScreenSettings& win) {
    diary.clear();
    Start(GetParam());
    auto& world = App().World();
    // The usual builder is copied into the lambda before the assignment replaces it. Calling
    // world.BuildScene from inside would call the lambda itself without end. Names other than
    // "stage" still go to the usual builder.
    world.BuildScene = [usual = world.BuildScene](const std::string& name, engine::Node& root) {
      if (name != "stage") return usual(name, root);
      return engine::Template::Parse(
                 "<node fill=''><WinStage/><node id='_windowsManager' fill=''><Canvas/>"
                 "<LockableWindowsManager settings='win, "
                 "sheets'/><BackButtonHandler/></node></node>",
                 name, nullptr)
                 ->Instantiate(&root) != nullptr;
    };
    world.Load("stage");
    Do({"wait 0.5"});
    // Events of the start are dropped, so a test finds those of the win screen alone.
    services::AnalyticsPlugin::TakeEvents();
    Service<menus::IWinScreen>().Open(win);
  }
  static std::string TakeDiary() { return std::exchange(diary, {}); }
};
INSTANTIATE_TEST_SUITE_P(Devices, WinScreenTest, EveryDevice, DeviceName);

TEST_P(WinScreenTest, EveryLevelLeadsOnInItsOwnWay) {
  const struct {
    // Type is the level just won, and Before the one with which the player set out. This decides
    // for a secret level: the same win leads back to the event, to the calendar or to neither.
    GameType Type, Before;
    std::string Next, Screen, Goal;
    bool HasMain;
  } cases[] = {
      {GameType::Default, GameType::Default, "New game", "st_win", "sheet from st_win", true},
      {GameType::LiveOps, GameType::LiveOps, "Continue", "st_win", "event", false},
      {GameType::SecretLevel, GameType::LiveOps, "Continue", "st_win", "event", true},
      {GameType::SecretLevel, GameType::DailyChallenge, "Continue", "st_win",
       "calendar from dc_win_screen", true},
      {GameType::SecretLevel, GameType::Default, "Continue", "st_win", "", true},
      {GameType::MathPuzzle, GameType::Default, "Next level", "math_win", "math puzzle", true},
      {GameType::DailyChallenge, GameType::DailyChallenge, "Add to December", "dc_win_screen",
       "quilt flies to its day", false}};
  for (const auto& level : cases) {
    Open(WinOf(level.Type));
    const auto events = services::AnalyticsPlugin::TakeEvents();
    EXPECT_TRUE(std::ranges::any_of(events, [&](const std::string& event) {
      // The closing quote is left out of the search, so a screen whose name merely begins like
      // this is found too.
      return event.find("\"screen\":\"" + level.Screen) != event.npos;
    })) << level.Screen;
    // Set after the screen has opened, so it must be looked up later than that, not remembered
    // from the opening.
    Service<puzzle::CrossSceneData>().FirstLevelType = level.Before;
    // Escape must not lead away from a win: the button has to be there still for the next steps.
    Do({"wait 3", "key Escape"});
    EXPECT_EQ(Play("text _nextButton"), level.Next);
    EXPECT_EQ(IsSeen("_mainButton"), level.HasMain);
    Do({"tap _nextButton", "wait 1"});
    EXPECT_EQ(TakeDiary(), level.Goal);
  }
  // The main button is tapped for one type; for the others the loop checks whether it is there.
  Open(WinOf(GameType::Default));
  Do({"wait 3", "tap _mainButton", "wait 1"});
  EXPECT_TRUE(IsSeen("MainMenuWindowView"));
}

// Events and secret levels have no statistics of their own to show, so they ask for those of the
// usual levels. The daily challenge asks for its own.
TEST_P(WinScreenTest, StatisticsAreAskedForWhatTheyKnow) {
  for (const auto& [type, expected] :
       {std::pair{GameType::Default, "Default Hard from st_win"},
        {GameType::LiveOps, "Default Hard from st_win"},
        {GameType::SecretLevel, "Default Hard from st_win"},
        {GameType::DailyChallenge, "DailyChallenge Hard from dc_win_screen"}}) {
    Open(WinOf(type));
    EXPECT_EQ(IsSeen("_headerParent"), type != GameType::LiveOps);
    Do({"wait 3", "tap _moreButton"});
    EXPECT_EQ(TakeDiary(), expected);
  }
}

TEST_P(WinScreenTest, InputWaitsUntilAllIsThereAndWhatFollowsComesOnce) {
  WinScreenSettings win = WinOf(GameType::Default);
  // Says when the screen has appeared in full, which the steps below place between 1.6 and 1.9
  // seconds after opening.
  win.OnFinishAppear = [] { Say("there"); };
  Open(win);
  Do({"wait 0.8"});
  // At 0.8 seconds the button does not take a tap yet.
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _nextButton")));
  Do({"wait 0.8"});
  EXPECT_EQ(TakeDiary(), "") << "the quilt is not whole yet";
  Do({"wait 0.3"});
  EXPECT_EQ(TakeDiary(), "there");

  // Nobody has to wait for it.
  Open(win);
  // At 1.3 seconds the button works although the quilt is not whole. The diary then holds the
  // sheet without "there", so the tap did not bring the end of the appearance forward.
  Do({"wait 1.3", "tap _nextButton"});
  EXPECT_EQ(TakeDiary(), "sheet from st_win");
  auto& windows = Service<ui::IWindowsManager>();
  using Other = menus::UnlockDifficultyPopupController;
  // Another window is laid over the win screen twice. While it is covered nothing is said; the
  // first return finishes the appearance and says "there", and the second must not say it again.
  for (const char* expected : {"there", ""}) {
    windows.Open<Other>(Other::Example(), true);
    Do({"wait 1"});
    EXPECT_EQ(TakeDiary(), "");
    windows.Back();
    Do({"wait 0.5"});
    EXPECT_EQ(TakeDiary(), expected);
  }
}

TEST_P(WinScreenTest, TheBoardComesFromItsPlaceInTheGame) {
  for (const char* language : {"en", "ar"}) {
    // Open starts a new game, which takes up the language set here.
    setenv("LC_ALL", language, 1);
    WinScreenSettings win = WinOf(GameType::Default);
    // The place is given as left, bottom, width and height, with Y running upwards: the top edge
    // is at 150 + 300 = 450.
    win.BoardPlace = {20, 150, 300, 300};
    Open(win);
    // Measured before any time has passed, while the board still lies where the game had it.
    const engine::Rect start = Node("_board").WorldBounds();
    EXPECT_NEAR(start.X, 20, 0.01) << language;
    EXPECT_NEAR(start.Top(), 450, 0.01) << language;
    Do({"wait 1"});
    // Also in Arabic the board itself is not turned round, or its columns would be in the wrong
    // order.
    EXPECT_FALSE(Node("_board").IsMirrored());
    // After a second the board has come to rest in the middle of the quilt, and is narrower than
    // it.
    const engine::Vec2 way = Node("_board").WorldPosition() - Node("_quilt").WorldBounds().Center();
    EXPECT_LT(way.Length(), 0.01f) << language;
    EXPECT_LT(Node("_board").WorldBounds().Width, Node("_quilt").WorldBounds().Width);
  }
  // The environment would carry the last language into the tests that follow.
  unsetenv("LC_ALL");
}

TEST_P(WinScreenTest, AnEventThatIsOverLeavesTheUsualColours) {
  for (const bool isOver : {false, true}) {
    // Has to be set before Open, since the screen asks for the colours when it opens.
    TestEvents::IsOver = isOver;
    Open(WinOf(GameType::LiveOps));
    const engine::Paint title = Node("_title").Get<engine::Text>()->GetPaint();
    EXPECT_EQ(title == engine::Paint::Named("ink"), isOver);
    EXPECT_EQ(title == engine::Paint(engine::White), !isOver) << "it can be read on a dark ground";
  }
}

// Show switches the input off for as long as the stars take. It must come back on its own,
// whatever number is passed and even if the row is destroyed halfway.
TEST_P(WinScreenTest, StarsAlwaysGiveTheInputBack) {
  Open(WinOf(GameType::Default));
  // A reference, so each check below reads the present state and not a copy from the start.
  const bool& isEnabled = engine::Input::Get().IsEnabled;
  for (const auto& [stars, seconds] :
       {std::pair{-1, 0.0}, {0, 0.0}, {1, 0.75}, {3, 1.6}, {7, 1.6}}) {
    auto* row = engine::Template::Named("menus/win/quilt")
                    ->Instantiate<menus::DiffProgressWinScreenAnimation>(&Node("_widgetsParent"));
    row->Show(stars, *row->Owner().Parent()->Find("_board"));
    EXPECT_EQ(row->Owner().Get<engine::CanvasGroup>()->Alpha(), 0) << "the board is still seen";
    EXPECT_EQ(isEnabled, seconds == 0) << stars;
    // Looked at 0.05 seconds before the end and 0.05 after it: with one star the input is still
    // off at 0.70 and on again at 0.80.
    if (seconds > 0) Do({"wait " + std::to_string(seconds - 0.05)});
    EXPECT_EQ(isEnabled, seconds == 0) << stars;
    Do({"wait 0.1"});
    EXPECT_TRUE(isEnabled) << stars;
  }
  auto* row = engine::Template::Named("menus/win/quilt")
                  ->Instantiate<menus::DiffProgressWinScreenAnimation>(&Node("_widgetsParent"));
  row->Show(2, *row->Owner().Parent()->Find("_board"));
  EXPECT_FALSE(isEnabled);
  // Even one star takes 0.75 seconds, so the input that is back after 0.1 was given back by the
  // destruction and not by the usual end.
  row->Owner().Destroy();
  Do({"wait 0.1"});
  EXPECT_TRUE(isEnabled);
}

}  // namespace
}  // namespace app
