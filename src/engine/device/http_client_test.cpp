/*
 * Drives HttpRequest against a server in the same process. A test sends a request, accepts its
 * connection, looks at what came over the wire and writes the reply by hand, while the request
 * runs on beside it. Results are read only after the request is done, since they are empty before.
 * The death tests at the end run in processes of their own, because they end the program.
 */
#include "engine/device/http_client.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/device/test_folder.h"
#include "engine/device/test_server.h"

namespace {

using engine::Bytes;
using engine::Connection;
using engine::HttpMethod;
using engine::HttpRequest;
using engine::Server;

// False when it has not come true after five seconds.
template <class Condition>
bool WaitUntil(Condition condition) {
  // The condition is asked once more after the loop, so one that comes true during the last nap
  // still counts. It must bear being asked many times.
  for (int wait = 0; wait < 5000 && !condition(); ++wait)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  return condition();
}
bool IsFinished(const HttpRequest& request) {
  return WaitUntil([&] { return request.IsDone(); });
}

TEST(HttpRequest, SendsAndReceivesEveryByteAsItIs) {
  // A packed body, which nobody may unpack on the way.
  const std::string packed("\x1f\x8b\x08\x00\x00\x00\x00\x00\x00\x03\x03\x00\x00\x00\x00\x00", 16);
  // The length is given because of the zero byte, where a plain C string would end. The other
  // bytes would suffer if the body were treated as lines or as text.
  const std::string body("a\0\r\n\xff", 5);
  Server server;
  HttpRequest request(HttpMethod::Post, server.Url("/levels?day=1"));
  request.SetHeader("Accept-Encoding", "identity");
  request.SetHeader("accept-encoding", "gzip");
  request.SetHeader("X-Empty", "");
  request.SetHeader("X-Broken", "1\r\nX-Smuggled: 2");
  request.SetBody(Bytes(body.begin(), body.end()));
  request.Send();

  auto connection = server.Accept();
  const std::string head = connection.ReadHead();
  EXPECT_TRUE(head.starts_with("POST /levels?day=1 HTTP/1.1\r\n")) << head;
  for (const char* line :
       {"\r\naccept-encoding: gzip\r\n", "\r\nX-Empty:\r\n", "\r\nContent-Length: 5\r\n"})
    EXPECT_NE(head.find(line), head.npos) << line << head;
  // None of these may show: the value that was replaced, two headers that libcurl can add to a
  // body by itself, and the one behind the line break.
  for (const char* word : {"identity", "Content-Type", "Expect", "X-Smuggled"})
    EXPECT_EQ(head.find(word), head.npos) << word;
  EXPECT_EQ(connection.Read(5), body);

  // ETag has no space before its value and one after it; the value has to come back without
  // either.
  connection.Write(
      "HTTP/1.1 201 Created\r\nContent-Encoding: gzip\r\nETag:\"7\" \r\nContent-Length: "
      "16\r\n\r\n");
  connection.Write(packed);
  ASSERT_TRUE(IsFinished(request));
  EXPECT_FALSE(request.HasError()) << request.Error();
  EXPECT_EQ(request.Status(), 201);
  // No unpacker is set, so the body stays packed although the reply names gzip.
  EXPECT_EQ(request.Text(), packed);
  EXPECT_EQ(request.DownloadedBytes(), 16u);
  EXPECT_EQ(request.Header("etag"), "\"7\"");
  // A name must match as a whole; the beginning of one finds nothing.
  EXPECT_EQ(request.Header("ETa"), "");
}

// With a limit of 100 bytes, 101 are refused both when the length is announced and when it only
// shows as they arrive. A reply to HEAD may announce 101, since no body follows. A head of 300,000
// bytes is refused even with an empty body.
TEST(HttpRequest, TakesNoMoreThanItWants) {
  Server server;
  const std::string packed = "\r\nContent-Encoding: gzip";
  struct {
    HttpMethod Method;
    std::string Head, Body;
    bool IsTaken;
  } const cases[] = {
      {HttpMethod::Get, "Content-Length: 100", std::string(100, 'x'), true},
      {HttpMethod::Get, "Content-Length: 101", std::string(101, 'x'), false},
      {HttpMethod::Get, "Connection: close", std::string(101, 'x'), false},
      {HttpMethod::Get, "Content-Length: 2" + packed, "ab", true},
      {HttpMethod::Get, "Content-Length: 2" + packed, "no", false},
      {HttpMethod::Head, "Content-Length: 101", "", true},
      {HttpMethod::Get, "X: " + std::string(300'000, 'x'), "", false},
  };
  for (const auto& [method, head, body, isTaken] : cases) {
    SCOPED_TRACE(head.substr(0, 100));
    HttpRequest request(method, server.Url("/"));
    request.SetLargestBody(100);
    // Plays the unpacker: a body that begins with "a" becomes as many bytes as are allowed, here
    // 100, and any other fails. It captures nothing, since an Unpacker is a plain function
    // pointer.
    request.SetUnpacker([](const Bytes& bytes, std::size_t largest) {
      return bytes[0] == 'a' ? std::optional(Bytes(largest, 'x')) : std::nullopt;
    });
    request.Send();
    auto connection = server.Accept();
    connection.ReadHead();
    connection.Write("HTTP/1.1 200 OK\r\n" + head + "\r\n\r\n" + body);
    // Where no length was announced, the end of the connection is the end of the body.
    connection.Close();
    ASSERT_TRUE(IsFinished(request));
    EXPECT_EQ(request.HasError(), !isTaken) << request.Error();
    // A GET that is taken gives 100 bytes either way: as they were sent, or as the unpacker made
    // them.
    EXPECT_EQ(request.Text(), std::string(isTaken && method == HttpMethod::Get ? 100 : 0, 'x'));
  }
}

TEST(HttpRequest, SpeaksEveryMethod) {
  Server server;
  const std::pair<HttpMethod, std::string> cases[] = {{HttpMethod::Get, "GET"},
                                                      {HttpMethod::Head, "HEAD"},
                                                      {HttpMethod::Post, "POST"},
                                                      {HttpMethod::Put, "PUT"},
                                                      {HttpMethod::Delete, "DELETE"}};
  for (const auto& [method, name] : cases) {
    HttpRequest request(method, server.Url("/"));
    request.Send();
    auto connection = server.Accept();
    EXPECT_TRUE(connection.ReadHead().starts_with(name + " / ")) << name;
    connection.Write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 2\r\n\r\n");
    // A reply to HEAD tells the length that GET would have, but brings no body, so the request
    // must end without waiting for two more bytes.
    if (method != HttpMethod::Head) connection.Write("ok");
    ASSERT_TRUE(IsFinished(request)) << name;
    EXPECT_EQ(request.Status(), 200) << name << request.Error();
    EXPECT_EQ(request.Text(), method == HttpMethod::Head ? "" : "ok");
  }
}

// A refusal is a whole reply, with its status and body. One that breaks off, is too large or is
// not HTTP has status 0, and the part of its body that did arrive is dropped.
TEST(HttpRequest, TellsRefusalsFromBrokenReplies) {
  Server server;
  // The usual limit is 64 << 20, or 67,108,864 bytes, so a reply that announces 300,000,000 is
  // above it.
  struct {
    std::string Reply;
    long Status;
    std::string Body;
  } const cases[] = {
      {"HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, "gone"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf", 0, ""},
      {"HTTP/1.1 200 OK\r\nContent-Length: 300000000\r\n\r\nhuge", 0, ""},
      {"nonsense\r\n\r\n", 0, ""},
      {"", 0, ""},
  };
  for (const auto& [reply, status, body] : cases) {
    HttpRequest request(HttpMethod::Get, server.Url("/"));
    request.Send();
    auto connection = server.Accept();
    connection.ReadHead();
    connection.Write(reply);
    connection.Close();
    ASSERT_TRUE(IsFinished(request)) << reply;
    EXPECT_TRUE(request.HasError()) << reply;
    EXPECT_EQ(request.IsNetworkError(), status == 0) << reply;
    EXPECT_EQ(request.Status(), status) << reply;
    EXPECT_EQ(request.Text(), body) << reply;
    EXPECT_NE(request.Error(), "") << reply;
  }
}

TEST(HttpRequest, GivesUpAfterItsTime) {
  Server server;
  HttpRequest request(HttpMethod::Get, server.Url("/"));
  request.SetTimeout(0.05);
  request.Send();
  auto connection = server.Accept();
  // Six bytes are still owed and the connection stays open, so only the time-out can end the
  // request.
  connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf");
  ASSERT_TRUE(IsFinished(request));
  EXPECT_TRUE(request.IsNetworkError());
  EXPECT_EQ(request.Error(), "Request timeout");
}

TEST(HttpRequest, HangsUpWhenAbortedOrDestroyed) {
  Server server;
  HttpRequest aborted(HttpMethod::Get, server.Url("/"));
  aborted.Send();
  auto first = server.Accept();
  // Once the head has arrived, the request is surely under way, and the abort has something to
  // break off.
  first.ReadHead();
  EXPECT_FALSE(aborted.IsDone());
  aborted.Abort();
  // Asked without waiting: Abort itself finishes the request.
  EXPECT_TRUE(aborted.IsDone());
  EXPECT_TRUE(aborted.IsNetworkError());
  EXPECT_TRUE(first.IsLeft());

  auto destroyed = std::make_unique<HttpRequest>(HttpMethod::Get, server.Url("/"));
  destroyed->Send();
  auto second = server.Accept();
  second.ReadHead();
  // Nobody calls Abort here; the end of the request's State does.
  destroyed.reset();
  EXPECT_TRUE(second.IsLeft());
}

TEST(HttpRequest, ReportsHowFarItIs) {
  // More than the system takes in before the server reads it.
  const std::string content(32 << 20, 'x');
  const engine::TestFolder folder;
  const auto file = folder.Path / "upload.bin";
  ASSERT_TRUE(engine::WriteWhole(file, content));
  Server server;
  HttpRequest request(HttpMethod::Put, server.Url("/"));
  request.SetBodyFile(file);
  request.Send();
  auto connection = server.Accept();
  // 32 << 20 is 33,554,432: the size of the file is announced before its content is sent.
  EXPECT_NE(connection.ReadHead().find("Content-Length: 33554432\r\n"), std::string::npos);
  EXPECT_TRUE(WaitUntil([&] { return request.UploadProgress() > 0; }));
  // The test has not begun to read the body, so most of it is still held up and the upload cannot
  // be complete.
  EXPECT_LT(request.UploadProgress(), 1);
  EXPECT_EQ(connection.Read(content.size()), content);

  connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
  // 4 of 8 bytes are 0.5, which a float holds exactly, so it can be compared with ==.
  EXPECT_TRUE(WaitUntil([&] { return request.DownloadProgress() == 0.5f; }));
  EXPECT_EQ(request.DownloadedBytes(), 4u);
  connection.Write("done");
  ASSERT_TRUE(IsFinished(request));
  EXPECT_EQ(request.DownloadProgress(), 1);
  EXPECT_EQ(request.Text(), "halfdone");
}

TEST(HttpRequest, IsLedToWebAddressesOnly) {
  const engine::TestFolder folder;
  const std::string secret = folder.Path / "secret.txt";
  ASSERT_TRUE(engine::WriteWhole(secret, "secret"));
  Server server;
  // The file exists and can be read, so the second target fails for no other reason than that a
  // web address may not lead to it.
  for (const std::string& target : {server.Url("/moved"), "file://" + secret}) {
    HttpRequest request(HttpMethod::Get, server.Url("/"));
    request.Send();
    {
      auto connection = server.Accept();
      connection.ReadHead();
      // "Connection: close" makes the request come back on a new connection, which the next Accept
      // takes.
      connection.Write(
          "HTTP/1.1 302 Found\r\nX-Old: 1\r\nConnection: close\r\nContent-Length: 3\r\nLocation: " +
          target + "\r\n\r\nold");
    }
    if (target.starts_with("http")) {
      auto connection = server.Accept();
      EXPECT_TRUE(connection.ReadHead().starts_with("GET /moved "));
      connection.Write("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nnew");
      ASSERT_TRUE(IsFinished(request));
      EXPECT_EQ(request.Text(), "new");
      // Headers are those of the last reply only; this one came with the redirect.
      EXPECT_EQ(request.Header("X-Old"), "");
    } else {
      ASSERT_TRUE(IsFinished(request));
      EXPECT_TRUE(request.IsNetworkError());
      EXPECT_EQ(request.Text(), "");
    }
  }
}

// On the same host, both kinds of redirect repeat the PUT with its whole body. Another host gets
// neither the PUT nor a byte of the body, and the request ends as a network error.
TEST(HttpRequest, TakesItsBodyToNoOtherHost) {
  const std::string body(100'000, 'x');
  for (const char* status : {"302 Found", "307 Temporary Redirect"}) {
    Server server, stranger;
    for (const bool isElsewhere : {false, true}) {
      SCOPED_TRACE(status + std::string(isElsewhere ? " elsewhere" : " here"));
      HttpRequest request(HttpMethod::Put, server.Url("/"));
      request.SetBody(Bytes(body.begin(), body.end()));
      request.Send();
      {
        auto connection = server.Accept();
        connection.ReadHead();
        EXPECT_EQ(connection.Read(body.size()), body);
        connection.Write(std::string("HTTP/1.1 ") + status +
                         "\r\nConnection: close\r\nContent-Length: 0\r\nLocation: " +
                         (isElsewhere ? stranger : server).Url("/moved") + "\r\n\r\n");
      }
      auto next = (isElsewhere ? stranger : server).Accept();
      EXPECT_EQ(next.ReadHead().starts_with("PUT /moved "), !isElsewhere);
      // Read gives what has come, so a size of 0 shows that nothing of the body went there.
      EXPECT_EQ(next.Read(body.size()).size(), isElsewhere ? 0 : body.size());
      next.Write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
      ASSERT_TRUE(IsFinished(request));
      EXPECT_EQ(request.IsNetworkError(), isElsewhere) << request.Error();
    }
  }
}

TEST(HttpRequest, WhatIsForThisMachineGoesThroughNoOther) {
  Server server, stranger;
  // libcurl follows this variable by itself, and without no_proxy nothing exempts the loopback.
  // The request must reach its server directly all the same.
  setenv("http_proxy", stranger.Url("").c_str(), 1);
  unsetenv("no_proxy");
  HttpRequest request(HttpMethod::Put, server.Url("/"));
  request.SetBody({1, 2});
  request.SetTimeout(1);
  request.Send();
  EXPECT_EQ(server.Accept().ReadHead().substr(0, 3), "PUT");
  // How it ends does not matter. The wait keeps the environment from being changed while another
  // thread may still read it.
  IsFinished(request);
  unsetenv("http_proxy");
  // "*" turns proxies off for whatever runs later in this process.
  setenv("no_proxy", "*", 1);
}

TEST(HttpRequest, FetchesPackagedFiles) {
  const engine::TestFolder owner;
  const std::string folder = owner.Path;
  const std::string path = folder + "/packaged 100%.txt";
  ASSERT_TRUE(engine::WriteWhole(path, "content"));
  // A plain path is taken as it stands, with its space and percent sign; a file address writes
  // them as %20 and %25. Files can only be fetched, a folder is not one, and ftp is refused even
  // though the path in it exists.
  struct {
    HttpMethod Method;
    std::string Url;
    long Status;
  } const cases[] = {
      {HttpMethod::Get, path, 200},
      {HttpMethod::Get, "file://" + folder + "/packaged%20100%25.txt", 200},
      {HttpMethod::Put, path, 0},
      {HttpMethod::Get, folder + "/missing", 0},
      {HttpMethod::Get, folder, 0},
      {HttpMethod::Get, "ftp://127.0.0.1" + path, 0},
  };
  for (const auto& [method, url, status] : cases) {
    HttpRequest request(method, url);
    request.Send();
    ASSERT_TRUE(IsFinished(request)) << url;
    EXPECT_EQ(request.Status(), status) << url;
    EXPECT_EQ(request.Text(), status ? "content" : "") << url;
    EXPECT_EQ(request.Error().empty(), status != 0) << url;
  }
}

TEST(HttpRequestDeathTest, DoesNotHoldUpTheEndOfTheProgram) {
  // This style starts the program anew for the child, so no threads of earlier tests are caught
  // halfway by a fork.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto quitDuringRequest = [] {
    alarm(5);  // would end it in another way
    static Server server;
    // Made before the first request is sent, so it also ends after everything that serves it.
    static HttpRequest request(HttpMethod::Get, server.Url("/"));
    request.Send();
    // With the head read and no answer given, the request is certainly still running when the
    // program ends.
    server.Accept().ReadHead();
    // std::exit destroys static objects, the last one made first, and that has to work while the
    // request is unfinished.
    std::exit(0);
  };
  EXPECT_EXIT(quitDuringRequest(), testing::ExitedWithCode(0), "");
}

TEST(HttpRequestDeathTest, WithoutTheSystemsLibraryThereIsNoConnection) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  static const engine::TestFolder folder;
  // The loader looks in LD_LIBRARY_PATH before the system's folders, finds this file under the
  // right name, and dlopen fails because it is no library.
  ASSERT_TRUE(engine::WriteWhole(folder.Path / "libcurl.so.4", "damaged"));
  setenv("LD_LIBRARY_PATH", folder.Path.c_str(), 1);  // counts for the program that asks
  const auto ask = [] {
    HttpRequest request(HttpMethod::Get, "http://127.0.0.1/");
    request.Send();
    // There is no wait before this: without the library, the request has failed by the time Send
    // returns.
    std::exit(request.IsNetworkError() && request.Error() == "No connection" ? 0 : 1);
  };
  // The last argument is looked for in what the child writes to stderr, so the failure must also
  // be logged with the library's name.
  EXPECT_EXIT(ask(), testing::ExitedWithCode(0), "libcurl");
  unsetenv("LD_LIBRARY_PATH");
}

}  // namespace
