/*
 * Queues game events in the cache and posts the whole queue to the server as one JSON body.
 * SendEvent adds and saves, then SendEvents starts a request unless one is running or a retry is
 * waiting. The answer goes to OnAnswer, which drops what was sent and goes on with the rest, or on
 * failure to OnFailure, which waits and tries again. The sending flag, the count and the retry
 * handle carry the state between these steps.
 */
#include "stats/collector/stats_collector.h"

#include <algorithm>
#include <cctype>

#include "engine/device/http_client.h"
#include "stats/collector/stats_analytics.h"

namespace stats {

using engine::Json;

namespace {

struct PostEventsCollection {
  std::vector<PostEvent> events;
  using Described = engine::Fields<&PostEventsCollection::events>;
};

// Its words, with one blank for whatever stands between them.
std::string WordsOf(const std::string& text) {
  std::string words;
  for (const unsigned char c : text) {
    // Bytes from 0x80 up belong to letters beyond ASCII in UTF-8 and are kept, so such words stay
    // whole. A body of "[busy], wait" becomes " busy wait".
    const bool isWord = std::isalnum(c) || c == '_' || c >= 0x80;
    if (isWord || !words.ends_with(' ')) words += isWord ? static_cast<char>(c) : ' ';
  }
  return words;
}

}  // namespace

bool StatsCollector::HasServer() const { return _services->Link && !_services->Link->Link.empty(); }

void StatsCollector::SendEvent(EventName name, Json::Object payload,
                               const engine::DateTime& timestamp) {
  if (!HasServer()) return;
  // Whole seconds since the Unix epoch; the fraction is dropped, so 1.9 seconds after it counts as
  // 1.
  const auto seconds =
      (timestamp.Ticks - engine::DateTime::UnixEpoch) / engine::DateTime::TicksPerSecond;
  _services->Cache.SendingEventsQueue.push_back(
      {engine::EnumName(name), static_cast<std::uint32_t>(seconds), Json{std::move(payload)}});
  _services->SaveCache();
  SendEvents();
}

void StatsCollector::SendEvents() {
  const auto& queue = _services->Cache.SendingEventsQueue;
  if (queue.empty() || !HasServer() || _isSending || _retry.IsRunning()) return;
  _isSending = true;
  // Events may join the queue while the request runs. With 3 sent and 2 added since, OnAnswer
  // removes the first 3 and the next request carries the other 2.
  _sentCount = queue.size();
  core::WebRequestOptions options{
      .TimeOut = _services->Link->Timeout,
      .Headers = {{"X-LUMO-KAID", _services->App.Kaid()}, {"X-LUMO-KUID", _services->App.Kuid()}},
      .Data = engine::ToBytes(engine::ToJson(PostEventsCollection{queue})),
      .UseGzipCompression = true};
  const auto onAnswer = [self = engine::Ref(this)](const core::WebRequestResponse& response) {
    if (self) self->OnAnswer(response);
  };
  auto request =
      _services->Web.Post(_services->Link->Link + "/events", std::move(options), onAnswer);
  if (_isSending) _request = std::move(request);
}

void StatsCollector::OnAnswer(const core::WebRequestResponse& response) {
  _request = nullptr;
  _isSending = false;
  if (!response.Success) return OnFailure(response);
  auto& queue = _services->Cache.SendingEventsQueue;
  queue.erase(queue.begin(),
              queue.begin() + static_cast<std::ptrdiff_t>(std::min(_sentCount, queue.size())));
  _retries.Reset();
  _services->SaveCache();
  SendEvents();
}

// After the last try it rests until there is something new, or a new session.
void StatsCollector::OnFailure(const core::WebRequestResponse& response) {
  // Without a network the failure is not reported, but the retry below is planned all the same.
  if (engine::IsNetworkReachable())
    StatsAnalytics::SendError(response.Code, ParseErrorResponse(response.Bytes));
  if (const auto delay = _retries.Next())
    _retry = Start(Retry(*delay));
  else
    _retries.Reset();
}

engine::Routine StatsCollector::Retry(int seconds) {
  co_await engine::RealSeconds(seconds);
  // SendEvents turns back while a retry is running, so this one has to let go of its handle first.
  _retry = {};
  SendEvents();
}

void StatsCollector::SessionChangedBackend(bool isRunning) {
  if (isRunning) {
    // A request or a wait already under way goes on as it is, with its place in the delays.
    if (_isSending || _retry.IsRunning()) return;
    _retries.Reset();
    return SendEvents();
  }
  // The events of an aborted request stay queued, since only a successful answer removes them.
  if (_request) _services->Web.Abort(_request->Id);
  _request = nullptr;
  _isSending = false;
  _retry.Stop();
  _retries.Reset();
}

std::string StatsCollector::ParseErrorResponse(const std::optional<engine::Bytes>& answer) {
  if (!answer) return "unknown. error message is null bytes";
  if (answer->empty()) return "unknown. error message is empty";
  const std::string body(answer->begin(), answer->end());
  const auto json = Json::Parse(body);
  // A bare null parses well but is no object, so it is told apart before the next check.
  if (json && json->IsNull()) return "unknown. is null json. as text: " + WordsOf(body);
  if (!json || !json->As<Json::Object>()) return "unknown. isnt json. as text: " + WordsOf(body);
  const Json* error = json->Find("error");
  const auto* text = error ? error->As<std::string>() : nullptr;
  // An object whose "error" is missing or is no string gives an empty text.
  return text ? *text : "";
}

}  // namespace stats
