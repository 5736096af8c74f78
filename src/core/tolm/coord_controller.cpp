/*
 * Fetches the list of download hosts and keeps it in memory and in the cache. The constructor
 * starts with the cached list and asks at once; an answer goes through OnAnswered to Take, and
 * then either OnCDNsUpdated is raised or WaitAndAskAgain leads back to RequestCoordUntilGot.
 * _isAsking allows one request at a time, and _cooldown holds the wait between two.
 */
#include "core/tolm/coord_controller.h"

#include <algorithm>

#include "core/content/content_source.h"
#include "core/util/delayed_calls.h"
#include "engine/base/log.h"

namespace core {
namespace {

struct CoordContentResponseModel {
  std::vector<std::string> cdn;
  using Described = engine::Fields<&CoordContentResponseModel::cdn>;
};
struct CoordResponseModel {
  std::optional<CoordContentResponseModel> content;
  using Described = engine::Fields<&CoordResponseModel::content>;
};

}  // namespace

CoordController::CoordController(engine::Component& host, IWebRequestProvider& web,
                                 const TOLMServerLink& link, CacheController& cache,
                                 const IJsonProvider& json)
    : _host(host),
      _web(web),
      _link(link),
      _cache(cache),
      _json(json),
      _retries(link.RequestDelays, Retries::Then::GoOn) {
  if (const auto known = _cache.GetCoordsContent())
    if (!engine::Guard("reading the known hosts",
                       [&] { _cdns = _json.FromJson<CoordContentResponseModel>(*known).cdn; }))
      _cache.ClearCoordsContent();
  RequestCoordUntilGot();
}

void CoordController::RequestCoordUntilGot() {
  if (_isAsking || _link.Link.empty()) return;
  // A call may come in the middle of a wait, which would otherwise ask once more later.
  _cooldown.Stop();
  if (!WebTransfer::IsReachable(_link.Link)) return WaitAndAskAgain();
  _isAsking = true;
  _web.Get(_link.Link + "coord",
           {.TimeOut = _link.Timeout,
            .FirstByteDownloadedTimeOutSeconds = _link.RequestStartedTimeOutSeconds,
            .DownloadedBytesChangedTimeoutSeconds = _link.RequestDoesntProgressTimeOutSeconds},
           [self = engine::Ref(this)](const WebRequestResponse& response) {
             if (self) self->OnAnswered(response);
           });
}

void CoordController::OnAnswered(const WebRequestResponse& response) {
  // Must come before any new attempt, as RequestCoordUntilGot returns at once while this is set.
  _isAsking = false;
  bool isTaken = false;
  // An answer that can't be read leaves isTaken false, and is treated like none.
  engine::Guard("reading the hosts", [&] { isTaken = Take(response); });
  if (!isTaken) return WaitAndAskAgain();
  OnCDNsUpdated.Raise();
}

bool CoordController::Take(const WebRequestResponse& response) {
  if (!response.Success || !response.Bytes || response.Bytes->empty()) return false;
  auto answer = _json.FromJson<CoordResponseModel>(response.GetText());
  if (!answer.content) return false;
  std::vector<std::string>& hosts = answer.content->cdn;
  // Shortens the answer itself, so memory and cache get the same list.
  hosts.resize(std::min(hosts.size(), MostHosts));
  _cdns = answer.content->cdn;
  _cache.CacheCoord(_json.ToJson(*answer.content));
  // An empty list replaces the old one too, but does not count as taken, so the asking goes on.
  return HasCDNs();
}

void CoordController::WaitAndAskAgain() {
  // When Retries names no span, the wait is 300 seconds.
  const int seconds = _retries.Next().value_or(300);
  _cooldown = InvokeAction(
      _host, [this] { RequestCoordUntilGot(); }, static_cast<float>(seconds));
}

void CoordController::ResetRequestCoordCooldown() {
  _retries.Reset();
  RequestCoordUntilGot();
}

void CoordController::RefreshCDNs() {
  // HasCDNs is false from here until an answer brings hosts.
  _cdns.clear();
  ResetRequestCoordCooldown();
}

}  // namespace core
