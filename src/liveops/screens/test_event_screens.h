#pragma once
// For tests: an event whose screen is the one of its package.
#include <algorithm>

#include "core/container/project_context.h"
#include "liveops/events/test_live_ops_events.h"
#include "liveops/screens/live_ops_event_pop_ups.h"
#include "liveops/screens/test_event_package.h"
#include "ui/windows/back_button.h"

namespace liveops {

class TestRewardPopUp : public EventRewardPopUpBase {
 public:
  void Open(EventRewardPopupSettings settings) override {
    ui::Diary::Say("rewards " + std::to_string(settings.Rewards.size()));
    _settings = std::move(settings);
  }
  void ShowLogic(ui::Action onComplete) override {
    EventRewardPopUpBase::ShowLogic(std::move(onComplete));
    core::Service<LiveOpsController>().CurrentEvent()->VisitReward();
  }
  void OnSubscribe() override {
    BackBy([this] { Claim(); });
  }

  using Described = engine::Extends<EventRewardPopUpBase>;

 private:
  void Claim() {
    _manager->Open<LiveOpsEventScreenBase>(
        EventScreenSettings{.OpenPlacement = LiveOpsScreenPlacement::RewardPopup});
    _settings.OnCloseCallback();
  }
  EventRewardPopupSettings _settings;
};
inline const bool TestRewardPopUpKnown = engine::Know<TestRewardPopUp>();

class TestTutorialPopUp : public LiveOpsEventTutorialPopUpBase {
 public:
  void Open(EventScreenSettings settings) override {
    ui::Diary::Say(settings.IsOnBoarding ? "first tutorial"
                   : settings.CurrentPage > 0
                       ? "tutorial from page " + std::to_string(settings.CurrentPage)
                       : "tutorial");
  }
  void OnSubscribe() override { BackBy(); }
  using Described = engine::Extends<LiveOpsEventTutorialPopUpBase>;
};
inline const bool TestTutorialPopUpKnown = engine::Know<TestTutorialPopUp>();

class EventScreensTest : public LiveOpsEventsTest {
 protected:
  struct Project : core::ProjectContext {
    static inline EventScreensTest* Test = nullptr;
    void InitContainer() override {
      Bind<ILiveOpsUiAdapter>(&Test->uiAdapter);
      Bind<ILiveOpsAppStateSender>(&Test->game);
    }
  };
  EventScreensTest() {
    Hold(*engine::DeviceProfile::Named("phone"));
    Project::Test = this;
    manager->Owner().Add<ui::BackButtonHandler>();
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
  }
  ~EventScreensTest() override {
    manager->Unload();  // its windows know the rest
    core::ProjectContext::Make = {};
  }

  // An event with so many levels in its stages, each of which ends with an award or with hints.
  void OpenEvent(LiveOpsEventType type, const std::string& screen, const std::vector<int>& stages,
                 bool hasAwards = true) {
    LiveOpsEventConfig& event = List(7, Local(4, 7));
    event.seasonal_type = type;
    LiveOpsSequence sequence;
    for (int stage = 0; stage < std::ssize(stages); ++stage) {
      for (int i = 0; i < stages[std::size_t(stage)]; ++i)
        sequence.Levels.push_back({stage, 1, std::to_string(sequence.Levels.size() + 1)});
      sequence.Rewards.push_back({"", hasAwards ? "award" : "hint",
                                  static_cast<int>(sequence.Levels.size()), std::min(stage, 1)});
    }
    event.is_preview = arePreviewed;
    std::map<std::string, std::string> levels{{"LiveOpsSequence", engine::ToJson(sequence)}};
    for (std::size_t i = 1; arePreviewed && i <= sequence.Levels.size(); ++i)
      levels["Preview/" + std::to_string(i)] =
          "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
    ServeLevels(7, levels);
    core::AssetBundleWriter screens = PackScreens(std::string(engine::EnumName(type)));
    const std::pair<const char*, const char*> more[] = {{"test_reward", "TestRewardPopUp"},
                                                        {"test_tutorial", "TestTutorialPopUp"},
                                                        {"test_banner", "TestBannerView"}};
    for (const auto& [name, component] : more)
      AddText(screens, name, "Template", std::string("<node fill=''><") + component + "/></node>");
    AddText(screens, "", "LiveOpsBundleData",
            R"({"UiScreenSettings": {"phone": {
        "UiTemplates": ["TestBannerView event/test_banner"],
        "ViewControllers": ["TestRewardPopUp event/test_reward",
            "TestTutorialPopUp event/test_tutorial", ")" +
                screen + R"("]}},
        "Awards": [{"Quality": 1, "Sprite": "event/medal_1"},
                   {"Quality": 2, "Sprite": "event/medal_2"}]})");
    service.Files["/screens7"] = screens.ToBytes();
    Open();
    core::ProjectContext::Instance().Bind<LiveOpsController>(controller);
    if (!isFirstEvent) controller->CompleteTutorial(type);
    Frames(5);
  }
  bool arePreviewed = false;  // the package has a picture for each level
  bool isFirstEvent = false;  // nobody has explained events yet
  void Solve(int level) { Win(std::to_string(level)); }
  void Show(LiveOpsScreenPlacement placement = LiveOpsScreenPlacement::Banner) {
    EXPECT_TRUE(controller->OpenLiveOpsEventScreen(placement));
    Wait(0.5);
  }
  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60)); }
  template <class T>
  T& Top() {
    return dynamic_cast<T&>(*manager->GetTop());
  }
};

}  // namespace liveops
