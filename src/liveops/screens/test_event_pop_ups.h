/*
 * Packs event content from the source tree in memory and drives a start-screen banner over it, so
 * that tests can follow a player from the banner to an event's pop-ups. Serve lists an event and
 * puts its banner and its screens among the service's files, Open binds the controller in the
 * project context, and ShowBanner makes the banner or brings it back. The helpers that look at the
 * banner or tap it need ShowBanner to have run. What the banner asks of the app gathers as text in
 * the fixture's screens.
 */
#pragma once
// For tests: the start screen's banner, and events with the screens that those of the season have.
#include <set>

#include "core/container/project_context.h"
#include "engine/base/files.h"
#include "liveops/events/test_live_ops_events.h"
#include "liveops/screens/banner/live_ops_banner.h"
#include "liveops/screens/popups/event_finished_pop_up_vc.h"
#include "liveops/screens/popups/event_reward_pop_up_vc.h"
#include "liveops/screens/popups/live_ops_event_tutorial_pop_up_vc.h"
#include "source_folder.h"
#include "ui/controls/rise_animation.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"

namespace liveops {

// Where a tap on the banner leads.
struct BannerScreens : TestUi {
  // Calls add up in order, each as a word with a space behind it: closing and then loading leaves
  // "close loading ".
  std::string Seen;
  void CloseStartScreen() override { Seen += "close "; }
  void OpenLoadingScreen() override { Seen += "loading "; }
  void OpenAlertPopup(LiveOpsAlertPopupType type) override { Seen += engine::EnumName(type) + " "; }
};

class EventPopUpsTest : public LiveOpsEventsTest {
 protected:
  struct Project : core::ProjectContext {
    // The factory captures nothing and InitContainer takes no arguments, so the bindings reach the
    // fixture through this pointer. It has to be set before a context is made.
    static inline EventPopUpsTest* Test = nullptr;
    void InitContainer() override {
      Bind<ILiveOpsUiAdapter>(&Test->screens);
      Bind<ILiveOpsAppStateSender>(&Test->game);
    }
  };
  EventPopUpsTest() {
    Hold(*engine::DeviceProfile::Named("phone"));
    Project::Test = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    manager->Owner().Add<ui::BackButtonHandler>();
    LiveOpsResourceManager::IsNoDiskSpace = false;
  }
  // The banner goes while the window manager is still loaded. Emptying the factory keeps a later
  // context from binding members of a fixture that is gone.
  ~EventPopUpsTest() override {
    if (banner) banner->Owner().Destroy();
    manager->Unload();
    core::ProjectContext::Make = {};
  }

  // What the files of the season's events hold, in colours of no theme.
  static engine::Bytes Pack(std::initializer_list<const char*> folders,
                            const std::map<std::string, std::string>& records = {}) {
    core::AssetBundleWriter bundle;
    std::set<std::string> names;
    const auto add = [&](const std::string& name, const std::string& type, std::string text) {
      // The first file of a type and name wins, so the order of the folders decides. A sprite and
      // a template may share a name.
      if (!names.insert(type + name).second) return;
      // Each placeholder gives way to a plain value: "{side}" becomes 1, and another such as
      // "{ground}" becomes #336699. The search starts anew each time and ends because neither
      // value has a brace. Records are left alone, since braces belong to their JSON.
      for (std::size_t at; type == "Template" && (at = text.find('{')) != text.npos;) {
        const std::size_t length = text.find('}', at) - at + 1;
        text.replace(at, length, text.substr(at, length) == "{side}" ? "1" : "#336699");
      }
      EXPECT_TRUE(bundle.Add({name, type}, Bytes(text)));
    };
    for (const char* folder : folders)
      for (const auto& file : std::filesystem::directory_iterator(
               std::filesystem::path(CAGEGRID_ROOT "/content/online/events") / folder)) {
        const std::string name = file.path().stem(), kind = file.path().extension();
        if (kind == ".svg" || kind == ".xml")
          add(name, kind == ".svg" ? "Sprite" : "Template", engine::ReadText(file.path()).value());
      }
    add("screen", "Template", "<node fill=''><TestEventScreen/></node>");
    for (const auto& [type, text] : records) add("", type, text);
    return bundle.ToBytes();
  }

  void Serve(int id, int day, LiveOpsEventType type = LiveOpsEventType::map, int awards = 2) {
    LiveOpsEventConfig& event = List(id, Local(day, 7));
    event.seasonal_type = type;
    event.banner_pack = event.resource_pack;
    event.banner_pack->url = "/banner" + std::to_string(id);
    service.Files[event.banner_pack->url] =
        Pack({"screens/banner", "themes/valley"},
             {{"LiveOpsBannerData", R"({"Phone": "event/banner"})"}});
    std::string list;
    const bool isMap = type == LiveOpsEventType::map;
    // A map with 2 awards gets the sprites event/medal_1 and event/medal_2; for other types every
    // award shares event/postcard.
    for (int i = 1; i <= awards; ++i)
      list += std::string(i > 1 ? ", " : "") + R"({"Quality": )" + std::to_string(i) +
              R"(, "Sprite": "event/)" + (isMap ? "medal_" + std::to_string(i) : "postcard") +
              "\"}";
    // The folder of the event's type stands before the common one, so its template wins where both
    // have the name. Subfolders are not entered.
    service.Files["/screens" + std::to_string(id)] =
        Pack({"themes/valley", isMap ? "screens/map" : "screens/postcard", "screens"},
             {{"LiveOpsBundleData", R"({"UiScreenSettings": {"phone": {"ViewControllers": [
                 "TestEventScreen event/screen", "EventFinishedPopUpVc event/finished",
                 "LiveOpsEventTutorialPopUpVc event/tutorial", "EventRewardPopUpVc event/reward"]}},
                 "Awards": [)" + list + "]}"}});
  }
  void Open() {
    LiveOpsEventsTest::Open();
    core::ProjectContext::Instance().Bind<LiveOpsController>(controller);
  }

  // The player comes to the start screen.
  void ShowBanner() {
    // Later visits use the same banner, so Initialize runs once and the counters go on from where
    // they were.
    if (!banner) {
      banner = engine::Template::Named("liveops/banner")->Instantiate<LiveOpsBanner>(nullptr);
      banner->RequestToShowPopup = [this] { ++requests; };
      banner->Owner().SetActive(false);
      banner->Initialize();
    }
    banner->Show();
    banner->Subscribe();
    Frames(60);
  }
  void LeaveBanner() {
    banner->Hide();
    banner->Unsubscribe();
  }
  bool IsSeen(const char* part) const {
    const engine::Node* node = banner->Owner().Find(part);
    return node && node->IsActive();
  }
  // The active state is asked first and wins if both parts are seen.
  std::string Look() const {
    return IsSeen("_activeState") ? "on" : IsSeen("_activeStubState") ? "ended" : "none";
  }
  std::string TapBanner() {
    banner->Owner().Find("_activeButton")->Get<engine::Button>()->Clicked.Raise();
    Frames(3);
    return Take(screens.Seen) + ui::Diary::Take();
  }
  std::string TopWindow() const {
    const ui::IWindowController* top = manager->GetTop();
    return top ? top->ScreenId() : "none";
  }
  // What the start screen does with a pop-up that is due.
  std::string ShowFinish() {
    // ShowPopup is not called unless the banner says that one is due. The answer is the window on
    // top after 200 frames, or "none" if nothing was shown.
    const bool isShown = banner->IsNeedToShowPopup() && banner->ShowPopup([this] { ++closed; });
    Frames(200);
    return isShown ? TopWindow() : "none";
  }
  void CloseTop() {
    PressBack();
    Frames(60);
  }

  BannerScreens screens;
  LiveOpsBanner* banner = nullptr;
  int requests = 0, closed = 0;
};

}  // namespace liveops
