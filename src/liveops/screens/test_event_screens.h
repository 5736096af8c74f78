#pragma once
// For tests: events with the screens that those of the season have.
#include <algorithm>
#include <set>

#include "core/container/project_context.h"
#include "engine/base/files.h"
#include "liveops/events/test_live_ops_events.h"
#include "liveops/screens/popups/event_finished_pop_up_vc.h"
#include "liveops/screens/popups/event_reward_pop_up_vc.h"
#include "liveops/screens/popups/live_ops_event_tutorial_pop_up_vc.h"
#include "source_folder.h"
#include "ui/controls/rise_animation.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"

namespace liveops {

// Two that tell what they are opened for.
class TestRewardPopUp : public EventRewardPopUpBase {
 public:
  void Open(EventRewardPopupSettings settings) override {
    ui::Diary::Say("rewards " + std::to_string(settings.Rewards.size()));
    // Kept because the callback in it is needed much later, when the pop-up is claimed.
    _settings = std::move(settings);
  }
  void ShowLogic(ui::Action onComplete) override {
    EventRewardPopUpBase::ShowLogic(std::move(onComplete));
    // The reward counts as visited as soon as the pop-up is shown, not when it is claimed.
    core::Service<LiveOpsController>().CurrentEvent()->VisitReward();
  }
  void OnSubscribe() override {
    BackBy([this] { Claim(); });
  }

  using Described = engine::Extends<EventRewardPopUpBase>;

 private:
  // Runs when the player goes back. The event's screen is opened before the callback tells that
  // the pop-up is done with.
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
    // The first tutorial is told as such whatever its page. Otherwise page 2 gives "tutorial from
    // page 2" and page 0 just "tutorial".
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
    // InitContainer reads this pointer, so it is set before a context can be made from the factory
    // below.
    Project::Test = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    manager->Owner().Add<ui::BackButtonHandler>();
    LiveOpsResourceManager::IsNoDiskSpace = false;
  }
  ~EventScreensTest() override {
    manager->Unload();  // its windows know the rest
    // A context made after this test must not bind members of a fixture that is gone.
    core::ProjectContext::Make = {};
  }

  // What those folders have, in colours of no theme. The first of a name is taken.
  static engine::Bytes Pack(const std::vector<std::string>& folders,
                            const std::map<std::string, std::string>& records) {
    core::AssetBundleWriter bundle;
    std::set<std::string> names;
    const auto add = [&](const std::string& name, const std::string& type, std::string text) {
      // Type and name together are the key, so a sprite and a template of one name both get in.
      if (!names.insert(type + name).second) return;
      // Works through the placeholders of a template from the front: "{side}" turns into 1 and the
      // rest into one colour, and as neither has a brace the loop ends. JSON records have braces
      // of their own and are passed over.
      for (std::size_t at; type == "Template" && (at = text.find('{')) != text.npos;) {
        const std::size_t length = text.find('}', at) - at + 1;
        text.replace(at, length, text.substr(at, length) == "{side}" ? "1" : "#336699");
      }
      EXPECT_TRUE(bundle.Add({name, type}, engine::ToBytes(text)));
    };
    for (const std::string& folder : folders)
      for (const auto& file : std::filesystem::directory_iterator(
               std::filesystem::path(CAGEGRID_ROOT "/content/online/events") / folder)) {
        const std::string name = file.path().stem(), kind = file.path().extension();
        if (kind == ".svg" || kind == ".xml")
          add(name, kind == ".svg" ? "Sprite" : "Template", engine::ReadText(file.path()).value());
      }
    // These come after the folders, so a template of the same name in a folder would take their
    // place.
    add("screen", "Template", "<node fill=''><TestEventScreen/></node>");
    add("test_reward", "Template", "<node fill=''><TestRewardPopUp/></node>");
    add("test_tutorial", "Template", "<node fill=''><TestTutorialPopUp/></node>");
    for (const auto& [type, text] : records) add("", type, text);
    return bundle.ToBytes();
  }

  // A week from that day on, with pictures for so many awards, and with these windows.
  LiveOpsEventConfig& Serve(int id, int day, LiveOpsEventType type = LiveOpsEventType::map,
                            int awards = 2, const std::string& windows = R"(
                                "TestEventScreen event/screen", "EventRewardPopUpVc event/reward",
                                "LiveOpsEventTutorialPopUpVc event/tutorial")") {
    LiveOpsEventConfig& event = List(id, Local(day, 7));
    event.seasonal_type = type;
    event.banner_pack = event.resource_pack;
    event.banner_pack->url = "/banner" + std::to_string(id);
    service.Files[event.banner_pack->url] =
        Pack({"themes/valley", "screens/banner"},
             {{"LiveOpsBannerData", R"({"Phone": "event/banner"})"}});
    std::string list;
    for (int i = 1; i <= awards; ++i)
      list += std::string(i > 1 ? ", " : "") + R"({"Quality": )" + std::to_string(i) +
              R"(, "Sprite": "event/)" +
              (type == LiveOpsEventType::map ? "medal_" + std::to_string(i) : "postcard") + "\"}";
    // The type's name is also the name of its folder, so a new type needs a folder under screens.
    // The windows are pasted into a JSON list and must be quoted entries with commas between them;
    // the finished pop-up is there in any case.
    service.Files["/screens" + std::to_string(id)] =
        Pack({"themes/valley", "screens/" + std::string(engine::EnumName(type)), "screens"},
             {{"LiveOpsBundleData", R"({"UiScreenSettings": {"phone": {"ViewControllers": [
                 "EventFinishedPopUpVc event/finished", )" +
                                        windows + "]}}, \"Awards\": [" + list + "]}"}});
    // The caller may still change the listed event, as OpenEvent does with its preview flag.
    return event;
  }

  // The same with so many levels in its stages, each of which ends with an award or with hints. The
  // player knows how it goes.
  void OpenEvent(LiveOpsEventType type, const std::string& screen, const std::vector<int>& stages,
                 bool hasAwards = true) {
    Serve(7, 4, type, 2,
          R"("TestRewardPopUp event/test_reward", "TestTutorialPopUp event/test_tutorial", ")" +
              screen + '"')
        .is_preview = arePreviewed;
    LiveOpsSequence sequence;
    // Stages {2, 3} give levels "1" to "5", the first two in stage 0 and the others in stage 1. A
    // reward follows each stage and holds the number of levels up to there, here 2 and 5. Its last
    // value is 0 for the first stage and 1 for all later ones.
    for (int stage = 0; stage < std::ssize(stages); ++stage) {
      for (int i = 0; i < stages[std::size_t(stage)]; ++i)
        sequence.Levels.push_back({stage, 1, std::to_string(sequence.Levels.size() + 1)});
      sequence.Rewards.push_back({"", hasAwards ? "award" : "hint",
                                  static_cast<int>(sequence.Levels.size()), std::min(stage, 1)});
    }
    std::map<std::string, std::string> levels{{"LiveOpsSequence", engine::ToJson(sequence)}};
    for (std::size_t i = 1; arePreviewed && i <= sequence.Levels.size(); ++i)
      levels["Preview/" + std::to_string(i)] =
          "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
    // Levels are served before the controller opens, and the tutorial is completed after that,
    // since it is the controller that is told.
    ServeLevels(7, levels);
    Open();
    if (!isFirstEvent) controller->CompleteTutorial(type);
    Frames(5);
  }
  // OpenEvent reads both switches, so they have to be set before it is called.
  bool arePreviewed = false;  // the package has a picture for each level
  bool isFirstEvent = false;  // nobody has explained events yet

  void Open() {
    LiveOpsEventsTest::Open();
    core::ProjectContext::Instance().Bind<LiveOpsController>(controller);
  }
  // OpenEvent names levels by their number from 1, across all stages.
  void Solve(int level) { Win(std::to_string(level)); }
  void Show(LiveOpsScreenPlacement placement = LiveOpsScreenPlacement::Banner) {
    EXPECT_TRUE(controller->OpenLiveOpsEventScreen(placement));
    Wait(0.5);
  }
  // Counts 60 frames to a second and drops a part of a frame: 0.5 is 30 frames.
  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60)); }

  template <class T>
  T& Top() {
    // Throws std::bad_cast when the window on top is of another type, which fails the test. Some
    // window has to be open.
    return dynamic_cast<T&>(*manager->GetTop());
  }
  std::string TopWindow() const {
    const ui::IWindowController* top = manager->GetTop();
    return top ? top->ScreenId() : "none";
  }
  void CloseTop() {
    PressBack();
    Wait(1);
  }
};

}  // namespace liveops
