#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/container/failures.h"
#include "core/storage/json_provider.h"
#include "core/web/web_request_provider.h"

namespace core {

// What became of a question for content of which there may be a copy here.
struct ContentAnswer {
  std::string Tag;  // of the content that came, or else of the copy; it goes with the next question
  std::shared_ptr<const IFallbackData> Failure;
  WebRequestResponse Response;  // as it came
  int Seconds = 0;              // that it took

  std::string Why() const;  // there is no content, in words
};
template <class Reply>
struct ContentReply : ContentAnswer {
  std::optional<Reply> Content;  // nothing where the copy is as new as can be, or after a failure
};

// An address and a path below it, with one "/" between them.
std::string JoinUrl(std::string address, std::string_view path);

// Talks to a server that names what it sends by tags, so that nothing is sent twice.
//
//   WebRequestOptions options{.TimeOut = 10};
//   const auto months = co_await source.Ask<Months>("api/v1/months", tag, options);
//
// A reply may check itself: what its `std::string Problem() const` says is a failure.
class ContentSource {
 public:
  static constexpr int NotModified = 304, WrongResponseData = 1001;

  // The address that all paths are joined to, and the header with the tag of what is sent.
  ContentSource(IWebRequestProvider& web, const IJsonProvider& json, std::string address,
                std::string tagHeader = "x-lumo-etag")
      : _web(web), _json(json), _address(std::move(address)), _tagHeader(std::move(tagHeader)) {}

  // With the tag of the copy, if there is one, as "If-None-Match".
  template <class Reply>
  engine::RoutineFor<ContentReply<Reply>> Ask(std::string path, std::string tag,
                                              WebRequestOptions& options) const;
  // A file anywhere, by its full address, as it comes.
  engine::RoutineFor<ContentReply<engine::Bytes>> AskFile(std::string url,
                                                          WebRequestOptions& options) const;
  // A package anywhere, by its full address: the whole of it, or the failure. Pages that ask for a
  // password come in its place too, as if all were well.
  engine::RoutineFor<ContentReply<engine::Bytes>> AskPackage(std::string url,
                                                             WebRequestOptions& options) const;
  // The size of a file anywhere, by its full address; 0 where the server does not say.
  engine::RoutineFor<ContentReply<std::int64_t>> AskSize(std::string url) const;

 private:
  engine::RoutineFor<ContentAnswer> Send(engine::HttpMethod type, std::string url, std::string tag,
                                         WebRequestOptions& options) const;
  static void Refuse(ContentAnswer& answer, const std::string& problem);

  IWebRequestProvider& _web;
  const IJsonProvider& _json;
  const std::string _address, _tagHeader;
};

inline constexpr std::size_t MostHosts = 16;  // nobody waits for more of them

// `{"content": {"cdn": […]}, "errors": […]}`: the hosts that files come from, in the order in which
// they are tried. Some servers call them "api".
struct HostsReply {
  struct Addresses {
    std::optional<std::vector<std::string>> cdn, api;
    using Described = engine::Fields<&Addresses::cdn, &Addresses::api>;
  };
  std::optional<Addresses> content;
  std::vector<std::string> errors;
  using Described = engine::Fields<&HostsReply::content, &HostsReply::errors>;

  std::string Problem() const;
  std::vector<std::string> Hosts() const;  // no more than anybody would try
};

// Waits so many seconds for an answer, and asks the server to keep the line open for as long.
WebRequestOptions Patience(int seconds);

// ------------------------------------------------------------------------------------------------

template <class Reply>
engine::RoutineFor<ContentReply<Reply>> ContentSource::Ask(std::string path, std::string tag,
                                                           WebRequestOptions& options) const {
  ContentReply<Reply> reply;
  static_cast<ContentAnswer&>(reply) =
      co_await Send(engine::HttpMethod::Get, JoinUrl(_address, path), std::move(tag), options);
  if (reply.Failure || reply.Response.Code == NotModified) co_return reply;
  try {
    reply.Content = _json.FromJson<Reply>(reply.Response.GetText());
    if constexpr (requires { reply.Content->Problem(); })
      if (const std::string problem = reply.Content->Problem(); !problem.empty()) {
        reply.Content.reset();
        Refuse(reply, problem);
      }
  } catch (...) {
    reply.Failure = std::make_shared<ExceptionFallbackData>(std::current_exception());
  }
  co_return reply;
}

}  // namespace core
