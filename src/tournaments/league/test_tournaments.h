#pragma once
// For tests: a player, the game around him, and a service that answers when the test says so.
#include <deque>

#include "awards/pictures/i_sprite_service.h"
#include "core/packages/asset_bundle.h"
#include "core/storage/prefs_data_provider.h"
#include "core/tolm/no_headers.h"
#include "core/util/main_thread_dispatcher.h"
#include "engine/device/folders.h"
#include "engine/device/http_client.h"
#include "engine/device/test_folder.h"
#include "engine/scene/know.h"
#include "engine/ui/canvas.h"
#include "engine/ui/components.h"
#include "services/bridge/recorded_plugin.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/kit/loading_screen.h"
#include "ui/kit/lumo_popup_controller.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/localization/test_languages.h"
#include "ui/windows/test_windows.h"

namespace tournaments {

struct TestGame : ITournamentsAppStateSender {
  std::string Player = "player";
  tournaments::AuthUserInfo AuthUserInfo() const override { return {"", Player}; }
  void PlayLevelRequested() override { ++Plays; }
  int Plays = 0;
  // The event carries the time of the player's own clock, not the service's.
  void Win(int score) { OnLevelCompleted.Raise(score, TimeStampController::LocalTimeStamp()); }
};

// Writes down what opens. A pop-up stays until it is closed.
struct TestWindows : ITournamentsWindows {
  // All windows so far, each followed by a comma and a space; it grows until a test empties it.
  std::string Told;
  std::function<void()> OnClose;
  bool HasNone = false;

  // The start window is the usual origin and is left out: from there it reads "calibration, ",
  // from a link "calibration from deeplink, ". With HasNone nothing is written and the OnClose of
  // an earlier window stays.
  bool Say(const std::string& window, Settings settings) {
    if (HasNone) return false;
    Told += window + (settings.Placement == "start" ? "" : " from " + settings.Placement) + ", ";
    // There is room for one callback: a window that opens before Close replaces that of the one
    // before.
    OnClose = settings.OnClose;
    return true;
  }
  bool OpenCalibration(ui::IWindowsManager&, Settings settings) override {
    return Say("calibration", settings);
  }
  bool OpenLeaderboards(ui::IWindowsManager&, Settings settings, bool isModal) override {
    return Say(isModal ? "modal leaderboards" : "leaderboards", settings);
  }
  // Null is what the interface gives when the leaderboards are not open, so a caller has to open
  // them itself.
  ILeaderboardsView* BackToLeaderboards(ui::IWindowsManager&) override { return nullptr; }
  bool ShowTutorial(ui::IWindowsManager&, Settings settings) override {
    return Say("tutorial", settings);
  }
  bool ShowCalibrationFinished(ui::IWindowsManager&, Settings settings) override {
    return Say("calibration finished", settings);
  }
  bool ShowNextTime(ui::IWindowsManager&, Settings settings) override {
    return Say("next time", settings);
  }
  bool ShowAwards(ui::IWindowsManager&, Settings settings,
                  const std::vector<std::string>& medals) override {
    std::string all;
    // The search starts at index 12 and so passes over an underscore before that. An id such as
    // "tournaments_x_gold" becomes "gold"; one without a later underscore stays whole, since npos
    // + 1 is 0.
    for (const std::string& medal : medals) all += " " + medal.substr(medal.find('_', 12) + 1);
    return Say("won" + all, settings);
  }
  void Close() {
    // OnClose is emptied before the call, so the callback may open a window that sets its own, and
    // a second Close does nothing.
    if (const auto closed = std::exchange(OnClose, {})) closed();
  }
};

struct TestSprites : awards::ISpriteService {
  std::set<std::string> Cached;
  std::vector<OnSprite> Wanted;  // pictures that are still to come
  // The picture comes when a test calls the stored callback. The one for failure is dropped, so a
  // request here can be left open but cannot fail.
  void ProvideTolmSprite(const std::string&, OnSprite onSuccess, std::function<void()>) override {
    Wanted.push_back(std::move(onSuccess));
  }
  void CacheTolmSprite(const std::string& resourceId) override { Cached.insert(resourceId); }
};

// What the service was asked, the oldest first.
struct TestService : core::IWebRequestProvider {
  struct Question {
    std::int64_t Id;
    std::string Path, Body;
    core::WebHeaders Headers;
    Callback Tell;
    std::string HeaderOf(const std::string& name) const {
      const auto found = Headers.find(name);
      return found == Headers.end() ? "" : found->second;
    }
  };
  // Questions wait here until Answer takes them or they are aborted; nothing is answered by
  // itself.
  std::deque<Question> Waiting;

  using IWebRequestProvider::Request;
  std::shared_ptr<core::WebRequest> Request(engine::HttpMethod, std::string url,
                                            core::WebRequestOptions options,
                                            Callback callback) override {
    Question question{++_lastId,
                      url.substr(url.rfind('/') + 1),
                      engine::ToText(options.Data.value_or(engine::Bytes())),
                      {},
                      callback};
    for (const auto& [name, value] : options.Headers) question.Headers[name] = value;
    Waiting.push_back(std::move(question));
    // The request has the same id as the question, and by that id Abort finds it.
    return std::make_shared<core::WebRequest>(_lastId, url);
  }
  // An aborted question goes without a word: its callback is not called.
  void Abort(std::int64_t id) override {
    std::erase_if(Waiting, [&](const Question& question) { return question.Id == id; });
  }
  void AbortAll() override { Waiting.clear(); }

  // Answers the oldest question; status 0 is nobody there.
  void Answer(const std::string& body, core::WebHeaders headers = {}, int status = 200) {
    // With nothing waiting, the assertion leaves the function before front is read from an empty
    // queue.
    ASSERT_FALSE(Waiting.empty());
    // It is taken off the queue before it is told, because the callback may ask again at once,
    // which adds to the same queue.
    const Question question = std::move(Waiting.front());
    Waiting.pop_front();
    core::WebRequestResponse response;
    response.Success = status == 200;
    response.Code = status;
    // A failure carries its status in this header as well as in Code, so status 0 arrives as "0".
    if (!response.Success) headers["responseCode"] = std::to_string(status);
    response.Headers = std::move(headers);
    response.Bytes = engine::ToBytes(body);
    question.Tell(response);
  }

 private:
  std::int64_t _lastId = 0;
};

struct TestStartWindow : ui::AbstractWindowViewController {
  std::string ScreenId() const override { return "start"; }
  using Described = engine::Extends<AbstractWindowViewController>;
};
// Set up before the tests run, since the fixture's constructor refers to the window by its name as
// text.
inline const bool TestStartWindowKnown = engine::Know<TestStartWindow>();

// It is noon on Wednesday, the 6th of May 2026.
class TournamentsTest : public ui::WindowsTest, public engine::Trackable {
 protected:
  static constexpr int Hour = 3600, Day = 24 * Hour;
  static constexpr const char* HashPrefix = "0123456789abcd";

  // The folders are redirected first, so that all that is written and loaded below stays in the
  // test's own folder. The coord reply and the bundle are published before the resources start,
  // and the start window is open before a controller looks for one.
  TournamentsTest() {
    engine::Folders::Get().Persistent = engine::Folders::Get().Content = folder.Path;
    engine::SetNetworkReachable(true);
    engine::Clock::Get().SetWall(engine::DateTime::FromUnix(Noon));
    core::MainThreadDispatcher::Initialize();
    SetServer("http://league");
    content.Link = "game://tolm/api/v1/";
    content.Timeout = 10;
    settings.DefaultBundleDataName = "look";
    engine::WriteWhole(Online("api/v1/coord"),
                       std::string_view(R"({"content":{"cdn":["game://tolm/files"]}})"));
    PublishBundle("look");
    Initialize({{},
                {Entry("TestStartWindow"), ui::ViewData("LumoPopupController", "kit/lumo_popup"),
                 ui::ViewData("LoadingScreen", "kit/loading_screen")},
                {}});
    manager->Open<TestStartWindow>();
    resources =
        &engine::Node::Make("tolm", &world.Persistent().Root()).Add<core::ResourcesProvider>();
    resources->Initialize(content, json, std::make_unique<core::NoHeaders>(), 4);
  }
  // The order counts: the controller goes before the resources that it was given, and these go
  // before the folder that they write to. Afterwards the global settings are put back for the next
  // test.
  ~TournamentsTest() override {
    Close();
    resources->Owner().Destroy();  // it still writes
    Frame();
    core::ServerSettings::Init({});
    engine::SetNetworkReachable(std::nullopt);
    engine::Folders::Get() = folders;
  }

  static constexpr std::int64_t Noon = 1'778'068'800;

  static void SetServer(const std::string& url) {
    auto link = std::make_unique<TournamentsServerLink>();
    link->ModuleName = "Tournaments";
    link->Link = url;
    link->Timeout = 5;
    link->HashPrefix = HashPrefix;
    core::ServerSettingsAsset servers;
    servers.Links.push_back(std::move(link));
    core::ServerSettings::Init(std::move(servers));
  }

  // The bundles ----------------------------------------------------------------------------------

  std::filesystem::path Online(const std::string& file) const {
    return folder.Path / "online/tolm" / file;
  }
  // With pages for the tutorial, or else it is of no use.
  void PublishBundle(const std::string& id, bool hasPages = true) {
    // A bundle takes two files: for "look" files/look has its contents, and api/v1/content/look is
    // the reply that leads there. Without pages the list of TutorialPages is written empty.
    core::AssetBundleWriter bundle;
    const auto add = [&](const char* name, const char* type, const std::string& text) {
      EXPECT_TRUE(bundle.Add({name, type}, engine::ToBytes(text)));
    };
    add("page", "Template", "<node/>");
    add("en", "Texts", R"({"LocalizationList":[{"Key":"tournaments_ok","Value":"Fine"}]})");
    add("", "TournamentsBundleData",
        R"({"AwardPageTemplate":"tournament/page","TutorialPages":[)" +
            std::string(hasPages ? R"("tournament/page")" : "") + "]}");
    engine::WriteWhole(Online("files/" + id), bundle.ToBytes());
    engine::WriteWhole(Online("api/v1/content/" + id), R"({"url":")" + id + "\"}");
  }

  // The service ----------------------------------------------------------------------------------

  // A week that began yesterday. The player's score among 100, 200 and 300; below 0 he has no
  // place.
  std::string Part(const std::string& id, int score, const std::string& more = "") {
    // With a score of 250 the totals are 300, 250, 200, 100 and the best games 300, 200, 150, 100,
    // so State gives 2/3. The rows have no times and the player's comes last, so he loses a tie.
    // What is in more follows the info as it stands and has to begin with a comma.
    const std::string info =
        R"("info":{"name":"N )" + id + R"(","start_time":)" + std::to_string(start) +
        R"(,"end_time":)" + std::to_string(start + 7 * Day) + R"(,"is_silent":)" +
        (isSilent ? "true" : "false") +
        R"(,"trophies":[{"type":"total_score","medal":"gold","max_place":1}]})";
    std::string rows;
    for (const int other : {100, 200, 300})
      rows +=
          R"({"u":"x","ts":)" + std::to_string(other) + R"(,"ms":)" + std::to_string(other) + "},";
    rows += R"({"u":"me","p":true,"ts":)" + std::to_string(score) + R"(,"ms":150})";
    return R"({"uuid":")" + id + "\"," + info + more +
           (score < 0 ? R"(,"games_left":3})" : R"(,"scores":[)" + rows + "]}");
  }
  // An empty part is left out of the reply altogether. The maximum score is on, so a tournament
  // with scores gets both leaderboards.
  static std::string Reply(const std::string& tournament, const std::string& result = "") {
    return R"({"username":"me","application":{"has_max_score":true})" +
           (tournament.empty() ? "" : R"(,"tournament":)" + tournament) +
           (result.empty() ? "" : R"(,"tournament_result":)" + result) + "}";
  }
  void Answer(const std::string& body, core::WebHeaders headers = {}, int status = 200) {
    service.Answer(body, std::move(headers), status);
    WaitForBundle();
  }
  void WaitForBundle() {
    // Loading goes on beside the frames, so after the first ten it sleeps a millisecond before
    // each further one, up to 100 times, until there is a tournament. When none comes it simply
    // returns; the test has to notice by State.
    Frames(10);
    for (int i = 0; i < 100 && !Current(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frame();
    }
  }
  // Part reads this and isSilent when it is called, so a test sets them before it builds the
  // reply.
  std::int64_t start = Noon - Day;
  bool isSilent = false;

  // The game -------------------------------------------------------------------------------------

  void Open() {
    engine::Node& node = engine::Node::Make("Tournaments", &world.Persistent().Root());
    host = &node.Add<engine::Component>();
    module = std::make_unique<TournamentsController>(TournamentsInitializationData{
        game, *screens, [this] { return manager; }, avatars, provider, *web, *resources, sprites,
        app, ab, config, texts.Controller, settings, *host});
    // The listeners are added before Initialize, so that whatever it raises is written down too.
    module->ApplyReward.Add(this, [this](const awards::AwardEvent& award) {
      awards += award.id + " " + award.resource_id + ", ";
    });
    module->OnBecameTournamentParticipant.Add(
        this, [this](const std::string& id) { told += id + " joined, "; });
    module->OnTournamentFinished.Add(this, [this](const std::string& id, int rank) {
      told += id + " finished at " + std::to_string(rank) + ", ";
    });
    module->Ui.PopUpRequested.Add<&TournamentsTest::GoToStartScreen>(this);
    module->Initialize();
  }
  // While isOnStartScreen is false the request is passed over; the test has to show the pop-up
  // itself later.
  void GoToStartScreen() {
    if (isOnStartScreen) module->Ui.TryShowPendingPopUp();
  }
  // In the middle of whatever it does.
  void Close() {
    // The controller goes before the host component that it refers to, and then the open questions
    // are dropped. It may run before Open or twice, since both pointers may be null.
    module.reset();
    if (host) host->Owner().Destroy();
    host = nullptr;
    service.AbortAll();
    Frame();
  }
  // The new controller finds the preferences, the files and the clock as the old one left them,
  // but none of its questions.
  void Restart() {
    Close();
    Open();
  }
  // Time goes by with the game open.
  void Pass(int seconds) {
    // Long times go by in steps with an update after each, so that what falls due on the way
    // happens in its turn: 700 seconds are 300, 300 and 100.
    constexpr int Step = 300;
    for (; seconds > 0; seconds -= Step) {
      engine::Clock::Get().Advance(std::min(seconds, Step));
      engine::Clock::Get().Rest(std::min(seconds, Step));
      world.Update();
    }
    Frames(2);
  }

  // Needs an open controller, as the module is not checked for null.
  TournamentEvent* Current() const { return module->CurrentTournament(); }
  // "week Active 5/3": the player's places in both lists, from 1.
  std::string State() const {
    const TournamentEvent* current = Current();
    if (!current) return "none";
    std::string state = current->Id() + " " + engine::EnumName(current->State());
    // Before calibration is over it reads "week Active, 3 left". Afterwards a player who is
    // missing from a list shows as place 0, since his rank is -1.
    if (!current->IsCalibrated())
      return state + ", " + std::to_string(current->CalibrationGamesLeft()) + " left";
    for (int i = 0; i < std::ssize(current->Leaderboards()); ++i)
      state += (i ? "/" : " ") + std::to_string(current->GetPlayerRank(i) + 1);
    return state;
  }
  // Empties the text as it returns it, so that the next comparison sees just what came since.
  static std::string Take(std::string& text) { return std::exchange(text, {}); }
  // The names of all reports since the last question, without "tournaments_".
  std::string Reports() {
    // Of "AnalyticsSendEvent tournaments_x more" it keeps "x". All recorded calls are taken out,
    // those that do not match as well, so they cannot turn up in a later question.
    std::string reports;
    const std::string start = "AnalyticsSendEvent tournaments_";
    for (const std::string& call :
         std::exchange(plugins[services::AndroidModule::Analytics].Calls, {}))
      if (call.starts_with(start))
        reports += call.substr(start.size(), call.find(' ', start.size()) - start.size()) + " ";
    return reports;
  }

  struct App : services::LumoAppController {
    std::string Kuid() const override { return "player"; }
    std::string Kaid() const override { return "app"; }
  };
  struct Config : services::IConfigController {
    // Nothing is found and the target is left untouched, so values that were set beforehand stay.
    bool Read(std::string_view, void*, const engine::TypeInfo&) const override { return false; }
  };

  // Declared before all that writes into it, so it is destroyed after them.
  engine::TestFolder folder;
  // Copied while the members are initialised, before the constructor's body redirects the folders;
  // the destructor restores them from it.
  const engine::Folders folders = engine::Folders::Get();
  services::RecordedPlugins plugins;
  App app;
  Config config;
  services::LumoAbController ab;
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  core::TOLMServerLink content;
  ui::TestLocalization texts{ui::MakeLanguages({{"en", {"ok=OK"}}}), "en"};
  TournamentsSettings settings;
  core::ResourcesProvider* resources = nullptr;
  TestService service;
  // A pointer, like screens below, so that a test can put another one in its place; the controller
  // takes it in Open.
  core::IWebRequestProvider* web = &service;

  TestGame game;
  bool isOnStartScreen = true;  // where pop-ups may come by themselves
  TestWindows windows;
  ITournamentsWindows* screens = &windows;
  TestSprites sprites;
  IPlayerAvatarController avatars;
  engine::Component* host = nullptr;
  std::unique_ptr<TournamentsController> module;
  std::string awards, told;
};

}  // namespace tournaments
