#pragma once
#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "league.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

namespace content_server {

// What networks and servers do to an answer.
enum class Trouble {
  None,
  Slow,         // a byte a second
  Cut,          // half of it, then the connection ends
  WrongLength,  // half of it, as if that were all
  NotFound,     // 404
  Failure,      // 500
  SignIn,       // 200, and a page to sign in
  Redirect,     // leads to that page
  OtherTag      // as it should be, under a new ETag each time
};

// Serves a folder of online content on this machine until its end.
// "/trouble?is=Cut&below=tolm/files" makes trouble for all addresses that begin so,
// "/trouble?is=None" ends it. Below "/league" it plays the service of tournaments, and obeys
// "/league?place=5".
class ContentServer {
 public:
  // Port 0 is any that is free. Throws when the port is taken.
  ContentServer(std::filesystem::path folder, int port);
  ~ContentServer();

  std::string Url() const { return "http://127.0.0.1:" + std::to_string(_port) + "/"; }
  void Make(Trouble trouble, std::string below = "");
  void Wait() { _thread.join(); }
  content_server::League& League() { return _league; }

 private:
  void Answer(const httplib::Request& request, httplib::Response& response);
  void AnswerLeague(const httplib::Request& request, httplib::Response& response);
  void ObeyLeague(const httplib::Request& request, httplib::Response& response);
  void ObeyTrouble(const httplib::Request& request, httplib::Response& response);
  Trouble TroubleFor(const std::string& path);
  void Spoil(Trouble trouble, httplib::Response& response);

  const std::filesystem::path _folder;
  content_server::League _league;
  std::unique_ptr<httplib::Server> _server;
  int _port = 0;
  std::thread _thread;

  std::mutex _lock;
  std::condition_variable _end;
  bool _isEnding = false;
  Trouble _trouble = Trouble::None;
  std::string _below;
  std::atomic<int> _tag = 0;
};

}  // namespace content_server
