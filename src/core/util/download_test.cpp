/*
 * Checks against a test server that a download ends in exactly one callback, for a good answer, an
 * error status and a body cut short. The lambda starts a download, plays the server's side by hand
 * and then turns frames until a callback has spoken.
 */
#include "core/util/download.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/base/clock.h"
#include "engine/device/test_server.h"
#include "engine/scene/node.h"
#include "engine/scene/world.h"

namespace core {
namespace {

TEST(Download, EndsWithOneAnswer) {
  engine::World world;
  engine::Server server;
  auto& host = engine::Node::Make("host", &world.Persistent().Root()).Add<engine::Component>();
  const auto download = [&](const char* answer) {
    // Both callbacks append to this, so a second answer would show up in the text.
    std::string told;
    float progress = -1;
    Download(host, server.Url("/file"), 5,
             {.OnProgress = [&](float now) { progress = now; },
              .OnError = [&](const std::string& error) { told += "no: " + error; },
              .OnComplete = [&](engine::HttpRequest& request) { told += request.Text(); }});
    engine::Connection connection = server.Accept();
    EXPECT_NE(connection.ReadHead().find("keep-alive: timeout=5, max=1000"), std::string::npos);
    // No frame has passed since Download was called, so this report was made during the call.
    EXPECT_EQ(progress, 0);
    connection.Write(answer);
    connection.Close();
    const auto frame = [&] {
      engine::Clock::Get().NextFrame();
      world.Update();
    };
    // Each round sleeps for at least a millisecond, so a callback that never comes fails the test
    // after some seconds instead of hanging it.
    for (int wait = 0; wait < 5000 && told.empty(); ++wait, frame())
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Gives an unwanted second callback the time to show itself.
    for (int i = 0; i < 3; ++i) frame();
    return told;
  };
  EXPECT_EQ(download("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ndata"), "data");
  EXPECT_EQ(download("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ndata"),
            "no: HTTP/1.1 404 Not Found");
  // Nine bytes are announced but four sent before the connection closes, which has to count as an
  // error.
  EXPECT_TRUE(download("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ndata").starts_with("no: "));
}

}  // namespace
}  // namespace core
