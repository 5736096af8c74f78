#include "core/tolm/resources_provider.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <thread>

#include "core/util/main_thread_dispatcher.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/device/test_server.h"
#include "engine/scene/node.h"
#include "engine/scene/world.h"

namespace core {
namespace {

using engine::DateTime;

struct TestHeaders : IRequestsHeadersProvider {
  std::string KAID() const override { return "app"; }
  std::string KUID() const override { return ""; }
  int RAM() const override { return 0; }
  std::string Platform() const override { return "android"; }
  std::string AppVersion() const override { return ""; }
  std::string ScreenResolution() const override { return ""; }
  std::string Locale() const override { return "de"; }
};

// A content service with two hosts, played by the test.
class ResourcesProviderTest : public testing::Test {
 protected:
  ResourcesProviderTest() {
    engine::Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    engine::Folders::Get().Persistent = folder.Path;
    MainThreadDispatcher::Initialize();
    link.Link = service.Url("/api/v1/");
    link.Timeout = 100;
    link.RequestDelays = {30, 60};
  }
  ~ResourcesProviderTest() override {
    engine::Folders::Get() = folders;
    engine::Clock::Get().Release();
  }

  void Make(int queueSize = 4) {
    provider = &engine::Node::Make("tolm", &world.Persistent().Root()).Add<ResourcesProvider>();
    provider->Initialize(link, json, std::make_unique<TestHeaders>(), queueSize);
  }
  std::string Hosts() {
    return R"({"cdn":[")" + first.Url("/a") + "\",\"" + second.Url("/b") + "\"]}";
  }
  void Begin(int queueSize = 4) {
    Make(queueSize);
    Serve(service, Answer(R"({"content":)" + Hosts() + "}"));
    Wait([&] { return engine::ReadText(folder.Path / "tolm_cache/coord").has_value(); });
  }

  void Frame(double seconds = 0) {
    engine::Clock::Get().Advance(seconds);
    engine::Clock::Get().NextFrame();
    world.Update();
  }
  // A frame is never longer than a part of a second.
  void Pass(int seconds) {
    for (int i = 0; i < seconds * 10; ++i) Frame(0.1);
  }
  template <class Condition>
  void Wait(Condition condition) {
    for (int wait = 0; wait < 3000 && !condition(); ++wait, Frame())
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(condition());
  }

  static std::string Answer(const std::string& body, const std::string& headers = "") {
    return "200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n" + headers + "\r\n" + body;
  }
  // Whoever has asked has his answer, and has made something of it.
  void Settle() {
    Wait([&] { return world.FindAny<WebRequestProvider>()->IsIdle(); });
    for (int frame = 0; frame < 3; ++frame) Frame();
  }
  // Frames go on meanwhile: one answer leads to the next question.
  std::string Serve(engine::Server& server, const std::string& answer) {
    auto served = std::async(std::launch::async, [&] {
      engine::Connection connection = server.Accept();
      const std::string head = connection.ReadHead();
      connection.Write("HTTP/1.1 " + answer);
      return head;
    });
    Wait([&] { return served.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    return served.get();
  }

  void Ask(const std::string& id, int priority = 0) {
    provider->GetResourceAsBytesArray(
        id,
        {.OnSuccess = [=, this](const engine::Bytes& bytes) { Tell(id + "=", bytes); },
         .OnFailed = [=, this] { told += id + " failed "; },
         .OnRetrySuccess = [=,
                            this](const engine::Bytes& bytes) { Tell(id + " at last=", bytes); }},
        priority);
  }
  void Tell(const std::string& what, const engine::Bytes& bytes) {
    told += what + std::string(bytes.begin(), bytes.end()) + " ";
  }
  void Told(const std::string& expected) {
    Wait([&] { return told == expected; });
    EXPECT_EQ(std::exchange(told, ""), expected);
  }

  engine::TestFolder folder;
  engine::Folders folders = engine::Folders::Get();
  engine::Server service, first, second;
  JsonProvider json;  // the cache may write until the world's end
  TOLMServerLink link;
  engine::World world;
  ResourcesProvider* provider = nullptr;
  std::string told;
};

constexpr const char* Link = R"({"url":"file"})";

TEST_F(ResourcesProviderTest, WhatWasDownloadedIsThereAtOnceAndStaysNew) {
  Begin();
  Ask("cup/3");
  const std::string head =
      Serve(service, Answer(Link, "X-Lumo-Etag: 7\r\nx-lumo-expiration-time: 60\r\n"));
  EXPECT_LT(head.find("x-lumo-resource-id: cup/3"), head.find("x-lumo-kaid: app"));
  EXPECT_LT(head.find("x-lumo-kaid: app"), head.find("x-lumo-locale: de"));
  EXPECT_EQ(head.find("x-lumo-kuid"), head.npos);
  Serve(first, Answer("old"));
  Told("cup/3=old ");
  Wait([&] { return provider->IsResourceCached("cup/3"); });

  Ask("cup/3");
  Told("cup/3=old ");
  EXPECT_NE(Serve(service, Answer(Link, "X-Lumo-Etag: 8\r\n")).find("If-None-Match: 7"), head.npos);
  Serve(first, Answer("new"));
  Wait([&] { return engine::ReadText(folder.Path / "tolm_cache/cup/3") == "new"; });
  EXPECT_EQ(told, "") << "once is enough";
  provider->InvalidateResource("cup/3");
  EXPECT_FALSE(provider->IsResourceCached("cup/3"));
}

TEST_F(ResourcesProviderTest, WhatIsThereStaysUntilThereIsANewerOne) {
  Begin();
  Ask("x");
  Serve(service, Answer(Link, "X-Lumo-Etag: 7\r\n"));
  Serve(first, Answer("good"));
  Told("x=good ");
  Wait([&] { return std::filesystem::exists(folder.Path / "tolm_cache/x.ovm"); });

  Ask("x");
  Told("x=good ");
  Serve(service, "500 No\r\nConnection: close\r\nContent-Length: 0\r\n\r\n");
  Settle();
  Pass(31);
  Serve(service, Answer("", "x-lumo-expiration-time: 60\r\n"));
  const auto known = [&] {
    return engine::ReadText(folder.Path / "tolm_cache/x.ovm").value_or("");
  };
  Wait([&] { return known().find("60") != std::string::npos; });
  EXPECT_TRUE(provider->IsResourceCached("x"));
}

TEST_F(ResourcesProviderTest, HostsMayGoAndComeBack) {
  engine::WriteWhole(folder.Path / "tolm_cache/coord", Hosts());
  Make();
  Ask("a");
  EXPECT_TRUE(Serve(service, Answer(R"({"content":{"cdn":[]}})")).starts_with("GET /api/v1/coord"));
  Serve(service, Answer(Link));
  Told("a failed ");
  Pass(31);
  Serve(service, Answer(R"({"content":)" + Hosts() + "}"));
  Serve(service, Answer(Link));
  Serve(first, Answer("late"));
  Told("a at last=late ");
}

TEST_F(ResourcesProviderTest, AResourceMayBeLargerThanAnAnswer) {
  Begin();
  Ask("font");
  Serve(service, Answer(Link));
  Serve(first, Answer(std::string(3 << 20, 'x')));
  Wait([&] { return !told.empty(); });
  EXPECT_TRUE(told.starts_with("font=xxx"));
}

TEST_F(ResourcesProviderTest, OfManyHostsFewAreKept) {
  Make();
  std::string hosts = "\"" + first.Url("/a") + "\"";
  for (int i = 0; i < 10'000; ++i) hosts += ",\"x\"";
  Serve(service, Answer(R"({"content":{"cdn":[)" + hosts + "]}}"));
  const auto kept = [&] { return engine::ReadText(folder.Path / "tolm_cache/coord"); };
  Wait([&] { return kept().has_value(); });
  EXPECT_EQ(std::ranges::count(*kept(), 'x'), 15);
  Ask("a");
  Serve(service, Answer(Link));
  Serve(first, Answer("here"));
  Told("a=here ");
}

TEST_F(ResourcesProviderTest, ASilentHostMakesRoomForTheNextOne) {
  Begin();
  Ask("a");
  Serve(service, Answer(Link));
  auto silent = std::async(std::launch::async, [&] {
    std::unique_ptr<engine::Connection> connection(new engine::Connection(first.Accept()));
    connection->ReadHead();
    return connection;
  });
  Wait([&] { return silent.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  Pass(6);
  Serve(second, Answer("here"));
  Told("a=here ");
}

TEST_F(ResourcesProviderTest, WhatFailsIsTriedAgainUnlessItIsSaidForGood) {
  Begin();
  Ask("a");
  Serve(service, "500 No\r\nConnection: close\r\nContent-Length: 0\r\n\r\n");
  Told("a failed ");
  Pass(31);
  Serve(service, Answer(Link));
  Serve(first, Answer("late"));
  Told("a at last=late ");

  Ask("b");
  Serve(service, "404 No\r\nConnection: close\r\nContent-Length: 0\r\n\r\n");
  Told("b failed ");
  Pass(31);
  // The next to come is another one.
  Ask("c");
  EXPECT_NE(Serve(service, Answer(Link)).find("x-lumo-resource-id: c"), std::string::npos);
  Serve(first, Answer("3"));
  Told("c=3 ");
}

// Each of them holds a slot, and gives it back.
TEST_F(ResourcesProviderTest, NothingBrokenIsKeptAndNothingHangs) {
  Begin(1);
  for (const std::string& answer : {Answer("<html>Sign in</html>"), Answer("{}"),
                                    std::string("200 OK\r\nContent-Length: 9\r\n\r\n{")}) {
    Ask("x");
    Serve(service, answer);
    Told("x failed ");
  }
  Ask("x");
  Serve(service, Answer(Link));
  Serve(first, "200 OK\r\nContent-Length: 90\r\n\r\ncut");
  Told("x failed ");
  EXPECT_FALSE(provider->IsResourceCached("x"));

  // The service says "unchanged" of what can't be read.
  Ask("x");
  Serve(service, Answer(""));
  Serve(service, Answer(""));
  Told("x failed ");
  Ask("x");
  Serve(service, Answer(Link));
  Serve(first, Answer("good"));
  Told("x=good ");
}

TEST_F(ResourcesProviderTest, TheMostUrgentOneIsNext) {
  Begin(1);
  Ask("first");
  Ask("low");
  Ask("high", 5);
  std::string order;
  for (int i = 0; i < 3; ++i) {
    const std::string head = Serve(service, Answer(Link));
    const auto id = head.find("x-lumo-resource-id: ") + 20;
    order += head.substr(id, head.find('\r', id) - id) + " ";
    Serve(first, Answer("1"));
    Wait([&] { return std::ranges::count(told, '=') == i + 1; });
  }
  EXPECT_EQ(order, "first high low ");
}

TEST_F(ResourcesProviderTest, IdsStayInTheCache) {
  Begin();
  for (const char* id : {"", "coord", "a.ovm", "../a", "a/../../b", "/a", "a//b", "a\\b"}) {
    EXPECT_FALSE(CacheController::IsValid(id)) << id;
    provider->RequestResource(id, 0);
    EXPECT_FALSE(provider->GetResourcePath(id)) << id;
  }
  EXPECT_TRUE(CacheController::IsValid("a/b..c"));
  Ask("a");
  EXPECT_NE(Serve(service, Answer(Link)).find("x-lumo-resource-id: a\r"), std::string::npos)
      << "no other was asked for";
}

TEST_F(ResourcesProviderTest, WhatNobodyUsesGoesInTheEnd) {
  const std::filesystem::path cache = folder.Path / "tolm_cache";
  const auto known = [](const char* seconds, const char* lastAccess) {
    return std::string(R"({"ETag":"1","ExpirationSeconds":)") + seconds +
           R"(,"LastAccessTimeUtc":")" + lastAccess + "\"}";
  };
  const std::string old = known("3600", "12/31/2025 22:59:59"),
                    recent = known("3600", "12/31/2025 23:30:00");
  const struct {
    const char* Id;
    std::string Known;
    bool Stays;
  } cases[] = {
      {"old", old, false},
      {"cups/old", old, false},
      {"cups/2025/old", old, false},
      {"fonts/old", old, false},
      {"fonts/new", recent, true},
      {"new", recent, true},
      {"forever", known("0", "01/01/2020 00:00:00"), true},
      {"damaged", "{", true},
  };
  for (const auto& [id, meta, stays] : cases) {
    engine::WriteWhole(cache / id, "1");
    engine::WriteWhole(cache / (id + std::string(".ovm")), meta);
  }
  Begin();
  Wait([&] { return !std::filesystem::exists(cache / "cups"); });
  for (const auto& [id, meta, stays] : cases)
    EXPECT_EQ(provider->IsResourceCached(id), stays) << id;
}

}  // namespace
}  // namespace core
