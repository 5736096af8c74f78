#pragma once
#include <deque>
#include <list>

#include "core/tolm/coord_controller.h"
#include "core/tolm/requests_headers_provider.h"
#include "core/tolm/tolm_request.h"

namespace core {

// What becomes of a resource that was asked for; each may be empty. One that failed is tried again
// for some minutes, and OnRetrySuccess tells when it has come after all.
template <class Answer>
struct ResourceCallbacks {
  std::function<void(const Answer&)> OnSuccess = {};
  std::function<void()> OnFailed = {};
  std::function<void(const Answer&)> OnRetrySuccess = {};
};

// Fonts, pictures and other content by their ids. What was downloaded once is there at once, and is
// brought up to date for the next time; everything else comes from the content service. Few are
// fetched at a time, the most urgent ones first.
//
//   auto& content = Owner().Add<ResourcesProvider>();
//   content.Initialize(link, json, headers, 4);
//   content.GetResourceAsBytesArray(id, {.OnSuccess = [](const Bytes& picture) { ... }}, 0);
class ResourcesProvider : public engine::Component {
 public:
  void Initialize(const TOLMServerLink& link, const IJsonProvider& json,
                  std::unique_ptr<IRequestsHeadersProvider> headers, int requestsQueueSize);

  bool IsResourceCached(const std::string& resourceId) const {
    return _cache->IsResourceCached(resourceId);
  }
  // Where the resource lies, or nothing yet; either way it is brought up to date.
  std::optional<std::string> GetResourcePath(const std::string& resourceId);
  std::shared_ptr<TOLMRequest> GetResourcePath(const std::string& resourceId,
                                               ResourceCallbacks<std::string> callbacks,
                                               int priority);
  std::shared_ptr<TOLMRequest> GetResourceAsBytesArray(const std::string& resourceId,
                                                       ResourceCallbacks<engine::Bytes> callbacks,
                                                       int priority);
  void RequestResource(const std::string& resourceId, int priority) {
    Begin(Refresh(resourceId, priority));
  }
  void InvalidateResource(const std::string& resourceId) {
    _cache->ClearCachedResource(resourceId);
  }

 private:
  struct Request;
  using RequestPtr = std::shared_ptr<Request>;
  using Hosts = std::deque<std::string>;

  static RequestPtr Refresh(const std::string& resourceId, int priority);
  void Begin(RequestPtr request);
  void Wait(RequestPtr request);
  void TakeNext();
  bool HasSlot() const {
    return _requestsQueueSize <= 0 || _requestsInProcessNow < _requestsQueueSize;
  }
  void Release(Request& request);

  void AskForLink(const RequestPtr& request);
  void OnLink(const RequestPtr& request, const WebRequestResponse& response);
  void OnUnchanged(const RequestPtr& request, int expirationSeconds);
  void DownloadFrom(const RequestPtr& request, const std::string& link, Hosts hosts);
  void OnDownloaded(const RequestPtr& request, const WebRequestResponse& response);
  void Fail(const RequestPtr& request, bool isWorthRetry);
  WebRequestOptions Options() const;
  WebHeaderList Headers(const std::string& resourceId);

  void StartRequestSilentRetries(const Request& request);
  engine::Routine Retry(std::string resourceId, int priority, bool needsBytes,
                        std::function<void(const engine::Bytes&)> onRetrySuccess);
  void StopRetries(const std::string& resourceId);
  engine::Routine WaitForResourceExists(std::string resourceId,
                                        std::function<void(const std::string*)> onEnd);
  engine::Routine Watch(std::shared_ptr<TOLMRequest> handle, std::shared_ptr<WebRequest> download);
  void OnCDNsUpdated();

  const TOLMServerLink* _link = nullptr;
  const IJsonProvider* _json = nullptr;
  std::unique_ptr<IRequestsHeadersProvider> _headers;
  WebRequestProvider* _web = nullptr;
  std::unique_ptr<CacheController> _cache;
  std::unique_ptr<CoordController> _coord;

  std::uint64_t _lastResourceRequestId = 0;
  int _requestsQueueSize = 0;
  int _requestsInProcessNow = 0;
  std::list<RequestPtr> _waitList;
  std::map<std::string, engine::RoutineHandle> _retries;

 public:
  using Described = engine::Fields<>;
};

}  // namespace core
