/*
 * Runs the resource manager against local test hosts: one service that names the hosts of
 * packages, and two hosts that have them. The fixture turns what the manager tells into words in
 * one string, so a test compares the order of banners, packages and failures as a single text.
 * Settings, stored records and files belong to the fixture and not to the manager; Begin can
 * therefore start a new manager on what the former one left. Hosts must have their answers before
 * the download that needs them, and a test that reads the string empties it before the next step.
 */
#include "liveops/content/live_ops_resource_manager.h"

#include "core/packages/qpk_package_writer.h"
#include "core/storage/prefs_data_provider.h"
#include "core/util/text_extensions.h"
#include "core/util/text_format.h"
#include "core/util/texture_encoder.h"
#include "core/web/test_web.h"

namespace liveops {
namespace {

using core::TestHost;
using engine::Bytes;
using enum LiveOpsResourceType;

// The manager wants strictly more room than a package takes: a package of 1000 bytes fails at 1000
// and passes at 1001.
struct TestStorage : services::IStorageInfoProvider {
  std::uint64_t Space = 1'000'000;
  std::uint64_t GetAvailableSpace() const override { return Space; }
};

// The day is padded to two digits: 3 gives "2026-05-03T07:00:00Z".
std::string Version(int day) { return core::Format("2026-05-{0:00}T07:00:00Z", day); }

TestHost::Reply Reply(const Bytes& content) {
  return TestHost::Good({content.begin(), content.end()});
}

// The text goes under the name that LevelsOf reads, so a test can tell by it which version of a
// package is in use.
Bytes Levels(const std::string& text) {
  core::QPKPackageWriter pack;
  EXPECT_TRUE(pack.AddResource("sequence", engine::ToBytes(text)));
  return pack.ToBytes();
}

// The same bytes serve as banner, screens and texts. Level packages are of the other format, and
// one does not pass for the other.
Bytes Bundle(const std::string& text = "{}") {
  core::AssetBundleWriter bundle;
  EXPECT_TRUE(bundle.Add({"all", "LiveOpsBundleData"}, engine::ToBytes(text)));
  return bundle.ToBytes();
}

// A service that names two hosts, and events of which each has four packages.
class LiveOpsContentTest : public testing::Test, public engine::Trackable, protected core::TestWeb {
 protected:
  LiveOpsContentTest() {
    settings.Url = service.Url("/events");
    // The clock is shared by the whole process, so the destructor has to release it, or later
    // tests would run at this time too.
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19, 12));
    // One address ends with a slash and the other does not. The path of a package begins with one,
    // and "/b/" with "/banner1" still has to be asked for as "/b/banner1".
    NameHosts({first.Url("/a"), second.Url("/b/")});
  }
  ~LiveOpsContentTest() override { engine::Clock::Get().Release(); }

  // Joined puts the inner quotes between hosts: a and b give ["a","b"]. No hosts at all would give
  // [""], one empty name, so a test that needs an empty list writes its reply itself.
  void NameHosts(const std::vector<std::string>& hosts) {
    service.Answer("/events/api/coord", TestHost::Good(R"({"content":{"api":[")" +
                                                           core::Joined(hosts, "\",\"") + "\"]}}",
                                                       "etag: hosts\r\n"));
  }
  // All four packages get the version of that day, so another day makes the whole event an update.
  // The size is what the event claims, and the check for free space goes by it.
  static LiveOpsEventConfig Event(int id, int day = 1) {
    const auto resource = [&](const std::string& kind) {
      LiveOpsConfigResource resource;
      resource.id = id;
      resource.updated_at = Version(day);
      resource.url = "/" + kind + std::to_string(id);
      resource.size = 1000;
      return resource;
    };
    LiveOpsEventConfig event;
    event.id = id;
    event.analytics_id = "event" + std::to_string(id);
    event.banner_pack = resource("banner");
    event.resource_pack = resource("screens");
    event.level_pack = resource("levels");
    event.localization = resource("texts");
    return event;
  }
  // The first host has all packages of an event.
  void Serve(int id, const std::string& levels = "old") {
    for (const char* kind : {"banner", "screens", "texts"})
      first.Answer("/a/" + (kind + std::to_string(id)), Reply(Bundle()));
    first.Answer("/a/levels" + std::to_string(id), Reply(Levels(levels)));
  }

  // The game begins; what it had before is still there.
  void Begin() {
    // The old manager has to be gone before the new one starts, since both would use the same
    // records and files; the frame in between lets the removal happen. What was told so far is not
    // cleared.
    if (content) content->Owner().Destroy();
    Frame();
    engine::Node& node = engine::Node::Make("events", &world.Persistent().Root());
    content = &node.Add<LiveOpsResourceManager>();
    content->Initialize(
        {settings, provider, json, node.Add<core::WebRequestProvider>(), storage, ab});
    content->ReadyToShow.Add(this, [this](const auto& job) { told += Name("ready", job); });
    content->DownloadComplete.Add(this, [this](const auto& job) { told += Name("all", job); });
    content->PackageDownloaded.Add(this, [this](const auto&, const auto& package, const auto&) {
      told += package.PackId().ToString() + " ";
    });
    // A failure of a package is told by the package's name, as "no Banner/1 ", and any other by
    // its code, as "no 10002 ".
    content->DownloadError.Add(this, [this](const auto&, const auto& failure) {
      const auto* package = dynamic_cast<const PackageFallbackData*>(failure.get());
      told += "no " + (package ? package->Id : std::to_string(failure->Code())) + " ";
    });
  }
  static std::string Name(const std::string& what, const EventToDownload& job) {
    return what + " " + std::to_string(job.Id) + (job.IsUpdate ? " again " : " ");
  }
  // Waits for the length and not for the text, so a wrong order ends the wait too and shows in the
  // comparison. Settling afterwards lets surplus events arrive, which then fail the test. The
  // string is left empty for the next step.
  void Told(const std::string& expected) {
    Wait([&] { return told.size() >= expected.size(); });
    Settle();
    EXPECT_EQ(std::exchange(told, ""), expected);
  }
  // What fails comes to nothing before that time, and then once more.
  void ToldAfter(int seconds, const std::string& expected) {
    // For 30 seconds: 29 pass in silence, then 2 more lead to 31, just beyond the delay.
    Pass(seconds - 1);
    Settle();
    EXPECT_EQ(told, "");
    Pass(2);
    Told(expected);
  }
  std::string LevelsOf(int id) const {
    return content->LoadQpkString("sequence", {LevelsPack, id});
  }

  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  LiveOpsSettings settings;
  TestStorage storage;
  services::LumoAbController ab;
  LiveOpsResourceManager* content = nullptr;
  std::string told;
};

TEST_F(LiveOpsContentTest, ThePresentEventComesFirstAndItsBannerBeforeAll) {
  Serve(1);
  Serve(2);
  Begin();
  content->DownloadDependencies({Event(1), Event(2)});
  // The call itself tells nothing, as no package is here yet; downloading begins with a later
  // frame.
  EXPECT_EQ(told, "");
  Told(
      "Banner/1 ready 1 ResourcePack/1 LevelsPack/1 Localization/1 all 1 "
      "Banner/2 ready 2 ResourcePack/2 LevelsPack/2 Localization/2 all 2 ");
  EXPECT_EQ(LevelsOf(1), "old");
  // Two events, eight packages, and the hosts were asked for once.
  EXPECT_EQ(service.Count("/events/api/coord"), 1);

  // What is here is told at once, and asked for no more.
  Begin();
  content->DownloadDependencies({Event(2)});
  // Read before any frame passes: for an event that is complete, both events fire inside the call.
  EXPECT_EQ(std::exchange(told, ""), "ready 2 all 2 ");
  Settle();
  EXPECT_EQ(first.Count("/a/banner2"), 1);

  // Without a banner of its own an event can be seen once all of it is here.
  LiveOpsEventConfig plain = Event(3);
  plain.banner_pack.reset();
  Serve(3);
  content->DownloadDependencies(plain, true);
  Told("ResourcePack/3 LevelsPack/3 Localization/3 ready 3 all 3 ");
}

TEST_F(LiveOpsContentTest, AnEventThatBecomesThePresentOneOvertakes) {
  Serve(1);
  Serve(2);
  Begin();
  content->DownloadDependencies(Event(1), true);
  // Stops in the middle of event 1: its banner is here and three packages are still to come.
  Wait([&] { return told.starts_with("Banner/1 "); });
  content->DownloadDependencies(Event(2), true);
  // A new list of events names the same packages: what is on its way counts.
  content->ClearDownloadQueue();
  content->DownloadDependencies({Event(2), Event(1)});
  Wait([&] { return told.ends_with("all 1 "); });
  // Had event 2 not been completed, find would give npos, the largest value, and this would fail
  // as well.
  EXPECT_LT(told.find("all 2 "), told.find("all 1 "));
  // One request for each package shows that neither overtaking nor clearing the queue made a
  // transfer start over.
  for (const char* kind : {"banner", "screens", "levels", "texts"})
    EXPECT_EQ(first.Count("/a/" + std::string(kind) + "1"), 1) << kind;
}

TEST_F(LiveOpsContentTest, ANewerPackageWaitsUntilItIsApplied) {
  Serve(1);
  Begin();
  content->DownloadDependencies(Event(1), true);
  Wait([&] { return told.ends_with("all 1 "); });
  told.clear();

  // The event is played on while its updates arrive; of two versions the newer one counts.
  for (const int day : {2, 3}) {
    Serve(1, std::to_string(day));
    content->DownloadDependencies(Event(1, day), true);
    // The old version is complete and can be shown, so this is told at once; "again" says that an
    // update is still to come.
    EXPECT_EQ(std::exchange(told, ""), "ready 1 again all 1 again ");
    Told("Banner/1 ResourcePack/1 LevelsPack/1 Localization/1 all 1 again ");
    EXPECT_EQ(LevelsOf(1), "old");
    // Version and content stay together at day 1 while the update waits on the disk.
    EXPECT_EQ(content->GetResourceVersion({LevelsPack, 1}), Version(1));
  }
  content->DownloadDependencies(Event(1, 3), true);
  // Day 3 has arrived but is not applied. It counts as here all the same, so the event is no
  // longer told as an update.
  EXPECT_EQ(std::exchange(told, ""), "ready 1 all 1 ");  // nothing is fetched again

  content->ApplyUpdates({{LevelsPack, 1}});
  EXPECT_EQ(LevelsOf(1), "3");
  EXPECT_EQ(content->GetResourceVersion({LevelsPack, 1}), Version(3));
  // Applying touches the named package alone. The others stay at day 1 until the next start, which
  // applies what still waits.
  EXPECT_EQ(content->GetResourceVersion({Banner, 1}), Version(1));
  Begin();
  EXPECT_EQ(content->GetResourceVersion({Banner, 1}), Version(3));
  // The whole path is searched, so the test folder itself must not have an underscore in its path
  // either.
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder.Path / "LiveOps"))
    EXPECT_EQ(file.path().string().find('_'), std::string::npos) << file.path();
}

// The record of an update is written a little later than its file.
TEST_F(LiveOpsContentTest, ACrashWhileUpdatesAreAppliedCostsNothing) {
  // Has to be the key under which the cache manager stores its record; the test takes the record
  // from there and puts it back.
  const std::string key = "Orvane.ResourceManagers.CacheManager";
  const auto download = [&](int day) {
    Serve(1, std::to_string(day));
    content->DownloadDependencies(Event(1, day), true);
    // Day 1 gives "Banner/1 ready 1 ResourcePack/1 ... all 1 ". Day 2 finds day 1 in place, so
    // "ready" and "all" come first, and "all 1 again" comes once more at the end.
    Told((day == 1 ? "Banner/1 ready 1 " : "ready 1 again all 1 again Banner/1 ") +
         std::string("ResourcePack/1 LevelsPack/1 Localization/1 all 1 ") +
         (day == 1 ? "" : "again "));
  };
  Begin();
  download(1);
  download(2);
  // Taken before the update is applied and put back after it, this leaves what a crash between the
  // two writes would: the new file with the old record. It must be back before Begin, which starts
  // from it.
  const auto record = provider.GetValue<CacheManager::CacheManagerData>(key);
  content->ApplyUpdates({{LevelsPack, 1}});
  provider.SetValue(key, record);
  Begin();
  EXPECT_EQ(LevelsOf(1), "2");
  // The file is of day 2 and the record says day 1. That errs on the harmless side: the package is
  // fetched once more, and the old content never comes back.
  EXPECT_EQ(content->GetResourceVersion({LevelsPack, 1}), Version(1));
  content->DownloadDependencies(Event(1, 2), true);
  // Just the levels are fetched. The updates of the other three were still on record as waiting,
  // and Begin applied them.
  Told("ready 1 again all 1 again LevelsPack/1 all 1 again ");
  Begin();
  EXPECT_EQ(LevelsOf(1), "2");
  EXPECT_EQ(content->GetResourceVersion({LevelsPack, 1}), Version(2));
}

TEST_F(LiveOpsContentTest, NothingBrokenIsKeptAndAnotherHostIsAsked) {
  const std::string good = Reply(Bundle()).Text;
  // What follows the blank line after the headers; the four added are its own characters.
  const std::string body = good.substr(good.find("\r\n\r\n") + 4);
  const std::string start = "200 OK\r\nConnection: close\r\n";
  // A good status is not enough: a sign-in page and an empty body have one too. The reply without
  // a length ends where the connection closes, so nothing but its content can show that nine bytes
  // are missing.
  const TestHost::Reply cases[] = {
      TestHost::Status("404 Not Found"),
      TestHost::Status("500 No", "try later"),
      TestHost::Good("<html>Sign in to this network</html>"),
      TestHost::Good(""),
      {good.substr(0, good.size() - 5)},
      {start + "Content-Length: 20\r\n\r\n" + body},
      {start + "\r\n" + body.substr(0, body.size() - 9)},
      Reply(Levels("no bundle")),
      {""},
  };
  int id = 0;
  for (const TestHost::Reply& reply : cases) {
    first.Answer("/a/banner" + std::to_string(++id), reply);
    second.Answer("/b/banner" + std::to_string(id), Reply(Bundle()));
    NameHosts({first.Url("/a"), second.Url("/b/")});
    // Forgets which host was in use. The case before ended on the second one, which would be kept,
    // and the broken reply of the first would never be asked for.
    provider.DeleteAll();
    Begin();
    content->DownloadDependencies(Event(id), true);
    const std::string name = "Banner/" + std::to_string(id) + " ";
    Told("no " + name);
    EXPECT_EQ(content->GetResourceVersion({Banner, id}), "") << reply.Text;
    content->Retry(false);
    Pass(31);
    // The other packages of this event are on neither host, so failures may follow the banner; the
    // test looks at the beginning only and drops the rest.
    Wait([&] { return told.starts_with(name + "ready "); });
    told.clear();
  }
}

TEST_F(LiveOpsContentTest, AfterFourMoreTriesTheNextEventFollows) {
  Serve(2);
  NameHosts({first.Url("/a")});
  Begin();
  content->DownloadDependencies({Event(1), Event(2)});
  Told("no Banner/1 ");
  // Each try that counts waits longer than the one before. The fifth Retry finds no delay left and
  // goes on to event 2.
  for (const int delay : {30, 60, 120, 300}) {
    content->Retry(false);
    ToldAfter(delay, "no Banner/1 ");
  }
  content->Retry(false);
  Wait([&] { return told.ends_with("all 2 "); });
  // Longer than the longest delay, so a try still pending would show. The count is then 5: the
  // first request and four more.
  Pass(400);
  Settle();
  EXPECT_EQ(first.Count("/a/banner1"), 5);

  // Another session tries again.
  told.clear();
  Serve(1);
  content->StartDownloadOnNewSession();
  Wait([&] { return told.ends_with("all 1 "); });
}

TEST_F(LiveOpsContentTest, WhatThePlayerCanMendTakesNoTries) {
  Serve(1);
  engine::SetNetworkReachable(false);
  Begin();
  content->DownloadDependencies(Event(1), true);
  Told("no 10002 ");
  // Six is more than the four tries that count, and the wait stays at 30 seconds each time instead
  // of growing.
  for (int i = 0; i < 6; ++i) {
    content->Retry(true);
    ToldAfter(30, "no 10002 ");
  }
  // Without a network the failure comes before any request is sent.
  EXPECT_EQ(service.Count("/events/api/coord"), 0);
  engine::SetNetworkReachable(true);
  content->StartDownloadOnNewSession();
  Wait([&] { return told.ends_with("all 1 "); });
}

TEST_F(LiveOpsContentTest, AFullDiskIsNoSuccess) {
  Serve(1);
  // Exactly the size of one package, which is not enough, and the host is not even asked.
  storage.Space = 1000;
  Begin();
  content->DownloadDependencies(Event(1), true);
  Told("no 10001 ");
  EXPECT_TRUE(LiveOpsResourceManager::IsNoDiskSpace);
  EXPECT_EQ(first.Count("/a/banner1"), 0);

  // It says that there is room, and there is none.
  storage.Space = 1001;
  // A plain file stands where the folder should be. The check passes, 1000 being less than 1001,
  // but saving fails, and that has to be told as the same failure.
  engine::WriteWhole(folder.Path / "LiveOps", std::string_view("no folder"));
  content->Retry(true);
  ToldAfter(30, "no 10001 ");
  EXPECT_TRUE(LiveOpsResourceManager::IsNoDiskSpace);
  EXPECT_EQ(content->GetResourceVersion({Banner, 1}), "");

  std::filesystem::remove(folder.Path / "LiveOps");
  content->Retry(true);
  Pass(31);
  Wait([&] { return told.ends_with("all 1 "); });
  EXPECT_FALSE(LiveOpsResourceManager::IsNoDiskSpace);
}

TEST_F(LiveOpsContentTest, HostsAreAskedForAgainWhenThatFailed) {
  Serve(1);
  service.Answer("/events/api/coord", TestHost::Good("<html>Sign in</html>"));
  Begin();
  content->DownloadDependencies(Event(1), true);
  Told("no 10003 ");
  // Proper JSON this time, but without a host in it: that counts as a failure just like the page
  // before.
  service.Answer("/events/api/coord", TestHost::Good(R"({"content":{"api":[]}})"));
  content->Retry(false);
  ToldAfter(30, "no 10003 ");  // there is none
  content->ClearDownloadQueue();
  NameHosts({first.Url("/a")});
  content->DownloadDependencies(Event(1), true);
  Wait([&] { return told.ends_with("all 1 "); });
}

TEST_F(LiveOpsContentTest, AHostThatWorksIsKept) {
  Begin();
  const auto download = [&](int id, std::vector<std::string> hosts) {
    NameHosts(hosts);
    content->ClearDownloadQueue();
    LiveOpsEventConfig event = Event(id);
    // Leaves the banner as the one package, so each download is a single request to the host in
    // use.
    for (auto pack : {&LiveOpsEventConfig::resource_pack, &LiveOpsEventConfig::level_pack,
                      &LiveOpsEventConfig::localization})
      (event.*pack).reset();
    content->DownloadDependencies(event, true);
    Wait([&] { return !told.empty(); });
  };
  second.Answer("/b/banner1", Reply(Bundle()));
  download(1, {first.Url("/a"), second.Url("/b")});
  Told("no Banner/1 ");
  content->Retry(false);
  ToldAfter(30, "Banner/1 ready 1 all 1 ");

  second.Answer("/b/banner2", Reply(Bundle()));
  // The working host was at 1 and is now at 2. It is found by its address: going by the old
  // position would ask "/c", which has no banner2, and a failure would be told.
  download(2, {first.Url("/a"), first.Url("/c"), second.Url("/b")});
  Told("Banner/2 ready 2 all 2 ");
  first.Answer("/c/banner3", Reply(Bundle()));
  download(3, {first.Url("/c"), first.Url("/a")});  // it is gone
  Told("Banner/3 ready 3 all 3 ");
}

TEST_F(LiveOpsContentTest, TheListOfEventsIsRenewedOrKept) {
  Begin();
  std::string result;
  // The callbacks refer to local variables, so the wait for a result has to end before ask is
  // left.
  const auto ask = [&](int current, const std::string& banner) {
    result.clear();
    content->RequestConfig(
        current, banner,
        [&](const LiveOpsConfig& config, bool fromCache) {
          result = fromCache ? "as before" : "new";
          for (const LiveOpsEventConfig& event : config.content)
            result += " " + std::to_string(event.id);
        },
        [&](const auto& failure) { result = "no " + std::to_string(failure->Code()); });
    Wait([&] { return !result.empty(); });
    return result;
  };
  const std::string path = "/events/api/v1/event";
  EXPECT_EQ(ask(-1, ""), "no 10005");
  const std::string config = R"({"content":[{"id":1,"updated_at":"x"},{"id":2}]})";
  service.Answer(path, TestHost::Good(config, "etag: 17\r\n"));
  EXPECT_EQ(ask(-1, ""), "new 1 2");
  // With no list here yet, the request says "new" in place of a tag.
  EXPECT_NE(service.LastHead(path).find("etag: new\r"), std::string::npos);
  EXPECT_NE(service.LastHead(path).find("x-lumo-module-version: 2.4.8\r"), std::string::npos);

  // What is in the banner type must not end the parameter: "a&b " has to arrive as "a%26b%20", or
  // "b" would be taken for a parameter of its own.
  const std::string query = path + "?cached=2&banner_type=a%26b%20";
  // The order matters, as the cases share one saved list. The first two leave it in use, the page
  // is a failure, and the empty list is a valid answer that replaces it, so it comes last.
  const std::pair<TestHost::Reply, const char*> cases[] = {
      {TestHost::Status("304 Not Modified"), "as before 1 2"},
      {TestHost::Good("null"), "as before 1 2"},
      {TestHost::Good("<html>Sign in</html>"), "no 10003"},
      {TestHost::Good(R"({"content":[]})"), "new"},
  };
  for (const auto& [reply, expected] : cases) {
    service.Answer(query, reply);
    EXPECT_EQ(ask(2, "a&b "), expected);
    EXPECT_EQ(service.LastHead(query).find("etag"), std::string::npos);
  }
  EXPECT_TRUE(content->GetCachedConfig().content.empty());
}

TEST_F(LiveOpsContentTest, TheTextsOfOneEventComeAlone) {
  engine::Node& node = engine::Node::Make("texts", &world.Persistent().Root());
  const LiveOpsBackendApi api(node.Add<core::WebRequestProvider>(), json, settings);
  const auto ask = [&](const std::string& hash) {
    std::optional<std::string> told;
    // The lambda keeps its name until the wait is over: the coroutine reads its captures through
    // it, and a temporary would be gone at the first suspension.
    const auto request = [&]() -> engine::Routine {
      const auto reply = co_await api.RequestLocalization(first.Url("/texts"), hash, 7);
      told =
          reply.Failure ? "no" : reply.Tag + " " + engine::ToText(reply.Content.value_or(Bytes()));
    };
    node.Get<core::WebRequestProvider>()->Start(request());
    Wait([&] { return told.has_value(); });
    return *told;
  };
  const std::string path = "/texts/7/localization";
  EXPECT_EQ(ask(""), "no");
  first.Answer(path, TestHost::Good("hello", "etag: 3\r\n"));
  EXPECT_EQ(ask(""), "3 hello");
  EXPECT_NE(first.LastHead(path).find("etag: new\r"), std::string::npos);
  first.Answer(path, TestHost::Status("304 Not Modified"));
  // Not modified means no content, and the reply names no tag, so the tag that was sent comes
  // back.
  EXPECT_EQ(ask("3"), "3 ");
  EXPECT_EQ(first.LastHead(path).find("etag"), std::string::npos);
}

TEST_F(LiveOpsContentTest, PicturesOfLevelsAndAwardsComeOutOfTheirPackages) {
  const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
  core::QPKPackageWriter pack;
  EXPECT_TRUE(pack.AddResource("Preview/one", {drawing.begin(), drawing.end()}));
  EXPECT_TRUE(pack.AddResource("cup", core::WritePvr({6, 3, Bytes(6 * 3 * 4)})));
  // Written straight to its place, without a download: the file is found though no record speaks
  // of it.
  engine::WriteWhole(folder.Path / "LiveOps/LevelsPack/1.qpk", pack.ToBytes());
  Begin();
  const PackId levels{LevelsPack, 1};
  const engine::Sprite level = content->LoadLevelPreviewQpkSprite("one", 1);
  EXPECT_EQ(level.NativeSize(), engine::Vec2(9, 9));
  // The second call gives the same sprite, not a new one made from the same drawing.
  EXPECT_EQ(content->LoadLevelPreviewQpkSprite("one", 1), level);
  EXPECT_FALSE(content->LoadQpkSprite("cup", levels, core::QpkTextureType::Standard));
  // The failed attempt as Standard is not remembered: the same name loads with the right type. The
  // 6 by 3 picture comes out as 2 by 1.
  EXPECT_EQ(content->LoadQpkSprite("cup", levels, core::QpkTextureType::ETC).NativeSize(),
            engine::Vec2(2, 1));
  EXPECT_FALSE(content->LoadLevelPreviewQpkSprite("two", 1));
  EXPECT_FALSE(content->LoadLevelPreviewQpkSprite("one", 2));
  EXPECT_TRUE(content->UnloadResource(level));
  // False, as the sprite is no longer known. Loading the name again makes a new one.
  EXPECT_FALSE(content->UnloadResource(level));
  const engine::Sprite again = content->LoadLevelPreviewQpkSprite("one", 1);
  EXPECT_NE(again, level);
  content->UnloadResources();
  EXPECT_NE(content->LoadLevelPreviewQpkSprite("one", 1), again);
}

TEST_F(LiveOpsContentTest, WhatNoEventNeedsIsRemoved) {
  Begin();
  for (const int id : {1, 2, 3}) Serve(id);
  content->DownloadDependencies({Event(1), Event(2), Event(3)});
  Wait([&] { return told.ends_with("all 3 "); });
  const LiveOpsEventConfig present = Event(1);
  // Event 1 is finished but present, so it stays. Event 2 is finished and goes. Event 3 is in the
  // list and not finished, so it stays too.
  content->RemoveUnusedPackages(&present, {{Event(1), Event(2), Event(3)}}, {1, 2});
  EXPECT_EQ(LevelsOf(1), "old");
  EXPECT_FALSE(content->GetResourceFile({LevelsPack, 2}));
  EXPECT_EQ(LevelsOf(3), "old");
}

}  // namespace
}  // namespace liveops
