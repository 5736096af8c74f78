// The start screen, with everything that it can lead to.
#include "menus/start/main_menu_window_controller.h"

#include <gtest/gtest.h>

#include "app/test_game.h"
#include "awards/store/i_awards_manager.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "liveops/screens/banner/live_ops_banner.h"
#include "menus/contract/options_window.h"
#include "menus/contract/select_difficulty_window.h"
#include "menus/start/tab_bar_tabs_provider.h"
#include "menus/statistics/statistics_window.h"
#include "menus/support/i_privacy_notification_manager.h"
#include "todays_goals/screens/test_goals.h"

namespace app {
namespace {

struct TestAwards : awards::IAwardsManager {
  int Count = 5;
  int GetTotalUnwatched() const override { return Count; }
  bool HasScreen() const override { return true; }
  void OpenScreen() override { Say("awards"); }
};
struct OpenedCalendar : daily_challenge::ISudokuDcController {
  bool HasCalendar() const override { return true; }
  void OpenCalendar(daily_challenge::ShowCalendarPlacement, const std::string& from) override {
    // The calendar may open only when no window is on top and the start screen is gone or
    // inactive. Otherwise ", too early" is added to the entry, and the comparison in the test
    // fails.
    const bool isCovered = core::Service<ui::IWindowsManager>().GetTop();
    const auto* screen = engine::World::Get().FindAny<menus::MainMenuWindowView>();
    const bool isEarly = isCovered || (screen && screen->Owner().IsActive());
    Say("calendar from " + from + (isEarly ? ", too early" : ""));
  }
};
struct TestStatistics : menus::IStatisticsWindow {
  void Open(const menus::StatisticsWindowSettings& settings) override {
    Say("statistics from " + settings.From);
  }
};
// Has one notice, a toast that is seen until the player leaves it.
struct TestPrivacy : menus::IPrivacyNotificationManager {
  bool IsDue = true, IsSeen = false;
  bool IsOpeningPrivacyNotification() const override { return IsSeen; }
  menus::PrivacyNotice TryToShowPrivacyNotification(ui::IWindowsManager&, engine::Node&,
                                                    std::function<void()>) override {
    // Hands the notice out once: the first call turns IsDue into IsSeen and answers Toast, and the
    // next one answers None.
    IsSeen = std::exchange(IsDue, false);
    return IsSeen ? menus::PrivacyNotice::Toast : menus::PrivacyNotice::None;
  }
  void StartScreenLeft() override {
    IsSeen = false;
    Say("notice skipped");
  }
};
struct TestSheet : menus::ISelectDifficultyWindow {
  void Open(const menus::SelectDifficultyWindowSettings& settings) override {
    // Tells apart whether the screen knew of a saved level when the sheet was asked for.
    Say(settings.IsProgressExist ? "sheet beside a saved level" : "sheet");
  }
};
struct TestOptions : menus::IOptionsWindow {
  void Open(const menus::OptionsWindowModel& model) override { Say("options from " + model.From); }
};

// A scene with the start screen, in which those are there.
class StartStage : public core::SceneContext {
 public:
  // Static, because the scene makes this component from a template and a test has no other way to
  // hand it anything. They outlast a test, so the fixture's destructor resets HasNotice and Goals,
  // while Open sets HasModules each time.
  static inline bool HasModules = true, HasNotice = false;
  static inline todays_goals::TestGoals* Goals = nullptr;
  void OnStart() override {
    _windowsManager->Open<menus::MainMenuWindowController>(
        menus::MainMenuWindowSettings{.From = "st_game"});
    // An event that is over does so as soon as its banner is there.
    const auto banner = engine::World::Get().FindAny<liveops::LiveOpsBanner>();
    // Both are checked, since a stage may have no banner, or one whose callback is not set.
    if (banner && banner->RequestToShowPopup) banner->RequestToShowPopup();
  }

 private:
  void InitContainer() override {
    _windowsManager->Initialize(core::ProjectContext::GetInstance<ui::ILocalizationListener>());
    Bind<ui::IWindowsManager>(_windowsManager.Get());
    // Bound by its bare address: the goals belong to the test and have to live as long as this
    // scene.
    if (Goals) Bind<todays_goals::ITodaysGoalsUiDataProvider>(Goals);
    if (!HasModules) {
      // The interface's own defaults serve here as awards without a screen, and nothing else is
      // bound after them.
      Bind<awards::IAwardsManager>(std::make_unique<awards::IAwardsManager>());
      return;
    }
    Bind<awards::IAwardsManager>(std::make_unique<TestAwards>());
    Bind<daily_challenge::ISudokuDcController>(std::make_unique<OpenedCalendar>());
    Bind<menus::IStatisticsWindow>(std::make_unique<TestStatistics>());
    if (HasNotice) Bind<menus::IPrivacyNotificationManager>(std::make_unique<TestPrivacy>());
    Bind<menus::ISelectDifficultyWindow>(std::make_unique<TestSheet>());
    Bind<menus::IOptionsWindow>(std::make_unique<TestOptions>());
  }
  // Bears the id of the node in Open's template. It has to stand above Described, which takes its
  // address, because an alias in a class sees only members declared before it.
  engine::Ref<ui::WindowsManager> _windowsManager;

 public:
  using Described = engine::Fields<&StartStage::_windowsManager>;
};
// Runs before the tests do, so that the tag StartStage is known when Open parses its template.
const bool StartStageKnown = engine::RegisterComponent<StartStage>();

class StartScreenTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  StartScreenTest() { SetGroups(R"("ab_onbrd_new":"")", R"("statistics_enabled":0)"); }
  // After a minute in a level.
  void Open(bool hasModules) {
    // The 65 seconds put more than a minute on the level's clock and leave a saved level for the
    // continue button.
    Start(GetParam(), {"--level", "killer:easy:1"});
    Do({"wait 65"});
    auto& world = App().World();
    // The capture copies the former builder before it is replaced. The lambda needs it for other
    // scenes, such as the game that the continue button leads to.
    world.BuildScene = [usual = world.BuildScene](const std::string& name, engine::Node& root) {
      if (name != "stage") return usual(name, root);
      std::string error;
      const auto scene = engine::Template::Parse(
          "<node fill=''><StartStage/><node id='_windowsManager' fill=''><Canvas/>"
          "<LockableWindowsManager settings='menus'/><BackButtonHandler/></node></node>",
          name, &error);
      EXPECT_EQ(error, "");
      return scene->Instantiate(&root) != nullptr;
    };
    // Set before the load, as InitContainer reads it while the stage is built.
    StartStage::HasModules = hasModules;
    world.Load("stage");
    Do({"wait 0.5"});
    // Throws away what the level reported, so that TakeActions sees only what is done on the start
    // screen.
    services::AnalyticsPlugin::TakeEvents();
  }
  // Goals may point to a local of the test that has just ended, so it must not reach the next one.
  // The diary is emptied for the same reason.
  ~StartScreenTest() override {
    StartStage::HasNotice = false;
    StartStage::Goals = nullptr;
    diary.clear();
  }
  // What the screen has reported as done on it.
  static std::string TakeActions() {
    // Cuts the value out of each event that has an action and puts a space after it:
    // "action":"options" adds "options ". Events without one are skipped. The call empties the
    // list, so each check starts afresh.
    std::string actions;
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents()) {
      const std::string key = "\"action\":\"";
      const std::size_t start = event.find(key);
      if (start == event.npos) continue;
      const std::size_t from = start + key.size();
      actions += event.substr(from, event.find('"', from) - from) + " ";
    }
    return actions;
  }
  static std::string TakeDiary() { return std::exchange(diary, {}); }
};
INSTANTIATE_TEST_SUITE_P(Devices, StartScreenTest, EveryDevice, DeviceName);

TEST_P(StartScreenTest, EveryButtonLeadsSomewhere) {
  Open(true);
  EXPECT_EQ(Play("text _awardsButton/_counterText"), "5");
  // The start button gives the sheet beside a saved level because Open has played one before.
  Do({"tap _awardsButton", "tap _settingsButton", "tap _startButton"});
  EXPECT_EQ(TakeDiary(), "awards, options from start, sheet beside a saved level");
  EXPECT_EQ(TakeActions(), "awards options new_game ");
}

TEST_P(StartScreenTest, EveryTabLeadsSomewhere) {
  for (const auto& [tab, expected] : std::map<std::string, std::string>{
           {"1", ""}, {"2", "calendar from start"}, {"3", "statistics from start"}}) {
    // Opened anew for each tab, since a tab may lead away from the screen. The first is the start
    // screen's own and must leave the diary empty.
    Open(true);
    Do({"tap TabBarButton#" + tab, "wait 1"});
    EXPECT_EQ(TakeDiary(), expected) << tab;
  }
  // From another screen the calendar waits too until that one has gone.
  Open(true);
  // Calls the provider as if the calendar's tab had been clicked on the statistics screen. The
  // entry must come without ", too early".
  core::Service<menus::TabBarTabsProvider>().OnTabClicked(
      ui::TabBarButtonType::Statistic, ui::TabBarButtonType::DailyChallenge, "statistics");
  Do({"wait 1"});
  EXPECT_EQ(TakeDiary(), "calendar from statistics");
}

TEST_P(StartScreenTest, NothingIsSeenThatIsNotThere) {
  Open(false);
  EXPECT_TRUE(IsSeen("_startButton"));
  EXPECT_FALSE(IsSeen("_awardsButton"));
}

TEST_P(StartScreenTest, TheSavedLevelGoesOn) {
  Open(false);
  const std::string text = Play("text _continueButtonText");
  // Nine characters take in the difficulty and the minutes but not the seconds, which may vary.
  EXPECT_EQ(text.substr(0, 9), "Easy, 01:");
  core::Service<ui::LocalizationController>().SetLanguage("de");
  // Dropping the four letters of "Easy" keeps the comma and the time, so only the word may change
  // with the language.
  EXPECT_EQ(Play("text _continueButtonText"), "Leicht" + text.substr(4));
  Do({"tap _continueButton", "wait 1"});
  EXPECT_EQ(Model().Config().LevelId, 1);
  // The time shows that the saved level goes on; a fresh start of the same level would begin near
  // zero.
  EXPECT_GE(Model().Data().Statistics.TimePlayed, 60);
}

TEST_P(StartScreenTest, ALostSaveLeavesAScreenThatWorks) {
  Open(true);
  // The saves vanish while the continue button is still on the screen. The tap then finds nothing
  // to go on with, and must take the button away without blocking the others.
  core::Service<puzzle::ISaveManager>().ClearAllData();
  Do({"tap _continueButton", "wait 1"});
  EXPECT_FALSE(IsSeen("_continueButton"));
  Do({"tap _awardsButton"});
  EXPECT_EQ(TakeDiary(), "awards");
}

TEST_P(StartScreenTest, NoButtonMovesWhenTheGoalsCome) {
  // Replaces the groups of the constructor, and has to come before Open starts the game.
  SetGroups(R"("ab_onbrd_new":"","ab_tdgoals_new":"ab_tdgoals_new")");
  todays_goals::TestGoals goals;
  goals.AreKnown = false;
  StartStage::Goals = &goals;
  Open(true);
  const auto places = [&] {
    std::vector<engine::Vec2> all;
    for (const char* id : {"_startButton", "_continueButton", "_bannerController"})
      all.push_back(Node(id).WorldPosition());
    return all;
  };
  const auto before = places();
  engine::Input& input = engine::Input::Get();
  // The finger goes down before the goals come and is lifted at the same place afterwards. The tap
  // counts only if the start button has neither moved nor lost the press.
  input.Press(1, before[0]);
  goals.AreKnown = true;
  goals.OnInitialized.Raise();
  Do({"wait 1"});
  EXPECT_TRUE(IsSeen("_todaysGoalsBanner"));
  // Only the upright tablet has room for both the logo and the banner.
  EXPECT_EQ(IsSeen("_logo"), std::string(GetParam()) == "tablet-portrait") << "its place is taken";
  EXPECT_EQ(places(), before);
  input.Release(1, before[0]);
  EXPECT_EQ(TakeDiary(), "sheet beside a saved level");
  goals.Change(todays_goals::TodaysGoalsWidgetState::Hidden);
  EXPECT_TRUE(IsSeen("_logo"));
  // Ends the game while goals still exists, since the stage knows it only by its address.
  End();
}

TEST_P(StartScreenTest, EscapeLeavesTheGameRunning) {
  // Set before Open, as the stage binds the notice while it is built. The first Escape is then
  // used up by the notice, and only the second minimises the game; neither may quit it.
  StartStage::HasNotice = true;
  Open(true);
  Do({"key Escape"});
  EXPECT_EQ(TakeDiary(), "notice skipped");
  EXPECT_FALSE(App().IsMinimised());
  Do({"key Escape"});
  EXPECT_TRUE(App().IsMinimised());
  EXPECT_FALSE(App().IsQuitting());
}

}  // namespace
}  // namespace app
