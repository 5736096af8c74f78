// What follows the end of a level or of the program, with modules there that have a say in it.
#include "app/level_end.h"

#include <gtest/gtest.h>

#include "app/boot_road.h"
#include "app/contract/game_data.h"
#include "app/menu_scene_context.h"
#include "app/sleep_controller.h"
#include "app/test_game.h"
#include "core/container/scene_helper.h"
#include "daily_challenge/contract/dc_level_info.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/testing/node_report.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/save/game_history.h"
#include "services/support/i_rate_us_controller.h"
#include "stats/game/i_cached_event_controller.h"

namespace app {
namespace {

using core::Service;
using services::AdState;
using services::RewardedState;

// What the game has, and what it was asked for.
struct Modules {
  // With every flag false there is no advert, no win screen and no rating to ask for, so Open({})
  // gives the barest game.
  bool HasAdvert = false, HasWinScreen = false, IsRatingDue = false;
  bool HasCachedLoss = false, IsCalendarOpen = false;
  // The last callback stays here after the scene is gone, which lets a test answer an offer that
  // comes too late.
  services::IRewardedManager::Callback Offer = {};
  std::function<void()> OnFinishAppear = {};
  engine::Rect BoardPlace = {};
} modules;

// Answers nothing by itself. The test plays the video's part through Tell and chooses both the
// states and their moment.
struct TestRewards : services::IRewardedManager {
  void GetReward(const std::string& key, const Callback& callback) override {
    modules.Offer = callback;
    Say(key);
  }
  void Abort() override {}
};
// Writes down only adverts that are really shown. Their states do not follow by themselves; a test
// raises them.
struct TestAds : services::IAdsSudokuManager {
  bool ShowInterstitial(const std::string& placement) override {
    if (modules.HasAdvert) Say(placement);
    return modules.HasAdvert;
  }
};
// Keeps the closure without calling it, so a test can first look at what was said before.
struct TestWinScreen : menus::IWinScreen {
  bool IsThere() const override { return modules.HasWinScreen; }
  void Open(const menus::WinScreenSettings& settings) override {
    Say("praise");
    modules.OnFinishAppear = settings.OnFinishAppear;
    modules.BoardPlace = settings.BoardPlace;
  }
};
struct TestRating : services::IRateUsController {
  bool NeedShowRateUs() const override { return modules.IsRatingDue; }
  void ShowRateDialog(services::RateUsPlacement placement) override {
    Say("rating " + engine::EnumName(placement));
  }
};
// Sending clears the flag, as a cache would be emptied, and leaves a line to be checked.
struct TestReports : stats::ICachedEventController {
  bool HasEventCached() const override { return modules.HasCachedLoss; }
  void SendCachedEventAndClearCache() override {
    modules.HasCachedLoss = false;
    Say("loss reported");
  }
};
struct TestCalendar : daily_challenge::ISudokuDcController {
  bool IsCalendarActive() const override { return modules.IsCalendarOpen; }
  void OpenCalendar(daily_challenge::ShowCalendarPlacement, const std::string& from) override {
    modules.IsCalendarOpen = true;
    Say("calendar from " + from);
  }
};

struct TestMathPuzzle : math_puzzle::IMathPuzzleController {
  void ReopenWindow() override { Say("math puzzle"); }
};

// Puts the test modules into the scene's container before the base class does its own setup, so
// that setup already runs with them there.
class FullGameScene : public GameSceneContext {
  void InitContainer() override {
    Bind<services::IRewardedManager>(std::make_unique<TestRewards>());
    Bind<services::IAdsSudokuManager>(std::make_unique<TestAds>());
    Bind<menus::IWinScreen>(std::make_unique<TestWinScreen>());
    Bind<services::IRateUsController>(std::make_unique<TestRating>());
    Bind<stats::ICachedEventController>(std::make_unique<TestReports>());
    Bind<daily_challenge::ISudokuDcController>(std::make_unique<TestCalendar>());
    GameSceneContext::InitContainer();
  }

 public:
  using Described = engine::Extends<GameSceneContext>;
};
// Registration lets the scene text below use the class as a tag. It happens while globals are
// initialised, before a test runs.
const bool FullGameSceneKnown = engine::RegisterComponent<FullGameScene>();

// The menu gets its own set, because ForceQuit and LoadNextScene lead there and its calendar and
// math puzzle write to the same diary.
class FullMenuScene : public MenuSceneContext {
  void InitContainer() override {
    Bind<stats::ICachedEventController>(std::make_unique<TestReports>());
    Bind<daily_challenge::ISudokuDcController>(std::make_unique<TestCalendar>());
    Bind<math_puzzle::IMathPuzzleController>(std::make_unique<TestMathPuzzle>());
    MenuSceneContext::InitContainer();
  }

 public:
  using Described = engine::Extends<MenuSceneContext>;
};
const bool FullMenuSceneKnown = engine::RegisterComponent<FullMenuScene>();

class LevelEndTest : public testing::Test, protected TestGame {
 protected:
  // Start builds the usual scene first. The builder is then wrapped and the game scene loaded
  // again, since only a scene built after that holds the test modules.
  void Open(const Modules& present) {
    diary.clear();
    modules = present;
    Start("phone", {"--level", "killer:easy:1"});
    auto& world = App().World();
    // The former builder is kept by value inside the new one and still builds the other scenes.
    // The name picks the tag: "Menu" becomes FullMenuScene, without a GameManager.
    world.BuildScene = [usual = world.BuildScene](const std::string& name, engine::Node& root) {
      if (name != "Game" && name != "Menu") return usual(name, root);
      const std::string scene =
          "<node fill=''><Full" + name + "Scene/><node id='_gameManager'>" +
          (name == "Game" ? "<GameManager/>" : "") +
          "</node><node id='_windowsManager' fill=''><Canvas/><BackButtonHandler/>"
          "<LockableWindowsManager settings='game, menus, sheets'/></node></node>";
      return engine::Template::Parse(scene, name, nullptr)->Instantiate(&root) != nullptr;
    };
    core::SceneHelper::LoadScene(core::ProjectScenes::Game);
    Do({"wait 1"});
  }
  // Drops the callbacks kept in the global, so the next test does not begin with those of a
  // finished game.
  ~LevelEndTest() override { modules = {}; }

  // Three wrong numbers in the first cells of a row lose the level: row 0 uses cells 0 to 2, row 1
  // cells 9 to 11.
  void Lose(int row = 0) { Enter(9 * row, 9 * row + 3, 1); }
  // The level has 18 empty cells, 0 to 17; filling them rightly wins it.
  void Win() { Enter(0, 18); }
  void Tell(RewardedState state) { modules.Offer(state, {.Count = 1}); }
  // Also empties the diary, so each check sees just what was added since the last one.
  static std::string TakeDiary() { return std::exchange(diary, {}); }
};

// However the video ends, the player is back at his board, with all of its controls.
TEST_F(LevelEndTest, ASecondChanceGoesOnWithTheLevel) {
  using enum RewardedState;
  // One video with a pop-up, one without, and one that fails. The second has no ClosedPopup, so
  // FinallyDone must give the board back; in the third, Error does everything alone.
  for (const std::vector<RewardedState>& states :
       {std::vector{PopupShown, ShownAd, CompletedAd, ClosedAd, ClosedPopup, FinallyDone},
        {ShownAd, CompletedAd, ClosedAd, FinallyDone},
        {PopupShown, Error}}) {
    Open({});
    Lose();
    // Nothing may be offered after 0.4 seconds, and the offer must be there after 0.6, so the
    // pause lies between the two.
    Do({"wait 0.4"});
    EXPECT_EQ(TakeDiary(), "");
    Do({"wait 0.2"});
    EXPECT_EQ(TakeDiary(), "rewarded_gameover");
    for (const RewardedState state : states) Tell(state);
    // Three were made and one is taken back, so the next mistake loses again.
    EXPECT_EQ(Model().Data().Statistics.Mistakes, 2);
    EXPECT_FALSE(Service<puzzle::GameHistory>().HasOpenLoss());
    const float time = Model().Data().Statistics.TimePlayed;
    Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0)), "wait 3", "tap _pauseButton"});
    EXPECT_GT(Model().Data().Statistics.TimePlayed, time + 2);
    EXPECT_EQ(Model().GetCell(5), Answer(5, 0));
    // The cells of a paused board show no text, which serves here as the sign of a pause.
    EXPECT_EQ(Play("text " + Cell(0, 2)), "") << "it is paused";
  }
}

// The last hint is spent; one more is a video away, and waits where the level does.
TEST_F(LevelEndTest, AHintIsEarnedAlsoTooLate) {
  using enum RewardedState;
  Open({});
  // The first tap on the hint button spends the last hint on cell 0. The second finds none left
  // and asks for a video.
  Do({"tap " + Cell(0, 0), "tap _hintButton", "tap " + Cell(1, 0), "tap _hintButton"});
  EXPECT_EQ(TakeDiary(), "rewarded_hint");
  EXPECT_EQ(Play("text " + Cell(0, 2)), "") << "the level stands still";
  for (const RewardedState state : {ShownAd, CompletedAd, FinallyDone}) Tell(state);
  EXPECT_EQ(Model().Data().HintsCount(), 1);
  EXPECT_EQ(Model().GetCell(1), 0) << "it is there for whenever he wants it";

  // The earned hint goes to cell 1, still selected. The next tap has none to spend and opens
  // another offer.
  Do({"tap _hintButton", "tap " + Cell(2, 0), "tap _hintButton"});
  EXPECT_EQ(Model().GetCell(1), Answer(1, 0));
  Service<SleepController>().ForceQuit();
  Do({"wait 1"});
  // The level is already left when the reward comes. It has to reach the saved level, as
  // continuing shows one hint.
  for (const RewardedState state : {ShownAd, CompletedAd, FinallyDone}) Tell(state);
  Do({"tap _continueButton", "wait 1"});
  EXPECT_EQ(Model().Data().HintsCount(), 1);
}

TEST_F(LevelEndTest, WhoDeclinesTheChanceIsAskedAgainUnlessHeTakesAnotherLevel) {
  Open({});
  Lose();
  Do({"wait 0.6"});
  // Closing the pop-up decides nothing yet; FinallyDone opens the choice of a level.
  Tell(RewardedState::ClosedPopup);
  Tell(RewardedState::FinallyDone);
  // Closing that choice repeats the loss with its pause, hence the second offer. No loss is
  // reported, as nothing was chosen.
  Do({"wait 0.5", "tap _closeButton", "wait 1"});
  EXPECT_EQ(TakeDiary(), "rewarded_gameover, rewarded_gameover");
  Tell(RewardedState::CompletedAd);
  Tell(RewardedState::FinallyDone);
  Do({"tap " + Cell(5, 0), "key " + std::to_string(Answer(5, 0)), "tap _pauseButton", "wait 0.5",
      "tap _resumeButton", "wait 0.5"});
  EXPECT_EQ(Model().GetCell(5), Answer(5, 0));

  // The answer modulo 9 plus 1 is a wrong digit that stays within 1 to 9: 4 becomes 5 and 9
  // becomes 1. With two mistakes still counted, this one loses the level.
  Do({"tap " + Cell(6, 0), "key " + std::to_string(Answer(6, 0) % 9 + 1), "wait 0.6"});
  Tell(RewardedState::FinallyDone);
  Do({"wait 0.5", "tap _restartButton", "wait 2"});
  EXPECT_EQ(TakeDiary(), "rewarded_gameover, loss reported");
  EXPECT_EQ(Model().GetCell(5), 0);
}

TEST_F(LevelEndTest, TheLevelOfADayBeginsAnewAndLeadsBackToItsCalendar) {
  Open({});
  auto& level = Service<puzzle::CrossSceneData>();
  // The kind of level is read from this object, so it has to be set before the scene is loaded.
  level.SetLevelMetaInfo(std::make_shared<daily_challenge::DcLevelInfo>());
  level.GameStartedFromCalendar = true;
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  Do({"wait 1"});
  Lose();
  Do({"wait 0.6"});
  // A daily level offers no choice of difficulty, so it restarts without a tap.
  Tell(RewardedState::FinallyDone);
  Do({"wait 2"});
  EXPECT_EQ(TakeDiary(), "rewarded_gameover_dc, loss reported");
  EXPECT_EQ(level.From, "game_over_restart");
  EXPECT_EQ(Model().GetCell(0), 0);

  Service<SleepController>().ForceQuit();
  Do({"wait 1"});
  EXPECT_EQ(TakeDiary(), "calendar from force_quit");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _startButton"))) << "nothing opens below it";
}

TEST_F(LevelEndTest, NothingComesAfterTheLevelWasLeft) {
  Open({.HasWinScreen = true});
  Lose();
  // Leaves during the pause before the offer; the cases below leave during the offer and during
  // the pause before a win.
  Service<SleepController>().ForceQuit();
  Do({"wait 2", "tap _startButton"});
  EXPECT_EQ(TakeDiary(), "");

  Open({});
  Lose();
  Do({"wait 0.6"});
  Service<SleepController>().ForceQuit();
  Do({"wait 1"});
  // The late answer reaches a callback whose level is gone, and must do nothing.
  Tell(RewardedState::CompletedAd);
  Tell(RewardedState::FinallyDone);
  Do({"wait 1", "tap _startButton"});

  Open({.HasWinScreen = true});
  Win();
  Service<SleepController>().ForceQuit();
  // Won had turned input off, so this tap works only if leaving the level turned it on again.
  Do({"wait 2", "tap _startButton"});
  EXPECT_EQ(TakeDiary(), "");
}

TEST_F(LevelEndTest, AWinIsPraisedAfterItsAdvert) {
  for (const AdState end : {AdState::closed, AdState::noads}) {
    Open({.HasAdvert = true, .HasWinScreen = true});
    auto& ads = Service<services::IAdsSudokuManager>();
    TakeDiary();
    Win();
    Do({"wait 1.5"});
    EXPECT_EQ(TakeDiary(), "end_level");
    ads.InterstitialStateChanged.Raise(AdState::shown);
    Do({"wait 1"});
    EXPECT_EQ(TakeDiary(), "");
    // The end is followed by one more closed, as real adverts may do. Praise must still come once.
    ads.InterstitialStateChanged.Raise(end);
    ads.InterstitialStateChanged.Raise(AdState::closed);
    Do({"wait 1"});
    EXPECT_EQ(TakeDiary(), "praise");
  }
}

TEST_F(LevelEndTest, TheWindowMayChangeItsSizeBeforeTheWinIsPraised) {
  Open({.HasWinScreen = true});
  Win();
  Do({"resize 800 1000", "wait 0.2"});
  // The Y axis points up, so the lowest cell of the first column holds the corner with the board's
  // smallest X and Y.
  const engine::Rect corner = engine::FindShown(App().World(), Cell(0, 8))->WorldBounds();
  Do({"wait 2"});
  EXPECT_NEAR(modules.BoardPlace.X, corner.X, 0.01);
  EXPECT_NEAR(modules.BoardPlace.Y, corner.Y, 0.01);
}

TEST_F(LevelEndTest, OneThingIsSaidAfterAWin) {
  Open({.HasAdvert = true, .HasWinScreen = true, .IsRatingDue = true});
  auto& difficulties = Service<puzzle::UnlockDifficultyController>();
  // One easy level is noted as solved, so this win makes two and brings the unlock message due
  // together with the rating.
  difficulties.SaveSolvedCount(puzzle::LevelDifficulty::Easy, 1);  // the second one opens Medium
  Win();
  Do({"wait 1.5"});
  EXPECT_EQ(TakeDiary(), "praise") << "without an advert";
  // Does what a real win screen would do once it has appeared.
  modules.OnFinishAppear();
  EXPECT_EQ(TakeDiary(), "rating core");
  // The unlock message was not opened, yet it counts as told, because the rating took its place.
  EXPECT_FALSE(difficulties.NeedShowUnlockPopup(difficulties.GetLastUnlockedDifficulty()));
}

TEST_F(LevelEndTest, ThePuzzleThatTheProgramEndedInIsOpenedAgain) {
  Open({});
  // Stores the state in which the program was closed, which LoadNextScene then reads to decide
  // where to go on.
  Service<core::IDataProvider>().SetValue(GameData::Key,
                                          GameData{.LoadGameScene = true, .IsMathPuzzle = true});
  LoadNextScene();
  Do({"wait 1"});
  EXPECT_EQ(TakeDiary(), "math puzzle");
}

}  // namespace
}  // namespace app
