/*
 * Asks a server for content and turns each outcome into an answer that holds a tag, the raw
 * response and, where it went wrong, a failure. Send does the exchange for every kind of question;
 * AskFile, AskPackage and AskSize then take from the response what they need. Content that arrives
 * but can't be used becomes a failure through Refuse. HostsReply checks itself with Problem, which
 * has to come back empty before Hosts is called.
 */
#include "core/content/content_source.h"

#include "core/packages/qpk_package_parser.h"
#include "core/util/text_extensions.h"

namespace core {

// Empty when there is no failure, and also for kinds of failure other than these two.
std::string ContentAnswer::Why() const {
  if (const auto* server = dynamic_cast<const ServerFallbackData*>(Failure.get()))
    return server->Message;
  const auto* exception = dynamic_cast<const ExceptionFallbackData*>(Failure.get());
  return exception ? exception->Message() : "";
}

// The options are held by reference across the wait, so they must outlive the routine.
engine::RoutineFor<ContentAnswer> ContentSource::Send(engine::HttpMethod type, std::string url,
                                                      std::string tag,
                                                      WebRequestOptions& options) const {
  const double sentAt = engine::Clock::Get().PlaySeconds();
  if (!tag.empty()) options.Headers.emplace_back("If-None-Match", tag);
  ContentAnswer answer;
  answer.Response = co_await _web.Request(type, url, options);
  // Cut down to whole seconds: 2.9 becomes 2.
  answer.Seconds = static_cast<int>(engine::Clock::Get().PlaySeconds() - sentAt);
  const WebRequestResponse& response = answer.Response;
  // Tested ahead of Success, so a 304 keeps the tag of the copy whatever Success says.
  if (response.Code == NotModified) {
    answer.Tag = std::move(tag);
  } else if (response.Success) {
    answer.Tag = response.GetHeader(_tagHeader);
  } else {
    auto failure = std::make_shared<ServerFallbackData>();
    failure->Url = std::move(url);
    failure->ServerCode = static_cast<int>(response.Code);
    failure->Message = response.Error;
    failure->Time1s = answer.Seconds;
    answer.Failure = std::move(failure);
  }
  co_return answer;
}

void ContentSource::Refuse(ContentAnswer& answer, const std::string& problem) {
  auto failure = std::make_shared<ServerFallbackData>();
  failure->ServerCode = WrongResponseData;
  failure->Message = problem;
  failure->Time1s = answer.Seconds;
  answer.Failure = std::move(failure);
}

engine::RoutineFor<ContentReply<engine::Bytes>> ContentSource::AskFile(
    std::string url, WebRequestOptions& options) const {
  ContentReply<engine::Bytes> reply;
  static_cast<ContentAnswer&>(reply) =
      co_await Send(engine::HttpMethod::Get, std::move(url), "", options);
  // The exchange leaves the response truly empty; a plain move would leave an optional that still
  // claims to hold bytes.
  if (!reply.Failure) reply.Content = std::exchange(reply.Response.Bytes, std::nullopt);
  co_return reply;
}

engine::RoutineFor<ContentReply<engine::Bytes>> ContentSource::AskPackage(
    std::string url, WebRequestOptions& options) const {
  options.LargestBody = LargestPackage;
  auto reply = co_await AskFile(std::move(url), options);
  QPKPackageParser package;
  // The limit on the body covers only what is sent, and a small package may unpack to far more, so
  // the unpacked size has a check of its own. It stands before IsWhole, which is then not run on
  // an oversized package.
  const bool isWhole = reply.Content && package.Initialize(*reply.Content) &&
                       package.UnpackedSize() <= LargestPackage && package.IsWhole();
  // A failure from the exchange itself is kept and not renamed to "damaged".
  if (reply.Failure || isWhole) co_return reply;
  reply.Content.reset();
  Refuse(reply, "damaged");
  co_return reply;
}

engine::RoutineFor<ContentReply<std::int64_t>> ContentSource::AskSize(std::string url) const {
  WebRequestOptions options;
  ContentReply<std::int64_t> reply;
  static_cast<ContentAnswer&>(reply) =
      co_await Send(engine::HttpMethod::Head, std::move(url), "", options);
  std::string length = reply.Response.GetHeader("Content-Length");
  // Drops a leading zero with its separator: "0,512" is read as 512.
  if (length.starts_with("0,") || length.starts_with("0.")) length.erase(0, 2);
  if (!reply.Failure) reply.Content = ParseInteger(length).value_or(0);
  co_return reply;
}

std::string HostsReply::Problem() const {
  // One list is enough, even an empty one.
  if (content && (content->cdn || content->api)) return "";
  return errors.empty() ? "result is null" : Joined(errors, "\n");
}

std::vector<std::string> HostsReply::Hosts() const {
  // Reads api unchecked when there is no cdn, so Problem must have been empty. An empty cdn list
  // still wins over api.
  std::vector<std::string> hosts = content->cdn ? *content->cdn : *content->api;
  // The minimum matters because resize also lengthens: 3 hosts stay 3 and are not filled up with
  // empty names, while 1000 become 16.
  hosts.resize(std::min(hosts.size(), MostHosts));
  return hosts;
}

std::string JoinUrl(std::string address, std::string_view path) {
  while (address.ends_with('/')) address.pop_back();
  while (path.starts_with('/')) path.remove_prefix(1);
  return address + "/" + std::string(path);
}

WebRequestOptions Patience(int seconds) {
  return {.TimeOut = seconds,
          .Headers = {{"keep-alive", "timeout=" + std::to_string(seconds) + ", max=1000"}}};
}

}  // namespace core
