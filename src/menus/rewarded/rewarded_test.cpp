// What is offered for a video, with and without the pop-up that asks.
#include "engine/device/http_client.h"
#include "engine/ui/components.h"
#include "menus/contract/tutorial_provider.h"
#include "menus/rewarded/ad_warning_controller.h"
#include "menus/rewarded/ad_warning_window_controller.h"
#include "menus/rewarded/rewarded_manager.h"
#include "menus/rewarded/rewarded_popup_vc.h"
#include "services/config/config_controller.h"
#include "services/local/analytics_plugin.h"
#include "services/local/local_plugins.h"
#include "ui/kit/loader_rotation_animation.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"
#include "ui/windows/client_windows.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace menus;
using services::AdState;
using services::RewardedState;
using ui::Diary;

// Adverts that do nothing by themselves: ShowRewardedVideo marks a video as shown and counts it,
// and the states come when a test calls Tell.
struct TestAds : services::IAdsSudokuManager {
  bool HasVideos = true, IsReady = true, IsShown = false;
  int Count = 0;  // of videos that began

  bool HasRewarded() const override { return HasVideos; }
  bool IsInterstitialReady(const std::string&) const override { return IsReady; }
  bool IsRewardedShown() const override { return IsShown; }
  bool IsRewardedReady(const std::string&) const override { return HasVideos && IsReady; }
  bool ShowRewardedVideo(const std::string& placement) override {
    if (!IsRewardedReady(placement)) return false;
    IsShown = true;
    ++Count;
    return true;
  }
  void Tell(std::initializer_list<AdState> states) {
    for (const AdState state : states) {
      // Cleared before the state is raised, so that a listener can ask for the next video right
      // away; ShowReward refuses while one is shown.
      if (state == AdState::closed || state == AdState::noads) IsShown = false;
      RewardedStateChanged.Raise(state);
    }
  }
};

// Lies beneath the pop-up, so that tests can see what is on top once it has gone.
struct BoardWindow : ui::AbstractWindowViewController {
  std::string ScreenId() const override { return "board"; }
};
const bool BoardWindowKnown = engine::RegisterComponent<BoardWindow>();

// Knows one key and answers 1; for others it returns false and leaves the value untouched. The
// value is written as an int, so it must be read as one.
struct Forcing : services::IConfigController {
  bool Read(std::string_view key, void* value, const engine::TypeInfo&) const override {
    if (key == "immediate_cash_attempt") *static_cast<int*>(value) = 1;
    return key == "immediate_cash_attempt";
  }
};
struct Tutorials : ITutorialProvider {
  // Static, because the context owns the provider and tests have no pointer to it. It outlasts a
  // test, so whoever changes it must leave it true.
  static inline bool AreRead = true;
  bool IsTutorialComplete(puzzle::GameMode) const override { return AreRead; }
};
class TestProject : public core::ProjectContext {
  void InitContainer() override {
    Bind<services::IConfigController>(std::make_unique<Forcing>());
    Bind<ITutorialProvider>(std::make_unique<Tutorials>());
    auto* windows = engine::World::Get().FindAny<ui::WindowsManager>();
    Bind<ui::IWindowsManager>(windows);
    Bind<ui::ClientWindows>(std::make_unique<ui::ClientWindows>(*windows));
  }
};

class RewardedTest : public ui::WindowsTest {
 protected:
  RewardedTest() {
    engine::SetNetworkReachable(true);
    // Says how the context is made; tests that rely on its services call Instance() first.
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<TestProject>(); };
    manager->Owner().Add<ui::BackButtonHandler>();
    Initialize({{},
                {Entry("BoardWindow"), ui::ViewData("RewardedPopupVc", "menus/rewarded/popup"),
                 ui::ViewData("AdWarningWindowController", "menus/rewarded/ad_warning")},
                {}});
    manager->Open<BoardWindow>();
    // Throws away the events of the set-up, so that the first Take holds just what the offer
    // caused.
    services::AnalyticsPlugin::TakeEvents();
  }
  // The network state and the maker of the context are global and would otherwise leak into the
  // next test.
  ~RewardedTest() override {
    engine::SetNetworkReachable({});
    core::ProjectContext::Make = {};
  }

  // Makes a new manager with this one item. Key and count are overwritten, so Ask always finds it
  // as "hint" and an ordinary reward is 3, whatever the test passed.
  void Offer(RewardedItem item, const std::string& who = "") {
    item.Key = "hint";
    item.CountRewards = 3;
    rewards = std::make_unique<RewardedManager>(
        ads, RewardedManagerSettings{.RewardedItems = {item}},
        [this](auto request) { manager->Open<RewardedPopupVc>(std::move(request), true); });
    Ask(who);
  }
  // Asks the present manager again, so a test can put a new offer in the place of a running one.
  // The name in front tells whose callback spoke.
  void Ask(const std::string& who = "") {
    rewards->GetReward("hint", [who](RewardedState state, const auto& data) {
      // Reports sent before this state are written first, which keeps the true order: report=1
      // stands before CompletedAd=3.
      SayReports();
      Diary::Say(who + engine::EnumName(state) +
                 (data.Count ? "=" + std::to_string(data.Count) : "") +
                 (data.IsFreeAfter ? " free" : ""));
    });
    // Gives a pop-up the time to come up before the test goes on.
    Wait(1);
  }
  // Counts 60 frames to a second, so 0.1 is 6 frames. Rounding keeps a product that falls just
  // short of a whole number from losing a frame.
  void Wait(double seconds) { Frames(static_cast<int>(std::lround(seconds * 60))); }
  engine::Node* Find(const char* id) { return manager->GetTop()->GetView()->Find(id); }
  bool IsSeen(const char* id) { return Find(id)->IsActive(); }
  void Press(const char* id) { Tap(Find(id)->WorldBounds().Center()); }
  bool IsOpen() { return manager->IsOpened<RewardedPopupVc>(); }

  // What was said until now, with the reports of how offers ended: 0 for nothing, 1 for a reward, 2
  // for a special one.
  static std::string Take() {
    SayReports();
    return Diary::Take();
  }
  static void SayReports() {
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
      if (const auto state = event.find("\"state\":"); state != std::string::npos)
        Diary::Say(std::string("report=") + event[state + 8]);
  }

  services::LocalPlugins plugins;
  TestAds ads;
  // Declared after the adverts and so destroyed before them, as it works with a reference to them.
  std::unique_ptr<RewardedManager> rewards;
};

// FreeAfter 1 keeps the pop-up away, so a missing video gives the reward at once. The second case
// repeats completed, before and after closed, and still expects one reward; the third closes too
// soon and gets none.
TEST_F(RewardedTest, WithoutAPopupAVideoComesAtOnce) {
  using enum AdState;
  const struct {
    bool IsReady;
    std::initializer_list<AdState> States;
    const char* Said;
  } cases[] = {
      {true, {shown, completed, closed}, "ShownAd report=1 CompletedAd=3 ClosedAd FinallyDone"},
      {true,
       {shown, completed, completed, closed, completed},
       "ShownAd report=1 CompletedAd=3 ClosedAd FinallyDone"},
      {true, {shown, closed}, "ShownAd ClosedAd report=0 FinallyDone"},
      {true, {noads}, "report=1 CompletedAd=3 free FinallyDone"},
      {false, {}, "report=1 CompletedAd=3 free FinallyDone"},
  };
  for (const auto& [isReady, states, said] : cases) {
    ads.IsReady = isReady;
    Offer({.FreeAfter = 1});
    ads.Tell(states);
    EXPECT_EQ(Take(), said);
    EXPECT_FALSE(IsOpen());
  }

  // No item has this key, so the answer is an Error that carries a code.
  rewards->GetReward("hnit", [](RewardedState state, const auto& data) {
    Diary::Say(engine::EnumName(state) + " " + std::to_string(data.Error->Code()));
  });
  EXPECT_EQ(Take(), "Error 10004");
}

TEST_F(RewardedTest, AVideoThatIsClosedTooSoonCanBeWatchedAgain) {
  Offer({.ShowPopup = true});
  EXPECT_EQ(Take(), "SceneLoaded PopupShown");
  Press("_adButton");
  // Closed without completed: the pop-up stays open and its button works again, so the second
  // press begins another video.
  ads.Tell({AdState::shown, AdState::closed});
  Press("_adButton");
  ads.Tell({AdState::shown, AdState::completed, AdState::closed});
  // Six frames after the video the reward is given but the pop-up has not finished closing; the
  // last three reports come within the next half second.
  Wait(0.1);
  EXPECT_EQ(Take(), "ShownAd ClosedAd ShownAd report=1 CompletedAd=3 ClosedAd")
      << "it is still closing";
  Wait(0.5);
  EXPECT_EQ(Take(), "ClosedPopup SceneUnloaded FinallyDone");
  EXPECT_EQ(manager->GetTop()->ScreenId(), "board");
}

TEST_F(RewardedTest, OnlyOneVideoIsAskedForAtATime) {
  Offer({.ShowPopup = true});
  Press("_adButton");
  // Presses everything once before the video is shown and again while it runs. Neither a second
  // video nor a closing may come of it.
  for (const char* button : {"_adButton", "_cancelButton"}) Press(button);
  PressBack();
  ads.Tell({AdState::shown});
  for (const char* button : {"_adButton", "_cancelButton"}) Press(button);
  PressBack();
  EXPECT_EQ(ads.Count, 1);
  ads.Tell({AdState::completed, AdState::closed});
  Wait(1);
  EXPECT_EQ(
      Take(),
      "SceneLoaded PopupShown ShownAd report=1 CompletedAd=3 ClosedAd ClosedPopup SceneUnloaded "
      "FinallyDone");

  Offer({.ShowPopup = true});
  Press("_adButton");
  // Where no video came, the locks are lifted: back closes the pop-up, and the offer ends with
  // report=0.
  ads.Tell({AdState::noads});
  PressBack();
  Wait(1);
  EXPECT_EQ(Take(), "SceneLoaded PopupShown ClosedPopup SceneUnloaded report=0 FinallyDone");
}

TEST_F(RewardedTest, AVideoIsWaitedForASecondAtATime) {
  ads.IsReady = false;
  // Asking finds no video, which is the first try and opens the pop-up. The two presses below are
  // the second and third, so the first round ends with nothing and the next with the free reward.
  Offer({.FreeAfter = 3});
  EXPECT_EQ(Take(), "SceneLoaded PopupShown") << "none was there";
  EXPECT_TRUE(IsSeen("_noVideoPicture"));
  const engine::Ref seconds = Find("_spinnerTimerText")->Get<engine::Text>();
  for (const char* end :
       {"", "report=1 CompletedAd=3 free ClosedPopup SceneUnloaded FinallyDone"}) {
    Press("_adButton");
    EXPECT_EQ(seconds->GetText(), "7");
    // Of the 7 seconds half a one is left, and it shows as 1: the rest is rounded up. At 7.1 it
    // shows 0.
    Wait(6.5);
    EXPECT_EQ(seconds->GetText(), "1");
    EXPECT_TRUE(IsSeen("_spinnerObject"));
    Wait(0.6);
    EXPECT_EQ(seconds->GetText(), "0");
    Wait(1);
    EXPECT_EQ(Take(), end);
  }

  // With FreeAfter -1 nothing is given for waiting. The video becomes ready after 6.9 seconds, and
  // the pop-up must still take it before the 7 are over.
  Offer({});
  Press("_adButton");
  Wait(6.9);
  ads.IsReady = true;
  Wait(0.2);
  EXPECT_EQ(ads.Count, 1) << "it came in the last moment";
  // Here the pop-up closes after an unfinished video, unlike the one that asks first, which stays
  // for another try.
  ads.Tell({AdState::shown, AdState::closed});
  Wait(1);
  EXPECT_EQ(
      Take(),
      "SceneLoaded PopupShown ShownAd ClosedAd ClosedPopup SceneUnloaded report=0 FinallyDone");
}

TEST_F(RewardedTest, ThePopupWaitsForTheNetwork) {
  core::ProjectContext::Instance();
  // The pop-up comes in both ways: first because it asks beforehand, then because there was no
  // video. When the network returns the wifi icon goes in both, but just the second carries on
  // waiting for a video.
  for (const bool isForced : {false, true}) {
    ads.IsReady = false;
    engine::SetNetworkReachable(false);
    Offer({.ShowPopup = !isForced});
    Press("_adButton");
    EXPECT_TRUE(IsSeen("_wifiIcon"));
    engine::SetNetworkReachable(true);
    Wait(1.1);
    EXPECT_FALSE(IsSeen("_wifiIcon"));
    EXPECT_EQ(IsSeen("_spinnerObject"), isForced);
    // Closes the pop-up, so that the next round starts from the board again.
    rewards->Abort();
    Wait(1);
  }
}

TEST_F(RewardedTest, WhereThereAreNoVideosNothingSpeaksOfThem) {
  ads.HasVideos = false;
  engine::SetNetworkReachable(false);
  // There is neither a video nor a network, yet one press gives the reward, as the offer waits for
  // neither.
  Offer({.FreeAfter = 1, .ShowPopup = true});
  for (const char* part : {"_wifiIcon", "_adsObject", "_spinnerObject", "_noVideoPicture"})
    EXPECT_FALSE(IsSeen(part)) << part;
  Press("_adButton");
  EXPECT_EQ(Take(), "SceneLoaded PopupShown report=1 CompletedAd=3 free");
  Wait(1);
  EXPECT_EQ(Take(), "ClosedPopup SceneUnloaded FinallyDone");
}

// Nothing of the old offer may be taken for the new one.
TEST_F(RewardedTest, ANewOfferTakesThePlaceOfTheOldOne) {
  Offer({.ShowPopup = true}, "old ");
  Press("_adButton");
  ads.Tell({AdState::shown});
  Take();
  // The old video is still running. Its completed and closed come after the new offer has begun
  // and must not reward it; the old offer still sends report=0, but its callback is silent.
  rewards->Abort();
  Frame();
  Ask("new ");
  ads.Tell({AdState::completed, AdState::closed});
  Wait(1);
  EXPECT_EQ(Take(), "report=0 new SceneLoaded new PopupShown");
  // This time nobody aborts: asking again is enough to end the offer whose pop-up is open.
  Ask("newest ");
  PressBack();
  Wait(1);
  EXPECT_EQ(Take(),
            "newest SceneLoaded report=0 newest PopupShown newest ClosedPopup newest SceneUnloaded "
            "report=0 newest FinallyDone");
  EXPECT_FALSE(IsOpen());

  Offer({.FreeAfter = 1}, "old ");
  ads.Tell({AdState::shown});
  // The old video still fills the screen, so the new offer counts as having none and is free at
  // once. The reward that the old video then completes is not heard, so there is a single
  // report=1.
  Ask("new ");
  ads.Tell({AdState::completed, AdState::closed});
  EXPECT_EQ(Take(), "old ShownAd report=1 new CompletedAd=3 free new FinallyDone");
}

TEST_F(RewardedTest, AnAbortedPopupGoesAlsoWhileItComes) {
  Offer({.ShowPopup = true});
  rewards->Abort();
  Wait(1);
  Take();
  rewards->GetReward("hint", [](RewardedState, const auto&) {});
  // Two frames are too few for the pop-up to have come up, so the abort meets it on its way. The
  // board must be on top and subscribed again afterwards.
  Frames(2);
  rewards->Abort();
  Wait(1);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(manager->GetTop()->ScreenId(), "board");
  EXPECT_TRUE(manager->GetTop()->IsSubscribed());
}

TEST_F(RewardedTest, ASpecialButtonIsAnotherWay) {
  Offer({.ShowPopup = true,
         .SpecialButton = engine::TemplateRef("menus/rewarded/special_button"),
         .SpecialCountReward = 5});
  Take();
  auto& special = *manager->GetTop()->GetView()->GetInChildren<RewardedSpecialButton>();
  // Locks the video and cancel buttons, as a busy special button would. The presses on them do
  // nothing, while the special button itself still works and gives 5 instead of 3, with report=2.
  special.RequestFromButton.Raise(true, true);
  Press("_adButton");
  Press("_cancelButton");
  EXPECT_EQ(ads.Count, 0);
  Tap(special.Owner().WorldBounds().Center());
  Wait(1);
  EXPECT_EQ(Take(), "report=2 CompletedAd=5 ClosedAd ClosedPopup SceneUnloaded FinallyDone");
}

TEST_F(RewardedTest, WhoeverKnowsTheRulesIsWarnedOfAdverts) {
  core::ProjectContext::Instance();
  AdWarningController warnings(ads);
  // Of the four pairs just true with true warns, and it comes last, so no warning left open can
  // spoil an earlier check. It also leaves AreRead true for other tests.
  for (const bool isRead : {false, true})
    for (const bool isReady : {false, true}) {
      Tutorials::AreRead = isRead;
      ads.IsReady = isReady;
      EXPECT_EQ(warnings.TryShowAdWarning("start_level", [] {}), isRead && isReady);
      EXPECT_EQ(manager->GetTop()->ScreenId() == "ad_warning_screen", isRead && isReady);
    }
}

}  // namespace
