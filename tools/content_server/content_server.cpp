/*
 * Serves a folder to the game over local HTTP and can spoil its own answers on demand. Answer
 * handles files and AnswerLeague the league; both build a whole response with Fill and then hand
 * it to Spoil. What Spoil does depends on _trouble and _below, which Make sets together, and which
 * are guarded by _lock because requests run on other threads. The server listens on a thread of
 * its own from constructor to destructor.
 */
#include "content_server.h"

#include <httplib.h>

#include <stdexcept>

#include "core/util/text_extensions.h"
#include "core/web/online_folder.h"
#include "engine/scene/settings.h"
#include "tournaments/league/backend_controller_base.h"

namespace content_server {
namespace {

constexpr const char* SignInPage = "<!DOCTYPE html><title>Welcome</title><p>Please sign in.";

// In place of the whole body at once.
void Send(httplib::Response& response, httplib::ContentProvider piecemeal) {
  const std::size_t length = response.body.size();
  // The full length is announced whatever the provider sends, which Cut relies on. An empty body
  // stays as it is.
  if (length == 0) return;
  const std::string type = response.get_header_value("Content-Type");
  response.body.clear();
  response.set_content_provider(length, type, std::move(piecemeal));
}

// What the game signs its requests with.
std::string HashPrefix() {
  const auto servers = engine::LoadSettings<core::ServerSettingsAsset>("settings/servers.json");
  if (servers)
    for (const auto& link : servers->Links)
      if (const auto* own = dynamic_cast<const tournaments::TournamentsServerLink*>(link.get()))
        return own->HashPrefix;
  return "";
}

void Fill(httplib::Response& response, const core::WebAnswer& answer) {
  response.status = int(answer.Status);
  for (const auto& [name, value] : answer.Headers) response.set_header(name, value);
  if (!response.has_header("Content-Type"))
    response.set_header("Content-Type", "application/octet-stream");
  response.body.assign(answer.Body.begin(), answer.Body.end());
}

}  // namespace

ContentServer::ContentServer(std::filesystem::path folder, int port)
    : _folder(std::move(folder)),
      _league(core::Split(engine::ReadText(_folder / "league/rivals").value_or(""), '\n'),
              HashPrefix()),
      _server(std::make_unique<httplib::Server>()),
      _port(port) {
  _server->Get("/trouble",
               [this](const auto& request, auto& response) { ObeyTrouble(request, response); });
  _server->Get("/sign-in",
               [](const auto&, auto& response) { response.set_content(SignInPage, "text/html"); });
  const auto answerLeague = [this](const auto& request, auto& response) {
    AnswerLeague(request, response);
  };
  _server->Get("/league/timestamp", answerLeague);
  _server->Post("/league/2.0", answerLeague);
  _server->Get("/league",
               [this](const auto& request, auto& response) { ObeyLeague(request, response); });
  // Routes are tried in the order they were added, so the one that matches every path comes last.
  _server->Get("/.*", [this](const auto& request, auto& response) { Answer(request, response); });
  _server->set_keep_alive_max_count(1);  // a client that stays would hold up the end
  // Two servers would share a port without a word.
  _server->set_socket_options([](int socket) {
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  if (port == 0) _port = _server->bind_to_any_port("127.0.0.1");
  // With port 0 a free port is bound already, so the second bind is skipped. The throw comes
  // before the thread starts, since destroying a joinable thread would end the program.
  if (_port <= 0 || (port != 0 && !_server->bind_to_port("127.0.0.1", port)))
    throw std::runtime_error("the port is taken");
  // Waiting for is_running lets requests follow the constructor at once.
  _thread = std::thread([this] { _server->listen_after_bind(); });
  while (!_server->is_running()) std::this_thread::yield();
}

ContentServer::~ContentServer() {
  {
    // Set under the lock so that a Slow answer can't miss it between its check and its wait. Such
    // answers are woken before stop and join, which they could hold up.
    const std::lock_guard guard(_lock);
    _isEnding = true;
  }
  _end.notify_all();
  _server->stop();
  if (_thread.joinable()) _thread.join();
}

void ContentServer::Make(Trouble trouble, std::string below) {
  const std::lock_guard guard(_lock);
  _trouble = trouble;
  _below = std::move(below);
}

void ContentServer::ObeyTrouble(const httplib::Request& request, httplib::Response& response) {
  const auto trouble = engine::EnumFrom<Trouble>(request.get_param_value("is"));
  if (!trouble) {
    std::string names;
    for (const Trouble known : engine::EnumValues<Trouble>())
      names += " " + std::string(engine::EnumName(known));
    response.status = 400;
    return response.set_content("\"is\" may be" + names + "\n", "text/plain");
  }
  Make(*trouble, request.get_param_value("below"));
  response.set_content("From now on\n", "text/plain");
}

// A plain prefix: "league/" spoils /league/2.0 but not /index. Only Answer and AnswerLeague ask,
// so /trouble stays reachable to end a trouble.
Trouble ContentServer::TroubleFor(const std::string& path) {
  const std::lock_guard guard(_lock);
  return path.starts_with("/" + _below) ? _trouble : Trouble::None;
}

void ContentServer::Answer(const httplib::Request& request, httplib::Response& response) {
  const std::string host = request.get_header_value("Host");
  const std::string home = host.empty() ? Url() : "http://" + host + "/";
  core::WebQuestion question;
  // home ends in a slash and target begins with one, so one is dropped. Unlike path, target keeps
  // the query.
  question.Url = home + request.target.substr(1);
  for (const auto& [name, value] : request.headers) question.Headers.emplace_back(name, value);
  Fill(response, core::AnswerFrom(_folder, home, question));
  Spoil(TroubleFor(request.path), response);
}

void ContentServer::AnswerLeague(const httplib::Request& request, httplib::Response& response) {
  core::WebHeaders asked;
  for (const auto& [name, value] : request.headers) asked[name] = value;
  Fill(response, _league.Answer(request.path.substr(std::string_view("/league/").size()), asked,
                                request.body));
  Spoil(TroubleFor(request.path), response);
}

void ContentServer::ObeyLeague(const httplib::Request& request, httplib::Response& response) {
  // &= does not stop early, so the wishes after a bad one are still passed on, and a 400 may come
  // with some of them done. A value that is no number counts as 0.
  bool isGood = !request.params.empty();
  for (const auto& [wish, value] : request.params)
    isGood &= _league.Obey(wish, int(core::ParseInteger(value).value_or(0)));
  response.status = isGood ? 200 : 400;
  response.set_content(isGood ? "From now on\n" : "docs/content.md tells what it obeys\n",
                       "text/plain");
}

void ContentServer::Spoil(Trouble trouble, httplib::Response& response) {
  // Copied for the providers, which run after Send has emptied the response's own body.
  const std::string body = response.body;
  const auto say = [&](int status, const char* text) {
    response = httplib::Response();
    response.status = status;
    response.set_content(text, "text/html");
  };
  switch (trouble) {
    case Trouble::None:
      return;
    case Trouble::Slow:
      // One byte a second, so 30 bytes take half a minute. The lock is released before writing, so
      // that a stalled client does not hold up other requests.
      return Send(response, [=, this](std::size_t sent, std::size_t, httplib::DataSink& sink) {
        std::unique_lock guard(_lock);
        if (_end.wait_for(guard, std::chrono::seconds(1), [this] { return _isEnding; }))
          return false;
        guard.unlock();
        return sink.write(body.data() + sent, 1);
      });
    case Trouble::Cut:
      // Of 9 bytes 4 are sent, then false ends the answer short of its announced length.
      return Send(response, [body](std::size_t, std::size_t, httplib::DataSink& sink) {
        sink.write(body.data(), body.size() / 2);
        return false;
      });
    case Trouble::WrongLength:
      return response.body.resize(body.size() / 2);
    case Trouble::NotFound:
      return say(404, "Not found");
    case Trouble::Failure:
      return say(500, "Something is wrong");
    case Trouble::SignIn:
      return say(200, SignInPage);
    case Trouble::Redirect:
      return response.set_redirect("/sign-in");
    case Trouble::OtherTag:
      // set_header adds a value beside the old one, so the old one has to go first.
      response.headers.erase("x-lumo-etag");
      return response.set_header("x-lumo-etag", std::to_string(++_tag));
  }
}

}  // namespace content_server
