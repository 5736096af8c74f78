#include "content_server.h"

#include <gtest/gtest.h>

#include "../online_content/making.h"
#include "core/packages/asset_bundle.h"
#include "core/tolm/no_headers.h"
#include "core/tolm/resources_provider.h"
#include "core/util/main_thread_dispatcher.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/device/test_server.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/node.h"
#include "engine/scene/world.h"
#include "source_folder.h"

namespace content_server {
namespace {

namespace fs = std::filesystem;
using core::WebHeaderList;
using core::WebRequestResponse;

struct Month {
  std::string date, award_asset_id, award_hres_asset_id;
  using Described =
      engine::Fields<&Month::date, &Month::award_asset_id, &Month::award_hres_asset_id>;
};

// The game's own client, the content as the build makes it, and whoever sends it.
class ContentServerTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    _content = std::make_unique<engine::TestFolder>();
    online_content::MakeAll(CAGEGRID_ROOT "/content", _content->Path / "online");
  }
  static void TearDownTestSuite() { _content.reset(); }

  // The expected answers rest on the held date: month 12 of 2026 is the present one, and a list
  // from 1_2027 on is refused.
  ContentServerTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 12, 23));
    engine::SetNetworkReachable(true);
    engine::Folders::Get().Content = _content->Path;
    engine::Folders::Get().Persistent = player.Path;
    core::MainThreadDispatcher::Initialize();
    link.Timeout = 100;
  }
  // Clock, network and folders are shared by the whole process, so a later test would otherwise
  // start with the ones set here.
  ~ContentServerTest() override {
    engine::Folders::Get() = folders;
    engine::SetNetworkReachable({});
    engine::Clock::Get().Release();
  }

  // The home has to end with a slash, as the path is put right behind it. Each call adds one more
  // client to the world, and Fetch uses the latest.
  void Begin(const std::string& home, int requestsAtATime = 4) {
    link.Link = home + "tolm/api/v1/";
    client = &engine::Node::Make("tolm", &world.Persistent().Root()).Add<core::ResourcesProvider>();
    client->Initialize(link, json, std::make_unique<core::NoHeaders>(), requestsAtATime);
  }
  // Runs up to 10,000 frames with a millisecond of sleep after each, so it gives up after ten
  // seconds or more. The condition is asked once more at the end and has to bear being repeated. A
  // failed assertion leaves only this function, so callers go on and must cope with a missing
  // answer.
  template <class Condition>
  void Wait(Condition condition) {
    for (int wait = 0; wait < 10'000 && !condition(); ++wait) {
      engine::Clock::Get().NextFrame();
      world.Update();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(condition());
  }

  WebRequestResponse Ask(const std::string& url, WebHeaderList headers = {}) {
    std::optional<WebRequestResponse> answer;
    web.Get(url, {.Headers = std::move(headers)}, [&](const auto& response) { answer = response; });
    Wait([&] { return answer.has_value(); });
    return answer.value_or(WebRequestResponse());
  }
  // Nothing when it fails.
  std::optional<engine::Bytes> Fetch(const std::string& id) {
    // Kept apart from the bytes, so that a failure ends the wait too.
    bool isOver = false;
    std::optional<engine::Bytes> resource;
    client->GetResourceAsBytesArray(id,
                                    {.OnSuccess =
                                         [&](const engine::Bytes& bytes) {
                                           resource = bytes;
                                           isOver = true;
                                         },
                                     .OnFailed = [&] { isOver = true; }},
                                    0);
    Wait([&] { return isOver; });
    return resource;
  }

  static inline std::unique_ptr<engine::TestFolder> _content;
  engine::TestFolder player;
  // Copied before the constructor's body changes the shared ones, for the destructor to put back.
  engine::Folders folders = engine::Folders::Get();
  ContentServer server{_content->Path / "online", 0};
  core::JsonProvider json;  // the cache may write until the world's end
  core::TOLMServerLink link;
  // Members are destroyed in reverse order, so the world and its nodes end before the server, link
  // and json above.
  engine::World world;
  core::WebRequestProvider& web =
      engine::Node::Make("web", &world.Persistent().Root()).Add<core::WebRequestProvider>();
  core::ResourcesProvider* client = nullptr;
};

TEST_F(ContentServerTest, EveryMonthHasACupInBothSizes) {
  for (const std::string& home : {std::string("game://"), server.Url()}) {
    engine::Folders::Get().Persistent = player.Path / std::to_string(home.size());
    Begin(home);
    for (const std::string month : {"2_2026", "11_2031"}) {
      const auto answer =
          Ask(home + "daily/api/v1/dc-content", {{"x-lumo-from", month}, {"x-lumo-to", month}});
      const auto months = engine::FromJson<std::vector<Month>>(answer.GetText());
      ASSERT_TRUE(months && months->size() == 1) << answer.GetText();
      EXPECT_EQ(months->front().date, month);
      // Both sizes have the same shape: 108 by 114 times 8/3 is 288 by 304.
      const std::pair<std::string, engine::Vec2> cups[] = {
          {months->front().award_asset_id, {108, 114}},
          {months->front().award_hres_asset_id, {288, 304}}};
      for (const auto& [id, size] : cups) {
        auto bundle = core::AssetBundle::Open(Fetch(id).value_or(engine::Bytes()));
        ASSERT_TRUE(bundle) << id;
        const auto cup = engine::Sprite::FromFileContent(*bundle->Load("Sprite"));
        EXPECT_EQ(cup.NativeSize(), size) << id;
      }
    }
  }
}

TEST_F(ContentServerTest, SaysTheSameAsTheGamesOwnFiles) {
  // The tag of the list as it is when no months are asked for. Sent back with the same question it
  // brings 304 from either home; with another first month it must not.
  const std::string known = Ask("game://daily/api/v1/dc-content").GetHeader("x-lumo-etag");
  const struct {
    const char* Path;
    WebHeaderList Headers;
    int Code;
    const char* Text;
  } cases[] = {
      {"daily/api/v1/current-date", {}, 200, "{\"month\": 12, \"year\": 2026}\n"},
      {"daily/api/v1/coord", {}, 200, nullptr},
      {"daily/api/v1/dc-content", {}, 200, nullptr},
      {"daily/api/v1/dc-content", {{"If-None-Match", known}}, 304, ""},
      {"daily/api/v1/dc-content",
       {{"If-None-Match", known}, {"x-lumo-from", "1_2026"}},
       200,
       nullptr},
      {"daily/api/v1/dc-content", {{"x-lumo-from", "1_2027"}}, 400, ""},
      {"daily/api/v1/dc-content", {{"x-lumo-from", "13_2026"}}, 400, ""},
      {"daily/api/v1/dc-content", {{"x-lumo-to", "1_9999"}}, 400, ""},
      {"tolm/api/v1/content", {{"X-Lumo-Resource-Id", "cups/07"}}, 200, nullptr},
      {"tolm/api/v1/content", {{"x-lumo-resource-id", "cups/13"}}, 404, ""},
      {"tolm/files/cups/07_large", {}, 200, nullptr},
  };
  for (const auto& [path, headers, code, text] : cases) {
    const auto own = Ask(std::string("game://") + path, headers);
    const auto sent = Ask(server.Url() + path, headers);
    EXPECT_EQ(own.Code, code) << path;
    EXPECT_EQ(sent.Code, code) << path;
    std::string ownText = own.GetText();
    // Where the case gives no text, the answer is compared with itself, which holds anyway; the
    // server is then measured by the game's answer alone.
    EXPECT_EQ(ownText, text ? text : ownText);
    const auto home = ownText.find("game://");
    // Only the first mention is replaced, and its 7 characters include the slashes, as Url()
    // brings its own.
    if (home != ownText.npos) ownText.replace(home, 7, server.Url());
    // An answer that names its home is another one elsewhere.
    EXPECT_EQ(sent.GetHeader("x-lumo-etag") == own.GetHeader("x-lumo-etag"), home == ownText.npos);
    EXPECT_EQ(sent.GetText(), ownText);
    EXPECT_EQ(sent.GetHeader("x-lumo-expiration-time"), own.GetHeader("x-lumo-expiration-time"));
  }
}

// A list of months grows in December too.
TEST_F(ContentServerTest, TheMonthsGoOnWithTheYears) {
  const auto dates = [&] {
    const auto answer = Ask("game://daily/api/v1/dc-content", {{"x-lumo-from", "11_2026"}});
    const auto months = engine::FromJson<std::vector<Month>>(answer.GetText());
    std::string all;
    for (const Month& month : months.value()) all += month.date + " ";
    return all;
  };
  EXPECT_EQ(dates(), "11_2026 12_2026 ");
  // The request names no last month, so the list reaches to the present one, and New Year adds
  // 1_2027.
  engine::Clock::Get().SetWall(engine::DateTime::FromParts(2027, 1, 1, 12));
  EXPECT_EQ(dates(), "11_2026 12_2026 1_2027 ");
}

TEST_F(ContentServerTest, NoTroubleHarmsWhatIsThere) {
  Begin(server.Url(), 1);
  const auto cup = Fetch("cups/05");
  ASSERT_TRUE(cup);
  const fs::path kept = player.Path / "tolm_cache/cups/05";
  // The tag is written beside the picture, perhaps later than the bytes arrive. Without this wait
  // it could overwrite the old tag set below.
  Wait([&] { return fs::exists(kept.string() + ".ovm"); });
  // There is a newer one, as far as the game can tell.
  engine::WriteWhole(kept.string() + ".ovm", std::string_view(R"({"ETag":"old"})"));

  for (const char* below : {"tolm/api/v1/content", "tolm/files"})
    for (const Trouble trouble : engine::EnumValues<Trouble>()) {
      // These two deliver the content whole, so cups/06 would arrive and be kept, against what the
      // loop expects.
      if (trouble == Trouble::None || trouble == Trouble::OtherTag) continue;
      SCOPED_TRACE(engine::EnumName(trouble) + " " + below);
      server.Make(trouble, below);
      // A byte a second would outlast the patience of Wait, so the client has to give up sooner.
      link.Timeout = trouble == Trouble::Slow ? 1 : 100;
      EXPECT_EQ(Fetch("cups/05"), cup);
      // One at a time: when this one is over, so is the look for a newer one.
      EXPECT_FALSE(Fetch("cups/06"));
      EXPECT_EQ(engine::ReadBytes(kept), cup);
      // Neither half a file nor a page to sign in may be kept as if it were the picture, though
      // that page comes with status 200.
      EXPECT_FALSE(client->IsResourceCached("cups/06"));
    }
  link.Timeout = 100;
  // With no address given, the trouble is for all of them. The content is whole under its new
  // tags, so both the missing cup and the kept one must come through.
  server.Make(Trouble::OtherTag);
  EXPECT_TRUE(Fetch("cups/06"));
  EXPECT_EQ(Fetch("cups/05"), cup);
}

}  // namespace
}  // namespace content_server
