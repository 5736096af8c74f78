/*
 * Plays both neighbours of the module: a game that wins levels and notes what is asked of it, and
 * a web service that hands out goals and packs. The fixture fills balance, tasks and times and
 * publishes them in its constructor, so a test that changes them publishes again. Begin makes the
 * module over the same preferences and the same game, which is how a second call stands for a
 * restart. What came of it is read back as short texts.
 */
#pragma once
// For tests: the goals as in the game, with a content service that the test plays. It is nine in
// the morning of the 1st of May 2026, the player's first day.
#include <set>

#include "core/packages/qpk_package_writer.h"
#include "core/storage/prefs_data_provider.h"
#include "core/web/test_web.h"
#include "services/bridge/recorded_plugin.h"
#include "todays_goals/goals/todays_goals_controller.h"

namespace todays_goals {

using core::TestHost;

struct TestGame : IGame {
  int Won = 0;
  std::string Asked;  // what the module wanted of the game
  std::set<std::string> Unavailable;

  int LevelsComplete() const override { return Won; }
  void RequestLevelStart(const std::string& levelId, const std::string& packId) override {
    // The stem drops the folder and the ending, so level 10 of a pack at some/1.qpk is noted as
    // "10 of 1".
    Asked += levelId + " of " + std::filesystem::path(packId).stem().string();
  }
  void RequestLevelStartError(TodaysGoalsPopupData popup) override { Asked += popup.ScreenId; }
  std::vector<std::string> GetClientGoalsForDebugMenu() const override { return {}; }
  bool IsGoalAvailable(const std::string& id, int) const override {
    return !Unavailable.contains(id);
  }
  void OnLevelStarted(const std::string& difficulty) override {
    LevelStarted.Raise("", difficulty);
  }
  void OnLevelProgressChanged(float progress) override { LevelProgressChanged.Raise("", progress); }
  void OnLevelCompleted(int seconds, const std::string& difficulty) override {
    LevelCompleted.Raise("", seconds, difficulty);
  }

  void Win(int levels) {
    // Won grows after the events of its level, so listeners see the count from before that win:
    // Win(2) from 0 shows them 0 and then 1, and ends at 2.
    for (; levels > 0; --levels, ++Won) {
      ActivityChanged.Raise(1);
      EventHandled.Raise("tg_any_lvls", 1);
    }
  }
  void Reach(const TodaysGoalsWidgetModel& goals) {
    // Raises the whole target at once, whatever was counted before. The loop runs over a copy, so
    // listeners may change the list meanwhile.
    for (const TodaysGoalsUiGoalModel& goal : std::vector(goals.Goals))
      EventHandled.Raise(goal.Id, goal.Goal);
  }
};

class TodaysGoalsTest : public testing::Test, public engine::Trackable, protected core::TestWeb {
 protected:
  TodaysGoalsTest() {
    SetTime(1, 9);
    settings.Url = service.Url();
    settings.IsSilentMode = false;
    settings.IsSegmentRecalculationEnabled = true;
    // The content host that is named here is the first one under /a, so the relative /goals.qpk is
    // answered at /a/goals.qpk.
    service.Answer("/api/v1/coord",
                   TestHost::Good(R"({"content":{"cdn":[")" + first.Url("/a") + "\"]}}"));
    // 31 days of 3 goals make 93 tasks, the fewest that ProblemOf accepts.
    for (int i = 0; i < 31; ++i)
      for (const char* id : {"tg_any_lvls", "tg_fill_blocks", "tg_use_hints"})
        tasks.Tasks.push_back({.Id = id});
    // In rising order of MinActivity and with a default, as ProblemOf demands.
    balance.Segments = {Segment(0, 1), Segment(3, 5), Segment(6, 9)};
    balance.Segments[0].IsDefault = true;
    times.Content = {{"tdg_min_levels", "0"},
                     {"tdg_min_days", "0"},
                     {"tdg_start_time", "8"},
                     {"tdg_allotted_time", "12"}};
    PublishGoals("1");
    PublishLevels({{"10", "11", "12"}, {"20"}}, "1");
  }
  ~TodaysGoalsTest() override { engine::Clock::Get().Release(); }

  // A day of May, as the player's clock shows it.
  static void SetTime(int day, int hour, int minute = 0) {
    engine::Clock::Get().Hold(
        engine::DateTime::FromParts(2026, 5, 1, hour, minute).AddDays(day - 1));
  }

  static TodaysGoalsSegment Segment(int minActivity, int target) {
    TodaysGoalsSegment segment{.Tasks = {}, .MinActivity = minActivity};
    // The last id is no task of the usual sequence; with a target ready, a test can add it without
    // ProblemOf objecting.
    for (const char* id : {"tg_any_lvls", "tg_fill_blocks", "tg_use_hints", "tg_dc_lvls"})
      segment.Tasks[id] = target;
    return segment;
  }
  static TestHost::Reply Pack(const std::map<std::string, std::string>& texts) {
    core::QPKPackageWriter package;
    for (const auto& [name, text] : texts)
      EXPECT_TRUE(package.AddResource(name, engine::ToBytes(text)));
    const engine::Bytes bytes = package.ToBytes();
    return TestHost::Good({bytes.begin(), bytes.end()});
  }
  static TestHost::Reply Tagged(const std::string& body, const std::string& tag) {
    return TestHost::Good(body, "x-lumo-etag: " + tag + "\r\n");
  }
  void PublishGoals(const std::string& version) {
    service.Answer("/api/v1/tdg-balance",
                   Tagged(R"({"url":"/goals.qpk","updated_at":")" + version + "\"}", version));
    first.Answer("/a/goals.qpk", Pack({{"Balance", json.ToJson(balance)},
                                       {"Sequence", json.ToJson(tasks)},
                                       {"Settings", json.ToJson(times)}}));
  }
  // Packs with the numbers 1, 2 and so on, or from another one on.
  void PublishLevels(const std::vector<std::vector<std::string>>& packs, const std::string& tag,
                     int firstNumber = 1) {
    // Starts one below the first number, since the loop counts up before it uses it: two packs
    // from 3 on become 3 and 4, and 4 is left as the highest.
    TodaysGoalsBackendContentModel list{.content = {}, .max_sequence = firstNumber - 1};
    for (const auto& ids : packs) {
      const std::string url = "/levels/" + std::to_string(++list.max_sequence) + ".qpk";
      list.content.push_back({list.max_sequence, url, tag});
      first.Answer("/a" + url, Pack({{"Content", R"({"Content":)" + json.ToJson(ids) + "}"}}));
    }
    service.Answer("/api/v1/tdg-content", Tagged(json.ToJson(list), tag));
  }

  // A pack that was downloaded can be read no more.
  void Damage(const std::string& pack) const {
    const auto file = folder.Path / "Orvane/com.orvane.todaysgoals" / pack;
    // Without this check a wrong name would leave the real pack whole, and the test would prove
    // nothing.
    EXPECT_TRUE(std::filesystem::exists(file)) << file;
    engine::WriteWhole(file, std::string_view("damaged"));
  }

  // The game begins; what it had before is still there.
  void Begin() {
    // The module goes before its node, because it holds references to components that live there.
    module.reset();
    if (node) node->Destroy();
    Frame();
    node = engine::Ref(&engine::Node::Make("goals", &world.Persistent().Root()));
    module.emplace(
        TodaysGoalsController::Services{*node, {settings, app, ab, provider, json}, game});
    module->Initialize();
    node->Get<TodaysGoalsResourcesManager>()->PackagesLoaded.Add(
        this, [this] { areLevelsLoaded = true; });
  }
  void Open() {
    Begin();
    Wait([&] { return Ui().IsInitialized(); });
  }
  // And everything is as new as can be.
  void OpenFully() {
    Begin();
    WaitForLevels();
    Wait([&] { return Ui().IsInitialized(); });
  }
  void WaitForLevels() {
    // Cleared first, so that a loading from before the call does not end the wait.
    areLevelsLoaded = false;
    Wait([&] { return areLevelsLoaded; });
  }
  TodaysGoalsUiDataProvider& Ui() { return module->UiDataProvider(); }
  std::string State() { return engine::EnumName(Ui().UpdateWidgetStateRequest(false)); }
  std::string Play() {
    Ui().OnPlayClick();
    return std::exchange(game.Asked, "");
  }
  std::string Goals() {
    std::string goals;
    // Without the tg_ in front, a goal reads "any_lvls 1/5, "; the comma follows the last one,
    // too.
    for (const auto& goal : Ui().Data().Goals)
      goals += goal.Id.substr(3) + " " + std::to_string(goal.Value) + "/" +
               std::to_string(goal.Goal) + (goal.IsAlt ? " alt, " : ", ");
    return goals;
  }
  // Needs the display to be initialized: before that there is no data to look into.
  int Segment() const { return module->GetTodaysGoalsData()->Data.ActualSegmentIndex; }

  // The events of that name since the last question, without what all of them end with.
  std::string Events(const std::string& name) {
    std::string events;
    auto& calls = plugins[services::AndroidModule::Analytics].Calls;
    const std::string start = "AnalyticsSendEvent " + name + " {";
    const std::string end = R"("is_silent":0})";
    // Matching calls are taken out of the record, and others stay for later questions. A call with
    // {"a":1,"is_silent":0} gives "a":1, and a line break, comma included.
    std::erase_if(calls, [&](const std::string& call) {
      if (!call.starts_with(start)) return false;
      EXPECT_TRUE(call.ends_with(end)) << call;
      events += call.substr(start.size(), call.size() - start.size() - end.size()) + "\n";
      return true;
    });
    return events;
  }

  struct App : services::LumoAppController {
    std::string Kuid() const override { return "player"; }
  };
  services::RecordedPlugins plugins;
  App app;
  services::LumoAbController ab;
  core::JsonProvider json;
  // Outlives the module, so a new one from Begin finds what the last one saved.
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  TodaysGoalsSettings settings;
  TodaysGoalsBalance balance;
  TodaysGoalsTasks tasks;
  TodaysGoalsSettingsModel times;
  TestGame game;
  engine::Ref<engine::Node> node;
  std::optional<TodaysGoalsController> module;
  bool areLevelsLoaded = false;
};

}  // namespace todays_goals
