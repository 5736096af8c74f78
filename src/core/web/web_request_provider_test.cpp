/*
 * Tests the provider from the request to the callback, against a server that the test plays and
 * against files in the content folder, and at the end the lookup of ServerSettings. WebTest holds
 * the clock, so game time moves only through Frame, while the network takes real time; Wait
 * therefore sleeps between frames that last no game time. Keep gathers the responses in answers,
 * and Wait counts them since the last clear. Serve runs on the test's own thread and so belongs
 * between a request and its Wait.
 */
#include "core/web/web_request_provider.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "core/util/gzip.h"
#include "core/web/header_validator.h"
#include "core/web/server_settings.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/device/test_server.h"
#include "engine/scene/world.h"

namespace core {
namespace {

struct WebTest : testing::Test {
  WebTest() { engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1)); }
  ~WebTest() override { engine::Clock::Get().Release(); }

  IWebRequestProvider::Callback Keep() {
    return [this](const WebRequestResponse& response) { answers.push_back(response); };
  }
  // With 0 seconds the routines still go on by a frame, but no time limit comes nearer.
  void Frame(double seconds = 0) {
    engine::Clock::Get().Advance(seconds);
    engine::Clock::Get().NextFrame();
    world.Update();
  }
  // Waits up to 5000 rounds of at least a millisecond. It throws when too few answers came and
  // also when there are too many. The reference holds until answers grows or is cleared.
  const WebRequestResponse& Wait(std::size_t count = 1) {
    for (int wait = 0; wait < 5000 && answers.size() < count; ++wait, Frame())
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (answers.size() != count) throw std::runtime_error("other answers came than expected");
    return answers.back();
  }
  // Answers one request and gives its head.
  std::string Serve(const std::string& answer) {
    engine::Connection connection = server.Accept();
    const std::string head = connection.ReadHead();
    connection.Write("HTTP/1.1 " + answer);
    return head;
  }

  engine::Server server;
  engine::World world;
  // The provider sits on a node of world, so world has to be declared before it.
  WebRequestProvider& web =
      engine::Node::Make("web", &world.Persistent().Root()).Add<WebRequestProvider>();
  std::vector<WebRequestResponse> answers;
};

TEST_F(WebTest, UnpacksWhatComesPacked) {
  const engine::Bytes text{'h', 'e', 'l', 'l', 'o'};
  const engine::Bytes packed = *GzipCompress(text);
  const std::string body(packed.begin(), packed.end());
  // The header's name is in small letters and its value in capitals: neither may keep the body
  // from being unpacked.
  const auto answer = [&](const std::string& content) {
    web.Get(server.Url("/a"), {}, Keep());
    Serve("200 OK\r\ncontent-encoding: GZIP\r\nContent-Length: " + std::to_string(content.size()) +
          "\r\n\r\n" + content);
  };
  answer(body);
  EXPECT_EQ(Wait().GetText(), "hello");
  EXPECT_TRUE(answers[0].Success);
  EXPECT_EQ(answers[0].GetHeader("Content-Encoding"), "GZIP");
  // A gzip stream has 10 bytes of head and 8 of tail, so 12 bytes break off just after the data
  // begins. Content-Length fits the cut body, so it is the unpacking that fails and not the
  // download.
  answer(body.substr(0, 12));  // a damaged one is answered too
  EXPECT_FALSE(Wait(2).Success);
  EXPECT_EQ(answers[1].Error, "The body is damaged or too large");
}

// A few bytes may unpack to more than there is memory for.
TEST_F(WebTest, ALargeReplyIsAFailureWhereItIsNotExpected) {
  // One byte over the usual limit: 1 << 20 is 1048576, and this has 1048577. Packed it is far
  // smaller, so the limit has to be held against the unpacked size.
  const engine::Bytes large(LargestAnswer + 1), packed = *GzipCompress(large);
  const engine::TestFolder content;
  // The folders are shared by the whole process and are put back at the end.
  const engine::Folders before = engine::Folders::Get();
  engine::Folders::Get().Content = content.Path;
  engine::WriteWhole(content.Path / "online/large", large);
  for (const std::uint64_t largest : {LargestAnswer, LargestPackage})
    for (const std::string& url : {server.Url("/packed"), std::string("game://large")}) {
      answers.clear();
      web.Get(url, {.LargestBody = largest}, Keep());
      if (url.starts_with("http"))
        Serve("200 OK\r\nContent-Encoding: gzip\r\nContent-Length: " +
              std::to_string(packed.size()) + "\r\n\r\n" + engine::ToText(packed));
      EXPECT_EQ(Wait().Success, largest > large.size()) << url;
      EXPECT_EQ(answers[0].Bytes->size(), answers[0].Success ? large.size() : 0) << url;
    }
  engine::Folders::Get() = before;
}

TEST_F(WebTest, OtherHostsAreNotToldWhoAsks) {
  // Only the first case has nothing personal in its headers, so only there is the redirect to the
  // other server followed.
  const struct {
    WebHeaderList Headers;
    bool GoesOn;
  } cases[] = {
      {{{"keep-alive", "timeout=5"}, {"If-None-Match", "7"}}, true},
      {{{"X-Lumo-Kaid", "7"}}, false},
      {{{"Authorization", "7"}}, false},
  };
  for (const auto& [headers, goesOn] : cases) {
    engine::Server stranger;
    answers.clear();
    web.Get(server.Url("/a"), {.Headers = headers}, Keep());
    Serve("302 Found\r\nContent-Length: 0\r\nLocation: " + stranger.Url("/b") + "\r\n\r\n");
    engine::Connection connection = stranger.Accept();
    EXPECT_EQ(connection.ReadHead().starts_with("GET /b "), goesOn) << headers[0].first;
    connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\npack");
    // A redirect that is not followed leaves the text empty; "pack" can only come from the
    // stranger.
    EXPECT_EQ(Wait().GetText(), goesOn ? "pack" : "") << headers[0].first;
  }
}

TEST_F(WebTest, PacksWhatIsSentOnlyWhereThereIsSomething) {
  web.UseGzipCompression = true;
  web.Post(server.Url("/a"), {.Headers = {{"X-Id", "7"}}, .Data = engine::Bytes{1, 2}}, Keep());
  const std::string head = Serve("304 Not Modified\r\n\r\n");
  EXPECT_NE(head.find("Content-Encoding: gzip"), head.npos);
  EXPECT_NE(head.find("X-Id: 7"), head.npos);
  // A 304 counts as a success, though it has no body.
  EXPECT_TRUE(Wait().Success);
  EXPECT_EQ(answers[0].Code, 304);

  // The provider still packs by default, but there is no data. The search for "gzip" covers both
  // encoding headers.
  web.Post(server.Url("/a"), {}, Keep());
  EXPECT_EQ(Serve("404 Not Found\r\nContent-Length: 2\r\n\r\nno").find("gzip"), head.npos);
  // A failure keeps what the server said: its status under "responseCode", and its body.
  EXPECT_FALSE(Wait(2).Success);
  EXPECT_EQ(answers[1].GetHeader("responseCode"), "404");
  EXPECT_EQ(answers[1].GetText(), "no");
}

TEST_F(WebTest, AHeaderThatCanNotBeSentIsLeftOutOrEndsTheRequest) {
  std::string log;
  const int listener =
      engine::AddLogListener([&](engine::LogLevel, std::string_view text) { log += text; });
  // The quote inside the first value makes it invalid; the second header is good and shows what
  // becomes of the rest.
  const WebHeaderList headers{{"X-Token", "se\"cret"}, {"X-Good", "1"}};
  EXPECT_EQ(web.Get(server.Url("/a"), {.Headers = headers}, Keep()), nullptr);
  // No Wait is needed: the callback has run before Get returned null.
  EXPECT_EQ(answers.at(0).Error, "Incorrect Headers");
  EXPECT_EQ(log.find("cret"), log.npos);
  EXPECT_NE(log.find("key: 'X-Token', value: '***', error: IncorrectSymbolsValue"), log.npos);
  // The listener writes into the local log and must be gone before that is.
  engine::RemoveLogListener(listener);

  web.Get(server.Url("/a"), {.Headers = headers, .AbortOnIncorrectHeader = false}, Keep());
  const std::string head = Serve("200 OK\r\n\r\n");
  EXPECT_EQ(head.find("X-Token"), head.npos);
  EXPECT_NE(head.find("X-Good"), head.npos);
  Wait(2);

  // The empty value is no error by itself, as an empty If-None-Match is sent elsewhere in these
  // tests, so only the key can be at fault.
  for (const char* key : {"", " ", "a b", "a:b", "ä"})
    EXPECT_NE(HeaderValidator::ValidateHeaderKeyValue(key, ""), HeaderErrorType::None) << key;
}

TEST_F(WebTest, GivesUpOnASilentServerAndOnOneThatStalls) {
  const WebRequestOptions options{.FirstByteDownloadedTimeOutSeconds = 5,
                                  .DownloadedBytesChangedTimeoutSeconds = 10};
  const auto pass = [&](int seconds) {
    // Four frames make a second. For the silent server 4 seconds stay below the limit of 5, and 2
    // more go past it.
    for (int i = 0; i < seconds * 4; ++i) Frame(0.25);
  };
  web.Get(server.Url("/a"), options, Keep());
  // Kept in a variable so that the connection stays open; a hang-up would end the request in
  // another way than the time limit.
  engine::Connection silent = server.Accept();
  pass(4);
  EXPECT_TRUE(answers.empty());
  pass(2);
  EXPECT_TRUE(Wait().ServerTimedOut);
  EXPECT_EQ(answers[0].Error, "Server connection timeout");

  const auto request = web.Get(server.Url("/a"), options, Keep());
  engine::Connection stalling = server.Accept();
  stalling.ReadHead();
  // Four of the nine bytes announced, so the request stays open and the limit for stalling takes
  // over.
  stalling.Write("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf");
  while (request->DownloadProgress() == 0) std::this_thread::yield();
  // The first of these frames notices the bytes and counts anew from 0.25. After 9 seconds 8.75
  // have passed, after 11 it is 10.75, against a limit of 10.
  pass(9);
  EXPECT_EQ(answers.size(), 1u);
  pass(2);
  EXPECT_TRUE(Wait(2).ClientTimedOut);
  // The status 200 had come already, but a request that was ended here keeps -1.
  EXPECT_EQ(answers[1].Code, -1);
}

TEST_F(WebTest, RequestsOfOneMomentAreApartAndAbortedOnesStaySilent) {
  // The clock is held, so both requests read the same ticks, and the second has to move on to the
  // next id.
  const auto first = web.Get("game://nothing", {}, Keep());
  const auto second = web.Get("game://nothing", {}, Keep());
  EXPECT_NE(first->Id, second->Id);
  web.Abort(first->Id);
  Frame();
  EXPECT_EQ(Wait().WebRequest, second);
  web.Get("game://nothing", {}, Keep());
  web.AbortAll();
  Frame();
  EXPECT_EQ(answers.size(), 1u);
}

TEST_F(WebTest, NoFileOfThePlayersIsAWebPage) {
  const engine::TestFolder folder;
  const std::string path = folder.Path / "secret";
  engine::WriteWhole(path, "x");
  // The scheme in small letters, in capitals, and no scheme at all.
  for (const std::string& url : {"file://" + path, "FILE://" + path, path}) {
    answers.clear();
    web.Get(url, {}, Keep());
    EXPECT_FALSE(Wait().Success) << url;
    EXPECT_EQ(answers[0].GetText(), "");
  }
}

TEST_F(WebTest, TheGamesOwnFilesAnswerLikeAServer) {
  const engine::TestFolder folder;
  const engine::Folders before = engine::Folders::Get();
  engine::Folders::Get().Content = folder.Path;
  // This file lies beside "online" and not in it, so no address may reach it.
  engine::WriteWhole(folder.Path / "secret", "x");
  // Joining a folder with an absolute path gives just the absolute path, so such an address would
  // lead out of the folder if it were taken as it is.
  const std::string away = "game://" + (folder.Path / "secret").string();
  engine::WriteWhole(folder.Path / "online/tolm/coord", "{}");
  // The file with ".headers" behind its name holds the headers that go with the answer.
  engine::WriteWhole(folder.Path / "online/tolm/coord.headers", "X-Lumo-Etag: 17\n");
  // A query does not change which file is meant, a tag that fits gives 304 without a text, and a
  // folder is no answer. The last two try to leave "online", upwards and by an absolute path.
  const struct {
    const char *Url, *Tag;
    int Code;
    const char* Text;
  } cases[] = {
      {"game://tolm/coord?day=1", "", 200, "{}"},
      {"game://tolm/coord", "16", 200, "{}"},
      {"game://tolm/coord", "17", 304, ""},
      {"game://tolm/other", "", 404, ""},
      {"game://tolm", "", 404, ""},
      {"game://../secret", "", 404, ""},
      {away.c_str(), "", 404, ""},
  };
  for (const auto& [url, tag, code, text] : cases) {
    answers.clear();
    web.Get(url, {.Headers = {{"If-None-Match", tag}}}, Keep());
    EXPECT_EQ(Wait().Code, code) << url;
    EXPECT_EQ(answers[0].GetText(), text);
    // A 304 carries the tag as well; only a 404 has none.
    EXPECT_EQ(answers[0].GetHeader("x-lumo-etag"), code == 404 ? "" : "17");
  }

  // An answer that has changed is sent once more.
  engine::WriteWhole(folder.Path / "online/tolm/coord.headers", "X-Lumo-Etag: {tag}\n");
  // Begins empty, so the first round gets 200 and a tag. The same text with that tag gives 304,
  // and one more blank in the text makes the tag differ and gives 200 again.
  std::string known;
  for (const auto& [text, code] : {std::pair("{}", 200), {"{}", 304}, {"{ }", 200}}) {
    engine::WriteWhole(folder.Path / "online/tolm/coord", std::string(text));
    answers.clear();
    web.Get("game://tolm/coord", {.Headers = {{"If-None-Match", known}}}, Keep());
    EXPECT_EQ(Wait().Code, code) << text;
    known = answers[0].GetHeader("x-lumo-etag");
  }
  engine::Folders::Get() = before;
}

TEST(ServerSettings, TheFirstLinkOfANameCounts) {
  // The null comes first, so the search has to get past it to find the link with 5.
  auto asset = engine::FromJson<ServerSettingsAsset>(
      R"({"Links":[null,{"ModuleName":"Stats","Timeout":5},{"ModuleName":"Stats","Timeout":6}]})");
  ServerSettings::Init(std::move(*asset));
  EXPECT_EQ(ServerSettings::GetLinkObject("Stats")->Timeout, 5);
  EXPECT_EQ(ServerSettings::GetLinkObject("stats"), nullptr);
  // The settings are shared too; this leaves none behind for other tests.
  ServerSettings::Init({});
}

}  // namespace
}  // namespace core
