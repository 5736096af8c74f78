#pragma once
// For tests: servers that the test plays.
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <list>
#include <map>
#include <mutex>
#include <thread>

#include "core/web/web_request_provider.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/http_client.h"
#include "engine/device/test_folder.h"
#include "engine/device/test_server.h"
#include "engine/scene/node.h"
#include "engine/scene/world.h"

namespace core {

// Answers each path as it was told, as often as it is asked.
class TestHost {
 public:
  // Behind the last byte it hangs up, or else does nothing more.
  struct Reply {
    std::string Text;
    bool IsEndless = false;
  };

  ~TestHost() {
    _isOver = true;
    engine::HttpRequest last(engine::HttpMethod::Get, Url("/"));
    last.Send();
    _thread.join();
  }

  std::string Url(const std::string& path = "") const { return _server.Url(path); }
  void Answer(const std::string& path, Reply reply) {
    const std::lock_guard lock(_mutex);
    _replies[path] = std::move(reply);
  }
  static Reply Good(const std::string& body, const std::string& headers = "") {
    return {"200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
            "\r\n" + headers + "\r\n" + body};
  }
  static Reply Status(const std::string& status, const std::string& body = "") {
    return {status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
            "\r\n\r\n" + body};
  }

  int Count(const std::string& path) {
    const std::lock_guard lock(_mutex);
    return _counts[path];
  }
  std::string LastHead(const std::string& path) {
    const std::lock_guard lock(_mutex);
    return _heads[path];
  }
  // More bytes to whoever still waits for some; whether nobody does any more.
  void WriteMore(std::string_view data) {
    const std::lock_guard lock(_mutex);
    _endless.back().Write(data);
  }
  bool IsLeft() {
    const std::lock_guard lock(_mutex);
    return _endless.back().IsLeft();
  }
  bool IsEndless() {
    const std::lock_guard lock(_mutex);
    return !_endless.empty();
  }

 private:
  void Run() {
    while (true) {
      engine::Connection connection = _server.Accept();
      if (_isOver) return;
      const std::string head = connection.ReadHead();
      if (head.empty()) continue;
      const auto start = head.find(' ') + 1;
      const std::string path = head.substr(start, head.find(' ', start) - start);
      const std::lock_guard lock(_mutex);
      ++_counts[path];
      _heads[path] = head;
      const auto found = _replies.find(path);
      const Reply reply = found != _replies.end() ? found->second : Status("404 Not Found");
      if (!reply.Text.empty()) connection.Write("HTTP/1.1 " + reply.Text);
      if (reply.IsEndless) _endless.push_back(std::move(connection));
    }
  }

  engine::Server _server;
  std::mutex _mutex;
  std::map<std::string, Reply> _replies;
  std::map<std::string, int> _counts;
  std::map<std::string, std::string> _heads;
  std::list<engine::Connection> _endless;
  std::atomic<bool> _isOver = false;
  std::thread _thread{[this] { Run(); }};
};

// A world that talks to three hosts, and an empty folder for what it keeps. The test holds the
// clock.
class TestWeb {
 protected:
  TestWeb() {
    engine::Folders::Get().Persistent = folder.Path;
    engine::SetNetworkReachable(true);
  }
  ~TestWeb() {
    engine::SetNetworkReachable(std::nullopt);
    engine::Folders::Get() = folders;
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
    for (int wait = 0; wait < 5000 && !condition(); ++wait, Frame())
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(condition());
  }
  // Runs a routine to its end, and gives its result.
  template <class Result>
  Result Await(engine::RoutineFor<Result> routine) {
    std::optional<Result> result;
    engine::Node::Make("host", &world.Persistent().Root())
        .Add<engine::Component>()
        .Start(Take(std::move(routine), result));
    Wait([&] { return result.has_value(); });
    return std::move(*result);
  }
  // Everything that was asked for is answered, with what follows from it; no time passes for the
  // game. Where a host keeps somebody waiting, what it has written arrives.
  void Settle() {
    constexpr int Enough = 3, Patience = 50;  // frames
    const bool isEndless = service.IsEndless() || first.IsEndless() || second.IsEndless();
    int idle = 0;
    for (int wait = 0; idle < Enough && wait < (isEndless ? Patience : 5000); ++wait, Frame()) {
      const auto clients = world.Persistent().Root().GetAllInChildren<WebRequestProvider>();
      idle = std::ranges::all_of(clients, &WebRequestProvider::IsIdle) ? idle + 1 : 0;
      if (idle == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }

  template <class Result>
  static engine::Routine Take(engine::RoutineFor<Result> routine, std::optional<Result>& result) {
    result = co_await std::move(routine);
  }

  engine::TestFolder folder;
  engine::Folders folders = engine::Folders::Get();
  TestHost service, first, second;
  engine::World world;
};

}  // namespace core
