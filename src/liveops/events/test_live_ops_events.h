/*
 * Surrounds a real controller with doubles, so that a test can play a whole event under a clock it
 * sets. A test calls List for each event, which also puts the packages into TestService, then
 * Open, which publishes the list and builds the resource manager and the controller; after that it
 * moves time, wins levels and visits the start screen. The doubles note what they were told in
 * strings and counters for the test to compare. Close drops the controller but leaves what was
 * saved, so Restart is the same player coming back.
 */
#pragma once
// For tests: a player, a service that has events and their packages, and what decides between them.
#include "core/packages/asset_bundle.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/folders.h"
#include "engine/device/http_client.h"
#include "engine/device/test_folder.h"
#include "engine/scene/know.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/events/live_ops_stage_based_event.h"
#include "services/bridge/recorded_plugin.h"
#include "ui/windows/test_windows.h"

namespace liveops {

using engine::DateTime;

struct TestGame : ILiveOpsAppStateSender {
  int Sessions = 1, Levels = 0, Segment = 0;
  DateTime Installed = DateTime::FromParts(2025, 1, 1);
  std::optional<std::string> LevelProblem;
  int Validations = 0;
  // Runs before GetContentSegment answers, so a test can act, or change Segment, at that very
  // moment.
  std::function<void()> OnSegmentAsked = [] {};

  bool IsTutorialComplete() const override { return true; }
  int SessionNumber() const override { return Sessions; }
  int LevelsComplete() const override { return Levels; }
  DateTime InstallDate() const override { return Installed; }
  std::string Played;
  void RequestLevelStart(const PlayRequestData& request) override {
    Played += request.LevelId + " ";
  }
  void RequestPlaySound(const std::string&) override {}
  int GetContentSegment() override { return OnSegmentAsked(), Segment; }
  std::optional<std::string> ValidateLevelPack() override { return ++Validations, LevelProblem; }
  std::string GetBannerType() const override { return "standard"; }
};

struct TestUi : ILiveOpsUiAdapter {
  std::string Told;
  void OpenStartScreen() override { Told += "start "; }
  void CloseStartScreen() override { Told += "close "; }
  void OpenLoadingScreen() override { Told += "loading "; }
  void ReadyToShowEvent() override { Told += "ready "; }
  void OpenAlertPopup(LiveOpsAlertPopupType type) override { Told += engine::EnumName(type) + " "; }
};

struct TestNotifications : ILiveOpsNotificationAdapter {
  std::vector<NotificationData> Last;
  void AddNotification(const std::vector<NotificationData>& notifications) override {
    Last = notifications;
  }
};

// Records as they would lie on the disk.
struct TestCollection : ILiveOpsProgressCollection {
  // Keyed by id and type name, so one event can have its own progress and its levels side by side,
  // each as JSON text.
  std::map<std::pair<Id, std::string>, std::string> Records;
  int Writes = 0;

 protected:
  static std::pair<Id, std::string> Key(const Id& id, const engine::TypeInfo& type) {
    return {id, std::string(type.Name)};
  }
  std::vector<Id> GetIds(const engine::TypeInfo& type) const override {
    std::vector<Id> ids;
    for (const auto& [key, record] : Records)
      if (key.second == type.Name) ids.push_back(key.first);
    return ids;
  }
  bool Get(const Id& id, void* record, const engine::TypeInfo& type) const override {
    const auto found = Records.find(Key(id, type));
    // False for a record that is not there and for one whose text cannot be read as this type.
    return found != Records.end() && engine::FromJson(found->second, record, type);
  }
  void Set(const Id& id, const void* record, const engine::TypeInfo& type) override {
    Records[Key(id, type)] = engine::ToJson(record, type);
    ++Writes;
  }
  bool Delete(const std::vector<Id>& ids, const engine::TypeInfo& type) override {
    std::size_t count = 0;
    for (const Id& id : ids) count += Records.erase(Key(id, type));
    return count > 0;
  }
};

// Answers at once, by the ends of addresses; not at all while it is away.
struct TestService : core::IWebRequestProvider {
  std::map<std::string, engine::Bytes> Files;
  bool IsAway = false;
  std::string Asked;

  using IWebRequestProvider::Request;
  std::shared_ptr<core::WebRequest> Request(engine::HttpMethod, std::string url,
                                            core::WebRequestOptions, Callback callback) override {
    // Cuts the host off by its length alone, so each address has to begin with the one in
    // settings.Url.
    const std::string path = url.substr(std::string("http://events").size());
    Asked += path + " ";
    // The query plays no part in the lookup: /levels7?x=1 finds the file /levels7.
    const auto file = Files.find(path.substr(0, path.find('?')));
    core::WebRequestResponse response;
    response.Success = !IsAway && file != Files.end();
    response.Code = response.Success ? 200 : 503;
    response.Headers.emplace();
    if (response.Success) response.Bytes = file->second;
    // The answer comes before Request returns, so callers get it inside their own call and no
    // request is left to abort.
    callback(response);
    return nullptr;
  }
  void Abort(std::int64_t) override {}
  void AbortAll() override {}
};

struct TestSpace : services::IStorageInfoProvider {
  std::uint64_t GetAvailableSpace() const override { return 64 << 20; }
};

class TestEventScreen : public LiveOpsEventScreenBase {
 public:
  void Open(EventScreenSettings settings) override {
    ui::Diary::Say("screen " + engine::EnumName(settings.Placement));
  }
  using Described = engine::Extends<LiveOpsEventScreenBase>;
};
inline const bool TestEventScreenKnown = engine::Know<TestEventScreen>();

class TestBannerView : public LiveOpsBannerViewBase {
 public:
  using Described = engine::Extends<LiveOpsBannerViewBase>;
};
inline const bool TestBannerViewKnown = engine::Know<TestBannerView>();

// It is noon on Monday, the 4th of May 2026. The player has been here for more than a year.
class LiveOpsEventsTest : public ui::WindowsTest, public engine::Trackable {
 protected:
  static constexpr int Day = 86'400;

  LiveOpsEventsTest() {
    // The folders are global. The member named folders has kept the earlier ones, as members are
    // set up before this body runs, and the destructor puts them back.
    engine::Folders::Get().Persistent = folder.Path;
    engine::SetNetworkReachable(true);
    SetTime(4, 12);
    settings.Url = "http://events";
    // The service names its own host as the place for content, so packages are asked of it too.
    service.Files["/api/coord"] = engine::ToBytes(R"({"content": {"cdn": ["http://events"]}})");
  }
  ~LiveOpsEventsTest() override {
    // The controller goes first, while the service, the collection and the other members it was
    // given still exist.
    Close();
    engine::SetNetworkReachable(std::nullopt);
    engine::Folders::Get() = folders;
  }

  // Of May 2026, as the player's clock shows it.
  static void SetTime(int day, int hour = 0) { engine::Clock::Get().SetWall(Local(day, hour)); }
  static DateTime Local(int day, int hour = 0) {
    // Counts on from the 1st of May, so day 32 is the 1st of June and day 0 the 30th of April.
    return DateTime::FromParts(2026, 5, 1, hour, 0, 0, engine::DateTimeKind::Local)
        .AddDays(day - 1);
  }
  // Time goes by with the game open.
  void Pass(double seconds) {
    // The clock jumps in one step; the frames after it give what is now due a chance to run.
    engine::Clock::Get().Advance(seconds);
    Frames(3);
  }

  static std::string DateText(const DateTime& date) { return date.ToText().substr(0, 19) + "Z"; }

  // What the service has ------------------------------------------------------------------------

  // Two stages: "a", "b" and then "c". Each ends with an award.
  static LiveOpsSequence Sequence() {
    // Stage, difficulty and id of each level. The rewards hang on the count of solved levels: 2,
    // as when a and b are done, and 3 at the end.
    return {{{0, 1, "a"}, {0, 2, "b"}, {1, 3, "c"}},
            {{.Award = {}, .type = "award", .level = 2, .value = 0},
             {.Award = {}, .type = "award", .level = 3, .value = 1}}};
  }
  // Takes the texts by resource name, so a test can add a sequence for one segment, such as
  // LiveOpsSequence_2, or leave out the plain one.
  void ServeLevels(int id, const std::map<std::string, std::string>& sequences) {
    core::QPKPackageWriter levels;
    for (const auto& [name, text] : sequences)
      EXPECT_TRUE(levels.AddResource(name, engine::ToBytes(text)));
    service.Files["/levels" + std::to_string(id)] = levels.ToBytes();
  }
  void ServeLevels(int id, const LiveOpsSequence& sequence = Sequence()) {
    ServeLevels(id, {{"LiveOpsSequence", engine::ToJson(sequence)}});
  }
  // The three paths have to match those List writes into the config: event 7 has /levels7, /texts7
  // and /screens7.
  void ServePackages(int id) {
    ServeLevels(id);
    core::AssetBundleWriter texts, screens;
    EXPECT_TRUE(texts.Add({"en", "Texts"}, engine::ToBytes("{}")));
    service.Files["/texts" + std::to_string(id)] = texts.ToBytes();
    EXPECT_TRUE(screens.Add({"screen", "Template"},
                            engine::ToBytes("<node fill=''><TestEventScreen/></node>")));
    EXPECT_TRUE(
        screens.Add({"banner", "Template"}, engine::ToBytes("<node><TestBannerView/></node>")));
    EXPECT_TRUE(screens.Add({"all", "LiveOpsBundleData"},
                            engine::ToBytes(R"({"UiScreenSettings": {"phone": {
        "ViewControllers": ["TestEventScreen event/screen"],
        "UiTemplates": ["TestBannerView event/banner"]}}})")));
    service.Files["/screens" + std::to_string(id)] = screens.ToBytes();
  }

  // A week from then on, unless a test says otherwise.
  LiveOpsEventConfig& List(int id, std::optional<DateTime> start = {}) {
    const auto package = [&](const std::string& kind) {
      LiveOpsConfigResource resource;
      resource.id = id;
      resource.updated_at = "2026-05-01T00:00:00Z";
      resource.url = "/" + kind + std::to_string(id);
      return resource;
    };
    ServePackages(id);
    // The caller gets a reference for changes, which have to be made before Publish or Open turns
    // the list into text.
    LiveOpsEventConfig& event = list.content.emplace_back();
    event.id = id;
    event.updated_at = "1";
    event.analytics_id = "event" + std::to_string(id);
    event.local_prefix = "_" + std::to_string(id);
    event.duration = 7 * Day;
    event.resource_pack = package("screens");
    event.level_pack = package("levels");
    event.localization = package("texts");
    event.custom_awards.emplace();
    event.custom_awards->id = 900 + id;
    // Event 7 gets 70 and 71 here, so the awards of different events can be told apart in granted.
    event.custom_awards->awards = {{0, id * 10, "bronze"}, {0, id * 10 + 1, "silver"}};
    if (start) event.conditions["start_date"] = DateText(*start);
    return event;
  }
  void Publish() { service.Files["/api/v1/event"] = engine::ToBytes(engine::ToJson(list)); }

  // The game --------------------------------------------------------------------------------------

  void Open(const std::string& link = {}) {
    Publish();
    engine::Node& node = engine::Node::Make("events", &world.Persistent().Root());
    resources = &node.Add<LiveOpsResourceManager>();
    resources->Initialize({settings, provider, json, *web, space, ab});
    controller = &node.Add<LiveOpsController>();
    // The listeners are added before Initialize, so they also hear what is raised during it.
    controller->EventFinished.Add(this, [this](int id, LiveOpsEventState state) {
      ended += std::to_string(id) + " " + engine::EnumName(state) + " ";
    });
    controller->ApplyReward.Add(this, [this](int id, const std::vector<LiveOpsRewardItem>& items) {
      for (const LiveOpsRewardItem& item : items)
        granted += std::to_string(id) + "/" + std::to_string(item.Id) + " ";
    });
    controller->Initialize({game, provider, json, language, notifications, collection, uiAdapter,
                            *resources, *manager, [this] { ++beginnings; }},
                           link);
    Frames(5);
  }
  // What was saved stays in preferences and collection for the next Open. The null lets the
  // destructor call this again after a test has closed the game.
  void Close() {
    if (controller) controller->Owner().Destroy();
    controller = nullptr;
    Frames(2);
  }
  // Another player begins.
  void Forget() {
    Close();
    preferences.DeleteAll();
    collection.Records.clear();
  }
  void Restart() {
    Close();
    Open();
  }
  // The player comes back after a while: then the list is asked for anew.
  void NewSession() {
    // Counted before the signal, so listeners that ask for SessionNumber get the new one.
    ++game.Sessions;
    game.SessionChanged.Raise();
    Frames(5);
  }
  // The last digit is saved, and then the level is won.
  void Win(const std::string& level) {
    game.LiveOpsLevelProgressChanged.Raise(level, 1);
    game.LiveOpsLevelComplete.Raise(level, 1, 100, {}, 0);
  }
  // What the start screen does whenever the player is there: it shows the event, and tells its end.
  void GoToStartScreen() {
    LiveOpsEvent* event = controller->CurrentEvent();
    if (!event) return;
    if (event->State() == LiveOpsEventState::Started) {
      event->SetCustomValue(LiveOpsEventProgress::BannerShown);
      if (event->FinishDate() <= LiveOpsTimeManager::Now()) controller->UpdateState(true);
    }
    // Asked apart from the block above, as UpdateState there may just have ended the event. States
    // behind Started in the enum count as ended.
    if (event->State() > LiveOpsEventState::Started) {
      controller->SetEventFinished();
      controller->UpdateState(true);
    }
    Frames(5);
  }

  // "7 Started", or "none".
  std::string Current() const {
    const LiveOpsEvent* event = controller->CurrentEvent();
    return event ? std::to_string(event->Id()) + " " + engine::EnumName(event->State()) : "none";
  }
  // Each level by the first letter of its state: "UL" is one to play, and one locked behind it.
  std::string Levels() const {
    std::string states;
    // After the first of the three levels is won, a map gives CUL and postcards give CUU.
    for (const LiveOpsLevel& level : controller->GetAllLevels())
      states += engine::EnumName(level.State)[0];
    return states;
  }
  // Empties the text as it hands it over, so the next look shows only what came since.
  static std::string Take(std::string& text) { return std::exchange(text, {}); }

  // The reports of that name since the last question, without what all of them have.
  std::string Reports(const std::string& name) {
    std::string reports;
    auto& calls = plugins[services::AndroidModule::Analytics].Calls;
    // The space at the end keeps a longer name that begins the same from matching.
    const std::string start = "AnalyticsSendEvent " + name + " ",
                      common = R"("module_ver":"2.4.8")";
    std::erase_if(calls, [&](const std::string& call) {
      if (!call.starts_with(start)) return false;
      const auto end = call.find(common);
      EXPECT_NE(end, std::string::npos) << call;
      // Skips the shared part and the one character behind it. The std::min leaves the last
      // character when nothing else follows, and keeps the start within the text when the shared
      // part is not found and the sum wraps around.
      reports += call.substr(std::min(call.size() - 1, end + common.size() + 1));
      return true;
    });
    return reports;
  }

  engine::TestFolder folder;
  const engine::Folders folders = engine::Folders::Get();
  services::RecordedPlugins plugins;
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  LiveOpsSettings settings;
  TestSpace space;
  services::LumoAbController ab;
  TestService service;
  // A pointer, so that a test can put another provider in before Open hands it on.
  core::IWebRequestProvider* web = &service;
  LiveOpsConfig list;

  TestGame game;
  TestUi uiAdapter;
  TestNotifications notifications;
  TestCollection collection;
  LiveOpsResourceManager* resources = nullptr;
  LiveOpsController* controller = nullptr;
  int beginnings = 0;
  // Filled by the listeners in Open: 7/70 in granted is item 70 of event 7.
  std::string ended, granted;
};

}  // namespace liveops
