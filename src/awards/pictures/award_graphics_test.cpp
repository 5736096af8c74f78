// The way of a medal's picture, from the server of events to whoever shows it.
#include "awards/pictures/award_sprites.h"
#include "awards/pictures/test_pictures.h"
#include "awards/store/test_awards.h"
#include "core/util/main_thread_dispatcher.h"
#include "core/web/test_web.h"
#include "services/bridge/recorded_plugin.h"

namespace awards {
namespace {

using core::TestHost;
using engine::Sprite;
using services::AndroidModule, services::LumoSessionState;

// Fails at once, so any picture in these tests must come from a downloaded package.
struct NoResources : ISpriteService {
  void ProvideTolmSprite(const std::string&, OnSprite, std::function<void()> onFailed) override {
    onFailed();
  }
  void CacheTolmSprite(const std::string&) override {}
};

// Plays both servers: the host called service names the picture host and answers the catalogue,
// and the host called first delivers the packages. What the loader tells is gathered in one
// string, "+1 " for a loaded award and "-1 " for a failed one, so that order and number can be
// compared together.
class AwardGraphicsTest : public testing::Test,
                          public engine::Trackable,
                          protected core::TestWeb,
                          protected TestAwards {
 protected:
  AwardGraphicsTest() {
    core::MainThreadDispatcher::Initialize();
    // Three times 1024 cubed, which the success event reports as a disk_space of 3072.
    plugins[AndroidModule::Stability].Answers["GetAvailableDiskMemoryBytes"] =
        std::int64_t{3'221'225'472};
    service.Answer("/api/coord", Hosts);
    first.Answer("/awards/1", Package({{"one", {}}, {"two", {}}}));
  }

  // With medals of these ids, the oldest first, and some that a better one hides.
  void Begin(const std::vector<std::string>& medals, const std::vector<std::string>& hidden = {}) {
    TestAwards::Begin();
    auto& awards = manager->Data().MedalsEvents;
    // Each medal gets a later time than the one before, so the last id is the newest; the hidden
    // ones are newer still.
    for (const std::string& id : medals) awards.push_back(TestEvents::Medal(id, ++time));
    for (const std::string& id : hidden) {
      awards.push_back(TestEvents::Medal(id, ++time));
      awards.back().state = AwardState::Hidden;
    }
    packages.emplace(*manager);
    loader = &engine::Node::Make("awards", &world.Persistent().Root()).Add<AwardGraphicsLoader>();
    // The listeners come before Initialize, which begins to load at once.
    loader->AwardLoaded.Add(this, [this](const std::string& id) { told += "+" + id + " "; });
    loader->AwardLoadFail.Add(this, [this](const std::string& id) { told += "-" + id + " "; });
    loader->Initialize({service.Url(), *manager, *packages, json, app, device});
    sprites.emplace(resources, *packages, *loader);
  }
  // Waits for what the loader tells of the pictures; no time passes for the game.
  void Told(const std::string& expected) {
    // Waits for the expected length, then lets things settle, so that surplus events show up as a
    // difference. The text is emptied for the next check; with nothing expected, it does not wait
    // but still settles.
    Wait([&] { return told.size() >= expected.size(); });
    Settle();
    EXPECT_EQ(std::exchange(told, ""), expected);
  }

  static std::string Asking(const std::string& ids) { return "/api/v1/awards?id=" + ids; }
  static TestHost::Reply Package(const std::map<std::string, engine::Bytes>& resources) {
    const engine::Bytes package = TestPackage(resources);
    return TestHost::Good({package.begin(), package.end()});
  }
  // A package for each id, named after its picture.
  static TestHost::Reply Catalogue(const std::string& awards, int package = 1) {
    const std::string id = std::to_string(package);
    return TestHost::Good(R"({"content":[{"id":)" + id + R"(,"url":"/awards/)" + id +
                          R"(","awards":[)" + awards + "]}]}");
  }
  static constexpr const char* One = R"({"id":"1","name":"one"})";
  static constexpr const char* Two = R"({"id":"2","name":"two"})";

  // What was told of downloads.
  std::string Events() {
    std::string events;
    for (const std::string& call : plugins[AndroidModule::Analytics].Calls)
      if (const auto at = call.find("awards_download_"); at != call.npos)
        events += call.substr(at + 16) + "\n";
    // Cleared, so that the next call tells only what is new.
    plugins[AndroidModule::Analytics].Calls.clear();
    return events;
  }
  // "4 by 8", or "nothing"; empty while there is no answer.
  std::shared_ptr<std::string> Show(const std::string& id) {
    // Shared with the callback, which may come long after Show has returned. Texts are appended,
    // so a second answer would be noticed.
    const auto seen = std::make_shared<std::string>();
    sprites->GetAwardSpriteAsync(TestEvents::Medal(id), [seen](const Sprite& sprite) {
      *seen += sprite ? "a picture " : "nothing ";
    });
    return seen;
  }

  // The constructor uses this already; it can, since members are initialised before its body runs.
  const TestHost::Reply Hosts = TestHost::Good(R"({"content":{"api":[")" + first.Url() + "\"]}}");

  services::RecordedPlugins plugins;
  services::LumoAppController app;
  services::LumoUtils device;
  NoResources resources;
  std::int64_t time = 20260501120000;
  std::optional<GraphicsPackages> packages;
  AwardGraphicsLoader* loader = nullptr;
  std::optional<AwardSprites> sprites;
  std::string told;
};

TEST_F(AwardGraphicsTest, TheNewestComeFirstSomeAtATime) {
  // The queue is 5, 4, 2, 1, without the hidden 3. The first batch is 5, 4, 2; its package holds 1
  // and 2, so 5 and 4 fail, and 1 leaves the queue without being asked for.
  settings.LiveOpsAwardsLimit = 3;
  service.Answer(Asking("5,4,2"), Catalogue(std::string(One) + "," + Two));
  service.Answer(Asking("1"), Catalogue(One));
  Begin({"1", "2", "4", "5"}, {"3"});
  Told("-5 -4 +1 +2 ");
  EXPECT_EQ(service.Count(Asking("1")), 0);  // it came with another
  // A success is told only after a failed try, and the unknown awards are no failed download.
  EXPECT_EQ(Events(), "");
  EXPECT_TRUE(packages->GetPath("1"));
  // 5 and 4 are still without pictures and are asked for again, but the host is already known.
  loader->TryLoadAwards();
  Settle();
  EXPECT_EQ(service.Count("/api/coord"), 1);
}

// A server that is dead, or lies, is asked again later. Nothing it says is kept.
TEST_F(AwardGraphicsTest, WhatGoesWrongIsTriedAgain) {
  const std::string coord = "/api/coord", asking = Asking("1"), package = "/awards/1";
  // Arrives with a good status, as from a network that wants a login first, so the content itself
  // must be refused.
  const TestHost::Reply page = TestHost::Good("<html>Sign in</html>");
  const TestHost::Reply dead{""};
  engine::Bytes cut = TestPackage({{"one", {}}});
  cut.resize(cut.size() / 2);
  const struct {
    const char* Trouble;
    const std::string& Path;
    TestHost::Reply Reply;
  } cases[] = {
      {"no hosts answer", coord, dead},
      {"a page in place of the hosts", coord, page},
      {"no host", coord, TestHost::Good(R"({"content":{"api":[]}})")},
      {"hosts of nothing", coord, TestHost::Good(R"({"content":null})")},
      {"a catalogue that fails", asking, TestHost::Status("500 Internal Server Error")},
      {"a page in place of the catalogue", asking, page},
      {"a catalogue of nothing", asking, TestHost::Good(R"({"content":null})")},
      {"no package", package, TestHost::Status("404 Not Found")},
      {"a page in place of the package", package, page},
      {"half a package", package, TestHost::Good({cut.begin(), cut.end()})},
      {"a package without the picture", package, Package({{"two", {}}})},
  };
  for (const auto& [trouble, path, reply] : cases) {
    SCOPED_TRACE(trouble);
    // Medals and pictures of the previous case must go, or there would be nothing to download.
    provider.DeleteAll();
    std::filesystem::remove_all(folder.Path / "Awards");
    const bool isPackage = path == package;
    service.Answer(coord, Hosts);
    service.Answer(asking, Catalogue(One));
    first.Answer(package, Package({{"one", {}}}));
    (isPackage ? first : service).Answer(path, reply);
    Begin({"1"});
    std::string error;
    // Events empties the record on each call, so the text is collected until something has come.
    Wait([&] { return !(error += Events()).empty(); });
    Told(path == coord ? "" : "-1 ");  // without a host there is still hope
    EXPECT_TRUE(error.starts_with(isPackage ? R"(error {"uid":1,"reason":"content")"
                                            : R"(error {"uid":-1,"reason":"config_error")"))
        << error;

    (isPackage ? first : service)
        .Answer(path, isPackage       ? Package({{"one", {}}})
                      : path == coord ? Hosts
                                      : Catalogue(One));
    // The first wait is 30 seconds for host and catalogue, but 60 for a package, which skips the
    // first delay. One second before that nothing may have happened; two seconds later the try is
    // due.
    Pass(isPackage ? 59 : 29);
    Settle();
    EXPECT_EQ(told, "");
    Pass(2);
    Told("+1 ");
    const std::string success = Events();  // also tells how many seconds it took
    // If host or catalogue was the trouble, the package itself comes at the first try, and no
    // success is reported.
    EXPECT_EQ(success.empty(), !isPackage) << success;
    EXPECT_EQ(success.starts_with(R"(success {"uid":1,"time_1s":)"), isPackage);
    EXPECT_EQ(success.ends_with(",\"disk_space\":3072,\"module_ver\":\"1.6.4\"}\n"), isPackage);
    loader->Owner().Destroy();
    Frame();
  }
}

TEST_F(AwardGraphicsTest, ItGivesUpUntilThereIsAReason) {
  // There is one try more than there are delays. The host is asked with all four delays, the
  // package with the last three.
  const struct {
    const char* Path;
    int Tries;
    std::vector<int> Delays;
  } cases[] = {{"/api/coord", 5, {30, 60, 120, 300}}, {"/awards/1", 4, {60, 120, 300}}};
  for (const auto& [path, tries, delays] : cases) {
    SCOPED_TRACE(path);
    // Five tries mark the case of the host question, here and in the texts expected below.
    TestHost& host = tries == 5 ? service : first;
    service.Answer("/api/coord", Hosts);
    service.Answer(Asking("1"), Catalogue(One));
    host.Answer(path, TestHost::Status("500 Internal Server Error"));
    // The hosts count on through both cases, so the numbers are compared with this one.
    const int before = host.Count(path);
    const std::string meanwhile = tries == 5 ? "" : "-1 ";
    int count = 0;
    // The request is over when the provider is idle; its being counted by the server is not
    // enough.
    const auto isIdle = [&] { return loader->Owner().Get<core::WebRequestProvider>()->IsIdle(); };
    const auto fails = [&] {
      ++count;
      Wait([&] { return host.Count(path) == before + count; });
      Wait(isIdle);
    };
    Begin({"1"});
    fails();
    Told(meanwhile);
    for (const int delay : delays) {
      Pass(delay - 1);
      Settle();
      EXPECT_EQ(told, "");
      // The next delay begins with the answer, which may come at once.
      for (int i = 0; i < 20 && isIdle(); ++i) Frame(0.1);
      fails();
      // While the host is unknown, failures are kept quiet; the last one is told even then.
      Told(count == tries ? "-1 " : meanwhile);
    }
    EXPECT_EQ(host.Count(path), before + tries);
    EXPECT_FALSE(loader->AwardInLoadOrQueue("1"));
    // Longer than the longest delay, so a further try would have been seen.
    Pass(400);
    EXPECT_EQ(host.Count(path), before + tries);
    // A new session looks for awards without pictures again, and the tries start over.
    app.SessionStateChanged.Raise(LumoSessionState::started);
    fails();
    Told(meanwhile);
    loader->Owner().Destroy();
    Frame();
  }
}

TEST_F(AwardGraphicsTest, AStopEndsAllTries) {
  for (const std::string path : {"/api/coord", "/api/v1/awards?id=1", "/awards/1"}) {
    SCOPED_TRACE(path);
    // Sets all three answers anew, with a failure for the path that is given; an empty text makes
    // all of them good.
    const auto answer = [&](const std::string& trouble) {
      const TestHost::Reply failure = TestHost::Status("500 Internal Server Error");
      service.Answer("/api/coord", trouble == "/api/coord" ? failure : Hosts);
      service.Answer(Asking("1"), trouble == Asking("1") ? failure : Catalogue(One));
      first.Answer("/awards/1", trouble == "/awards/1" ? failure : Package({{"one", {}}}));
    };
    const auto questions = [&] {
      return service.Count("/api/coord") + service.Count(Asking("1")) + first.Count("/awards/1");
    };
    provider.DeleteAll();
    answer(path);
    Begin({"1"});
    std::string trouble;
    Wait([&] { return !(trouble += Events()).empty(); });
    Told(path == "/api/coord" ? "" : "-1 ");
    // The stop falls into the wait before the second try.
    app.SessionStateChanged.Raise(LumoSessionState::may_stop);
    answer("");
    // A new run begins without waiting for the old delay.
    app.SessionStateChanged.Raise(LumoSessionState::merged);
    Told("+1 ");
    const int before = questions();
    // More than the first delay of 30 or 60 seconds, so the stopped run would have asked again by
    // now if it were still alive.
    Pass(100);
    Settle();
    EXPECT_EQ(questions(), before);
    loader->Owner().Destroy();
    Frame();
  }
}

TEST_F(AwardGraphicsTest, WhatComesAfterAStopIsLeft) {
  service.Answer(Asking("1"), Catalogue(One));
  // The request is left waiting, so that its answer can be written after the stop.
  first.Answer("/awards/1", {"", true});
  Begin({"1"});
  Wait([&] { return first.Count("/awards/1") == 1; });
  app.SessionStateChanged.Raise(LumoSessionState::stopped);
  const TestHost::Reply late = Package({{"one", {}}});
  first.WriteMore("HTTP/1.1 " + late.Text);
  Settle();
  // The download had begun before the stop, so its answer is dropped before it reaches the store.
  EXPECT_FALSE(packages->GetPath("1"));

  first.Answer("/awards/1", late);
  app.SessionStateChanged.Raise(LumoSessionState::started);
  Told("+1 ");
  // The host was learned before the stop and is kept.
  EXPECT_EQ(service.Count("/api/coord"), 1);
}

TEST_F(AwardGraphicsTest, AMedalIsShownAsSoonAsItCanBe) {
  // With one award at a time, 1 is loaded first as the newer medal, and 2 follows with a catalogue
  // that does not answer.
  settings.LiveOpsAwardsLimit = 1;
  service.Answer(Asking("1"), Catalogue(One));
  service.Answer(Asking("2"), {"", true});
  Begin({"2", "1"});
  const auto early = Show("1"), twin = Show("1"), unknown = Show("9");
  // No download will tell of 9, so the answer comes at once, while 1 is waited for.
  EXPECT_EQ(*unknown, "nothing ");
  EXPECT_EQ(*early, "");
  Wait([&] { return !early->empty(); });
  EXPECT_EQ(*early + *twin, "a picture a picture ");

  const auto hopeful = Show("2");
  EXPECT_EQ(*hopeful, "");
  // Without a network neither the waiting request nor a new one for 2 has hope, but 1 is already
  // stored and can still be shown.
  engine::SetNetworkReachable(false);
  const auto again = Show("1"), offline = Show("2");
  EXPECT_EQ(*hopeful, "nothing ");
  EXPECT_EQ(*offline, "nothing ");
  Wait([&] { return !again->empty(); });
  EXPECT_EQ(*again, "a picture ");
}

TEST_F(AwardGraphicsTest, ADamagedPictureIsFetchedAnew) {
  service.Answer(Asking("1"), Catalogue(One));
  // A hundred equal bytes are no picture, yet the package is complete and is stored; the damage
  // shows when the picture is to be drawn.
  first.Answer("/awards/1", Package({{"one", engine::Bytes(100, 1)}}));
  Begin({"1"});
  Told("+1 ");
  int failures = 0;
  sprites->AwardLoadFail.Add(this, [&](AwardType, const std::string&) { ++failures; });
  const auto damaged = Show("1");
  Wait([&] { return !damaged->empty(); });
  EXPECT_EQ(*damaged, "nothing ");
  EXPECT_EQ(failures, 1);

  first.Answer("/awards/1", Package({{"one", {}}}));
  app.SessionStateChanged.Raise(LumoSessionState::merged);
  // The loader skips awards that have a path, so this second download shows that the damaged
  // picture was no longer counted as present.
  Told("+1 ");
  // This time the file itself is gone, and a picture must be shown all the same after the loader
  // has looked again.
  std::filesystem::remove(packages->GetPath("1")->File);
  loader->TryLoadAwards();
  const auto whole = Show("1");
  Wait([&] { return !whole->empty(); });
  EXPECT_EQ(*whole, "a picture ");
}

}  // namespace
}  // namespace awards
